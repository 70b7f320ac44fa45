/*
 * Takes the recruitment pages through their whole course: filtering jobs, filling in a driver's
 * profile, getting an employer's number and posting a job. The first two tests call the helpers
 * for pay and tags directly; the others work the pages and then compare the screen, the requests
 * and the backend's rows. Several depend on who is signed in, because profiles, drafts and numbers
 * belong to a member.
 */
import { expect, test } from 'vitest'
import { jobs, profiles } from '#backend/content/recruitment'
import { openPage, type TestApp } from '#tests/openPage'
import type { JobRecord } from '$ajax/recruitment'
import { getStorage } from '@/runtime'
import { payOf, tagsOf } from './jobs'

const list = 'recruitment/pages/recruitmentIndex/recruitmentIndex'
const detail = 'recruitment/pages/recruitmentDetail/recruitmentDetail'
const profile = 'recruitment/pages/addRecruitmentUser/addRecruitmentUser'

// Each end is shortened by itself: 999 stays below 1000 and is kept, 12345 becomes 12.345 and
// rounds to 12.35k. Ends in the wrong order aren't swapped, and a highest pay of 0 means that it
// is to be talked about.
test.each([
  [5000, 8000, '5k-8k元/月'],
  [800, 1200, '800-1.2k元/月'],
  [999, 12345, '999-12.35k元/月'],
  [9000, 5000, '9k-5k元/月'],
  [9000, 0, '面议'],
])('a pay from %s to %s reads %s', (minSalary, maxSalary, text) => {
  expect(payOf({ minSalary, maxSalary } as JobRecord, '-', '元/月')).toBe(text)
})

// In turn: empty, missing, no JSON, JSON but no list, and a list whose entries have no name. None
// of them may throw.
test.each(['', null, '五险一金', '{}', '[null,{}]'])('tags that say nothing (%s) are none', tag => {
  expect(tagsOf({ tag } as JobRecord)).toEqual([])
})

test('jobs by pay, tag and city; what was only tapped changes nothing', async () => {
  const app = await openPage(list)
  // Reads the latest request each time it is called, so it has to follow the tap that sends one.
  const asked = () => app.sent('GetRecruitmentList').at(-1)!.query
  expect(asked()).toEqual({ cityName: '', tag: '', minSalary: '0', maxSalary: '0', page: '1' })

  await app.tap('薪资')
  await app.tap('5千以下')
  await app.tap('关闭')
  // Closing the sheet drops the choice: its words don't show and no second request goes out.
  expect([app.text().includes('5千以下'), app.sent('GetRecruitmentList').length]).toEqual([false, 1])

  await app.tap('薪资')
  await app.tap('3万以上')
  await app.tap('确定')
  // Pay is asked for in thousands, and a highest pay of 0 sets no upper limit.
  expect(asked()).toMatchObject({ minSalary: '30', maxSalary: '0' })
  expect(app.text()).toContain('暂无数据哟~')
  await app.tap('3万以上')
  await app.tap('5千-6千')
  await app.tap('确定')
  expect(asked()).toMatchObject({ minSalary: '5', maxSalary: '6' })

  await app.tap('5千-6千')
  // Takes the pay filter back, which is why both limits are '0' again in the last request.
  await app.tap('取消')
  await app.tap('更多筛选')
  // The same words stand on the cards. Counting those gives the index of the next match, the one
  // in the sheet.
  await app.tap('夜班补贴', app.all('.job-tags span').filter(({ textContent }) => textContent === '夜班补贴').length)
  await app.tap('确定')
  await app.tap('全国')
  await app.tap('深圳', app.all('article span').filter(({ textContent }) => textContent === '深圳').length)
  expect(asked()).toEqual({ cityName: '深圳', tag: '708', minSalary: '0', maxSalary: '0', page: '1' })
  expect(app.all('article').every(card => /夜班补贴.*深圳/s.test(card.textContent!))).toBe(true)
  // `every` is true for an empty list as well, so the check before it proves something only if
  // there are cards.
  expect(app.all('article').length).toBeGreaterThan(0)
})

