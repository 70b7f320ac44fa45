import { expect, test } from 'vitest'
import { followUps } from '#backend/fleet/contracts/followUps'
import { jobs } from '#backend/fleet/organisation/jobs'
import { openPage } from '#tests/openPage'

const ofOne = 'qm/pages/driverFollow/driverFollow?driverId=1&fullName=黄建军'

test('one customer’s follow-ups need no search, and a new one is for them', async () => {
  const app = await openPage(`${ofOne}&phone=19900000003`, { as: '销售' })
  expect(app.find('.search-bar')).toBeNull()
  expect(app.all('.record-card')).toHaveLength(4)
  await app.tap('新增')
  await app.tap('提交')
  expect(app.text()).toContain('客户跟进内容不能为空')
  await app.type('客户跟进内容', ' 周五上门看车 ')
  app.fail('AppDriverFollow/Add', 'unanswered')
  await app.tap('提交')
  await app.wait(1500)
  expect(app.sent('AppDriverFollow/Add')).toHaveLength(1)
  expect(app.sent('AppDriverFollow/Add')[0]!.body).toMatchObject({
    driverId: 1,
    phone: '19900000003',
    followTime: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/),
  })
  expect(app.text()).toContain('周五上门看车')

  await app.tap('周五上门看车')
  await app.type('客户跟进内容', '改到周六')
  await app.tap('修改')
  await app.wait(1500)
  expect(app.text()).toContain('改到周六')
  expect(app.backend.rows(followUps)).toHaveLength(27)
})

test('a number that may not be read is never saved', async () => {
  const app = await openPage('qm/pages/driverFollow/add', {
    as: '销售',
    prepare: ({ rows }) => {
      for (const job of rows(jobs)) job.rights = job.rights.filter(right => right.actionName !== 'viewSensitiveData')
    },
  })
  await app.tap('客户名称')
  await app.tap('马俊杰')
  await app.type('客户跟进内容', '周五上门看车')
  await app.tap('提交')
  const [sent] = app.sent('AppDriverFollow/Add')
  expect(sent!.body).toMatchObject({ driverId: 2, fullName: '马俊杰' })
  expect(sent!.body).not.toHaveProperty('phone')
})

test('all follow-ups are searched by name while it is typed', async () => {
  const app = await openPage('qm/pages/driverFollow/driverFollow', {
    as: '车管',
    prepare: backend => {
      const job = backend.rows(jobs).find(({ jobName }) => jobName === '车管')!
      const writes = ['Add', 'Update']
      job.rights = job.rights.filter(
        ({ controllerName, actionName }) => controllerName !== 'AppDriverFollow' || !writes.includes(actionName),
      )
    },
  })
  await app.type('请输入客户姓名', '黄建')
  await app.wait(600)
  expect(app.all('.record-card')).toHaveLength(4)
  expect(app.find('[aria-label="新增"]')).toBeNull()

  // This job reads them and changes none.
  await app.tap('.record-card')
  expect(app.find('textarea')).toMatchObject({ readOnly: true })
  expect(app.find('footer')).toBeNull()
})
