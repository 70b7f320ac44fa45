/*
 * Follows a driver from the dealer search through a promotion to the form for an offer, and then
 * reads the backend's inquiries. The promotion is taken from the backend, so its title and second
 * car are what the phone has to show and to send.
 */
import { expect } from 'vitest'
import { dealerNews, inquiries, USED_TRUCK } from '../../backend/content/dealer.ts'
import { journey } from '../journey.ts'

journey(
  'a driver finds a dealer by city and name, and its promotion brings it exactly one lead',
  { user: 1001, at: 'home/dealers/dealersList' },
  async phone => {
    await phone.tap('全国')
    await phone.tap('深圳市')
    await phone.sees('共搜索到3家经销商')
    await phone.type('经销商', '绿动')
    await phone.page.keyboard.press('Enter')
    await phone.sees(/"绿动".*共搜索到1家经销商/)
    await phone.tap('深圳绿动商用车服务有限公司')

    await phone.isAt('home/dealers/dealersDetails')
    const promotion = phone.backend.rows(dealerNews).find(news => news.dealerId === 1)!
    await phone.tap('企业新闻')
    await phone.tap(promotion.title)
    await phone.isAt('home/dealers/journalismDetails')
    await phone.tap('询底价', 1)

    await phone.isAt('chooseCar/pages/enquiry/enquiry_plus')
    await phone.sees(promotion.cars[1]!.vehicleName)
    await phone.slowDown()
    // Two clicks on a slow network: the second can come before the first is answered and mustn't
    // make another lead.
    await phone.page.getByText('立即询底价').filter({ visible: true }).dblclick()
    await phone.isAt('chooseCar/pages/enquiry/enquirySuccess')
    await phone.sees('相似电车')

    // The lists have to be equally long, so a second lead fails; inquiries for used trucks are
    // left out.
    expect(phone.backend.rows(inquiries).filter(({ TypeID }) => TypeID !== USED_TRUCK)).toMatchObject([
      {
        DealerId: '1',
        CarId: promotion.cars[1]!.vehicleID,
        DealTel: '400-000-1001',
        FullName: '老陈跑城配',
        Mobile: '19900000001',
        TypeID: 1,
      },
    ])
  },
)
