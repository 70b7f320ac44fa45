/*
 * Turns what staff typed into a cargo row. written checks the body, numbers the stops of the route
 * and splits the freight; issue adds the fields that staff can't set, stores the row and then
 * gives it its number. The checks throw before anything is stored, so a refused body leaves no
 * trace. The kind decides which checks apply and which flags are kept, and kindOf reads it back
 * from those flags.
 */
import type { CargoInfo, RoutePoint } from '../../../src/freight/api/cargo.ts'
import { ANYBODY, DISPATCH, RECORDED, STATUS } from '../../../src/freight/api/codes.ts'
import { netFreight, sharesOf } from '../../../src/freight/api/sums.ts'
import { isMoney, sum } from '../../../src/utils/money.ts'
import { taken } from '../../keeper.ts'
import { must } from '../../replies.ts'
import { isDay, now } from '../../time.ts'
import type { World } from '../../world.ts'
import { unitOf } from './partners.ts'
import { cargos, keep, type Cargo } from './rows.ts'

/** How a cargo comes about: drivers take it, one has been agreed on, or the company sends it out for a fee. */
export type Kind = 'open' | 'recorded' | 'dispatch'
/**
 * The recorded flag is looked at first, so it wins over cargoMode. issue writes the two fields in
 * a way that gives the same kind back.
 */
export const kindOf = ({ isSetOrder, cargoMode }: Pick<Cargo, 'isSetOrder' | 'cargoMode'>): Kind =>
  isSetOrder === RECORDED ? 'recorded' : cargoMode === DISPATCH ? 'dispatch' : 'open'

/** What is kept as it was typed. */
const typed = {
  ...{ settlement: 1, ascription: 0, ascriptionId: '', ascriptionName: '', useCarType: '', carType: '' },
  ...{ distance: 0, volume: '', ton: '', servicePrice: 0, messageMoney: 0, depositMoney: 0, comPanyPrice: 0 },
  ...{ customerName: '', customerTel: '', cconsignee: '', cconsigneeTel: '', remark: '' },
}
const place = {
  ...{ province: '', city: '', district: '', address: '', addrName: '' },
  ...{ latitude: '', longitude: '', contacts: '', contactsTel: '' },
}
/** The backends' own form of a time. */
export const timeOf = (text: unknown): string => String(text ?? '').replace(' ', 'T')
/**
 * For optional sums: zero means that there is none, and anything else must be a proper amount.
 */
const isNothingOrMoney = (amount: number) => amount === 0 || isMoney(amount)

