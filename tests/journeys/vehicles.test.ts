import { expect } from 'vitest'
import { cars } from '../../backend/fleet/vehicles/cars.ts'
import { repairs } from '../../backend/fleet/vehicles/records.ts'
import { journey } from '../journey.ts'

journey(
  'beside the truck: found by its plate, sent to repair with a photo, although the network was gone for a while',
  { as: 'fleet', at: 'qm/pages/carinfo/carinfo' },
  async phone => {
    const { carNumber } = phone.backend.find(cars, 60)!
    await phone.tap('查询')
    await phone.type('请输入车牌号', carNumber.slice(2, 6))
    await phone.tap(carNumber)
    await phone.isAt('qm/pages/carinfo/detail')
    await phone.sees('离年检到期')
    await phone.tap('维保记录')
    await phone.tap('新增')

    await phone.type('维修厂', '周记新能源维修')
    await phone.type('本次保养里程(km)', '120')
    const chooser = phone.page.waitForEvent('filechooser')
    await phone.tap('添加图片')
    await (await chooser).setFiles('backend/content/clips/night.jpg')
    await phone.sees('1/12')

    await phone.loseNetwork()
    await phone.tap('提交')
    await phone.sees(/网络/)
    await phone.regainNetwork()
    expect(phone.backend.rows(repairs).filter(({ carId }) => carId === 60)).toEqual([])
    await phone.page.getByText('提交', { exact: true }).filter({ visible: true }).dblclick()
    await phone.isAt('qm/pages/carUphold/carUphold')
    await phone.sees('维修中')

    const theirs = phone.backend.rows(repairs).filter(({ carId }) => carId === 60)
    expect(theirs).toMatchObject([
      { upholdFactory: '周记新能源维修', thisKm: 120, remarkImg: expect.stringMatching(/jpg$/) },
    ])
    await phone.back()
    await phone.sees('维修中')
  },
)
