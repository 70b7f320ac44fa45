/*
 * Defines how certificates, policies and inspections of vehicles are kept, and binds them to their
 * POST calls. Each definition gives ofVehicles a collection, default values, the field that holds
 * its time and a check; the handlers it returns are then registered by path. Deleting policies or
 * inspections and adding several policies need small adapters, because their bodies have another
 * shape. The installer also serves one fixed PDF under the path that seeded records refer to.
 */
import { must, status } from '../../replies.ts'
import type { Install } from '../../routes.ts'
import { desk, type StaffCall } from '../organisation/desk.ts'
import { ofVehicles } from './keeper.ts'
import { certificates, inspections, PDF, policies } from './records.ts'

const photos = { remark: '', remarkImg: '' }

const certificate = ofVehicles({
  of: certificates,
  name: '证照',
  blank: {
    photoType: 0,
    photoCode: '',
    startTime: '',
    endTime: '',
    photoPositive: '',
    photoVerso: '',
    appendix: '',
    ...photos,
  },
  time: 'endTime',
  // A type of 0, the default in blank, counts as not chosen and is refused.
  check({ photoType, endTime }) {
    must(photoType, '证照类型不能为空')
    must(endTime, '证照结束日不能为空')
  },
})

const policy = ofVehicles({
  of: policies,
  name: '保单',
  blank: {
    insureType: 0,
    insureName: '',
    insureNo: '',
    insureAmount: 0,
    binsureName: '',
    insureStartTime: '',
    insureEndTime: '',
    payObject: 0,
    payTime: '',
    pictures: '',
    annex: '',
    ...photos,
  },
  time: 'insureEndTime',
  // The presence checks come first so that an empty day gets its own message. The comparison is
  // strict: cover that starts and ends on the same day is refused.
  check({ insureType, insureStartTime, insureEndTime }) {
    must(insureType, '保险类型不能为空')
    must(insureStartTime, '保险起始日不能为空')
    must(insureEndTime, '保险到期日不能为空')
    must(insureEndTime > insureStartTime, '保险到期日必须大于保险起始日')
  },
})

const inspection = ofVehicles({
  of: inspections,
  name: '年检记录',
  blank: { checkTime: '', chackAmount: 0, operator: '', nextCheckTime: '', ...photos },
  time: 'checkTime',
  byPlate: true,
  // An operator made of spaces is refused as empty, an amount of 0 as wrong, and the next
  // inspection must fall on a later day than this one.
  check({ checkTime, chackAmount, operator, nextCheckTime }) {
    must(checkTime, '本次年检时间不能为空')
    must(chackAmount > 0, '请输入正确的本次年检金额')
    must(operator.trim(), '本次年检人不能为空')
    must(nextCheckTime, '下次年检时间不能为空')
    must(nextCheckTime > checkTime, '下次年检时间必须大于本次年检时间')
  },
})

const calls = desk(({ post }) => {
  post('/api/AppCarPhoto/GetAppCarPhotoList', certificate.list)
  post('/api/AppCarPhoto/Add', certificate.add)
  post('/api/AppCarPhoto/Edit', certificate.edit)
  post('/api/AppCarPhoto/GetDetail', certificate.detail)
  post('/api/AppCarPhoto/Delete', certificate.remove)

  post('/api/AppCarInsure/GetCarInsureList', policy.list)
  post('/api/AppCarInsure/Edit', policy.edit)
  post('/api/AppCarInsure/GetDetail', policy.detail)
  // The body names the record in `ids`, while the handler is given it as `id`, so the value is
  // copied over before the call is passed on.
  post<{ ids: string }>('/api/AppCarInsure/Delete', call =>
    policy.removeOf('carNumber')({ ...call, body: { ...call.body, id: call.body.ids } }),
  )
  // All of them or none: a form with three kinds of insurance is saved as a whole.
  post<StaffCall['body'][]>('/api/AppCarInsure/Addnew', call => {
    // An empty array has length 0 and is refused like a body that is no array.
    must(Array.isArray(call.body) && call.body.length, '至少填写一项')
    // Every draft is built before the first row is added. If the second of three throws in its
    // check, the first has not been stored yet; drafting and adding in one loop would leave it
    // behind.
    const drafts = call.body.map(body => policy.draft({ ...call, body }))
    for (const draft of drafts) call.add(policies, id => ({ ...draft, id }))
    return status.ok(drafts.length, '新增成功')
  })

  post('/api/AppCarCheckup/GetCarCheckupList', inspection.list)
  post('/api/AppCarCheckup/Add', inspection.add)
  post('/api/AppCarCheckup/Edit', inspection.edit)
  post('/api/AppCarCheckup/GetDetail', inspection.detail)
  post<[{ id: number }]>('/api/AppCarCheckup/DeleteList', call => {
    // Exactly one record may be named. A body that is no array becomes an empty list, so it meets
    // the same refusal as none or two.
    const [first, ...more] = Array.isArray(call.body) ? call.body : []
    must(first && !more.length, '请选择要删除的年检记录')
    return inspection.removeOf('companyId')({ ...call, body: first })
  })
})

/** One page that says what it is, for records with a document. */
const document = `%PDF-1.4
1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj
2 0 obj<</Type/Pages/Kids[3 0 R]/Count 1>>endobj
3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 420 595]/Contents 4 0 R/Resources<</Font<</F1 5 0 R>>>>>>endobj
4 0 obj<</Length 68>>stream
BT /F1 20 Tf 60 500 Td (Insurance terms, demonstration copy) Tj ET  
endstream endobj
5 0 obj<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>endobj
trailer<</Root 1 0 R>>
%%EOF`

/**
 * PDF is the same constant that the seeded rows store, so the route and their links change
 * together.
 */
const install: Install = server => {
  calls(server)
  server.get(`/fleet/${PDF}`, context => context.body(document, 200, { 'Content-Type': 'application/pdf' }))
}
export default install
