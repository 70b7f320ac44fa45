/*
 * Sends freight orders out and takes one back, with the stored cargo as the measure. The first
 * walk fills a long form over several pages, loses the network at the moment of sending and
 * finishes after a reload. The second needs two phones on one backend: the driver returns a cargo,
 * the company sees the reason and publishes it again from the same form.
 */
import { expect } from 'vitest'
import { cargos } from '../../backend/fleet/freight/rows.ts'
import { journey } from '../journey.ts'

const FORM = 'freight/pages/issue-order/issue-order'
const POINT = 'freight/pages/issue-order/chooseAddress'

journey(
  'cargo with a stop on the way is sent out once, though the network fails',
  { as: 'freight', at: FORM },
  async phone => {
    const { backend } = phone
    // Counted before anything is sent, so the end can tell one new cargo from two.
    const before = backend.rows(cargos).length
    await phone.tap('请选择装货地址')
    await phone.isAt(POINT)
    await phone.tap('定位')
    await phone.sees(/物流大道\d+号/)
    await phone.tap('.place-map__place .van-button')
    await phone.lacks('搜索地点')
    await phone.type('联系人（选填）', '林海涛')
    await phone.tap('确定')
    await phone.isAt(FORM)
    await phone.sees('林海涛')

    // The 1 takes the second 地址簿, which belongs to the unloading place; the first point is already
    // filled.
    await phone.tap('地址簿', 1)
    await phone.isAt('freight/pages/common-address/common-address')
    await phone.tap('松山湖冷库')
    await phone.isAt(FORM)
    await phone.tap('添加地址')
    await phone.tap('请选择途经点地址')
    await phone.isAt(POINT)
    await phone.choose('省市区', '广东省', '东莞市', '虎门镇')
    await phone.type('详细地址', '银龙路25号')
    await phone.tap('确定')
    await phone.isAt(FORM)
    // The estimate is awaited once the route has its points, including the stop added on the way.
    await phone.sees(/预估价:[\d.]+元/)

    await phone.tap('整车')
    await phone.choose('适用车型', '4.2米')
    await phone.tap('带尾板')
    await phone.tap('不限制')
    await phone.type('运费', '680')
    await phone.shot('issuing')
    // Cut off just before sending, so the first try fails. The error it leaves in the browser is
    // announced, as it is part of the plan.
    await phone.loseNetwork()
    phone.expectTrouble(/ERR_INTERNET_DISCONNECTED/)
    await phone.tap('发布')
    await phone.sees(/网络/)
    await phone.regainNetwork()
    await phone.reload()
    // The reload drops what the page held in memory, so the form must have been kept elsewhere.
    // Sending it again needs no new input.
    await phone.sees('接着上次没提交的内容填写')
    await phone.tap('发布')
    await phone.isAt('freight/pages/cargo/cargo')
    await phone.sees('680')
    expect(backend.rows(cargos)).toHaveLength(before + 1)
    // The empty objects match anything, but the route must have exactly three points: loading,
    // stop and unloading. The typed 680 has to be stored as a number.
    expect(backend.rows(cargos)[0]).toMatchObject({ price: 680, cargoRoute: [{ contacts: '林海涛' }, {}, {}] })
  },
)

journey(
  'a driver gives a cargo back with a reason, and the company sends it out again',
  { as: 'driver', at: 'freight/pages/index/index' },
  async driver => {
    const { backend } = driver
    // Held on to from the start, because the row is gone from the list by the time its values are
    // compared.
    const given = backend.find(cargos, 7)!
    await driver.tap('我的订单')
    await driver.tap(/HY\d+007/)
    await driver.sees('复制成功')
    await driver.tap('已接单')
    await driver.tap('取消订单')
    await driver.type('请输入取消原因', '车辆临时故障')
    await driver.tap('是')
    await driver.isAt('freight/pages/order-list/order-list')

    const staff = await driver.colleague({ as: 'freight', at: 'freight/pages/index/detail?id=7' })
    await staff.sees('车辆临时故障')
    await staff.tap('重新发布')
    await staff.tap('确定')
    await staff.isAt(FORM)
    await staff.sees('现在用车')
    await staff.shot('publishing again')
    await staff.tap('发布')
    await staff.isAt('freight/pages/cargo/cargo')
    // Publishing again replaces the cargo: the old id must be gone, while route, prices and car
    // type live on in the new first row.
    expect(backend.find(cargos, 7)).toBeUndefined()
    const { cargoRoute, allPrice, comPanyPrice, carType } = given
    expect(backend.rows(cargos)[0]).toMatchObject({ stage: 10, cargoRoute, allPrice, comPanyPrice, carType })

    await driver.back()
    await driver.tap('273')
    await driver.isAt('freight/pages/index/detail')
  },
)