/** What staff may write. The freight is sent whole; what is kept is the driver's part, and what is left without fee and deposit. */
export function written(
  world: World,
  companyId: number,
  kind: Kind,
  body: Partial<CargoInfo>,
): Omit<Cargo, 'id' | Own> {
  // The defaults lie underneath, so a field that the body leaves out still has a value of the
  // right type.
  const terms = { ...typed, ...taken(typed, body) }
  // The place in the list decides the type of a stop: the first is 1, the last is 3 and those
  // between are 2. Two stops give 1, 3 and four give 1, 2, 2, 3.
  const route = (Array.isArray(body.cargoRoute) ? body.cargoRoute : []).map((point, index, { length }): RoutePoint => ({
    ...place,
    ...taken(place, point as never),
    addrType: index === 0 ? 1 : index === length - 1 ? 3 : 2,
  }))
  // A stop sent without a type is accepted; one sent with another type than its position gives is
  // refused, since the client then had a different order in mind.
  const isInOrder = route.every(({ addrType }, at) => (body.cargoRoute![at]!.addrType ?? addrType) === addrType)
  must(isInOrder, '装卸地址的顺序有误')
  must(route.length > 1 && route.every(({ address }) => address), '请选择装货地址和卸货地址')
  must(terms.useCarType, '请选择用车类型')
  must(terms.carType, '请选择适用车型')
  // A recorded cargo has already been agreed on, so nobody has to be chosen who may take it.
  if (kind !== 'recorded') {
    must(terms.ascription, '专属范围不能为空')
    must(terms.ascription === ANYBODY || terms.ascriptionId, '专属不能为空')
    // Ids and names are two comma lists that belong together by position, so they must be equally
    // long: two ids with one name are refused.
    const [ids, names] = [terms.ascriptionId, terms.ascriptionName].map(text => text.split(','))
    must(!terms.ascriptionName || ids!.length === names!.length, '专属信息有误，请重新选择')
  }
  const useCarTime = timeOf(body.useCarTime)
  must(isDay(useCarTime), '用车时间不能为空')
  // With timeType 0 the truck is needed at once, so both times must be the same after being
  // brought into one form.
  must(body.timeType !== 0 || useCarTime === timeOf(body.publishTime), '现在用车的用车时间有误')

  const price = Number(body.price)
  const { messageMoney, depositMoney, servicePrice, comPanyPrice } = terms
  must(terms.distance >= 0, '请输入正确的公里数')
  must(isMoney(body.price), '请输入正确的运费')
  must([messageMoney, depositMoney, servicePrice, comPanyPrice].every(isNothingOrMoney), '请输入正确的金额')
  const allPrice = netFreight({ price, messageMoney, depositMoney })
  must(allPrice >= 0, '定金和信息费不能大于运费')

  const unit = unitOf(world, companyId, body.cooperationId)
  // Without a customer the driver gets all that is left after fee and deposit. With one, price and
  // comPanyPrice are overwritten below by the split that was sent. This is spread after terms in
  // the result, so its values win.
  const money = { allPrice, price: allPrice, comPanyPrice: 0 }
  if (unit) {
    const shares = sharesOf(body.proportion)
    must(shares.every(share => share >= 0) && sum(shares).equals(100), '请输入正确的分成比例')
    Object.assign(money, { price: Number(body.driverPrice), comPanyPrice })
    must(isNothingOrMoney(money.price), '请输入正确的金额')
    // The two parts are held against the whole freight, before fee and deposit: for 1000, parts of
    // 800 and 200 pass. Other kinds may differ from it.
    must(kind !== 'recorded' || sum([money.price, comPanyPrice]).equals(price), '分成总金额和运费不一致')
  } else must(Number(body.driverPrice) === price && !comPanyPrice, '没有合作单位时，运费全部归司机')
  return {
    ...terms,
    ...money,
    useCarTime,
    cargoRoute: route,
    cooperationId: unit?.id ?? 0,
    cooperationName: unit?.name ?? '',
    proportion: unit ? String(body.proportion) : '',
    img: Array.isArray(body.imgs) ? body.imgs.join() : '',
  }
}
/** what the backend writes itself */
type Own = 'sourceNo' | 'companyId' | 'createTime' | 'stage' | 'isSetOrder' | 'cargoMode' | 'publishTime'

export function issue(world: World, companyId: number, kind: Kind, body: Partial<CargoInfo>, at = now()): Cargo {
  const row = written(world, companyId, kind, body)
  // A recorded cargo counts as published whatever status was sent; the others are merely kept
  // unless they ask for publishing.
  const isPublished = kind === 'recorded' || Number(body.status) === STATUS.published
  const cargo = keep(world, cargos, {
    ...row,
    ...{
      companyId,
      createTime: at,
      sourceNo: '',
      stage: isPublished ? STATUS.published : STATUS.kept,
      publishTime: timeOf(body.publishTime) || at,
    },
    ...{ isSetOrder: Number(kind === 'recorded'), cargoMode: kind === 'dispatch' ? DISPATCH : 0 },
  })
  // The number contains the id, which exists only once the row is stored, so it is filled in
  // afterwards. Short ids are padded to three digits, 8 becoming 008, while 1234 stays whole.
  cargo.sourceNo = numberOf('HY', cargo.id, at)
  return cargo
}
/** "HY20261225008" */
export const numberOf = (letters: string, id: number, at: string): string =>
  `${letters}${at.slice(0, 10).replaceAll('-', '')}${String(id).padStart(3, '0')}`
