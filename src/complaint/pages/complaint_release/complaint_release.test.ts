/*
 * Fills in the complaint form as a signed-in user and checks its messages, its pickers, its
 * uploads and what arrives at the backend. Most tests start from `openForm`, which comes from the
 * platform page so that there is a page to return to after filing, and which adds helpers for
 * reading a field and picking files. The later tests disturb the sending itself and check that a
 * complaint is neither filed twice nor wrongly reported as absent.
 */
import { expect, test, vi } from 'vitest'
import { models } from '#backend/catalogue/cars'
import { complaints } from '#backend/content/complaints/rows'
import { openPage } from '#tests/openPage'
import { tellOtherwise } from '#tests/tellOtherwise'
import { device, navigateTo } from '@/runtime'
import { setCarrier } from '@/runtime/transport'

/** The form, opened from the platform. */
async function openForm() {
  const app = await openPage('complaint/pages/complaint_platform/complaint_platform', { user: 1001 })
  await navigateTo('complaint/pages/complaint_release/complaint_release')
  await app.wait(1)
  device.permission = async () => true
  // Finds a field by the text it contains; where several contain the label, the first is taken.
  const line = (label: string) => [...app.all('.van-field')].find(({ textContent }) => textContent!.includes(label))!
  return {
    ...app,
    // Gives the chosen value, or the placeholder such as 请选择车系 while nothing is chosen.
    shown: (label: string) => line(label).querySelector('.link-field')!.textContent,
    async add(what: string, ...files: [name: string, megabytes: number][]) {
      // Must be replaced before the tap, which opens the file choice at once.
      device.pickFiles = async () =>
        files.map(([name, size]) => {
          const type = name.endsWith('.mp4') ? 'video/mp4' : 'image/jpeg'
          // A file's size follows from its content and can't be assigned. Defining it on the
          // object lets a file of a few bytes pass for one of 21 MB.
          return Object.defineProperty(new File([name], name, { type }), 'size', { value: size * 1024 * 1024 })
        })
      await app.tap(what)
    },
  }
}

test('what is missing is told in its order; what is filed waits for its approval, with its photos', async () => {
  const app = await openForm()
  // Each round submits first and then fills in only the field that was complained about, so the
  // next round meets the next problem. The type has no text field; it is chosen after the loop.
  for (const [problem, field, text] of [
    ['请输入投诉商家', '投诉商家', '绿驰'],
    ['请输入投诉标题', '投诉标题', '不给保修'],
    ['请选择投诉类型'],
  ] as const) {
    await app.tap('发布')
    expect(app.text()).toContain(problem)
    if (field) await app.type(field, text)
  }
  await app.choose('投诉类型', '其他')
  await app.tap('发布')
  expect(app.text()).toContain('请输入投诉内容')
  await app.type('投诉内容', '跑了四万公里就坏')
  await app.add('添加图片', ['a.jpg', 0.1], ['b.jpg', 0.1])
  // Photos and a video exclude each other: once a photo is in, no video is offered.
  expect(app.text()).not.toContain('添加视频')
  await app.tap('发布')
  expect(app.text()).toContain('发布成功,请等待审核')
  expect(app.route()).toBe('complaint/pages/complaint_platform/complaint_platform')
  expect(app.text()).toContain('不给保修')
  // The array must match in length too, so the four refused attempts before have sent nothing.
  // `appealType` 10 is 其他.
  expect(app.sent('InsertAppeal').map(({ body }) => body)).toMatchObject([
    { appealBrandId: 0, gcTime: null, insStatus: 1, appealType: 10, videoUrl: '', userID: 1001, phone: '19900000001' },
  ])
  expect(app.backend.rows(complaints)[0]).toMatchObject({
    merchant: '绿驰',
    photos: [expect.stringContaining('.jpg'), expect.stringContaining('.jpg')],
  })
})

test('another brand has other series, and another series other models', async () => {
  const app = await openForm()
  await app.tap('投诉车系')
  expect(app.text()).toContain('请先选择品牌')
  const pickBrand = async (name: string) => {
    await app.tap('投诉品牌')
    await app.tap(name)
  }
  await pickBrand('凌驮汽车')
  await app.tap('投诉车型')
  expect(app.text()).toContain('请先选择车系')
  await app.tap('投诉车系')
  await app.tap('.price-row')
  await app.tap('投诉车型')
  await app.tap('.model-list__model')
  const model = app.shown('投诉车型')
  expect(model).toContain('款')
  // Picking the same brand again is no change and must keep the series and the model.
  await pickBrand('凌驮汽车')
  expect(app.shown('投诉车型')).toBe(model)
  await pickBrand('青骓汽车')
  expect([app.shown('投诉车系'), app.shown('投诉车型')]).toEqual(['请选择车系', '请选择车型'])

  // The other brand has cleared both fields, so series and model are chosen again, in this order
  // because the models depend on the series.
  for (const what of ['投诉车系', '.price-row', '投诉车型', '.model-list__model']) await app.tap(what)
  const chosen = app.shown('投诉车型')
  await app.type('投诉商家', '绿驰')
  await app.type('投诉标题', '不给保修')
  await app.choose('投诉类型', '其他')
  await app.type('投诉内容', '跑了四万公里就坏')
  await app.tap('发布')
  // Looks the stored `carId` up in the catalogue, which shows that the id sent belongs to the
  // model whose name was on the form.
  expect(app.backend.find(models, app.backend.rows(complaints)[0]!.carId)!.carName).toBe(chosen)
})

