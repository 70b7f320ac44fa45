import { calls, post } from '@/runtime'
import { fleet } from '@/store/backends'

/* What the backend offers besides. No page asks for it yet. */

export const uncalled = calls(fleet, {
  DriverCenterGetDerver: post('/api/DriverCenter/GetDerver'),

  UserAgreementSignGetUserAgreementSignList: post('/api/UserAgreementSign/GetUserAgreementSignList'),
  UserAgreementSignCloseSign: post('/api/UserAgreementSign/CloseSign'),
})
