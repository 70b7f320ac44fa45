import { watch } from 'vue'
import type { RecordForm } from '@/components/form/useRecordForm'
import { vehicles } from '../../api/vehicles'

interface Driven {
  carId: number | null
  driverId: number
  fullName: string
}

/** The driver of a new record is who rents its vehicle now, until the user names another. */
export function useRenter<F extends Driven>(form: RecordForm<F>): void {
  if (form.id) return
  let renter = 0
  function take(driverId: number, fullName: string) {
    if (Number(form.value.driverId) !== renter) return // the user's own choice
    renter = driverId
    form.prefill({ driverId, fullName } as Partial<F>)
  }
  watch(
    () => Number(form.value.carId),
    async carId => {
      take(0, '')
      if (!carId) return
      // Without an answer the user names the driver.
      const { data } = await vehicles.CarinfoGetDetail({ id: carId }, { quiet: true })
      if (data && carId === Number(form.value.carId)) take(Number(data.leaseDriverId), data.fullName)
    },
    { immediate: true },
  )
}
