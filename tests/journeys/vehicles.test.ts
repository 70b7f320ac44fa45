/*
 * Takes a vehicle through its records: a repair reported beside the road, then an arrival, a sale
 * that is revoked and a recovery. What the screens show is compared with the backend's rows,
 * mainly to prove that a lost network or a double click leaves neither too little nor too much. In
 * the second journey each part uses the vehicle that the first part has entered.
 */
import { expect } from 'vitest'
import { cars } from '../../backend/fleet/vehicles/cars.ts'
import { recoveries, repairs } from '../../backend/fleet/vehicles/records.ts'
import { journey } from '../journey.ts'

journey(
  'beside the truck: found by its plate, sent to repair with a photo, although the network was gone for a while',
  { as: 'fleet', at: 'qm/pages/carinfo/carinfo' },
  async phone => {
    const { carNumber } = phone.backend.find(cars, 60)!
    await phone.tap('查询')
    // Searches with a piece from the middle: of a plate like 粤B12345, characters 2 to 5 are
    // "1234".
    await phone.type('请输入车牌号', carNumber.slice(2, 6))
    await phone.tap(carNumber)
    await phone.isAt('qm/pages/carinfo/detail')
    await phone.sees('离年检到期')
    await phone.tap('维保记录')
    await phone.tap('新增')

    await phone.type('维修厂', '周记新能源维修')
    await phone.type('本次保养里程(km)', '120')
    await phone.pick('添加图片', 'van.jpg')
    await phone.sees('1/12')

    // The photo has been taken in by now, so only the sending of the form meets the dead network.
    await phone.loseNetwork()
    await phone.tap('提交')
    await phone.sees(/网络/)
    await phone.regainNetwork()
    // Nothing may have arrived yet, or the next attempt would make a second record.
    expect(phone.backend.rows(repairs).filter(({ carId }) => carId === 60)).toEqual([])
    // Two quick clicks must send the form once. The filter passes over hidden buttons with the
    // same text.
    await phone.page.getByText('提交', { exact: true }).filter({ visible: true }).dblclick()
    await phone.isAt('qm/pages/carUphold/carUphold')
    await phone.sees('维修中')

    const theirs = phone.backend.rows(repairs).filter(({ carId }) => carId === 60)
    // An array has to match in length too, so a second repair would fail here.
    expect(theirs).toMatchObject([
      { upholdFactory: '周记新能源维修', thisKm: 120, remarkImg: expect.stringMatching(/jpg$/) },
    ])
    await phone.back()
    await phone.sees('维修中')
  },
)

journey(
  'a vehicle arrives, its fleet, brand and model made on the way; it is sold, that is revoked, and it is taken back',
  { as: 'fleet', at: 'qm/pages/carinfo/carinfo?tab=1' },
  async phone => {
    const fleet = phone.backend.rows(cars).length

    await phone.tap('新增')
    // The plate is not typed anywhere in this form, yet the list shows it in the end: it has to
    // come from this picture.
    await phone.pick('上传行驶证自动填入信息', '粤B12345.jpg')
    await phone.tap('车队')
    // Fleet, model and brand are made in forms opened from the chooser that lacks them. Each "提交"
    // leads back to that chooser, where the new entry can be tapped.
    await phone.tap('新增')
    await phone.type('车队名称', '坪山新队')
    await phone.type('联系人', '周队长')
    await phone.type('联系电话', '13800000000')
    await phone.tap('提交')
    await phone.tap('坪山新队')
    await phone.tap('车型')
    await phone.tap('新增')
    await phone.tap('品牌')
    await phone.tap('新增')
    await phone.type('品牌名称', '山川汽车')
    await phone.tap('提交')
    await phone.tap('山川汽车')
    await phone.type('车型', 'S9')
    await phone.tap('提交')
    await phone.tap('山川汽车-S9')
    await phone.tap('车辆种类')
    await phone.tap('确认')
    await phone.page.getByText('提交', { exact: true }).filter({ visible: true }).dblclick()
    await phone.isAt('qm/pages/carinfo/carinfo')
    await phone.sees('粤B12345(S9)')
    // Exactly one more than before, although the form was sent with a double click.
    expect(phone.backend.rows(cars)).toHaveLength(fleet + 1)

    await phone.open('qm/pages/carHand/carHand')
    await phone.tap('新增')
    await phone.tap('车牌')
    await phone.tap('粤B12345')
    await phone.tap('处置方式')
    await phone.tap('确认')
    await phone.type('办理人', '吴海波')
    await phone.tap('提交')
    await phone.isAt('qm/pages/carHand/carHand')
    await phone.sees('粤B12345')
    await phone.tap('修改处置')
    await phone.sees('处置方式')
    await phone.tap('撤销')
    await phone.tap('.van-dialog__confirm')
    await phone.isAt('qm/pages/carHand/carHand')
    // The sale has to be off the list before the vehicle is taken back below.
    await phone.lacks('粤B12345')

    // Counts on the newest vehicle being the first row.
    await phone.open(`qm/pages/carinfo/detail?id=${phone.backend.rows(cars)[0]!.id}`)
    await phone.sees('未租')
    await phone.tap('收车记录')
    await phone.tap('新增')
    await phone.tap('车牌号')
    await phone.tap('粤B12345')
    await phone.tap('收车原因')
    await phone.tap('确认')
    await phone.type('收车地点', '虎门镇连升路')
    await phone.pick('添加图片', 'yard.jpg')
    await phone.sees('1/12')
    await phone.tap('提交')
    await phone.isAt('qm/pages/carTrailer/carTrailer')
    await phone.sees('虎门镇连升路')
    expect(phone.backend.rows(recoveries)[0]).toMatchObject({ img: expect.stringMatching(/jpg$/) })
  },
)
