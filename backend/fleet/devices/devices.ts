/*
 * Answers requests to list, count, show, fit, edit and share devices. Replies join what is
 * registered, from `recordOf`, with what follows from the clock, from `liveOf`. Both ways to add a
 * device end in `fit`, which makes all its checks before it touches the register, so a refused
 * request changes nothing there.
 */
import type { TboxDeviceState } from '../../../src/qm/api/devices.ts'
import type { Vehicle } from '../../../src/qm/api/vehicles.ts'
import { must, mustTell, paged, status } from '../../replies.ts'
import { now } from '../../time.ts'
import { desk, type StaffCall } from '../organisation/desk.ts'
import { written } from '../vehicles/carinfo.ts'
import { cars, groupOf } from '../vehicles/cars.ts'
import { carOf, ownCar } from '../vehicles/keeper.ts'
import { deviceOf, devices, type Device } from './register.ts'
import { liveOf, ownDevice, recordOf, runStatusOf, seenDevices } from './state.ts'

/** Puts a device into a vehicle: a new one, or one that is registered and in none. */
function fit(call: StaffCall<Partial<TboxDeviceState>>, carId: number): void {
  const { body, rows, add, me } = call
  const imei = String(body.imei ?? '').trim()
  // A registered device is found by its imei alone; whether it may be fitted is decided by the
  // checks below.
  const known = rows(devices).find(device => device.imei === imei)
  must(imei, '设备编号不能为空')
  must(/^\d{6,15}$/.test(imei), '设备编号应为6至15位数字，请核对后重新输入')
  must(!known?.carId, '该设备编号已绑定其他车辆')
  // Staff may take over a loose device if its owner belongs to the same group as their own
  // company.
  must(!known || groupOf(call, known.ownerId) === groupOf(call, me.companyId), '该设备编号属于其他企业')
  // Video devices (type 2) can't be fitted this way, and a type left out becomes NaN and is
  // refused too.
  must([0, 1].includes(Number(body.deviceType)), '设备类型不能为空')
  const told = { carId, deviceType: Number(body.deviceType), simCardNumber: String(body.simCardNumber ?? '').trim() }
  // It talks as soon as it has power.
  const talks = { fittedAt: Date.now(), heardUntil: undefined }
  // The undefined `heardUntil` is copied as well and has to be: it wipes out an old silence, such
  // as the 0 of a loose device, so that `told` counts up to the present. Id, owner, habit and home
  // stay as they were.
  if (known) Object.assign(known, told, talks)
  else
    add(devices, (id): Device => ({
      id,
      imei,
      ...told,
      deviceName: '',
      deviceModel: '',
      channel: 0,
      ownerId: me.companyId,
      looktake: null,
      createTime: now(),
      habit: 'day',
      home: rows(devices)[0]!.home,
      ...talks,
      mode: '2,08:00,1',
      cameras: [],
      naps: 0,
    }))
}

