import { calls, get, post } from '@/runtime'
import { workshop, type StatusReply } from '@/store/backends'

/** The company itself, or one of its shops: `id` is that of its own company. */
export interface Shop {
  id: number
  name: string
}

/** What the workshop’s forms choose from. */
export const choices = calls(workshop, {
  apiCommonAppAddProjectDropListByPost: post('/api/CommonApp/AddProjectDropList'),
  apiCommonAppBusinessDropListByPost: post('/api/CommonApp/BusinessDropList'),
  apiCommonAppChecktemplateDropByGet: get('/api/CommonApp/ChecktemplateDrop'),
  apiCommonAppChecktemplateItemsByIdByGet: get('/api/CommonApp/ChecktemplateItemsById'),
  apiCommonAppGetAepotholdingsXlByPost: post('/api/CommonApp/GetAepotholdingsXl', { inAddress: true }),
  apiCommonAppGetAepotinfoXlByPost: post('/api/CommonApp/GetAepotinfoXl'),
  apiCommonAppGetCardSalesiinfoXlByGet: get('/api/CommonApp/GetCardSalesiinfoXl'),
  apiCommonAppGetCompanyLevelByPost: post('/api/CommonApp/GetCompanyLevel'),
  apiCommonAppGetCompanyLevelSByPost: post<void, StatusReply<Shop[] | null>>('/api/CommonApp/GetCompanyLevelS'),
  apiCommonAppGetCustomersCardListByGet: get('/api/CommonApp/GetCustomersCardList'),
  apiCommonAppGetCustomersCarXlByPost: post('/api/CommonApp/GetCustomersCarXl'),
  apiCommonAppGetCustomersDetailByIdByPost: post('/api/CommonApp/GetCustomersDetailById'),
  apiCommonAppGetmanhourcategoryXlByPost: post('/api/CommonApp/GetmanhourcategoryXl'),
  apiCommonAppGetmanhourcategoryXlYByPost: post('/api/CommonApp/GetmanhourcategoryXlY'),
  apiCommonAppGetPartcategoryXlByPost: post('/api/CommonApp/GetPartcategoryXl'),
  apiCommonAppGetPartinfoXlByPost: post('/api/CommonApp/GetPartinfoXl'),
  apiCommonAppGetPrebookProjectXlByGet: get('/api/CommonApp/GetPrebookProjectXl'),
  apiCommonAppGetServiceTypeXlByGet: get('/api/CommonApp/GetServiceTypeXl'),
  apiCommonAppGetStoredtemplateXlByPost: post('/api/CommonApp/GetStoredtemplateXl'),
  apiCommonAppGetSupplierDropListByPost: post('/api/CommonApp/GetSupplierDropList'),
  apiCommonAppGetuserXlByPost: post('/api/CommonApp/GetuserXl'),
  apiCommonAppGetWorkTemplateXlByPost: post('/api/CommonApp/GetWorkTemplateXl'),
  apiCommonAppInsurancecompanyDropListByPost: post('/api/CommonApp/InsurancecompanyDropList'),
  apiCommonAppQueryCategoryDetailListByPost: post('/api/CommonApp/QueryCategoryDetailList'),
  apiCommonAppQueryManhourinfoListByPost: post('/api/CommonApp/QueryManhourinfoList'),
})
