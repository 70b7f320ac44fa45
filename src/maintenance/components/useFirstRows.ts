import { onMounted, ref, type Ref } from 'vue'
import { usePage } from '@/runtime'

/** So many rows of a long form are drawn: a screen of them comes first, the others as soon as it is there. */
export function useFirstRows(): Ref<number> {
  const shown = ref(6)
  const { after } = usePage()
  onMounted(() => after(50, () => (shown.value = Infinity)))
  return shown
}
