/*
 * Fills in the review form in the running app against a test backend and checks what is posted,
 * what the user reads and where they end up. openForm opens the form and wraps the app with two
 * helpers, fill for the fields a review needs and add for files; the tests then make single
 * requests slow or failing. The last two tests call the tag functions directly, on which the text
 * and the posted tips rest.
 */
import { expect, test } from 'vitest'
import { reviews } from '#backend/content/wom'
import { openPage } from '#tests/openPage'
import { device, navigateTo } from '@/runtime'
import { format } from '@/utils/dates'
import { addTag, removeTag } from './tags'

const driver = 1001
/**
 * The own property size hides the getter of File, so a file can claim 20 MB without holding them.
 * The type follows from the ending: .mp4 is a video, anything else a picture.
 */
const file = (name: string, size = 10) =>
  Object.defineProperty(new File([name], name, { type: name.endsWith('.mp4') ? 'video/mp4' : 'image/jpeg' }), 'size', {
    value: size,
  })

/** The form of series 1, opened from another page. */
async function openForm() {
  // The review page lies below the form, so that there is a page to go back to after posting.
  const app = await openPage('chooseCar/pages/wom_detail/wom_detail?id=1', { user: driver })
  await navigateTo('chooseCar/pages/wom_detail/wom_add', { id: 1 })
  await app.wait(1)
  device.permission = async () => true
  return {
    ...app,
    // The device's picker is replaced before the tap, because the tap is what calls it.
    async add(what: '添加图片' | '添加视频', ...files: File[]) {
      device.pickFiles = async () => files
      await app.tap(what)
    },
    async fill() {
      await app.tap('请选择车型')
      await app.tap('.model')
      await app.tap('请选择时间')
      await app.tap('确认')
      await app.type('购买价格', '9.98')
      await app.tap('请选择地点')
      await app.tap('确认')
      await app.tap('空间')
      await app.tap('续航')
      // Typing replaces the whole text, so the tag lines that the two taps put there are read
      // first and written back in front of the new words.
      await app.type('说说用车', `${(app.find('textarea') as HTMLTextAreaElement).value}够跑一天`)
    },
  }
}

test('a review goes out once, with what is still in the form, and is then among the reviews', async () => {
  const app = await openForm()
  await app.tap('发布')
  expect(app.text()).toContain('请选择购买车型')
  await app.fill()
  await app.add('添加视频', file('clip.mp4'))
  // Pictures and a video exclude each other: with a video neither button is left, and once it is
  // deleted pictures can be added, which hides the button for videos.
  expect(app.text()).not.toMatch(/添加图片|添加视频/)
  await app.tap('删除')
  await app.add('添加图片', file('a.jpg'), file('b.jpg'))
  expect(app.text()).not.toContain('添加视频')

  // The answer is held back so that the second tap comes while the first post is still on its way;
  // the list of one body below shows that it sent nothing.
  const arrive = app.hold('AddWOM')
  await app.tap('发布')
  await app.tap('.van-button')
  await arrive()
  expect(app.text()).toContain('发布成功，请等待审核')
  const { vehicleID, vehicleName, wxavatarUrl } = app.backend.rows(reviews)[0]!
  // The tips don't follow the text: 空间 was tapped first and leads in detail, yet 续航 leads in tips.
  // Fields for a video that isn't there go out as empty strings.
  expect(app.sent('AddWOM').map(({ body }) => body)).toEqual([
    {
      seriesId: '1',
      vehicleID,
      vehicleName,
      buyTime: format(new Date(), 'yyyy-MM-dd'),
      buyPrice: '9.98',
      buyCity: '东城区',
      address: '',
      detail: '#空间 \n#续航 够跑一天',
      tips: '续航,空间',
      imgUrl: expect.stringMatching(/^[^,]+\.jpg,[^,]+\.jpg$/),
      videoUrl: '',
      poster: '',
      videoSize: '',
      duration: '',
      userId: driver,
      wxavatarUrl,
      wxnickName: '老陈跑城配',
    },
  ])
  // The form closes by itself a while after the message, so the route is checked only after 1.5
  // seconds.
  await app.wait(1500)
  expect(app.route()).toBe('chooseCar/pages/wom_detail/wom_detail')
})