/** Types a driver's profile and saves it. */
async function fillIn(app: TestApp, phone: string) {
  await app.type('请输姓名', '陈志远')
  await app.type('请输入手机号', phone)
  await app.choose('驾照类型', '暂无')
  await app.type('填写数字或者面议', '面议')
  await app.type('请输入基本描述', '跑城配八年')
  await app.tap('确定')
}

test('an employer hears from drivers who have told who they are, and nobody else sees the number', async () => {
  const app = await openPage(`${detail}?id=60`, { user: 1001 })
  // The backend does have a number, so where the page shows none it is being held back.
  expect(app.backend.find(jobs, 60)!.conTel).toBe('13800138000')
  await app.tap('立即沟通')
  expect(app.route()).toBe(profile)
  expect(app.text()).toContain('请先完善个人资料')
  // Eleven digits, but no mobile number. It is refused before anything is sent, which the single
  // request counted below confirms.
  await fillIn(app, '12345678901')
  expect(app.text()).toContain('手机号格式不正确')
  await fillIn(app, '19900000001')
  expect(app.text()).toContain('信息保存成功')
  expect(app.sent('AddDriverInfo')).toHaveLength(1)
  expect(app.sent('AddDriverInfo')[0]!.body).toEqual({
    id: 0,
    name: '陈志远',
    jzType: '暂无',
    isCar: 0,
    price: '面议',
    result: '跑城配八年',
    openId: '',
    userId: 1001,
    phone: '19900000001',
  })
  await app.tap('.van-dialog__confirm')
  expect(app.route()).toBe(detail)

  // The number is fetched at the tap; if that fails, no contact is shown.
  app.fail('GetRecruitmentDetail')
  await app.tap('立即沟通')
  expect(app.text()).not.toContain('联系电话')
  app.fail('GetDriverInfoDetail') // the backend knows by itself who may have the number
  await app.tap('立即沟通')
  expect(app.text()).toContain('联系电话:13800138000')
})

test('a job without a number has ours; a guest signs in first', async () => {
  // Empties the number before the page opens, so that the general one has to take its place.
  const unnamed = (backend: TestApp['backend']) => void (backend.find(jobs, 60)!.conTel = '')
  const driver = await openPage(`${detail}?id=60`, { user: 1003, prepare: unnamed })
  await driver.tap('立即沟通')
  expect(driver.text()).toContain('联系电话:400-000-5678')

  const guest = await openPage(`${detail}?id=60`)
  await guest.tap('立即沟通')
  // The guest is led to the sign-in before any profile is asked for.
  expect([guest.route(), guest.sent('GetDriverInfoDetail')]).toEqual(['pages/user/login_page', []])
})

test('a guest who signs in goes on with what they have typed, though the phone has ended the app meanwhile', async () => {
  const guest = await openPage(profile)
  await guest.type('请输入基本描述', '跑城配八年')
  // Gives the form time to store its draft.
  await guest.wait(500)
  // Only the draft is carried into the second app, as if the phone had ended the first one.
  const storage = { form_drafts_0: getStorage('form_drafts_0') }

  const driver = await openPage(profile, { user: 1001, storage })
  expect(driver.find('textarea')).toMatchObject({ value: '跑城配八年' })
  // The guest's draft passes to the member who signs in and doesn't remain for the next guest.
  expect(getStorage('form_drafts_0')).toBeUndefined()
  await fillIn(driver, '19900000001')
  await driver.tap('.van-dialog__confirm')
  // Saving the profile also clears the draft under the member's own number.
  expect(getStorage('form_drafts_1001')).toBeUndefined()
})

test('a second profile replaces the first, also when its answer gets lost', async () => {
  const app = await openPage(profile, { user: 1003 })
  app.fail('AddDriverInfo', 'unanswered')
  await fillIn(app, '19900000003')
  // Exactly one row for the member: the new name has replaced the old profile, and the lost answer
  // led to no second request.
  expect(app.backend.rows(profiles).map(({ userId, name }) => [userId, name])).toEqual([[1003, '陈志远']])
  expect([app.text(), app.sent('AddDriverInfo').length]).toEqual([expect.stringContaining('信息保存成功'), 1])
})

