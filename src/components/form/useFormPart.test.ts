import { defineComponent, h } from 'vue'
import { expect, test } from 'vitest'
import { my } from '$ajax/my'
import { suggestions } from '#backend/content/my'
import { device, navigateTo, TransportError, usePage } from '@/runtime'
import { pageMap } from '@/runtime/pageMap'
import { useStore } from '@/store'
import { openWith } from '#tests/openWith'
import FormPage from './FormPage.vue'
import MediaField from './MediaField.vue'
import TextField from './TextField.vue'
import { useForm } from './useForm'
import { useFormPart } from './useFormPart'

interface Offer {
  title: string
  price: string
}
const fieldOf = (form: Offer, name: keyof Offer, label: string) =>
  h(TextField, { label, modelValue: form[name], 'onUpdate:modelValue': (text?: string) => (form[name] = text ?? '') })

const SECOND = 'components/secondPage'
pageMap.set(SECOND, async () => ({
  default: defineComponent(() => {
    const { leave } = usePage()
    const offer = useFormPart<Offer>({
      rules: [['price', '请输入价格']],
      send: ({ title, price }) =>
        my.appUserGetadvice({ suggestedContent: `${title} ${price}`, userId: useStore().user_info.id }),
      done: () => leave('已发布', {}, 2),
    })
    return () =>
      h(FormPage<Offer>, { of: offer }, { default: ({ form }: { form: Offer }) => fieldOf(form, 'price', '价格') })
  }),
}))

test('a form is begun on one page, sent from the next, and over then', async () => {
  const app = await openWith(() => () => h('p', '我的车源'), { user: 1001 })
  const below = app.route()
  pageMap.set('components/firstPage', async () => ({
    default: defineComponent(() => {
      const offer = useForm<Offer, unknown>({
        load: () => ({ title: '', price: '' }),
        rules: [['title', '请输入标题']],
        next: (_, begun) => navigateTo(SECOND, {}, begun),
      })
      return () =>
        h(
          FormPage<Offer>,
          { of: offer, button: '下一步' },
          { default: ({ form }: { form: Offer }) => fieldOf(form, 'title', '标题') },
        )
    }),
  }))
  const begin = () => navigateTo('components/firstPage').then(() => app.wait(1))
  await begin()
  await app.tap('下一步')
  expect(app.text()).toContain('请输入标题')
  await app.type('标题', '九成新厢货')
  await app.tap('下一步')
  await app.type('价格', '5.8万')
  await app.leaveAndReturn()
  expect(JSON.stringify({ ...localStorage })).toContain('5.8万')
  await app.back()
  await app.tap('下一步')
  const answer = app.hold('')
  await app.tap('提交')
  await app.back()
  await app.back()
  expect([app.route(), app.text()]).toEqual([below, expect.not.stringContaining('还没有保存')])
  await answer()
  expect(app.backend.rows(suggestions).at(-1)).toMatchObject({ suggestedContent: '九成新厢货 5.8万' })
  await begin()
  expect(app.text()).not.toContain('重新填写')
})

test('a photo that never went up from the second page is missed on both', async () => {
  pageMap.set('components/photoPage', async () => ({
    default: defineComponent(() => {
      const offer = useFormPart<Offer>()
      return () => h(FormPage<Offer>, { of: offer }, { default: () => h(MediaField) })
    }),
  }))
  const app = await openWith(
    () => {
      const load = () => ({ title: '', price: '' })
      const next = (_: Offer, begun: object) => navigateTo('components/photoPage', {}, begun)
      const offer = useForm<Offer, unknown>({ load, next })
      const field = ({ form }: { form: Offer }) => fieldOf(form, 'title', '标题')
      return () => h(FormPage<Offer>, { of: offer, button: '下一步' }, { default: field })
    },
    { user: 1001 },
  )
  async function addPhoto() {
    device.permission = async () => true
    device.pickFiles = async () => [new File(['x'], 'a.jpg', { type: 'image/jpeg' })]
    app.fail('UploadFile')
    await app.tap('添加图片')
  }
  await app.tap('下一步')
  await addPhoto()
  await app.back()
  await app.tap('返回')
  expect(app.text()).not.toContain('没来得及上传') // they have given it up

  await app.tap('下一步')
  await addPhoto()
  await app.restart()
  expect(app.text()).toContain('1个文件没来得及上传')
  await app.back()
  expect(app.text()).toContain('1个文件没来得及上传')
})

test('whoever starts anew on a locked second page does so on the first', async () => {
  pageMap.set('components/lockedPage', async () => ({
    default: defineComponent(() => {
      const fail = () => Promise.reject(new TransportError('failed'))
      const offer = useFormPart<Offer>({ send: fail, arrived: fail })
      return () => h(FormPage<Offer>, { of: offer }, { default: () => h('p') })
    }),
  }))
  const app = await openWith(
    () => {
      const next = (_: Offer, begun: object) => navigateTo('components/lockedPage', {}, begun)
      const offer = useForm<Offer, unknown>({ load: () => ({ title: '', price: '' }), next })
      const field = ({ form }: { form: Offer }) => fieldOf(form, 'title', '标题')
      return () => h(FormPage<Offer>, { of: offer, button: '下一步' }, { default: field })
    },
    { user: 1001 },
  )
  await app.type('标题', '九成新厢货')
  for (const what of ['下一步', '提交', '重新填写', '取消', '重新填写', '清空']) await app.tap(what)
  expect(app.text()).toContain('下一步')
  expect(app.text()).not.toContain('九成新厢货')
})
