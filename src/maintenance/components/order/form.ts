/*
 * Holds the shape of an order in editing and carries it from its sources to the backend. A form
 * starts from `blankOrder` or, for a stored order, from `editedOrder`; `carOf` gives the fields
 * that a newly chosen car replaces. On sending, `newOrder` and `changedOrder` count the totals
 * afresh from the lines and flatten labour and parts into one list.
 */
import { timeNow } from '@/utils/dates'
import type { PickedCar } from '../../api/cars'
import type { ChangedOrder, NewOrder, OrderTotals, TotalOrderDetail, WorkOrderItem } from '../../api/orders'
import { flatAddItems, flatLines, unpriced, type AddLine, type OrderLine } from './lines'
import { totalsOf } from './prices'

type CarInfo = NonNullable<TotalOrderDetail['carInfo']>
type Kept = Omit<TotalOrderDetail, keyof OrderTotals | 'porject' | 'addporject' | 'carInfo'>
type Nullable = 'customerCarId' | 'receiveUser'

/** An order as it is edited. What it comes to is counted when it is shown and when it is sent. */
export interface OrderForm extends Partial<Omit<Kept, Nullable | keyof Common>>, Common {
  customerCarId: number | null
  /** a colleague's number */
  receiveUser: number | null
  userInfo: Partial<CarInfo> | null
  itemlist: OrderLine[]
  additemlist: AddLine[]
}
/**
 * These fields are there in every form, as `blankOrder` fills each of them; the rest of a stored
 * order is optional.
 */
type Common = Pick<
  Kept,
  | 'workStatus'
  | 'prebookId'
  | 'meetcarId'
  | 'carNumber'
  | 'customName'
  | 'modeName'
  | 'receiveUserName'
  | 'errorDescribe'
  | 'billingdate'
  | 'visitType'
  | 'vistExplain'
  | 'carReport'
  | 'repairSuggestions'
  | 'remarks'
  | 'pickImg'
  | 'sceneImg'
>

/**
 * Each call builds new lists and a new `userInfo`, so two forms share nothing, and the billing
 * date is the time of the call.
 */
export const blankOrder = (): OrderForm => ({
  workStatus: 0,
  prebookId: 0,
  meetcarId: 0,
  customerCarId: null,
  carNumber: '',
  customName: '',
  modeName: '',
  receiveUser: null,
  receiveUserName: '',
  billingdate: timeNow(),
  errorDescribe: '',
  visitType: 0,
  vistExplain: '',
  carReport: '',
  repairSuggestions: '',
  remarks: '',
  pickImg: '',
  sceneImg: '',
  userInfo: {
    customerSource: 0,
    vipType: 0,
    vin: '',
    modeName: '',
    model_year: '',
    seriesName: '',
    brandName: '',
    price: 0,
    fronttiresize: '',
    reartiresize: '',
    modelId: 0,
    carCategory: 0,
    useType: 0,
    carStats: 0,
    jqExpTime: '',
    jqInsurance: 0,
    syExpTime: '',
    syInsurance: 0,
    maintainMileage: 0,
    maintainTime: '',
    nsTime: '',
  },
  itemlist: [],
  additemlist: [],
})

/** What a chosen car brings along: itself, and whose it is. Nothing stays of the one before it. */
export const carOf = (car: PickedCar) => {
  const { id: customerCarId, customersId: customId, carNumber, customName, phone, modeName } = car
  return { customerCarId, customId, carNumber, customName, phone, modeName, userInfo: carInfoOf(car) }
}
/** All that a picker tells of the car itself. */
export function carInfoOf({ vipType, vin, brandName, seriesName, modeName, model_year, ...tyres }: PickedCar): CarInfo {
  const { fronttiresize, reartiresize } = tyres
  const known = { vipType, vin, brandName, seriesName, modeName, model_year, fronttiresize, reartiresize }
  // What the picker doesn't tell, such as insurance and maintenance dates, falls back to blank
  // instead of staying from the car before.
  return { ...blankOrder().userInfo, ...known } as CarInfo
}

export function editedOrder(stored: TotalOrderDetail, arrange: (lines: WorkOrderItem[]) => OrderLine[]): OrderForm {
  const { porject, addporject, carInfo, ...order } = stored
  const kept: Partial<TotalOrderDetail> = order
  // An empty order is counted just to learn the names of the totals, so this follows whatever
  // `totalsOf` returns. The deletion touches the copy, not `stored`.
  for (const name of Object.keys(totalsOf({ itemlist: [] })) as (keyof OrderTotals)[]) delete kept[name]
  return {
    ...kept,
    itemlist: arrange(porject ?? []),
    additemlist: (addporject ?? []).map(item => ({ ...unpriced(item), type: 1 })),
    userInfo: carInfo,
  } as OrderForm
}

/**
 * Takes the two lists out, since each kind of order sends them under other names. Fresh totals are
 * spread last and win over any in the form.
 */
const withTotals = <Order extends OrderForm>({ itemlist, additemlist, ...order }: Order) => ({
  ...order,
  ...totalsOf({ itemlist, additemlist, jdinfo: order.jdinfo }),
})
export const newOrder = (order: OrderForm) =>
  ({
    ...withTotals(order),
    itemlist: flatLines(order.itemlist),
    additemlist: flatAddItems(order.additemlist),
  }) as NewOrder
export const changedOrder = (order: OrderForm) =>
  ({
    ...withTotals(order),
    isEdit: false,
    porject: flatLines(order.itemlist),
    addporject: flatAddItems(order.additemlist),
  }) as ChangedOrder
