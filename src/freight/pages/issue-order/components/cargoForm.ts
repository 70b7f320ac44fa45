import type { Rule } from '@/components/form/check'
import { format } from '@/utils/dates'
import { decimal, sum } from '@/utils/money'
import type { Cargo, CargoInfo } from '../../../api/cargo'
import { carModelOf } from '../../../api/carModels'
import { ANYBODY, DISPATCH, RECORDED, STATUS } from '../../../api/codes'
import { netFreight, sharesOf, splitFreight, wholeFreight } from '../../../api/sums'
import { markOf, placeOf } from '../../../components/places'

/** as the backend reads it */
export const TIME = 'yyyy-MM-dd hh:mm:ss'

/** How a new cargo comes about, its `isSetOrder`: drivers take it, one has been agreed on, or the company sends it out. */
export const OPEN = 0
export const COLLECTED = 2

type Typed =
  'messageMoney' | 'depositMoney' | 'comPanyPrice' | 'driverPrice' | 'proportiongs' | 'proportionsj' | 'price'
/** A cargo that is being filled in: an amount may still be empty. */
export type CargoForm = Omit<CargoInfo, Typed | 'cargoRoute' | 'distance'> &
  Record<Typed, number | null> & {
    /** One thing: where a colleague changes it, too, no truck may be sent to the stops of both. */
    way: Pick<CargoInfo, 'cargoRoute' | 'distance'>
    /** The parts were worked out of the freight, and follow it. Typed ones stay as they are. */
    isDivided: boolean
    /** the `publishTime` of earlier tries that got no answer */
    triedAt?: string[]
  }

/** A company dispatch has a fee and a deposit in its freight. */
export const isDispatch = ({ id, isSetOrder, cargoMode }: Pick<CargoForm, 'id' | 'isSetOrder' | 'cargoMode'>) =>
  id ? cargoMode === DISPATCH : isSetOrder === COLLECTED

const nobody = { driverId: '', fullName: '', carId: 0, carNumber: '' }
const noFees = { messageMoney: null, depositMoney: null }

export const blankCargo = (mode: number, companyId: number | undefined): CargoForm => ({
  id: 0,
  status: STATUS.kept,
  isSetOrder: mode,
  settlement: 1,
  ascription: 0,
  ascriptionId: String(companyId ?? ''),
  ascriptionName: '',
  useCarType: '',
  carType: '',
  useCarTime: '',
  publishTime: '',
  volume: '',
  ton: '',
  way: {
    cargoRoute: [placeOf(), placeOf()],
    distance: 0,
  },
  price: null,
  servicePrice: 0,
  ...noFees,
  cooperationId: 0,
  cooperationName: '',
  proportion: '',
  proportiongs: null,
  proportionsj: null,
  comPanyPrice: null,
  driverPrice: null,
  isDivided: false,
  ...nobody,
  customerName: '',
  customerTel: '',
  cconsignee: '',
  cconsigneeTel: '',
  remark: '',
  imgs: [],
})

/** What another kind of cargo has no use for. */
export const changesFor = (mode: number): Partial<CargoForm> => ({
  isSetOrder: mode,
  ...(mode !== RECORDED && nobody),
  ...(mode !== OPEN && { ascription: 0, ascriptionId: '', ascriptionName: '', cconsigneeTel: '' }),
  ...(mode !== COLLECTED && noFees),
})

/** A stored cargo as it was typed. Its `price` is the driver's part, and fee and deposit are missing in `allPrice`. */
function typed(cargo: Cargo): CargoForm {
  const blank = blankCargo(OPEN, undefined)
  const terms = Object.entries(cargo).filter(([name, value]) => name in blank && value !== null)
  const [proportiongs, proportionsj] = cargo.proportion ? sharesOf(cargo.proportion) : [null, null]
  const { comPanyPrice, driverPrice } = splitFreight(cargo.allPrice, proportiongs)
  const isDivided = !!cargo.cooperationId && comPanyPrice === cargo.comPanyPrice && driverPrice === cargo.price
  return {
    ...blank,
    ...Object.fromEntries(terms),
    way: {
      cargoRoute: cargo.cargoRoute,
      distance: Number(cargo.distance) || 0,
    },
    price: wholeFreight(cargo),
    driverPrice: cargo.price,
    proportiongs,
    proportionsj,
    isDivided,
    imgs: cargo.img ? cargo.img.split(',') : [],
    publishTime: '',
  }
}
/** To be changed: what isn't touched stays as it is. */
export const toEdit = (cargo: Cargo): CargoForm => ({
  ...typed(cargo),
  cargoMode: cargo.cargoMode,
  useCarTime: format(cargo.useCarTime, TIME),
})
/** To be published once more, for a truck that is needed now. A dispatch becomes open cargo, and all of its freight is shared. */
export const toRepublish = (cargo: Cargo): CargoForm => {
  const again: CargoForm = { ...typed(cargo), id: 0, useCarTime: '', ...noFees }
  if (cargo.cargoMode !== DISPATCH || !cargo.cooperationId) return again
  return { ...again, isDivided: true, ...splitFreight(again.price, again.proportiongs) }
}

