/*
 * Builds the tiles on a customer's page, each leading to a list of records about that customer. A
 * tile carries its picture, its route, the query that narrows the list and whether this user has
 * the right to open it. Rights are looked up while the tiles are built, so a later change needs a
 * new call.
 */
import type { Door } from '@/components/desk/doors'
import { can } from '@/store/rights'
import type { CustomerRecord } from '../../../api/customers'

/** All that is kept about a customer. */
export function tilesOf({ id, fullName, phone }: CustomerRecord, knowsPhone: boolean): Door[] {
  const driver = { driverId: id, fullName }
  // Without a query of its own a tile passes just the customer's name, as driverName; the lists
  // given the driver object get the id and fullName instead.
  const tile = (
    picture: number,
    text: string,
    route: string,
    right: [controller: string, action: string],
    query: Door['query'] = { driverName: fullName },
  ): Door => ({
    text,
    picture: `/main_image/static/qm/sjDriver-detail/${picture}.png`,
    url: `qm/pages/${route}`,
    query,
    right: can(...right),
  })
  return [
    tile(1, '租车记录', 'contractInfo/zcRecorder', ['AppContractInfo', 'GetZcRecorder']),
    tile(2, '交租记录', 'repaymentYs/skjl', ['AppRepaymentYs', 'GetSkjl'], {
      driverName: fullName,
      driverId: id,
    }),
    tile(3, '退押金记录', 'financeRefund/refundjlDto', ['AppFinanceRefund', 'GetRefundjlDto']),
    tile(4, '签约记录', 'contractInfo/contractInfo', ['AppContractInfo', 'QueryList'], driver),
    tile(5, '保养记录', 'carUphold/carUphold', ['AppCarUphold', 'GetCarUpholdList'], driver),
    tile(6, '事故记录', 'carAccident/carAccident', ['AppCarAccident', 'GetCarAccidentList'], driver),
    // A number that may not be read isn't handed on: the next page would search for its stars, or save them.
    tile(
      7,
      '客户跟进',
      'driverFollow/driverFollow',
      ['AppDriverFollow', 'GetSjDriverFollowList'],
      knowsPhone ? { ...driver, phone } : driver,
    ),
  ]
}
