import type { QueryValues } from '@/runtime'
import type { PickedCar } from '../../api/cars'
import type { Part } from '../../api/catalogue'
import type { PartCategory, Position, Supplier, Warehouse } from '../../api/choices'

/** What the shop's staff choose for a form, and what the pages that list it hand back. */
export interface Choices {
  /** a car with its customer */
  car: PickedCar
  customer: PickedCar
  supplier: Supplier
  warehouse: Warehouse
  /** without an id: anywhere in the warehouse */
  position: Partial<Position>
  partCategory: PartCategory
}

interface ChoicePage {
  page: string
  /** the name under which it hands the choice back */
  name: string
  query?: QueryValues
}
const cars = 'shopCustomersCarSearchData'
export const choicePages: Record<keyof Choices, ChoicePage> = {
  car: { page: 'maintenance/pages/shopCustomersCar/shopCustomersCar', name: cars, query: { pageType: 'select' } },
  customer: { page: 'maintenance/pages/search/searchCustomers', name: cars },
  supplier: { page: 'maintenance/pages/search/searchSupplierInfo', name: 'searchSupplierData' },
  warehouse: { page: 'maintenance/pages/search/searchAepotinfo', name: 'aepotinfoSearchData' },
  position: { page: 'maintenance/pages/search/searchAepotholdings', name: 'aepotholdingsSearchData' },
  partCategory: { page: 'maintenance/pages/search/searchPartcategory', name: 'partcategorySearchData' },
}

/** What the page with the shop's parts hands over as `selectPartinfoData` to those who buy them. */
export interface PartsToBuy {
  data: (Part & { number: number })[]
  selectKey: string
}
