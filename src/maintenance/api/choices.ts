import { calls, get, post } from '@/runtime'
import { workshop, type StatusReply } from '@/store/backends'
import type { LabourCategory, LabourItem, Part } from './catalogue'
import type { PickedCar, ShopCustomer } from './cars'
import type { Paged, PageReply } from './paging'

/** The company itself, or one of its shops: `id` is that of its own company. */
export interface Shop {
  id: number
  name: string
}

/** Something that is charged besides labour and parts. */
export interface AddProject {
  id: number
  addProjectName: string
  addProjectNo: string
  salsePrice: number
}
/** how a customer came */
export interface BusinessSource {
  id: number
  businessName: string
}
export interface Insurer {
  id: number
  companyname: string
}
/** why a car is here (type 1), or who pays for a line (type 2) */
export interface ServiceType {
  id: number
  serviceName: string
}

/** Those in use have the status 0. */
export interface Warehouse {
  id: number
  aepotName: string
  status: number
}
/** A place in a warehouse. */
export interface Position {
  id: number
  holdingsName: string
  status: number
}
export interface PartCategory {
  id: number
  /** 0: a top one */
  parentId: number
  partCategoryName: string
}
export interface Supplier {
  id: number
  supplierName: string
  contacts: string
  mobile: string
}

/** What the workshop’s forms choose from. */
export const choices = calls(workshop, {
  apiCommonAppAddProjectDropListByPost: post<void, StatusReply<AddProject[]>>('/api/CommonApp/AddProjectDropList'),
  apiCommonAppBusinessDropListByPost: post<void, StatusReply<BusinessSource[]>>('/api/CommonApp/BusinessDropList'),
  /** the places in this warehouse */
  apiCommonAppGetAepotholdingsXlByPost: post<{ aepotId: number }, StatusReply<Position[]>>(
    '/api/CommonApp/GetAepotholdingsXl',
    { inAddress: true },
  ),
  apiCommonAppGetAepotinfoXlByPost: post<void, StatusReply<Warehouse[]>>('/api/CommonApp/GetAepotinfoXl'),
  apiCommonAppGetCompanyLevelSByPost: post<void, StatusReply<Shop[] | null>>('/api/CommonApp/GetCompanyLevelS'),
  /** cars with their customers, by plate, name, phone or VIN: the pages send the word under two names */
  apiCommonAppGetCustomersCarXlByPost: post<Paged & { customName?: string; keyword?: string }, PageReply<PickedCar>>(
    '/api/CommonApp/GetCustomersCarXl',
  ),
  apiCommonAppGetCustomersDetailByIdByPost: post<{ customersId: number }, StatusReply<ShopCustomer | null>>(
    '/api/CommonApp/GetCustomersDetailById',
  ),
  apiCommonAppGetmanhourcategoryXlYByPost: post<void, StatusReply<LabourCategory[]>>(
    '/api/CommonApp/GetmanhourcategoryXlY',
  ),
  apiCommonAppGetPartcategoryXlByPost: post<void, StatusReply<PartCategory[]>>('/api/CommonApp/GetPartcategoryXl'),
  apiCommonAppGetPartinfoXlByPost: post<Paged & { partId: number }, PageReply<Part>>('/api/CommonApp/GetPartinfoXl'),
  apiCommonAppGetServiceTypeXlByGet: get<{ type: 1 | 2 }, StatusReply<ServiceType[]>>(
    '/api/CommonApp/GetServiceTypeXl',
  ),
  apiCommonAppGetSupplierDropListByPost: post<{ UserName: string }, StatusReply<Supplier[]>>(
    '/api/CommonApp/GetSupplierDropList',
  ),
  apiCommonAppInsurancecompanyDropListByPost: post<void, StatusReply<Insurer[]>>(
    '/api/CommonApp/InsurancecompanyDropList',
  ),
  /** `isOften` 1: what is done every day; `categoryId` 0: all */
  apiCommonAppQueryManhourinfoListByPost: post<
    Paged & { categoryId: number; categoryIndex: number; isOften: 0 | 1 },
    PageReply<LabourItem>
  >('/api/CommonApp/QueryManhourinfoList'),
})
