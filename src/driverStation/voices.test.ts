/*
 * Fills in the two forms in which drivers tell of a station, a comment on a claim written off and
 * a report, and checks the request sent as well as the row the backend keeps. Files don't come
 * from a real picker: `add` replaces it before tapping the field, so a test decides their name and
 * size.
 */
import { expect, test, vi } from 'vitest'
import { claims, comments, complaints, offerings } from '#backend/content/stations/rows'
import { openPage, type TestApp } from '#tests/openPage'
import { device } from '@/runtime'

const page = (name: string) => `driverStation/pages/${name}/${name}`
/** Picks this file for a field. */
async function add(app: TestApp, field: string, file: File) {
  vi.spyOn(device, 'pickFiles').mockResolvedValue([file])
  await app.tap(field)
  await app.wait(1)
}
const video = (name: string, bytes = 3) => new File([new Uint8Array(bytes)], name, { type: 'video/mp4' })

test('what was written off is commented on once, also when the answer gets lost', async () => {
  const app = await openPage(page('receiveRecord'), { user: 1001 })
  const before = app.backend.rows(comments).length
  await app.tap('去评价')
  await app.tap('提交')
  expect(app.text()).toContain('请选择星级')
  await app.tap('.van-rate__item', 3)
  await app.tap('提交')
  expect(app.text()).toContain('请输入评论内容')
  // 19 characters and a space: the space doesn't count, so the text stays at 10 points. The 20th
  // character makes it 20, and the video adds 10 more.
  await app.type('说说服务怎么样', '一二三四五六七八九十一二三四五六七八九 ')
  expect(app.text()).toContain('可得 10 积分')
  await app.type('说说服务怎么样', '一二三四五六七八九十一二三四五六七八九十')
  expect(app.text()).toContain('可得 20 积分')
  await add(app, '添加视频', video('检测.mp4'))
  expect(app.text()).toContain('可得 30 积分')

  // The backend stores the comment but its answer is lost. The page must move on without sending
  // again, or a second row could appear.
  app.fail('HEvaluateRecord/Add', 'unanswered')
  await app.tap('提交')
  expect(app.route()).toBe(page('receiveRecord'))
  expect(app.sent('HEvaluateRecord/Add')).toHaveLength(1)

  // The new row is expected at the front.
  const [comment] = app.backend.rows(comments)
  const claim = app.backend.find(claims, comment!.claimId)!
  expect(app.sent('HEvaluateRecord/Add')[0]!.body).toEqual({
    url: expect.stringMatching(/\.mp4$/) as string,
    score: 4,
    urlType: 2,
    serviceItemsId: claim.serviceItemsId,
    postHouseId: claim.postHouseId,
    content: '一二三四五六七八九十一二三四五六七八九十',
    ReceivingRecordId: claim.id,
  })
  expect(app.backend.rows(comments)).toHaveLength(before + 1)

  await app.tap('我的评价')
  expect(app.text()).toContain('评价2')
  await app.tap('进入驿站')
  expect([app.route(), app.query().id]).toEqual([page('stationDetail'), String(claim.postHouseId)])
})

test('a report names one of its own items of the station near the driver; a large video is left out', async () => {
  vi.spyOn(device, 'position').mockResolvedValue({ latitude: 23.1255, longitude: 113.259 } as never) // 广州, in WGS-84
  const app = await openPage(page('reportMerchant'), { user: 1001 })
  expect(Number(app.sent('GetHPostHouseList')[0]!.query.Latitude)).toBeCloseTo(23.12, 1)
  await app.tap('提交')
  expect(app.text()).toContain('请选择驿站')
  expect(app.text()).not.toContain('服务项目')

  await app.tap('选择驿站')
  await app.tap('.station-field__row', 1)
  await app.choose('服务项目')
  await app.choose('举报类型', '拒绝核销')
  await app.type('补充更多信息', '门关着，打电话没人接')
  // Changes the station after an item was chosen. The item was picked for the other station, so it
  // has to be chosen again, while type and text stay.
  await app.tap('选择驿站')
  await app.tap('.station-field__row')
  await app.tap('提交')
  expect(app.text()).toContain('请选择服务项目')
  await app.choose('服务项目')

  // One byte above 20 MB, 20971521 in all, is refused; the small file after it is taken.
  await add(app, '添加视频', video('门口.mp4', 20 * 1024 * 1024 + 1))
  expect(app.text()).toContain('视频大于20M')
  await add(app, '添加视频', video('门口.mp4'))
  await app.tap('提交')
  expect(app.text()).toContain('举报成功')

  const [told] = app.backend.rows(complaints)
  const offered = app.backend.rows(offerings).filter(({ postHouseId }) => postHouseId === told!.postHouseId)
  expect(offered.map(({ serviceItemsId }) => serviceItemsId)).toContain(told!.serviceItemsId)
  expect(app.sent('AddHComplaint')[0]!.body).toMatchObject({
    type: 3,
    content: '门关着，打电话没人接',
    url: expect.stringMatching(/\.mp4$/) as string,
  })
})
