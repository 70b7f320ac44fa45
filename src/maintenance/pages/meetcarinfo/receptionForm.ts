import { Failure } from '@/runtime'
import { timeNow } from '@/utils/dates'
import type { PickedCar } from '../../api/cars'
import { reception, type Reception, type SentReception } from '../../api/reception'
import { carInfoOf } from '../../components/order/form'
import { initInspection, inspectionTexts, type Inspection } from './inspection'

/** A reception as it is edited: the walk around the car as lists. */
type Empty = 'customCarId' | 'hostUserId' | 'inMileage' | 'oilAmount'
type Stored = Omit<Reception, keyof Inspection | 'ecuCheck' | 'carInfo' | Empty>
export interface ReceptionForm extends Stored, Inspection, Record<Empty, number | null> {
  userInfo: Reception['carInfo'] | null
}

const missing = () => new Failure('工单不存在')

/** What a car brings along, from the picker or the page about it. */
export const carOf = (car: PickedCar) => {
  const { id, carNumber, customName, modeName, phone, vipType, vin } = car
  return {
    customCarId: id,
    carNumber,
    customName,
    phone,
    modeName,
    vipType,
    vin,
    userInfo: carInfoOf(car),
    sendRepairName: customName,
    sendRepairTel: phone,
  }
}

export const newReception = async (): Promise<Partial<ReceptionForm>> => ({
  prebookId: 0,
  customCarId: null,
  carNumber: '',
  customName: '',
  modeName: '',
  phone: '',
  vipType: 0,
  vin: '',
  sendRepairName: '',
  sendRepairTel: '',
  hostUserId: null,
  inMileage: null,
  oilAmount: null,
  meetcarTime: timeNow(),
  completeTime: null,
  errorDescription: '',
  img: '',
  customSign: '',
  ...(await initInspection()),
})

export async function fromBooking(prebookId: number): Promise<Partial<ReceptionForm>> {
  const { data: booking } = await reception.apiPrebookinfoGetDetailByPost({ Id: prebookId })
  if (!booking) throw missing()
  const { customerCarId: customCarId, carNumber, customName, phone, hostUserId } = booking
  return {
    modeName: undefined, // a booking doesn't tell
    prebookId,
    customCarId,
    carNumber,
    customName,
    phone,
    hostUserId: hostUserId || null,
    sendRepairName: customName,
    sendRepairTel: phone,
  }
}

export async function storedReception(id: number): Promise<ReceptionForm> {
  const { data } = await reception.apiMeetCarinfoGetDetailByPost({ id })
  if (!data) throw missing()
  const { ecuCheck, carInfo: userInfo, oilAmount, ...stored } = data
  // It has no way to say that nobody has read it.
  return { ...stored, oilAmount: oilAmount || null, userInfo, ...(await initInspection({ ...stored, ecuCheck })) }
}

export const asSent = (form: ReceptionForm) =>
  ({
    ...form,
    oilAmount: form.oilAmount ?? 0,
    completeTime: form.completeTime || null,
    ...inspectionTexts(form),
    ...(form.id && { isEdit: false }),
  }) as SentReception & { id: number }
