/*
 * Lets a member become a seller, certify a company or store, and submit and manage trucks. Each
 * route finds the seller from the signed-in user, and ids in the request are only compared with
 * that. Changes that need a review are handed to whenApproved as a callback, so the approved
 * values are written there and not in the route. A truck passes through toldOf, which gives each
 * field its type, and then problemOf, before anything is stored.
 */
import type { SellerSignUp, ShopPhotos } from '$ajax/sellers'
import type { SubmittedTruck, TruckPhoto } from '$ajax/usedCar'
import { isPhone, verifyIdCard } from '../../../src/utils/text.ts'
import { levels, series } from '../../catalogue/cars.ts'
import { ok, refuse } from '../../replies.ts'
import { content } from '../../routes.ts'
import { isDay, now } from '../../time.ts'
import type { World } from '../../world.ts'
import { byThemselves } from '../asker.ts'
import { accountOf, sellerOf, sellers, type Seller } from './sellers.ts'
import { emptyTruck, inOrder, rowOf, trucks, type Truck } from './trucks.ts'

/** What a body tells of a truck, each field as what it is. */
function toldOf(body: SubmittedTruck): Partial<Truck> {
  // Whatever remains of emptyTruck after these two lines can be set by the body, so a new field
  // there is open to the sender unless it is taken out here. The id, the owner, the review state
  // and the times must stay out, as the result is assigned over the stored truck.
  const { id: _id, sellerId: _seller, photos: _photos, audit: _audit, isShelves: _off, ...fields } = emptyTruck
  const { createTime: _made, shelvesTime: _shelved, topTime: _top, ...own } = fields
  // The type of the blank value decides how the sent one is read.
  const entries = Object.entries(own).map(([name, blank]) => {
    const value = body[name as keyof SubmittedTruck]
    // A missing or unreadable number becomes 0, and the rules in problemOf treat 0 as not given.
    if (typeof blank === 'number') return [name, Number(value) || 0]
    return [name, typeof blank === 'boolean' ? !!value : String(value ?? '')]
  })
  return Object.fromEntries(entries) as Partial<Truck>
}

/** What keeps a truck from the review. */
function problemOf({ find }: World, truck: Partial<Truck>, photos: TruckPhoto[]): string | undefined {
  // The non-null marks below hold because toldOf fills each text field, with an empty string if
  // need be.
  const { startRentTime = '', endRentTime = '', fullPayment, downPayment = 0 } = truck
  // The rules run from top to bottom as the form is to be corrected, one message at a time. With a
  // full price of 200000 a down payment of 60000 passes and 250000 does not; without a full price
  // it is not compared. The contract and the rental period are asked for only when salesType is
  // not 0, and the two dates are compared as text.
  const rules: [unknown, string][] = [
    [truck.carName!.trim(), '请输入车辆标题'],
    [find(series, truck.seriesId)?.brandID === truck.brandId, '请选择车系'],
    [levels.some(({ id }) => id === truck.carTypeId), '请选择车型'],
    [!fullPayment || downPayment <= fullPayment, '首付价格不能高于全款'],
    [isDay(truck.drivingPermitDate!), '请选择上牌时间'],
    [isDay(truck.expirationDate!), '请选择交强险'],
    [truck.areaCrumb!.split('/')[2] === truck.areaName, '请选择看车地址'],
    [truck.carAdders, '请填写详细地址'],
    [truck.drivingPath, '行驶证照片为空'],
    [!truck.salesType || truck.contractPath, '请上传合同照片'],
    [!truck.salesType || (isDay(startRentTime) && startRentTime < endRentTime), '请选择租赁时间'],
    [photos.length, '请上传车辆照片'],
  ]
  // Gives undefined when no rule fails.
  return rules.find(([holds]) => !holds)?.[1]
}