/** what is chosen at each */
export const placeNames = { 装: '装货地址', 经: '途经点地址', 卸: '卸货地址' }

export function rulesFor(form: CargoForm): Rule<CargoForm>[] {
  const { cargoRoute } = form.way
  const missing = cargoRoute.findIndex(({ address }) => !address)
  const [from, to] = [cargoRoute[0], cargoRoute[cargoRoute.length - 1]]
  const isRecorded = form.isSetOrder === RECORDED
  return [
    [() => missing < 0, `请选择${placeNames[markOf(missing, cargoRoute)]}`],
    [() => from?.district !== to?.district || from?.address !== to?.address, '装货和卸货地址不能相同'],
    ['useCarType', '请选择用车类型'],
    [() => carModelOf(form.carType)?.value, '请选择适用车型'],
    ...(isRecorded
      ? ([[() => Number(form.driverId), '请选择接单司机']] as Rule<CargoForm>[])
      : ([
          [() => form.ascription, '专属范围不能为空'],
          [() => form.ascription === ANYBODY || form.ascriptionId, '专属不能为空'],
        ] as Rule<CargoForm>[])),
    ['price', '运费不能为空'],
    [() => form.price, '运费不能为0'],
    [() => netFreight(form) >= 0, '定金和信息费不能大于运费'],
    ...(form.cooperationId ? splitRules(form, isRecorded) : []),
  ]
}
const splitRules = (form: CargoForm, isRecorded: boolean): Rule<CargoForm>[] => [
  ['proportiongs', '公司比例不能为空'],
  ['proportionsj', '司机比例不能为空'],
  ['comPanyPrice', '公司分成不能为空'],
  ['driverPrice', '司机分成不能为空'],
  [() => sum([form.proportiongs, form.proportionsj]).equals(100), '请输入正确的分成比例'],
  [
    () => !isRecorded || sum([form.comPanyPrice, form.driverPrice]).equals(decimal(form.price)),
    '分成总金额和运费不一致',
  ],
  // one was worked out of the other
  [() => form.comPanyPrice! >= 0 && form.driverPrice! >= 0, '分成金额不能大于运费'],
]

/** What the parts come to, where that isn't what there is to share. */
export function oddParts(form: CargoForm): string {
  const { cooperationId, comPanyPrice, driverPrice } = form
  const net = netFreight(form)
  if (!cooperationId || sum([comPanyPrice, driverPrice]).equals(net)) return ''
  return `公司${comPanyPrice}元，司机${driverPrice}元，运费${isDispatch(form) ? '实收' : ''}${net}元`
}

/** At `publishTime` it is saved; a truck that is needed now is needed then. */
export function toSend(filled: CargoForm, status: number): CargoInfo {
  const { isDivided: _, triedAt: __, way, ...form } = filled
  const { length } = way.cargoRoute
  const unit = Number(form.cooperationId) || 0
  return {
    ...form,
    status,
    settlement: Number(form.settlement),
    ascription: Number(form.ascription),
    volume: String(form.volume ?? ''),
    timeType: form.useCarTime ? 1 : 0,
    useCarTime: form.useCarTime || form.publishTime,
    useCarTimeLabel: format(form.useCarTime, 'MM-dd hh:mm') || '现在用车',
    distance: way.distance,
    cargoRoute: way.cargoRoute.map((point, at) => ({ ...point, addrType: at === 0 ? 1 : at === length - 1 ? 3 : 2 })),
    price: Number(form.price),
    servicePrice: Number(form.servicePrice) || 0,
    messageMoney: Number(form.messageMoney) || 0,
    depositMoney: Number(form.depositMoney) || 0,
    cooperationId: unit,
    proportion: unit ? `${form.proportiongs}/${form.proportionsj}` : '',
    proportiongs: form.proportiongs ?? '',
    proportionsj: form.proportionsj ?? '',
    comPanyPrice: unit ? Number(form.comPanyPrice) : 0,
    driverPrice: Number(unit ? form.driverPrice : form.price),
  }
}
