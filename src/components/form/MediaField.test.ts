/*
 * Mounts the photo field on a page and checks when its photos reach the bound value, when a failed
 * one is sent again, and when it keeps a form from being sent. `pick` stands in for the picker,
 * while uploads are held or failed through the app helper or replaced by an `upload` prop. The
 * form side is `check`, which asks the fields for their problems before it looks at its rules, so
 * empty rules are enough here. The last test does without a page and feeds replies straight to
 * `uploadFill`.
 */
import { h, ref, useTemplateRef } from 'vue'
import { expect, test } from 'vitest'
import { device, Refused, toast } from '@/runtime'
import { setCarrier } from '@/runtime/transport'
import { uploadFill } from '$ajax/upload'
import { openWith } from '#tests/openWith'
import { check } from './check'
import MediaField from './MediaField.vue'

const photo = (name: string) => new File([name], name, { type: 'image/jpeg' })
/**
 * Stays in force until the next `pick`, so it has to come before the tap that opens the picker.
 */
const pick = (...names: string[]) => (device.pickFiles = async () => names.map(photo))

test('a form is not sent without a photo that is still on its way, or that failed', async () => {
  const photos = ref<string[]>([])
  const app = await openWith(() => () => [
    h(MediaField, {
      max: 9,
      modelValue: photos.value,
      'onUpdate:modelValue': (paths?: string | string[]) => (photos.value = paths as string[]),
    }),
    h('button', { onClick: () => toast(check({ photos }, []) || '已提交') }, '提交'),
  ])
  pick('a.jpg', 'b.jpg')
  // Of the two uploads one is held and the other fails. The held one keeps the form waiting first;
  // once `arrive` lets it through, one path is there and the failed photo is what stands in the
  // way.
  const arrive = app.hold('UploadFile')
  app.fail('UploadFile')
  await app.tap('添加图片')
  await app.tap('提交')
  expect(app.text()).toContain('正在上传，请稍候')
  await arrive()
  expect(photos.value).toHaveLength(1)
  await app.tap('提交')
  expect(app.text()).toContain('有文件没有上传成功')
  await app.tap('[aria-label=重试]')
  expect(photos.value).toHaveLength(2)
  await app.tap('提交')
  expect(app.text()).toContain('已提交')

  // what failed without a network goes up by itself once that is back
  app.fail('UploadFile')
  window.dispatchEvent(new Event('offline'))
  // The picker still offers both files: one goes up at once, 2 + 1 = 3, and the other fails and
  // follows when `online` is heard, which makes 4.
  await app.tap('添加图片')
  expect(photos.value).toHaveLength(3)
  window.dispatchEvent(new Event('online'))
  await app.wait(1)
  expect(photos.value).toHaveLength(4)
  await app.tap('删除')
  expect(photos.value).toHaveLength(3)
})

test('a photo that the backend refuses says why, and is sent again only by a tap', async () => {
  let tries = 0
  async function upload(): Promise<never> {
    // The count tells a real second try from a text that merely stayed on the page.
    tries++
    throw new Refused({ state: false }, '文件过大')
  }
  const app = await openWith(() => () => [
    h(MediaField, { upload }),
    h('button', { onClick: () => toast(check({}, []) || '已提交') }, '提交'),
  ])
  pick('a.jpg')
  await app.tap('添加图片')
  expect(app.text()).toContain('文件过大')
  // A failure for want of a network would be tried again here. A refusal isn't, so `tries` is
  // still 1 below.
  window.dispatchEvent(new Event('offline'))
  window.dispatchEvent(new Event('online'))
  await app.tap('提交')
  expect([app.text(), tries]).toEqual([expect.stringContaining('文件过大，请删除后重新添加'), 1])
  await app.tap('重试')
  expect([app.text(), tries]).toEqual([expect.stringContaining('文件过大 点击重试'), 2])
  await app.tap('删除')
  await app.tap('提交')
  expect(app.text()).toContain('已提交')
})

test('photos that wait for the form are uploaded in their order, and stay for another try', async () => {
  let results: unknown
  const app = await openWith(() => {
    const field = useTemplateRef<{ upload(): Promise<unknown> }>('field')
    // The field is told to upload through its template ref, and `results` holds what the `upload`
    // calls resolved to, in the order picked over both rounds.
    const send = async () => (results = await field.value!.upload())
    return () => [
      h(MediaField, { ref: 'field', max: 9, later: true, upload: async file => ({ path: `/kept/${file.name}` }) }),
      h(MediaField, { later: true, text: '封面' }),
      h('button', { onClick: send }, '发布'),
    ]
  })
  pick('a.jpg', 'b.jpg')
  await app.tap('添加图片')
  pick('c.jpg')
  await app.tap('添加图片')
  expect(app.sent('UploadFile')).toEqual([])
  await app.tap('发布')
  expect(results).toMatchObject(['a.jpg', 'b.jpg', 'c.jpg'].map(name => ({ path: `/kept/${name}` })))
})

test('a photo is picked anew over the old one, which stays until the new one is stored', async () => {
  const path = ref<string | string[] | undefined>('/kept/old.jpg')
  let fails = true
  const upload = async (file: File) => {
    if (fails) throw new Error('no network')
    return { path: `/kept/${file.name}` }
  }
  const app = await openWith(
    () => () =>
      h(MediaField, {
        again: '重新上传',
        upload,
        modelValue: path.value,
        'onUpdate:modelValue': now => (path.value = now),
      }),
  )
  pick('new.jpg')
  await app.tap('重新上传')
  // The failed try is shown in the one place there is, without touching the bound value: the old
  // path is given up only when `upload` has resolved.
  expect([path.value, app.all('.media-field__item').length]).toEqual(['/kept/old.jpg', 1])
  expect(app.text()).toContain('上传失败')
  fails = false
  await app.tap('上传失败')
  expect([path.value, app.all('.media-field__item').length]).toEqual(['/kept/new.jpg', 1])
})

test.each([
  { state: 'OK', data: { state: 1, data: '' } },
  { state: 'OK', data: null },
  { state: 'error', message: '文件过大' },
  'Request Entity Too Large',
])('an upload that the backend did not keep fails: %j', async reply => {
  // A `Response` made from a body alone has status 200, so the failure has to be read from the
  // body. The plain string goes out as it is and isn't JSON. The former carrier is kept to be put
  // back.
  const before = setCarrier(async () => new Response(typeof reply === 'string' ? reply : JSON.stringify(reply)))
  await expect(uploadFill(photo('a.jpg'))).rejects.toThrow()
  setCarrier(before)
})
