/*
 * Builds the tiles that lead from a vehicle to its records. Each tile joins a page, the query that
 * page needs to find the vehicle, and whether the user's rights allow it. Tiles without the right
 * are still returned with a false mark, so hiding them is left to whoever shows the list. A known
 * device state adds one more tile, which acts on a tap and has no page address.
 */
import type { Door } from '@/components/desk/doors'
import { can } from '@/store/rights'
import type { TboxDeviceState } from '../../../api/devices'
import type { Vehicle } from '../../../api/vehicles'
import { openDevice } from '../../../components/device/pages'

/** All that is kept about a vehicle. */
export function tilesOf(
  { id, carNumber, companyId, fleetCompanyId, deviceNum }: Vehicle,
  device?: TboxDeviceState,
): Door[] {
  // The query for lists that find a vehicle by its plate alone, and the default for a tile that
  // names no other.
  const plate = { carNumber }
  const car = { carNumber, carId: id }
  const ofCompany = { ...car, companyId: companyId }
  // Fills in what the tiles share: the picture's folder, the page prefix and the right. The right
  // is looked up while the list is built, so a list that is kept doesn't follow later changes.
  const tile = (
    text: string,
    picture: string,
    route: string,
    right: [controller: string, action: string],
    query: Door['query'] = plate,
  ): Door => ({
    text,
    picture: `/main_image/app-image/qm/vehicle/${picture}.png`,
    url: `qm/pages/${route}`,
    query,
    right: can(...right),
  })
  // The order here is the order of the returned list. Without a device there are 17 tiles and the
  // parking tile gets an empty imei, even if the vehicle has a device number.
  const tiles = [
    tile('租车记录', 'rent', 'contractInfo/zcRecorder', ['AppContractInfo', 'GetZcRecorder']),
    tile('交租记录', 'payment', 'repaymentYs/skjl', ['AppRepaymentYs', 'GetSkjl']),
    tile('退押金记录', 'refund', 'financeRefund/refundjlDto', ['AppFinanceRefund', 'GetRefundjlDto']),
    tile('签约记录', 'contract', 'contractInfo/contractInfo', ['AppContractInfo', 'QueryList']),
    tile('交车记录', 'delivery', 'contractDelivery/contractDelivery', ['AppContractDelivery', 'QueryList']),
    tile('换车记录', 'change', 'contractInfo/changecar', ['AppContractInfo', 'List']),
    tile('维保记录', 'repair', 'carUphold/carUphold', ['AppCarUphold', 'GetCarUpholdList'], {
      ...ofCompany,
      fleetId: fleetCompanyId,
    }),
    tile('年检记录', 'checkup', 'carCheckup/carCheckup', ['AppCarCheckup', 'GetCarCheckupList'], ofCompany),
    tile('保单记录', 'insure', 'carInsure/carInsure', ['AppCarInsure', 'GetCarInsureList'], ofCompany),
    tile('事故记录', 'accident', 'carAccident/carAccident', ['AppCarAccident', 'GetCarAccidentList'], ofCompany),
    tile('退车记录', 'giveBack', 'financeRefund/appRefundcarList', ['AppFinanceRefund', 'GetAPPRefundcarList']),
    tile('违章记录', 'violation', 'carViolation/carList', ['AppCarViolation', 'GetViolationList'], {
      carNumber,
      type: 2,
    }),
    tile('GPS里程', 'mileage', 'carinfo/carMileageList', ['AppCarinfo', 'GetCarMileageList']),
    tile('Adas里程', 'adas', 'Adas/mileageList', ['ApptboxDevice', 'GetAdasMileageList'], car),
    tile('停车记录', 'parking', 'carinfo/carStopList', ['ApptboxDevice', 'GetTboxDeviceStop'], {
      carNumber,
      imei: device ? deviceNum : '',
    }),
    tile('车辆证照', 'papers', 'carPhoto/carPhoto', ['AppCarPhoto', 'GetAppCarPhotoList'], ofCompany),
    // this list's backend writes the plate with a small n
    tile('收车记录', 'recovery', 'carTrailer/carTrailer', ['AppCarTrailer', 'GetrailerList'], {
      carnumber: carNumber,
      companyId: companyId,
    }),
  ]
  if (!device) return tiles
  // The helper always sets an address, so it is taken off again here; the tap below replaces it
  // and hands over the whole device state.
  const { url: _, ...door } = tile('设备管理', 'device', '', ['ApptboxDevice', 'GetDeviceState'])
  return [...tiles, { ...door, tap: () => openDevice(device) }]
}
