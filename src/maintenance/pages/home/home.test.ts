import { expect, test } from 'vitest'
import { openPage, type TestApp } from '#tests/openPage'
import { useStore } from '@/store'
import { authCheckWx } from '@/store/rights'

const workbench = 'maintenance/pages/home/home'
const note = (app: TestApp) => app.find('.desk-menu .note')?.textContent

test('each door leads to its page', async () => {
  const app = await openPage(workbench, {
    as: 'workshop 施工员',
  })
  expect(app.all('h2').map(({ textContent }) => textContent)).toEqual([
    '接车开单',
    '查看记录',
    '客户营销',
    '仓储管理',
    '财务管理',
    '车间管理',
  ])
  expect(app.all('.door-tile')).toHaveLength(19)
  await app.tap('派工任务')
  expect(app.route()).toBe('maintenance/pages/sendWorkorder/sendWorkorder')
  await app.back()
  await app.tap('挂账明细')
  expect(app.route()).toBe('maintenance/pages/financialowe/financialowe')
})

test('the owner changes to a shop, also after its rights didn’t come, and comes back', async () => {
  const app = await openPage(workbench, { as: 'workshop' })
  await app.tap('菜单')
  const change = async (name: string) => {
    await app.tap('切换门店')
    await app.tap(name)
    await app.tap('确认')
  }
  app.fail('GetButton', 500)
  await change('周记宝安店')
  expect([note(app), useStore().wx_user_info.fullName]).toEqual(['周记新能源汽车维修', '周国强'])
  expect(app.text()).not.toContain('切换成功')

  await change('周记宝安店')
  expect(app.text()).toContain('切换成功')
  expect([note(app), useStore().wx_user_info.fullName]).toEqual(['周记宝安店', '段永平'])
  await change('周记新能源汽车维修')
  expect([note(app), useStore().wx_user_info.fullName]).toEqual(['周记新能源汽车维修', '周国强'])
})

test('shops that didn’t come are asked for at the tap; a colleague has none to change to', async () => {
  const app = await openPage(workbench, { as: 'workshop' })
  app.fail('GetCompanyLevelS', 500)
  await app.tap('菜单')
  expect(note(app)).toBeUndefined()
  await app.tap('切换门店')
  expect(app.text()).toContain('周记龙岗店')

  const colleague = await openPage(workbench, { as: 'workshop 接车员' })
  await colleague.tap('菜单')
  expect(colleague.text()).toContain('温晓玲')
  expect(colleague.text()).not.toContain('切换门店')
})

test('unbinding asks, ends the session at once, and the next way in asks for the password', async () => {
  const app = await openPage(workbench, { as: 'workshop' })
  await app.tap('菜单')
  await app.tap('解除绑定')
  expect(app.text()).toContain('下次登录则需要输入账号密码')
  await app.tap('确定')
  expect(app.route()).toBe('pages/my/my_center')
  expect([useStore().wx_user_info, authCheckWx('WorkOrder', 'CancelOrderInfo')]).toEqual([{}, false])
  await app.tap('维修系统')
  expect(app.route()).toBe('maintenance/pages/Auth/binding')
})
