/*
 * Covers the used truck market from both sides: a member becomes a seller and offers a truck, and
 * a buyer asks for a price and gets an answer. Phones for buyer and seller share one backend,
 * which the journeys also use directly to pass reviews, read rows and write a reply. The review
 * steps rely on nothing being approved until the journey asks for it.
 */
import { expect } from 'vitest'
import { inquiries } from '../../backend/content/dealer.ts'
import { sellers } from '../../backend/content/trucks/sellers.ts'
import { trucks } from '../../backend/content/trucks/trucks.ts'
import { journey } from '../journey.ts'

const MARKET = 'towhandcar/pages/index/index'
/** the market's own, not the app's below it */
const MINE = '.page-tabs :text("我的")'

journey(
  'a new member signs up to sell, and buyers find their first truck once both have been reviewed',
  { user: 1005, holdBack: true },
  async phone => {
    const { backend } = phone
    await phone.tap('二手货车')
    await phone.isAt(MARKET)
    await phone.tap(MINE)
    await phone.tap('申请成为卖家')
    await phone.type('姓名', '欧阳小萌')
    await phone.choose('请选择省/市/区', '广东省')
    await phone.type('身份证', '44030119900305123X')
    await phone.type('手机号', '19900000005')
    await phone.tap('我已阅读并同意')
    await phone.tap('提交')
    await phone.sees('信息已提交,请等待审核')
    await phone.isAt(MARKET)
    // Tried before the approval on purpose, since an applicant under review must not be able to
    // offer a truck.
    await phone.tap('发布车源')
    await phone.sees('您提交的信息在审核中，暂时无法发布车型！')
    await phone.tap('确定')

    // This passes the seller, and the second call further down passes the truck. Between the two,
    // the seller can work but buyers must not find the offer.
    backend.approve()
    await phone.isAt(MARKET)
    await phone.tap(MINE)
    await phone.sees('欧阳小萌')
    await phone.shot('seller-centre')
    await phone.tap('我要卖车')
    await phone.type('车辆标题', '自用厢货诚心出售')
    await phone.tap('选择品牌')
    await phone.tap('青骓汽车')
    await phone.tap('选择车系')
    await phone.tap('青骓E5')
    await phone.tap('选择车型')
    await phone.tap('轻卡')
    await phone.tap('确定')
    const facts = { 全款价格: '6.8', 长: '599', 宽: '220', 高: '310', 总质量: '4495', 额定载质量: '1495' }
    for (const [field, text] of Object.entries({ ...facts, 续航里程: '300', 货箱容积: '18.5' }))
      await phone.type(field, text)
    await phone.tap('下一步')
    await phone.choose('上牌时间', '2023')
    await phone.type('表显里程', '6.5')
    await phone.choose('交强险过期时间', '2030')
    await phone.choose('位置', '广东省')
    await phone.type('请填写详细地址', '物流大道8号')
    await phone.pick('添加图片', 'licence.jpg')
    await phone.pick('添加图片', 'front.jpg')
    await phone.tap('发布')
    await phone.sees('信息已提交，正在审核中！')
    await phone.tap('确定')
    await phone.isAt('towhandcar/pages/me/me')

    // Nobody else sells there.
    const buyer = await phone.colleague({ user: 1001, at: MARKET })
    await buyer.tap('全国')
    await buyer.sees('深圳市')
    // The list of places leaves out the city of a truck still under review, and has it after the
    // approval and a reload.
    await buyer.lacks('广州市')
    backend.approve()
    await buyer.reload()
    await buyer.tap('全国')
    await buyer.tap('广州市')
    await buyer.tap('租售')
    await buyer.tap('.choice-sheet button')
    await buyer.tap('确定')
    await buyer.sees('自用厢货诚心出售')
    // One application must leave one seller, even after a truck has been offered.
    expect(backend.rows(sellers).filter(({ userId }) => userId === 1005)).toHaveLength(1)
  },
)

journey(
  'a buyer asks for a price; they see that the seller has read it, and later the answer',
  { user: 1001, at: MARKET },
  async buyer => {
    const { backend } = buyer
    // The truck has to belong to seller 1, because the phone of user 1033 looks for the inquiry
    // among its own later on.
    const truck = backend.rows(trucks).find(({ sellerId, audit, isShelves }) => sellerId === 1 && audit && !isShelves)!
    await buyer.open(`towhandcar/pages/carDetails/carDetails?id=${truck.id}`)
    await buyer.tap('询底价')
    await buyer.sees('询价成功')
    // The first row is taken for the newest inquiry, which the next check confirms by user and
    // truck. The steps below need the backend's own row here: they wait for its isRead to change
    // and write the reply into it.
    const asked = backend.rows(inquiries)[0]!
    expect(asked).toMatchObject({ userId: 1001, CarId: truck.id })

    await buyer.open('towhandcar/pages/login/login')
    await buyer.tap('我的询价')
    await buyer.sees('待处理')

    const seller = await buyer.colleague({ user: 1033, at: 'towhandcar/pages/me/me' })
    await seller.tap('询价管理')
    await seller.tap(truck.carName)
    await seller.sees('老陈跑城配')
    await seller.back()
    await seller.isAt('towhandcar/pages/xunjiaManager/xunjiaManager')
    // The page may be on the screen before the backend has noted the reading, hence the polling.
    await expect.poll(() => asked.isRead).toBe(true)

    await buyer.tap(truck.carName)
    await buyer.isAt('towhandcar/pages/carDetails/carDetails')
    await buyer.back()
    // The buyer has not reloaded: coming back to the list is enough to show the new state.
    await buyer.sees('已查看')
    // Written straight into the row, without the seller's screens, so the buyer's page has to be
    // reloaded to learn of it.
    asked.reply = '六万二，今天可以看车'
    await buyer.reload()
    await buyer.tap('已回复')
    await buyer.sees('六万二，今天可以看车')
    await buyer.shot('truck-answer')
  },
)
