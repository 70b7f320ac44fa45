import { emitGlobal, usePageQuery } from '@/runtime'

/**
 * What every picker of the workshop may be asked for in its address, as the properties of a `PickerPage`. The answer bears
 * the opener's `key`. It goes to the page below, or with `emit` to whoever listens for the field's name.
 */
export function usePickerQuery(field: string) {
  const { key = '', multiple, defaultSelect, emit } = usePageQuery()
  const several = multiple === 'true'
  return {
    field,
    multiple: several,
    ticked: defaultSelect,
    give: (rows: object[]) => (several ? { data: rows, key } : { ...rows[0], key }),
    action: emit === 'true' ? (choice: unknown) => emitGlobal(field, choice) : undefined,
  }
}
