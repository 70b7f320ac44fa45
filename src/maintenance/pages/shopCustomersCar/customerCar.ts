/*
 * Describes a car and its customer as one flat record and holds what the forms need to check,
 * convert and find it. The rules test the input, NUMBERS and daysOf name the fields that aren't
 * plain text, and sought tells how to look up a car in the list.
 */
import type { Rule } from '@/components/form/check'
import { isPhone } from '@/utils/text'
import { cars, type CarFields, type CustomerFields } from '../../api/cars'
import { ObjectKeyToStringOrNull } from '../../api/records'

/** A car and its customer as one record, with their photos. */
export interface CustomerCar extends CarFields, CustomerFields {
  serviceUserName: string
  carImg: string
  img: string
}

/**
 * A missing phone number stands before a malformed one, so an empty field gets the plainer
 * message.
 */
export const rules: Rule<CustomerCar>[] = [
  ['carNumber', '车牌号不能为空'],
  ['customName', '客户名称不能为空'],
  ['phone', '手机号不能为空'],
  [({ phone }) => isPhone(phone), '请输入正确的手机号'],
]

export const NUMBERS = [
  ...(['customType', 'gender', 'carStats', 'useType', 'introducerType', 'visitType'] as const),
  ...(['qT_Gsglf', 'qT_Pjglf', 'nowMileage', 'maintainMileage'] as const),
]
const DAYS = [
  ...(['maintainTime', 'nsTime', 'introduceTime', 'birthday', 'expDrivingTime', 'jqExpTime', 'syExpTime'] as const),
]
export const daysOf = (form: CustomerCar) => ObjectKeyToStringOrNull(form, DAYS)

/** where a new car stands */
export const sought = {
  // The plate is sent as customName, and only the first ten hits are asked for.
  listed: ({ carNumber }: CustomerCar) =>
    cars.apiAppShopCustomersCarQueryMeetCarinfoListByPost({ customName: carNumber, pageIndex: 1, pageSize: 10 }),
  // Plate, name and phone together identify the car; a plate alone could belong to an older
  // record.
  listedAs: ({ carNumber, customName, phone }: CustomerCar) => ({ carNumber, customName, phone }),
}
