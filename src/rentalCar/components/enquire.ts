import { navigateTo } from '@/runtime'
import { pageOnLoad } from '@/store/gate'
import type { LEAD } from '$ajax/dealer'

type Vehicle = { categoryId: number | undefined } | { carID: number | string; carName: string | undefined }

/** Asks the dealers of a series or a model for their price, or for a test drive. */
export async function enquire(vehicle: Vehicle, consultType: typeof LEAD.price | typeof LEAD.testDrive): Promise<void> {
  await pageOnLoad()
  await navigateTo('chooseCar/pages/enquiry/enquiry', { ...vehicle, consultType })
}
