import { expect, test } from 'vitest'
import { policies } from '#backend/fleet/vehicles/records'
import { dayFromNow } from '#backend/time'
import { navigateTo } from '@/runtime'
import { openPage } from '#tests/openPage'
import { dayAfter } from '@/utils/periods'

const kinds = (app: Awaited<ReturnType<typeof openPage>>) => app.all('.record-card h3').map(card => card.textContent)

test('three policies at once for a vehicle; one is changed, one deleted', async () => {
  const app = await openPage('qm/pages/carinfo/detail?id=60', { as: 'fleet' })
  await app.tap('保单记录')
  expect(kinds(app)).toEqual([])
  await app.tap('新增')
  await app.tap('新增险种')
  await app.tap('.van-picker-column__item')
  await app.tap('确认')
  expect(app.text()).toContain('保险类型已存在')
  await app.tap('承运人责任险')
  await app.tap('确认')

  // What it speaks of unfolds: each kind asks for its last day, usually a year on.
  for (const at of [0, 1, 2]) {
    await app.wait(2000)
    await app.tap('提交')
    expect(app.text()).toContain('保险到期日不能为空')
    expect(app.all('.fold-section.open')).toHaveLength(at + 1)
    await app.tap('结束日期', at)
    await app.tap('确认')
  }
  app.fail('Addnew', 'unanswered')
  await app.tap('提交')
  await app.wait(1500)
  const [{ body } = { body: [] }] = app.sent('AppCarInsure/Addnew')
  const cover = { insureStartTime: dayFromNow(0), insureEndTime: dayAfter(dayFromNow(0), { years: 1, days: -1 }) }
  expect(body).toMatchObject(
    [3, 1, 2].map(insureType => ({ insureType, carId: 60, companyId: 1, insureAmount: 0, ...cover })),
  )
  expect(kinds(app)).toHaveLength(3)

  await app.tap('商业险')
  await app.tap('.van-icon-edit')
  await app.type('保费', '12a')
  await app.tap('修改')
  expect(app.text()).toContain('请输入正确的金额')
  await app.type('保费', '4860.55')
  await app.tap('修改')
  await app.wait(1500)
  expect(app.text()).toContain('4860.55')

  await app.tap('.van-icon-edit')
  await app.tap('删除')
  app.fail('AppCarInsure/Delete', 'unanswered')
  await app.tap('.van-dialog__confirm')
  await app.wait(1500)
  expect(app.route()).toBe('qm/pages/carInsure/carInsure')
  expect(kinds(app).sort()).toEqual(['交强险', '承运人责任险'])
  expect(app.backend.rows(policies).filter(({ carId }) => carId === 60)).toHaveLength(2)
})

test('without any kind of insurance nothing is sent', async () => {
  const app = await openPage('qm/pages/carInsure/add', { as: 'fleet' })
  await app.tap('提交')
  expect(app.text()).toContain('车牌号不能为空')
  await app.wait(2000)
  await app.tap('车牌')
  await app.tap('.picker-page__row')
  await app.tap('交强险')
  await app.type('保险单号', 'PDZA1')
  // What was typed isn't lost by a slip of the finger.
  await app.tap('.remove')
  await app.tap('取消')
  await app.tap('.remove')
  await app.tap('.van-dialog__confirm')
  await app.tap('.remove')
  await app.tap('提交')
  expect(app.text()).toContain('至少填写一项')
  expect(app.sent('Addnew')).toEqual([])
})

test('cover that runs out is renewed by a policy of its own', async () => {
  const app = await openPage('qm/pages/carinfo/carInsureListDq', { as: 'fleet' })
  const rows = () => app.all('.record-card').map(card => card.textContent)
  const [due] = rows()
  const [old] = app.backend.rows(policies).filter(({ insureEndTime }) => insureEndTime === dayFromNow(-7))
  let fee = 1250
  const renew = async () => {
    await app.tap('.record-card')
    await app.type('保费', String(fee++))
    await app.choose('保险起始日', String(new Date().getFullYear() + 1))
    await app.tap('新增一条保单')
  }
  await renew()
  await app.choose('结束日期')
  const before = { ...old }
  // Nobody knows whether it has arrived, and the user begins again.
  app.fail('Addnew', 'unanswered', 'andGone')
  await app.tap('提交')
  await app.back()
  await app.reconnect()
  await renew()
  await app.wait(1500)
  const { carId, insureType } = before
  const its = app.backend.rows(policies).filter(one => one.carId === carId && one.insureType === insureType)
  expect(its).toMatchObject([{ insureAmount: 1250 }, before])
  expect(rows()).not.toContain(due)
  expect(rows().length).toBeGreaterThan(5)
})

test('whoever deletes a policy that runs out stays in the list of those due', async () => {
  const app = await openPage('qm/pages/home/home', { as: 'fleet' })
  await navigateTo('qm/pages/carinfo/carInsureListDq')
  await app.wait(1)
  await app.tap('.record-card')
  await app.tap('删除')
  await app.tap('.van-dialog__confirm')
  await app.wait(1500)
  expect(app.route()).toBe('qm/pages/carinfo/carInsureListDq')
})
