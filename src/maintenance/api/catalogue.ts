import { calls, post } from '@/runtime'
import { workshop } from '@/store/backends'

/** Labour, parts and further items that orders are made of. */
export const catalogue = calls(workshop, {
  apiAppManhourinfoAddByPost: post('/api/AppManhourinfo/Add'),
  apiAppManhourinfoDelByPost: post('/api/AppManhourinfo/Del'),
  apiAppManhourinfoEditByPost: post('/api/AppManhourinfo/Edit'),
  apiAppManhourinfoGetDetailByPost: post('/api/AppManhourinfo/GetDetail'),
  apiAppManhourinfoQueryManhourinfoListByPost: post('/api/AppManhourinfo/QueryManhourinfoList'),

  apiAppPartinfoAddByPost: post('/api/AppPartinfo/Add'),
  apiAppPartinfoGetDetailByPost: post('/api/AppPartinfo/GetDetail'),
  apiAppPartinfoQueryPartinfoListByPost: post('/api/AppPartinfo/QueryPartinfoList'),

  apiAppAddProjectAddByPost: post('/api/AppAddProject/Add'),
  apiAppAddProjectAddProjectlistByPost: post('/api/AppAddProject/AddProjectlist'),
  apiAppAddProjectDelByPost: post('/api/AppAddProject/Del'),
  apiAppAddProjectEditByPost: post('/api/AppAddProject/Edit'),
})
