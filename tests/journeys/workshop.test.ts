/*
 * Walks the maintenance pages in a real browser, with each journey opening at the workbench. The
 * first starts signed out and checks that the binding survives a return to the main account but
 * not its removal. The second starts as the workshop role and compares a month's figures between
 * company and shop.
 */
import { demoAccounts } from '../../backend/index.ts'
import { journey } from '../journey.ts'

const workbench = 'maintenance/pages/home/home'
const { tel, pwd } = demoAccounts[0]!

journey('a link to the workbench leads through sign-in and binding, once', { at: workbench }, async phone => {
  await phone.tap('密码登录')
  await phone.type('请输入手机号', tel)
  await phone.type('请输入密码', pwd)
  await phone.tap('我已阅读并同意')
  await phone.tap('登录')
  await phone.isAt('maintenance/pages/Auth/binding')
  await phone.type('请输入账号', 'zhouji')
  await phone.type('请输入密码', 'wrong')
  await phone.tap('.van-button')
  await phone.sees('账号或密码错误')
  await phone.shot('refused')
  // Only the password is typed again: the account stays in its field, and the binding accepts the
  // same password as the sign-in.
  await phone.type('请输入密码', pwd)
  await phone.tap('.van-button')
  await phone.isAt(workbench)

  await phone.tap('返回主账号')
  await phone.isAt('pages/my/my_center')
  await phone.tap('维修系统')
  await phone.isAt(workbench)
  await phone.tap('菜单')
  await phone.tap('解除绑定')
  await phone.tap('确定')
  await phone.isAt('pages/my/my_center')
  await phone.tap('维修系统')
  await phone.isAt('maintenance/pages/Auth/binding')
})

journey('the owner reads a shop’s figures and comes back', { as: 'workshop', at: workbench }, async phone => {
  const change = async (shop: string) => {
    await phone.tap('菜单')
    await phone.tap('.desk-menu__line') // 切换门店
    await phone.tap(shop)
    await phone.tap('确认')
    await phone.sees('切换成功')
    await phone.reload()
  }
  const month = async () => {
    await phone.tap('统计')
    await phone.tap('本月')
    // Waits for a number to be there, because `allInnerTexts` takes what it finds at once and
    // would return an empty or half-filled list.
    await phone.sees(/总产值\(元\)\s*[\d.]+/)
    const figures = await phone.page.locator('.page dl').allInnerTexts()
    // Leaves the statistics again, so that `change` finds the menu where it expects it.
    await phone.tap('工作台')
    return figures.join()
  }
  const own = await month()
  await change('周记宝安店')
  await phone.tap('菜单')
  await phone.sees('段永平')
  await phone.shot('in a shop')
  await phone.back()
  if ((await month()) === own) throw new Error('the shop shows the figures of the company')
  await change('周记新能源汽车维修')
  if ((await month()) !== own) throw new Error('the company shows the figures of its shop')
})
