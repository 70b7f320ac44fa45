import { navigateTo } from '@/runtime'
import type { LEAD } from '$ajax/dealer'

type Vehicle = { categoryId: number | undefined } | { carID: number | string; carName: string | undefined }

/** Asks the dealers of a series or a model for their price, or for a test drive. */
export const enquire = (vehicle: Vehicle, consultType: typeof LEAD.price | typeof LEAD.testDrive): Promise<void> =>
  navigateTo('chooseCar/pages/enquiry/enquiry', { ...vehicle, consultType })