export default desk(({ get, post }) => {
  post<{ deviceRunStatus?: number; carNumber?: string; offlineSort?: number }>('/api/ApptboxDevice/List', call => {
    const wanted = Number(call.body.deviceRunStatus ?? 0)
    // Only the search text is put into capitals, so that 'b12' finds a plate with 'B12'.
    const words = String(call.body.carNumber ?? '')
      .trim()
      .toUpperCase()
    const found = seenDevices(call)
      .filter(device => {
        const { isOnline, isOffline, isLoose, isMoving } = runStatusOf(call, device)
        // The status is a position in this list: 0 takes all, 2 the offline ones, 4 the moving
        // ones. A number above 4 finds undefined, and so the list comes back empty.
        return [true, isOnline, isOffline, isLoose, isMoving][wanted]
      })
      .map(device => ({ ...recordOf(call, device), ...liveOf(call, device) }))
      .filter(({ carNumber = '', imei }) => carNumber.includes(words) || imei.includes(words))
    if (wanted === 2) {
      // 0 puts the smallest `systime` first; any other value, or none, the largest.
      const order = Number(call.body.offlineSort) === 0 ? 1 : -1
      found.sort((a, b) => order * (a.systime - b.systime))
    }
    return paged(call, found)
  })

  post('/api/AppReportCarprofit/GetTboxInfoTj', call => {
    // Each status is worked out once, so the counts can't contradict one another if a device
    // changes meanwhile.
    const stand = seenDevices(call).map(device => runStatusOf(call, device))
    return status.ok({
      alltoxCount: stand.length,
      zxtoxCount: stand.filter(({ isOnline }) => isOnline).length,
      lxtoxCount: stand.filter(({ isOffline }) => isOffline).length,
      wazCount: stand.filter(({ isLoose }) => isLoose).length,
      xstoxCount: stand.filter(({ isMoving }) => isMoving).length,
    })
  })
  post('/api/AppReportCarprofit/DeviceAndArea', call => {
    const rows = seenDevices(call).map(device => {
      const { id, imei, carNumber } = recordOf(call, device)
      const { x, y, dir, systime } = liveOf(call, device)
      return { id, imei, carNumber, x, y, dir, systime }
    })
    return paged(call, rows)
  })

  get('/api/ApptboxDevice/GetDeviceState', call => {
    const device = ownDevice(call, { id: call.query.id })
    return status.ok({ id: device.id, imei: device.imei, ...liveOf(call, device) })
  })
  post<{ id: number }>('/api/ApptboxDevice/GetDetail', call =>
    status.ok(recordOf(call, ownDevice(call, { id: call.body.id }))),
  )

  post<Partial<TboxDeviceState> & { fleetCompanyId?: number }>('/api/ApptboxDevice/Add', call => {
    const car = carOf(call, call.body.carId)
    must(car && car.carNumber === call.body.carNumber, '车牌号不能为空')
    mustTell(call.body, { fleetCompanyId: car.fleetCompanyId }, '车牌号与车队不一致，请重新选择车辆')
    // A vehicle holds one device at most, since `deviceOf` returns just the first it finds.
    must(!deviceOf(call, car.id), '该车辆已绑定设备')
    fit(call, car.id)
    return status.ok(1, '绑定成功')
  })
  post<Partial<TboxDeviceState> & Partial<Vehicle>>('/api/ApptboxDevice/AddCarboxDevice', call => {
    const file = written(call as StaffCall<Partial<Vehicle>>)
    // The id is needed before the vehicle exists, because `fit` may still refuse. If the highest
    // id is 57, the device is given to 58.
    const id = Math.max(...call.rows(cars).map(car => car.id)) + 1
    fit(call, id)
    // Added last, so a refused device leaves no vehicle behind. It takes the id that the device
    // already carries, not the one that `add` would hand out.
    call.add(cars, () => ({ ...file, id }))
    return status.ok(1, '新增成功')
  })

  // The form sends the whole record back; only these fields are its to change.
  post<TboxDeviceState>('/api/ApptboxDevice/Edit', call => {
    const { body } = call
    const device = ownDevice(call, { id: body.id })
    // A carId of 0, or none, takes the device out of its vehicle: `car` stays undefined and 0 is
    // stored below.
    const car = Number(body.carId) ? ownCar(call, body.carId) : undefined
    mustTell(body, { imei: device.imei, deviceType: device.deviceType }, '设备信息已变更，请刷新后重试')
    mustTell(body, { carNumber: car?.carNumber }, '车牌号与车辆不一致，请重新选择车辆')
    // The vehicle must be free or hold this very device; otherwise saving without a move would be
    // refused.
    must(!car || [undefined, device].includes(deviceOf(call, car.id)), '该车辆已绑定设备')
    // `Number(null)` is 0 and would pass as a choice, so null, which a newly registered device
    // holds, is turned into NaN first.
    must([0, 1].includes(Number(body.looktake ?? NaN)), '锁车场景不能为空')
    const text = (name: 'simCardNumber' | 'deviceName' | 'deviceModel') => String(body[name] ?? '').trim()
    // A text that the request leaves out is stored as empty, not kept.
    Object.assign(device, {
      carId: car?.id ?? 0,
      looktake: Number(body.looktake),
      simCardNumber: text('simCardNumber'),
      deviceName: text('deviceName'),
      deviceModel: text('deviceModel'),
    })
    return status.ok(device.id, '修改成功')
  })

  // The link shows the position for two hours.
  post<{ sharedeviceidvalue: string }>('/api/AppUser/sharelocation', call => {
    // The value is JSON in URL encoding: '%7B%22id%22%3A5%7D' becomes {"id":5}, and device 5 is
    // looked up.
    const { id } = JSON.parse(decodeURIComponent(call.body.sharedeviceidvalue)) as { id?: number }
    const device = ownDevice(call, { id })
    return status.ok({ url: `https://m.zorvane.example/position?share=${device.id}-${Date.now()}` })
  })
})
