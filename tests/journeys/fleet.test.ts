/*
 * Takes a member through binding a fleet account, moving between its tabs and unbinding it again.
 */
import { journey } from '../journey.ts'

journey('a member binds a fleet account, works, and unbinds', { user: 1001, at: 'pages/my/my_center' }, async phone => {
  await phone.tap('Qormi管车-企业端')
  await phone.isAt('qm/pages/company/binding')
  await phone.type('请输入账号', '13820000007')
  await phone.type('请输入密码', 'zv123456')
  await phone.tap('我已阅读并同意')
  await phone.tap('.van-button')
  await phone.isAt('qm/pages/home/home')
  await phone.sees('鹏程绿运深圳分公司')
  await phone.sees(/告警/)

  await phone.tap('车辆')
  await phone.isAt('qm/pages/carinfo/carinfo')
  await phone.sees('已租车辆')
  await phone.tap('工作台')
  await phone.sees('车管工具台')
  // The workbench must still be the open tab after a reload.
  await phone.reload()
  await phone.sees('车管工具台')
  await phone.shot('workbench')

  await phone.tap('菜单')
  await phone.tap('解除绑定')
  await phone.tap('确定')
  await phone.isAt('pages/my/my_center')
  // The same entry must ask for an account again, which shows that the binding is gone.
  await phone.tap('Qormi管车-企业端')
  await phone.isAt('qm/pages/company/binding')
})
