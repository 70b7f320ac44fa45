import { calls, post } from '@/runtime'
import { workshop } from '@/store/backends'

/** Bookings, and cars as they are taken in. */
export const reception = calls(workshop, {
  apiPrebookinfoAddByPost: post('/api/Prebookinfo/Add'),
  apiPrebookinfoEditByPost: post('/api/Prebookinfo/Edit'),
  apiPrebookinfoEditStatusByPost: post('/api/Prebookinfo/EditStatus'),
  apiPrebookinfoGetDetailByPost: post('/api/Prebookinfo/GetDetail', { inAddress: true }),
  apiPrebookinfoPrebookProjectDetailByPost: post('/api/Prebookinfo/PrebookProjectDetail'),
  apiPrebookinfoQueryPrebookinfoListByPost: post('/api/Prebookinfo/QueryPrebookinfoList'),

  apiMeetCarinfoAddByPost: post('/api/MeetCarinfo/Add'),
  apiMeetCarinfoDelByPost: post('/api/MeetCarinfo/Del'),
  apiMeetCarinfoEditByPost: post('/api/MeetCarinfo/Edit'),
  apiMeetCarinfoGetDetailByPost: post('/api/MeetCarinfo/GetDetail'),
  apiMeetCarinfoQueryMeetCarinfoListByPost: post('/api/MeetCarinfo/QueryMeetCarinfoList'),
})
