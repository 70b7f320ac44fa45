import { calls, post } from '@/runtime'
import { workshop } from '@/store/backends'

/** Prepaid cards. */
export const cards = calls(workshop, {
  apiStoredCardsalesAddByPost: post('/api/StoredCardsales/Add'),
  apiStoredCardsalesDelByPost: post('/api/StoredCardsales/Del'),
  apiStoredCardsalesEditByPost: post('/api/StoredCardsales/Edit'),
  apiStoredCardsalesGetDetailByPost: post('/api/StoredCardsales/GetDetail'),
  apiStoredCardsalesQueryStoredtemplateListByPost: post('/api/StoredCardsales/QueryStoredtemplateList'),
  apiStoredCardsalesRevokeByPost: post('/api/StoredCardsales/Revoke'),

  apiStoredrechargeAddByPost: post('/api/Storedrecharge/Add'),
  apiStoredrechargeDelByPost: post('/api/Storedrecharge/Del'),
  apiStoredrechargeEditRevokeRechargeByPost: post('/api/Storedrecharge/EditRevokeRecharge'),
  apiStoredrechargeGetDetailByPost: post('/api/Storedrecharge/GetDetail'),
  apiStoredrechargeQueryStoredtemplateListByPost: post('/api/Storedrecharge/QueryStoredtemplateList'),
  apiStoredrechargeRevokeRechargeByPost: post('/api/Storedrecharge/RevokeRecharge'),

  apiStoredtemplateAddByPost: post('/api/Storedtemplate/Add'),
  apiStoredtemplateDelByPost: post('/api/Storedtemplate/Del'),
  apiStoredtemplateEditByPost: post('/api/Storedtemplate/Edit'),
  apiStoredtemplateGetDetailByPost: post('/api/Storedtemplate/GetDetail'),
  apiStoredtemplateQueryStoredtemplateListByPost: post('/api/Storedtemplate/QueryStoredtemplateList'),
})
