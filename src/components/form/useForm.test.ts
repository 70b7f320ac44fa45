import { h } from 'vue'
import { expect, test } from 'vitest'
import { my } from '$ajax/my'
import { suggestions } from '#backend/content/my'
import { users } from '#backend/catalogue/users'
import { device, navigateTo, Refused, TransportError } from '@/runtime'
import { useStore } from '@/store'
import { openWith } from '#tests/openWith'
import FormPage from './FormPage.vue'
import MediaField from './MediaField.vue'
import { useForm, type FormOptions } from './useForm'

const POST = 'Getadvice'
interface Advice {
  text: string
  place: string
  password: string
}

/** A form page over the call for suggestions; `kept` is the record that it edits. */
async function open(options: Partial<FormOptions<Advice, unknown>> = {}, kept = { text: '', place: '', password: '' }) {
  const app = await openWith(
    () => {
      const advice = useForm<Advice, unknown>({
        load: async () => kept,
        rules: [['text', '请输入建议']],
        send: ({ text }) => my.appUserGetadvice({ suggestedContent: text, userId: useStore().user_info.id }),
        done: '提交成功',
        ...options,
      })
      const field = (form: Advice, name: keyof Advice) =>
        h('input', {
          'aria-label': name,
          value: form[name],
          onInput: (event: Event) => (form[name] = (event.target as HTMLInputElement).value),
        })
      const fields = ({ form }: { form: Advice }) =>
        (['text', 'place', 'password'] as const).map(one => field(form, one))
      return () => h(FormPage<Advice>, { of: advice }, { default: fields })
    },
    { user: 1001 },
  )
  const route = app.route()
  return {
    ...app,
    /** each sent text that is stored */
    stored: () => app.backend.rows(suggestions).map(row => row.suggestedContent),
    value: (name: keyof Advice) => (app.find(`[aria-label=${name}]`) as HTMLInputElement).value,
    /** The page is closed, as by a session that ends, and opened again. */
    async reopen() {
      await navigateTo('pages/user/login_page').catch(() => {})
      useStore().UpdataUserInfo({ ...useStore().user_info })
      await navigateTo(route)
      await app.wait(1)
    },
  }
}

test('a broken rule keeps everything; what is sent is sent once, says so and goes back', async () => {
  const app = await open()
  await app.enter('place')
  expect(document.activeElement).toBe(app.find('[aria-label=password]'))
  await app.enter('password')
  expect(app.text()).toContain('请输入建议')
  await app.type('text', '慢充桩太少')
  const arrive = app.hold(POST)
  await app.tap('提交')
  await app.tap('.van-button')
  await arrive()
  expect(app.find('.form-page')).toBeNull()
  expect(app.text()).toContain('提交成功')
  expect(app.stored()).toEqual(['慢充桩太少'])
})

test('no answer: the user hears that it may have arrived, and is asked before it goes out again', async () => {
  const app = await open()
  await app.type('text', '慢充桩太少')
  app.fail(POST)
  await app.tap('提交')
  expect(app.text()).toContain('可能已经成功')
  await app.tap('提交')
  await app.tap('先不提交')
  expect(app.sent(POST)).toHaveLength(1)

  // It is still unsure when the page opens again.
  await app.reopen()
  expect(app.value('text')).toBe('慢充桩太少')
  await app.tap('提交')
  await app.tap('再次提交')
  expect(app.stored()).toEqual(['慢充桩太少'])
  await app.wait(1500)
  await app.reopen()
  expect(app.value('text')).toBe('')
})

test('what has arrived without an answer is told as done, and what has not is asked about', async () => {
  const app = await open({ arrived: async ({ text }) => app.stored().includes(text) })
  await app.type('text', '慢充桩太少')
  app.fail(POST)
  await app.tap('提交')
  await app.wait(9000)
  app.fail(POST, 'unanswered')
  await app.tap('再次提交')
  expect(app.text()).toContain('提交成功')
  expect(app.stored()).toEqual(['慢充桩太少'])
  expect(app.sent(POST)).toHaveLength(2)
})

test('what is stored isn’t sent again because the page after it didn’t come', async () => {
  let tries = 0
  async function done() {
    if (!tries++) throw new TransportError('failed')
    return '提交成功'
  }
  const app = await open({ done, arrived: async ({ text }) => app.stored().includes(text) })
  await app.type('text', '慢充桩太少')
  await app.tap('提交')
  await app.tap('重新确认')
  expect([app.stored(), app.find('.form-page')]).toEqual([['慢充桩太少'], null])
})

test('what may have arrived is looked for as it was sent, though the defaults are others by now', async () => {
  const kept = { text: '', place: '08:00', password: '' }
  const sent: string[] = []
  async function arrived({ place }: Advice) {
    if (!navigator.onLine) throw new TransportError('offline')
    return sent.push(place) > 0
  }
  const app = await open({ arrived }, kept)
  await app.type('text', '慢充桩太少')
  app.fail(POST, 'offline', 'andGone')
  await app.tap('提交')
  kept.place = '08:01'
  await app.restart()
  expect(sent).toEqual(['08:00'])
})

test('who isn’t allowed to look for it is asked', async () => {
  const app = await open({ arrived: () => Promise.reject(new Refused({}, '无权限')) })
  await app.type('text', '慢充桩太少')
  app.fail(POST)
  await app.tap('提交')
  await app.tap('重新确认')
  await app.tap('再次提交')
  expect(app.stored()).toEqual(['慢充桩太少'])
})