export default content(verbs => {
  const signedIn = byThemselves(verbs.signedIn)
  /* ── the seller ── */
  signedIn.get('/api/UsedCar/GetUserDetialById', world => {
    const seller = sellerOf(world, world.user.id)
    return seller ? ok([accountOf(world, seller)]) : refuse('您还不是卖家')
  })
  signedIn.get('/api/UsedCar/GetSellerDetialById', world => {
    const seller = sellerOf(world, world.user.id)
    // Only the member's own seller id is answered, so the phone number of another seller cannot be
    // read here.
    if (!seller || seller.sellerId !== Number(world.query.sellerId)) return refuse('卖家不存在')
    return ok({ info: { sellerTel: seller.sellerTel } })
  })

  /** Everybody has one account at most: whoever signs up again changes it. */
  signedIn.post<SellerSignUp>('/api/UsedCar/AddActivitiesInfo', world => {
    const { sellerName = '', sellerTel, idcard, sellerAddr = '' } = world.body
    if (!sellerName.trim() || !sellerAddr.trim()) return refuse('请填写姓名和所在城市')
    if (!isPhone(sellerTel) || !verifyIdCard(idcard)) return refuse('请填写正确的手机号码和身份证号码')
    // A first sign-up adds a row from newSeller, whose audit is 0; later ones reuse the row that
    // is there.
    const seller =
      sellerOf(world, world.user.id) ??
      world.add(sellers, sellerId => ({ ...newSeller, sellerId, userId: world.user.id, joinTime: now() }))
    const told = { sellerName, sellerTel, idcard, sellerAddr }
    // Someone still under review sees the new details at once. An approved seller keeps the old
    // ones until the callback below runs.
    if (!seller.audit) Object.assign(seller, told)
    world.whenApproved(() => Object.assign(seller, { ...told, audit: 1, isAuthentication: true }))
    return ok(1, '信息已提交,请等待审核')
  })
  // Builds a route for one kind of certificate. The proof function picks the fields it wants by
  // name, which keeps others in the body, such as audit, from reaching the seller.
  const certify = <Body extends object>(path: string, proof: (body: Body) => Partial<Seller>) =>
    signedIn.post<Body>(path, world => {
      const seller = sellerOf(world, world.user.id)
      if (!seller) return refuse('请先注册成为卖家')
      const proven = proof(world.body)
      // One empty value or empty list refuses the whole proof, and so does a missing idInfo, which
      // leaves shopPhotos undefined.
      if (Object.values(proven).some(value => !value || (Array.isArray(value) && !value.length)))
        return refuse('请填写完整信息')
      world.whenApproved(() => Object.assign(seller, proven))
      return ok(1)
    })
  certify<Seller>('/api/UsedCar/addSellerCompany', ({ companyName, registrationId, companyAddr, companyCert }) => ({
    isBusiness: true,
    companyName,
    registrationId,
    companyAddr,
    companyCert,
  }))
  // Entries without a photo are dropped before the check, so a list of blank ones ends up empty
  // and is refused.
  certify<Seller & { idInfo: ShopPhotos[] }>('/api/UsedCar/addSellerShop', ({ shopAddr, shopSize, idInfo }) => ({
    isShop: true,
    shopAddr,
    shopSize,
    shopPhotos: idInfo?.filter(({ photoUrl }) => photoUrl),
  }))

  /* ── their trucks ── */
  signedIn.get('/api/UsedCar/GetMyCarInfoById', world => {
    const { Audit, IsShelves, sellerId } = world.query
    const seller = sellerOf(world, world.user.id)
    // A member who is no seller has undefined here, which never equals a number, so they are
    // refused as well.
    if (seller?.sellerId !== Number(sellerId)) return refuse('卖家与登录的账号不符')
    const own = world
      .rows(trucks)
      .filter(
        each =>
          each.sellerId === seller?.sellerId && each.audit === Number(Audit) && each.isShelves === Number(IsShelves),
      )
    return ok(world.page(inOrder(own)).map(truck => rowOf(world, truck)))
  })

  signedIn.post<SubmittedTruck>('/api/UsedCar/CarInfoSubmit', world => {
    const { id, idInfo = [] } = world.body
    const seller = sellerOf(world, world.user.id)
    if (!seller) return refuse('请先注册成为卖家才能发布车型！')
    if (!seller.audit) return refuse('您提交的信息在审核中，暂时无法发布车型！')
    if (Number(world.body.sellerId) !== seller.sellerId) return refuse('卖家与登录的账号不符')
    // An id of 0 or none means a new truck; any other id must lead to a truck of this seller.
    const before = Number(id) ? world.find(trucks, id) : undefined
    if (Number(id) && before?.sellerId !== seller.sellerId) return refuse('车源不存在')
    const told = toldOf(world.body)
    // The check comes before any write, so a refused body leaves the stored truck as it was and
    // adds no row.
    const problem = problemOf(world, told, idInfo)
    if (problem) return refuse(problem)

    const { sellerId } = seller
    const truck = before ?? world.add(trucks, newId => ({ ...emptyTruck, id: newId, sellerId, createTime: now() }))
    // An edit also sets audit back to 0, so a truck that was approved has to pass the review
    // again. Its creation time and shelf state are kept.
    Object.assign(truck, told, { photos: idInfo, audit: 0 })
    // Approval sets a fresh shelvesTime, also after an edit.
    world.whenApproved(() => Object.assign(truck, { audit: 1, shelvesTime: now() }))
    return ok(truck.id, '提交成功')
  })

  /** Answers what becomes of one of the member's own trucks. */
  const change = (world: World, userId: number, id: unknown, make: (truck: Truck) => unknown) => {
    const truck = world.find(trucks, id)
    // Someone who is no seller has no sellerId to match, so the refusal covers them, an unknown
    // truck and another seller's truck alike.
    if (!truck || truck.sellerId !== sellerOf(world, userId)?.sellerId) return refuse('车源不存在')
    // The change runs only once ownership is settled. Its result is ignored, which is why the
    // callbacks below can be bare assignments.
    make(truck)
    return ok(1)
  }
  signedIn.post<{ Id: number }>('/api/UsedCar/SetCarIsTop', world =>
    change(world, world.user.id, world.body.Id, truck => (truck.topTime = now())),
  )
  signedIn.post<{ id: number; isShelves: 0 | 1 }>('/api/UsedCar/UpdateCarIsShelves', world =>
    change(world, world.user.id, world.body.id, truck => (truck.isShelves = Number(world.body.isShelves))),
  )
  signedIn.get('/api/UsedCar/DeleteCarByid', world =>
    change(world, world.user.id, world.query.id, ({ id }) => world.remove(trucks, each => each.id === id)),
  )
})

/**
 * The blank row for a first sign-up, which then sets its own ids and joinTime. The spread there is
 * shallow, so the shopPhotos list must be replaced as a whole, as certify does, and never pushed
 * to.
 */
const newSeller: Seller = {
  sellerId: 0,
  userId: 0,
  sellerName: '',
  sellerTel: '',
  idcard: '',
  sellerAddr: '',
  audit: 0,
  joinTime: '',
  isAuthentication: false,
  isBusiness: false,
  companyName: '',
  registrationId: '',
  companyAddr: '',
  companyCert: '',
  isShop: false,
  shopAddr: '',
  shopSize: '',
  shopPhotos: [],
}
