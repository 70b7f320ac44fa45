import { expect, test } from 'vitest'
import { users } from '#backend/catalogue/users'
import { applications, members, type Application } from '#backend/content/rewards/members'
import { balanceOf } from '#backend/content/rewards/ledger'
import type { Backend } from '#backend/index'
import { openPage, type TestApp } from '#tests/openPage'

const FORMS = 'perplePromotion/pages/egistrationInformation'
const CENTRE = 'perplePromotion/pages/luckyDraw/luckyDraw'

/** A woman whose profile says nothing of it, and who has told nothing yet. */
const unknown = ({ find }: Backend) => void Object.assign(find(users, 1002)!, { wxgender: 0 })
async function fillIn(app: TestApp) {
  await app.type('姓名', '林晓凤')
  await app.tap('女')
  await app.choose('所在城市')
  await app.type('地址', '科技园1号')
  await app.type('月收入', '8000')
}

test('a first record pays 2 yuan, reaches the profile, and files its video account as it was typed', async () => {
  const app = await openPage(`${FORMS}/userInfo?TaskId=11&TaskId2=14`, { user: 1002, prepare: unknown })
  await fillIn(app)
  await app.type('视频账号ID', 'xiaofeng')
  await app.tap('提交')
  expect(app.text()).toContain('请输入视频平台')
  await app.type('视频账号平台', '抖音')
  await app.tap('去车主认证')
  expect(app.text()).toMatch(/恭喜您获得 2元 现金~/)
  expect(app.backend.find(users, 1002)).toMatchObject({ wxgender: 2 })
  expect(balanceOf(app.backend, 1002, 'money')).toBe(5) // 2, and 3 once staff have seen the account
  expect(app.sent('InsertWxVipInfoItem')[0]!.body).toEqual({
    UserId: 1002,
    Type: 3,
    TaskId: '14',
    VipId: app.backend.rows(members)[0]!.vipid,
    videoPt: '抖音',
    videoPtId: 'xiaofeng',
  })
  await app.tap('确定')
  expect(app.route()).toBe('my/pages/vehicleAuthentication/vehicleAuthentication')
})

test.each([
  ['who has no nickname yet', 1005, ''],
  ['who has changed theirs on another phone', 1002, '林队长'],
])('the record of somebody %s completes their profile, and takes nothing from it', async (_, id, wxnickName) => {
  const app = await openPage(`${FORMS}/userInfo?TaskId=11`, { user: id, prepare: unknown })
  Object.assign(app.backend.find(users, id)!, { wxnickName, cityId: '' })
  await fillIn(app)
  await app.tap('货运平台')
  for (const text of ['快狗', '确定', '提交']) await app.tap(text)
  expect(app.backend.find(users, id)).toMatchObject({ wxnickName, wxgender: 2, cityId: '北京市' })
})

test('a record whose answer got lost is found, and all that follows done all the same', async () => {
  const app = await openPage(`${FORMS}/userInfo?TaskId=11&TaskId2=14`, { user: 1002, prepare: unknown })
  await fillIn(app)
  await app.type('视频账号ID', 'xiaofeng')
  await app.type('视频账号平台', '抖音')
  app.fail('GetWxVipinfoListAsyn', 500) // tells of applications alone
  app.fail('InsertVipInfo', 'unanswered')
  await app.tap('提交')
  expect(app.text()).toMatch(/恭喜您获得 2元 现金~/)
  expect(app.sent('InsertVipInfo')).toHaveLength(1)
  expect(app.backend.find(users, 1002)).toMatchObject({ wxgender: 2 })
  expect(app.sent('InsertWxVipInfoItem')[0]!.body).toMatchObject({ TaskId: '14', videoPtId: 'xiaofeng' })
})

