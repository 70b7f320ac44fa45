/*
 * Follows the company side as a manager, then as the seller just hired, all on one phone. The
 * account made in the first steps is the one that logs in later, so its phone number and password
 * must stay the same in both places. A second walk lets a colleague's change meet an open form and
 * looks at the room this leaves.
 */
import { expect } from 'vitest'
import { fleets } from '../../backend/fleet/organisation/companies.ts'
import { journey } from '../journey.ts'

journey('a manager hires a seller, who finds their own work and news', { as: 'fleet' }, async phone => {
  await phone.open('qm/pages/home/home')
  await phone.tap('员工管理')
  await phone.tap('新增')
  await phone.type('姓名', '慕容晓晓')
  await phone.type('手机', '13900001111')
  await phone.type('密码', 'abc12345')
  await phone.tap('岗位')
  await phone.tap('销售')
  await phone.tap('确认')
  await phone.tap('管辖')
  await phone.tap('鹏程绿运深圳分公司')
  await phone.tap('确定')
  await phone.tap('提交')
  await phone.isAt('qm/pages/user/user')
  await phone.sees('慕容晓晓')

  await phone.back()
  await phone.tap('菜单')
  await phone.tap('通知管理')
  // One notice for each of two posts. The manager sees both; the seller must later find the first
  // and not the second.
  for (const reader of ['销售', '财务']) {
    await phone.tap('发布公司公告')
    await phone.type('标题', `请${reader}开会`)
    await phone.type('内容', '明天下午三点')
    await phone.tap('让谁看到')
    await phone.tap(reader)
    await phone.tap('确认')
    await phone.tap('确认发布')
    await phone.isAt('qm/pages/notice/notice')
    await phone.sees(`请${reader}开会`)
  }
  await phone.back()
  await phone.tap('菜单')
  // The manager's account has to be released before the same phone can log in as the seller.
  await phone.tap('解除绑定')
  await phone.tap('确定')
  await phone.isAt('pages/my/my_center')

  await phone.tap('Qormi管车-企业端')
  await phone.type('请输入账号', '13900001111')
  await phone.type('请输入密码', 'abc12345')
  await phone.tap('我已阅读并同意')
  await phone.tap('.van-button')
  await phone.sees('销售工作台')
  await phone.lacks('员工管理')
  await phone.tap('菜单')
  await phone.tap('通知管理')
  await phone.tap('公司公告')
  await phone.sees('请销售开会')
  await phone.lacks('请财务开会')
})

journey(
  'a long text that a colleague has written leaves room for the form and its button',
  { as: 'fleet', at: 'qm/pages/fleet/add?id=3' },
  async phone => {
    await phone.type('联系人', '林工')
    // Changed in the backend while the form is open and already edited, so that saving runs into a
    // clash. The name is 800 characters long.
    phone.backend.find(fleets, 3)!.liaisonMan = '许工'.repeat(400)
    await phone.tap('修改')
    await phone.sees('换成同事的')
    // The note has to bound its own height; if it grew with the text, it would push the form and
    // its button away.
    expect((await phone.page.locator('.clash-note').boundingBox())!.height).toBeLessThan(100)
  },
)