test('a video of 20 MB is taken, a larger one not; it goes out with its cover and size', async () => {
  // In bytes, 20971520. Both sides of the border are tried: one byte more is refused, exactly this
  // many are taken.
  const limit = 20 * 1024 * 1024
  const app = await openForm()
  await app.fill()
  await app.add('添加视频', file('long.mp4', limit + 1))
  expect(app.text()).toContain('视频大于20M')
  await app.add('添加视频', file('clip.mp4', limit))
  await app.tap('发布')
  expect(app.sent('AddWOM')[0]!.body).toMatchObject({
    imgUrl: '',
    videoUrl: expect.stringContaining('.mp4'),
    poster: expect.stringContaining('.jpg'),
    videoSize: limit,
  })
})

test('when a photo does not get through, nothing is posted and the form stays as it was', async () => {
  const app = await openForm()
  await app.fill()
  // Only one of the two uploads fails, so a single tap on 重试 completes the set before the next
  // attempt.
  app.fail('UploadFile')
  await app.add('添加图片', file('a.jpg'), file('b.jpg'))
  await app.tap('发布')
  expect(app.text()).toContain('上传失败')
  expect(app.sent('AddWOM')).toEqual([])
  await app.tap('[aria-label=重试]')
  // After a 500 the post may or may not have arrived, so the next 发布 asks first and 再次提交 confirms
  // it. Going back in between asks too, and 继续编辑 keeps the form.
  app.fail('AddWOM', 500)
  await app.tap('发布')
  await app.back()
  await app.tap('继续编辑')
  expect(app.text()).toMatch(/9\.98[^]*够跑一天/)
  await app.tap('发布')
  await app.tap('再次提交')
  expect(app.text()).toContain('发布成功')
})

test('tags or models that don’t come keep nobody from writing', async () => {
  const app = await openForm()
  // The form has already loaded its lists once; it is left and opened anew so that the failures
  // meet fresh requests.
  await app.back()
  app.fail('GetTips', 500)
  app.fail('GetCarListBySeriesId', 500)
  await navigateTo('chooseCar/pages/wom_detail/wom_add', { id: 1 })
  await app.wait(1)
  await app.type('说说用车', '先写着')
  await app.tap('标签没有加载出来')
  await app.tap('请选择车型')
  await app.tap('重新加载')
  await app.tap('.model')
  await app.tap('续航')
  expect((app.find('textarea') as HTMLTextAreaElement).value).toBe('先写着\n#续航 ')
})

test('a price of 80000万 is asked about; tags chosen before the app ended go out though their list doesn’t come', async () => {
  const app = await openForm()
  await app.fill()
  // The field counts in 万: 80000 times 10,000 is 800,000,000, which is 8亿.
  await app.type('购买价格', '80000')
  expect(app.text()).toContain('约8亿元')
  await app.tap('发布')
  await app.tap('返回修改')
  await app.type('购买价格', '8')
  // Without the list after the restart, the tags can come only from what the form kept, and they
  // go out in the order of the text.
  app.fail('GetTips', 500)
  await app.restart()
  await app.tap('发布')
  expect(app.sent('AddWOM').map(({ body }) => body)).toMatchObject([{ buyPrice: '8', tips: '空间,续航' }])
})

test('a visitor signs in first', async () => {
  const app = await openPage('chooseCar/pages/wom_detail/wom_add?id=1')
  expect(app.route()).toBe('pages/user/login_page')
  expect(app.sent('GetTips')).toEqual([])
})

test('tags begin lines of the text', () => {
  // The first tag gets no line break before it, since the text is still empty; the second does.
  expect(addTag(addTag('', '续航'), '空间')).toBe('#续航 \n#空间 ')
})
// In the third row #空间大 doesn't match "#空间 " with its blank, so the second line is taken: three
// characters are cut, the blank is trimmed and 小 stays. In the fourth the blank is gone, the bare
// mark matches, and the emptied line disappears altogether.
test.each([
  ['#续航 \n#空间 ', '续航', '#空间 '],
  ['#续航 够用\n#空间 大', '空间', '#续航 够用\n大'],
  ['#空间大 好\n#空间 小', '空间', '#空间大 好\n小'],
  ['#续航', '续航', ''],
  ['自己改过了', '续航', '自己改过了'],
])('from %j the tag %s is taken out', (text, tag, left) => expect(removeTag(text, tag)).toBe(left))