test('a refused record keeps what was typed', async () => {
  const app = await openPage(`${FORMS}/userInfo?TaskId=11`, { user: 1002 })
  await fillIn(app)
  await app.tap('提交')
  expect(app.text()).toContain('请选择货运平台')
  await app.tap('货运平台')
  for (const text of ['快狗', '货拉拉', '确定']) await app.tap(text)
  app.backend.add(members, vipid => ({ ...app.backend.rows(members)[0]!, vipid, userId: 1002 }))
  await app.tap('提交')
  expect(app.text()).toContain('您已完善过会员信息')
  expect(app.text()).toContain('快狗-货拉拉')
  expect(app.text()).not.toContain('恭喜您获得')
})

test('a member adds a video account to the record; a refused one isn’t called filed', async () => {
  const app = await openPage(`${FORMS}/userInfo?TaskId=14`, { user: 1001, holdBack: true })
  await app.type('视频账号ID', 'laochen')
  await app.type('视频账号平台', '快手')
  app.backend.add<Application>(applications, id => ({ id, userId: 1001, taskId: 14, type: 3, status: 0, told: {} }))
  await app.tap('提交')
  expect(app.text()).toContain('您已提交过申请，请耐心等待审核')
  app.backend.remove(applications, ({ userId }) => userId === 1001)
  await app.tap('提交')
  expect(app.text()).toContain('您的信息申请已提交，请耐心等待工作人员审核，谢谢！')
  expect(app.sent('InsertVipInfo')).toEqual([])
})

test('an application tells what its form shows, under its own task, and the tasks say how it stands', async () => {
  const app = await openPage(CENTRE, { user: 1001, holdBack: true })
  await app.tap('跟车拍摄')
  expect(app.text()).toContain('西乡街道宝源路1065号')
  await app.tap('提交')
  expect(app.text()).toContain('请选择空闲时间段')
  await app.tap('空闲时间段')
  for (const text of ['每周三', '每周一', '确定']) await app.tap(text)
  await app.tap('提交')
  expect(app.sent('InsertWxVipInfoItem').map(({ body }) => body)).toEqual([
    {
      UserId: 1001,
      Type: 1,
      TaskId: 12,
      vipid: 1,
      name: '陈志远',
      sex: 1,
      mobile: '19900000001',
      platform: '货拉拉-快狗',
      income: '9500',
      address: '西乡街道宝源路1065号',
      freeTime: '每周三、每周一',
    },
  ])
  await app.tap('确定')
  expect(app.route()).toBe(CENTRE)
  for (const state of ['未审核', '已审核', '已完成']) {
    expect(app.text()).toMatch(new RegExp(`领20元现金 ${state}`))
    app.backend.approve()
    await app.leaveAndReturn()
  }
})

test('whoever picks the sticker up needs no address', async () => {
  const app = await openPage(`${FORMS}/carSticker?TaskId=13`, { user: 1002 })
  await app.type('姓名', '林晓峰')
  await app.type('手机号码', '1990000000')
  await app.tap('提交')
  expect(app.text()).toContain('请输入正确的手机号')
  await app.type('手机号码', '19900000002')
  await app.tap('货运平台')
  for (const text of ['其他', '确定', '提交']) await app.tap(text)
  expect(app.text()).toContain('请输入地址')
  await app.tap('自提')
  app.fail('InsertWxVipInfoItem', 'unanswered')
  await app.tap('提交')
  expect(app.text()).toContain('您的信息申请已提交')
  expect(app.sent('InsertWxVipInfoItem')).toHaveLength(1)
})

test('a record that arrived as the app ended isn’t told as an application, and its video account is filed', async () => {
  const app = await openPage(`${FORMS}/userInfo?TaskId=11&TaskId2=14`, { user: 1002, prepare: unknown })
  await fillIn(app)
  await app.type('视频账号ID', 'xiaofeng')
  await app.type('视频账号平台', '抖音')
  app.fail('InsertVipInfo', 'unanswered', 'andGone')
  await app.tap('提交')
  await app.restart()
  expect(app.text()).toMatch(/恭喜您获得 2元 现金~/)
  expect(app.sent('InsertWxVipInfoItem')).toMatchObject([{ body: { TaskId: '14', videoPtId: 'xiaofeng' } }])
})