test('typed text is there again, but no password, and a colleague’s changes to other fields stay', async () => {
  const kept = { text: '旧', place: '一号仓', password: '' }
  const app = await open({}, kept)
  await app.type('text', '新')
  await app.type('password', 'secret99')
  expect(JSON.stringify({ ...localStorage })).not.toContain('secret99')

  kept.place = '二号仓'
  await app.reopen()
  expect([app.value('text'), app.value('place'), app.value('password')]).toEqual(['新', '二号仓', ''])
  await app.tap('重新填写')
  await app.tap('清空')
  expect(app.value('text')).toBe('旧')
  await app.reopen()
  expect(app.text()).not.toContain('重新填写')
})

test('a password that a colleague has changed, too, never lies on the phone', async () => {
  const kept = { text: '旧', place: '', password: 'a' }
  const app = await open({ shared: true, repeatable: true, load: async () => ({ ...kept }) })
  await app.type('password', 'secret99')
  kept.password = 'secret98'
  await app.tap('提交')
  await app.leaveAndReturn()
  expect(app.text()).toContain('换成同事的')
  expect(JSON.stringify({ ...localStorage })).not.toContain('secret9')
})

test('what a colleague has changed since is kept, but for the fields that the user has changed', async () => {
  const kept = { text: '旧', place: '一号仓', password: 'a' }
  const sent: Advice[] = []
  const send = async (form: Advice) => sent.push({ ...form })
  const app = await open({ shared: true, load: async () => ({ ...kept }), send })
  await app.type('text', '新')
  Object.assign(kept, { text: '同事写的', place: '二号仓' })
  await app.tap('提交')
  expect(sent).toEqual([{ text: '新', place: '二号仓', password: 'a' }])
})

test('a session that ends in the middle takes nothing along', async () => {
  const app = await open()
  await app.type('text', '慢充桩太少')
  const me = useStore().user_info
  app.backend.rows(users).find(user => user.id === 1001)!.account = 'changed'
  await app.tap('提交')
  await app.wait(2500)
  expect(useStore().signedIn).toBe(false)
  useStore().UpdataUserInfo({ ...me, id: 1003 })
  await app.reopen()
  expect(app.value('text')).toBe('')
  useStore().UpdataUserInfo(me)
  await app.reopen()
  expect(app.value('text')).toBe('慢充桩太少')
})

test('whoever leaves while it is on its way isn’t asked, and learns that it worked', async () => {
  const app = await open()
  await app.reopen()
  await app.type('text', '慢充桩太少')
  const arrive = app.hold(POST)
  await app.tap('提交')
  await app.back()
  expect(app.text()).not.toContain('还没有保存')
  await arrive()
  expect(app.text()).toContain('提交成功')
  expect(app.stored()).toEqual(['慢充桩太少'])
  await app.reopen()
  expect(app.value('text')).toBe('')
})

test.each(['looking', 'sending'])(
  'whoever steps back and opens it again while the first page is still %s waits for it',
  async doing => {
    let look = () => {}
    const standing = () => new Promise<void>(resolve => (look = resolve))
    const app = await open(doing === 'looking' ? { standing, arrived: async () => false } : {})
    await app.reopen()
    await app.type('text', '慢充桩太少')
    const arrive = app.hold(POST)
    await app.tap('提交')
    await app.back()
    await app.reopen()
    expect([app.text(), app.find('.form-fields--locked')]).toEqual([
      expect.stringContaining('还在处理'),
      expect.anything(),
    ])
    await app.tap('.van-button')
    look()
    await arrive()
    expect([app.stored(), app.value('text')]).toEqual([['慢充桩太少'], ''])
  },
)

test('what was begun is there, though a session at work has opened since', async () => {
  const app = await open()
  await app.type('text', '慢充桩太少')
  useStore().setWxUserInfo({ id: 7 })
  await app.restart()
  expect(app.value('text')).toBe('慢充桩太少')
})

test('whoever steps back with something typed is asked, and gives it up', async () => {
  const app = await open()
  await app.reopen()
  await app.type('text', '慢充桩太少')
  await app.back()
  await app.tap('继续编辑')
  expect(app.value('text')).toBe('慢充桩太少')
  await app.back()
  await app.tap('返回')
  await app.reopen()
  expect(app.value('text')).toBe('')
})

test('a photo that never went up is missed, not lost in silence', async () => {
  const app = await openWith(
    () => {
      const form = useForm({ load: () => ({ photos: [] as string[] }), send: async () => ({}) })
      const field = ({ form: record }: { form: { photos: string[] } }) =>
        h(MediaField, {
          max: 9,
          modelValue: record.photos,
          'onUpdate:modelValue': (paths?: string | string[]) => (record.photos = paths as string[]),
        })
      return () => h(FormPage<{ photos: string[] }>, { of: form }, { default: field })
    },
    { user: 1001 },
  )
  const route = app.route()
  const reopen = () => navigateTo(route).then(() => app.wait(1))
  device.pickFiles = async () => [new File(['x'], 'a.jpg', { type: 'image/jpeg' })]
  app.fail('UploadFile')
  await app.tap('添加图片')
  await reopen()
  expect(app.text()).toContain('1个文件没来得及上传')
  await app.tap('添加图片')
  expect(app.text()).not.toContain('没来得及上传')
  await reopen()
  expect(app.text()).toMatch(/接着上次没提交的内容填写(?!，)/)

  // nothing goes out without it unasked
  app.fail('UploadFile')
  await app.tap('添加图片')
  await reopen()
  await app.tap('提交')
  await app.tap('去添加')
  expect(app.text()).toContain('1个文件没来得及上传')
  await app.tap('提交')
  await app.tap('仍要提交')
  expect(app.text()).toContain('提交成功')
})