test('a day is taken from its first minute on, and trouble begins after the purchase', async () => {
  // Months count from 0, so this is 8 May 2026, five minutes past midnight. If a day were counted
  // from a later hour, today would still lie in the future and be refused.
  vi.setSystemTime(new Date(2026, 4, 8, 0, 5))
  const app = await openForm()
  await app.choose('购车日期')
  expect(app.shown('购车日期')).toBe('2026-05-08')
  await app.choose('首次出现问题日期', '2025')
  expect(app.text()).toContain('“首次出现问题时间”应在“购车时间”之后')
  expect(app.shown('首次出现问题日期')).toBe('请选择')
  await app.choose('首次出现问题日期', '2027')
  expect(app.text()).toContain('“首次出现问题时间”应在“当前时间”之前')
  // Trouble on the day of the purchase is allowed: both dates are 2026-05-08.
  await app.choose('首次出现问题日期')
  expect(app.shown('首次出现问题日期')).toBe('2026-05-08')
})

test('a photo that the picture host turns down is told of, and keeps the complaint until it is taken out', async () => {
  const app = await openForm()
  // While this carrier is in place every request gets the error reply. It is put back before 发布,
  // so what stops the form there is the failed photo and not the network.
  const before = setCarrier(async () => new Response(JSON.stringify({ state: 'ERROR' })))
  await app.add('添加图片', ['a.jpg', 0.1])
  setCarrier(before)
  expect(app.text()).toContain('添加图片失败')
  await app.tap('发布')
  expect(app.text()).toContain('请删除后重新添加')
})

test('a video of more than 20 MB stays out; one that is in is taken out after a question', async () => {
  const app = await openForm()
  await app.add('添加视频', ['long.mp4', 21])
  // `[^]*` also runs over line breaks. 添加图片 after the message shows that the refused video hasn't
  // taken the place of photos.
  expect(app.text()).toMatch(/视频不能大于20M[^]*添加图片/)
  // The limit itself is allowed: 20 MB goes in, 21 MB doesn't.
  await app.add('添加视频', ['short.mp4', 20])
  expect(app.text()).not.toContain('添加图片')
  await app.tap('[aria-label=删除]')
  expect(app.text()).toContain('要删除这段视频吗？')
  await app.tap('确定')
  expect(app.text()).toContain('添加图片')
})

test('a complaint whose answer got lost is there once, beside an older one that says the same', async () => {
  const app = await openForm()
  const fill = async () => {
    await app.type('投诉商家', '绿驰')
    await app.type('投诉标题', '不给保修')
    await app.choose('投诉类型', '其他')
    await app.choose('购车日期')
    await app.type('投诉内容', '跑了四万公里就坏')
  }
  // Counts in the backend's rows and not on the page, so a complaint filed twice would show up.
  const filed = () => app.backend.rows(complaints).filter(({ merchant }) => merchant === '绿驰').length
  await fill()
  // The complaint is stored but its reply is lost. The form must find out that it was filed, and
  // report success with one row.
  app.fail('InsertAppeal', 'unanswered')
  await app.tap('发布')
  expect([app.text(), filed()]).toEqual([expect.stringContaining('发布成功,请等待审核'), 1])

  await navigateTo('complaint/pages/complaint_release/complaint_release')
  await app.wait(1)
  await fill()
  // This time nothing is stored. The older complaint has the same words and must not be taken for
  // the new one, so the count reaches 2 only through 再次提交.
  app.fail('InsertAppeal', 'offline')
  await app.tap('发布')
  await app.wait(9000)
  await app.tap('重新确认')
  await app.tap('再次提交')
  expect([app.text(), filed()]).toEqual([expect.stringContaining('发布成功,请等待审核'), 2])
})

test('nobody says that a complaint isn’t there while it waits for its review', async () => {
  const app = await openPage('complaint/pages/complaint_release/complaint_release', { user: 1001, holdBack: true })
  for (const field of ['投诉商家', '投诉标题', '投诉内容']) await app.type(field, '绿驰不给保修')
  await app.choose('投诉类型', '其他')
  // Replies from matching addresses keep their other fields but list nothing, so the form can't
  // find the complaint it has just sent.
  tellOtherwise(app, 'Appeal/Get', (reply: object) => ({ ...reply, data: [] }))
  app.fail('InsertAppeal', 'unanswered')
  await app.tap('发布')
  await app.wait(12_000)
  expect(app.text()).not.toContain('没有查到记录')
  // An empty list proves nothing here, so the form says that the complaint may have gone through
  // and asks before sending it again.
  await app.tap('重新确认')
  expect(app.text()).toContain('可能已经成功。要再提交一次吗')
})
