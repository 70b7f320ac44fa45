/*
 * Ties each kind of record that a form can choose to the row type its page hands back and to that
 * page's label, path and name. Both sides share the same keys, so a kind added to `Choices`
 * doesn't compile until `choicePages` has an entry for it.
 */
import type { FleetChoice } from '../api/company'
import type { ContractChoice } from '../api/contracts'
import type { CustomerChoice } from '../api/customers'
import type { FleetModel, PickedVehicle } from '../api/vehicles'

/** What the company's staff choose for a form, and what the pages that list it hand back. */
export interface Choices {
  vehicle: PickedVehicle
  model: FleetModel
  fleet: FleetChoice
  customer: CustomerChoice
  contract: ContractChoice
}

export const choicePages: Record<keyof Choices, { label: string; page: string; name: string }> = {
  vehicle: { label: '车牌', page: 'qm/pages/carinfo/searchCarinfo', name: 'carinfoSearchData' },
  model: { label: '车型', page: 'qm/pages/carinfo/searchCarModel', name: 'carModelSearchData' },
  fleet: { label: '车队', page: 'qm/pages/search/searchFleet', name: 'fleetSearchData' },
  customer: { label: '客户', page: 'qm/pages/search/searchSjDriver', name: 'sjDriverSearchData' },
  contract: { label: '合同', page: 'qm/pages/contractInfo/search', name: 'contractInfoSearchData' },
}