test('why a profile was turned down stays on the screen, and what was typed in its form', async () => {
  const app = await openPage(profile, { user: 1006 })
  await fillIn(app, '19900000006')
  expect(app.text()).toContain('保存失败 您已被禁言')
  await app.tap('.van-dialog__confirm')
  // Confirming a failure leads nowhere, unlike after a success, so the text can be corrected and
  // sent again.
  expect([app.route(), app.text().includes('陈志远')]).toEqual([profile, true])
})

test('a job is posted, approved and found', async () => {
  // With `holdBack` a new job waits for approval and isn't among the rows until `approve()` is
  // called.
  const app = await openPage(list, { user: 1001, holdBack: true })
  await app.tap('发布职位')
  await app.tap('发布')
  expect(app.text()).toContain('请填写职位标题')
  await app.type('请输入职位标题', '夜间配送司机')
  await app.type('请输入最低薪资', '9000')
  await app.type('请输入最高薪资', '5000')
  await app.tap('添加标签')
  await app.tap('夜班补贴')
  await app.tap('五险一金')
  await app.tap('确定')
  await app.choose('请选择省/市/区', '广东省', '深圳市', '宝安区')
  await app.type('请填写详细地址(如:*街*号*)', '创业路18号')
  await app.type('请输入职位描述', '两人一车')
  await app.tap('发布')
  expect(app.text()).toContain('发布成功 正在努力审核')

  // The job travels as JSON text in `dto`, and its tags as JSON text within that, so it takes two
  // rounds of parsing.
  const { dto, AreaName } = app.sent('AddDriverInfo')[0]!.body as { dto: string; AreaName: string }
  const { tag, ...job } = JSON.parse(dto)
  // The order isn't that of the taps: 夜班补贴 was tapped first but comes second.
  expect(JSON.parse(tag).map((each: { categoryDname: string }) => each.categoryDname)).toEqual(['五险一金', '夜班补贴'])
  expect([AreaName, job]).toEqual([
    '深圳',
    {
      position: '夜间配送司机',
      minSalary: '9000',
      maxSalary: '5000',
      address: '广东省深圳市宝安区创业路18号',
      description: '两人一车',
      areaName: '深圳',
    },
  ])
  await app.tap('.van-dialog__confirm')
  expect(app.route()).toBe(list)
  // Still the number from before, as the job hasn't been approved.
  expect(app.backend.rows(jobs)).toHaveLength(60)
  app.backend.approve()
  // The form asked for no phone number; the backend has added one to the job.
  expect(app.backend.rows(jobs)[0]).toMatchObject({ position: '夜间配送司机', conTel: '19900000001' })
})

test('a job in a county of a municipality is one of that city', async () => {
  const app = await openPage('recruitment/pages/recruitmentRelease/recruitmentRelease', { user: 1001 })
  await app.type('请输入职位标题', '县城配送司机')
  await app.type('请输入最低薪资', '5000')
  await app.type('请输入最高薪资', '9000')
  await app.tap('添加标签')
  await app.tap('五险一金')
  await app.tap('确定')
  // The middle choice, 县, only groups the counties. It is left out of what is shown and of the
  // address.
  await app.choose('请选择省/市/区', '重庆市', '县', '云阳县')
  expect(app.text()).toContain('重庆市 云阳县')
  await app.type('请填写详细地址(如:*街*号*)', '滨江路18号')
  await app.type('请输入职位描述', '两人一车')
  await app.tap('发布')
  // The area is 重庆, from the municipality and without its 市, not the county. Nothing is held back
  // here, so the job is among the rows at once.
  expect(app.backend.rows(jobs)[0]).toMatchObject({ areaName: '重庆', address: '重庆市云阳县滨江路18号' })
})
