import type { CustomerRecord } from '../../../api/customers'
import type { Tile } from '../../../components/linkTiles'

/** All that is kept about a customer, in the order in which it stands. */
export function tilesOf({ id, fullName, phone }: CustomerRecord, knowsPhone: boolean): Tile[] {
  const driver = { driverId: id, fullName }
  const tile = (
    icon: number,
    label: string,
    route: string,
    right: Tile['right'],
    query: Tile['query'] = { driverName: fullName },
  ): Tile => ({ label, icon: String(icon), route: `qm/pages/${route}`, query, right })
  return [
    tile(1, '租车记录', 'contractInfo/zcRecorder', ['AppContractInfo', 'GetZcRecorder']),
    tile(2, '交租记录', 'repaymentYs/skjl', ['AppRepaymentYs', 'GetSkjl']),
    tile(3, '退押金记录', 'financeRefund/refundjlDto', ['AppFinanceRefund', 'GetRefundjlDto']),
    tile(4, '签约记录', 'contractInfo/contractInfo', ['AppContractInfo', 'QueryList'], { fullName }),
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
