/*
 * Builds up one work order from labour, parts and a towing fee, and follows its sum through each
 * stage. The app is reloaded halfway through the labour and again after saving, so the order has
 * to outlast both.
 */
import { journey } from '../journey.ts'

const ORDER = 'maintenance/pages/workOrder/add'

journey(
  'labour of two categories, parts from two searches and a towing fee: one sum on the bar, in the list and after a reload',
  { as: 'workshop', at: `${ORDER}?id=1` },
  async phone => {
    // Taps "+" in the first row with this name, as a name may occur more than once.
    const add = (name: string) =>
      phone.page.locator('.cart-row', { hasText: name }).first().locator('.van-stepper__plus').tap()
    await phone.sees(/待收：\s*￥601/)
    await phone.tap('修改')
    await phone.tap('工时项目')
    await phone.isAt('maintenance/pages/select/manhourinfoList')
    await add('减速器油更换')
    await phone.reload() // the phone ended the app, and the order below it that was being changed
    await phone.tap('轮胎')
    await add('动平衡')
    await phone.tap('常用项目')
    await add('减速器油更换')
    await phone.sees('￥270')
    await phone.shot('labour in the cart')
    await phone.tap('确定')
    await phone.isAt(ORDER)
    // 601 before and 270 of labour make 871.
    await phone.sees(/待收：\s*￥871/)

    await phone.tap('添加配件', 3)
    const search = '请输入配件名称/编码/规格/型号/品牌'
    await phone.type(search, '制动液')
    await phone.sees('找到1条内容')
    await add('制动液')
    await phone.tap('.sheet__foot button')
    // The sheet must be gone before the next search is typed on the page beneath it.
    await phone.lacks('项目详情')
    await phone.type(search, '刹车片')
    await phone.sees('找到3条内容')
    await add('后刹车片')
    // Replaces the price of the pads. The half yuan in 1359.5 comes from here.
    await phone.type('单价', '150.5')
    await phone.tap('.sheet__foot button')
    await phone.lacks('项目详情')
    await phone.tap('确定')
    await phone.isAt(ORDER)

    await phone.tap('.add-items .card-head button')
    await phone.tap('拖车费')
    await phone.tap('确定(1)')
    await phone.isAt(ORDER)
    await phone.sees(/待收：\s*￥1359.5/)
    await phone.tap('保存')
    await phone.sees('修改')
    await phone.reload()
    // After the reload the sum can no longer come from the open form.
    await phone.sees(/待收：\s*￥1359.5/)
    await phone.open('maintenance/pages/workOrder/workOrder')
    await phone.sees('￥1359.5')
  },
)
