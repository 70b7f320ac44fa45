/*
 * Serves the notices that companies write for their staff and those of the system for everybody.
 * Reading goes through one filter, `noticesFor`, so the list, the detail and the front page agree
 * on what somebody may see. Changing goes through `own`, which looks at author and company
 * instead. Whether a job may add, update or delete at all is settled earlier, by `desk` and the
 * table of rights.
 */
import type { CompanyNotice, NoticeEntry, SystemNotice } from '../../../src/qm/api/notices.ts'
import { mustTell, paged, status } from '../../replies.ts'
import { daysAgo, now } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { companies } from './companies.ts'
import { desk, type Desk } from './desk.ts'
import { todaysFigures } from './workbench.ts'

/**
 * Each entry gives the job it is for, its author, its age in days, the title and the text. An
 * empty job means all staff; '22' means only holders of job 22. The mixed tuples widen to `string
 * | number`, hence the conversions below.
 */
export const companyNotices = collection<CompanyNotice & { companyId: number }>('id', () =>
  [
    [
      '',
      1,
      0.2,
      '节假日值班安排',
      '各车队：\n1. 节假日期间请安排专人值班，值班表今晚18:00前报车管。\n2. 夜间停放请选择有监控的停车场，充电结束后及时移车。\n3. 遇到事故先保证人身安全，再联系保险和车管。',
    ],
    [
      '21',
      1,
      2,
      '本月年检车辆名单',
      '本月有多台车辆需要年检，请车管提前三天联系客户预约进站时间，逾期未检的车辆不得上路。',
    ],
    ['22', 4, 5, '月末对账提醒', '请财务在本月最后一个工作日前完成租金对账，逾期未收的款项登记跟进记录。'],
    ['23', 5, 9, '新签客户优惠政策', '<p>即日起签约满12个月，押金可分两期支付。<strong>活动截止本月底。</strong></p>'],
    ['', 1, 16, '冬季用车注意事项', '气温低于5℃时续航会下降约两成，请合理安排线路，电量低于20%及时补电。'],
    ['', 2, 30, '公司公告栏使用说明', '公告发布后全体员工可见，也可以只发给一个岗位。'],
  ].map(([visibleRange, createId, days, title, contents], index) => ({
    id: index + 1,
    companyId: 1,
    title: String(title),
    contents: String(contents),
    visibleRange: String(visibleRange),
    createId: Number(createId),
    createTime: daysAgo(Number(days)),
  })),
)

/**
 * The number at the end is the age in days; the entries run from newest to oldest.
 */
export const systemNotices = collection<SystemNotice>('id', () =>
  [
    ['系统升级通知', '系统将于本周日凌晨2:00至4:00升级，期间定位和锁车指令可能延迟，请提前安排。', 1],
    ['新增“退车流程”设置', '企业可在工作台的菜单里选择标准流程或简化流程，两种流程随时可以切换。', 12],
    ['设备流量到期提醒', '部分定位设备的流量卡将于下月到期，请联系客服续费，避免车辆离线。', 33],
  ].map(([title, contents, days], index) => ({
    id: index + 1,
    title: String(title),
    contents: String(contents),
    createTime: daysAgo(Number(days)),
  })),
)

/** A notice reaches its company and the branches below, or there the holders of one job; authors always see their own. */
function noticesFor({ rows, find, me }: Desk & World) {
  // Looks one level up only. For staff of branch 2 this is [2, 1], so notices of the group reach
  // them; for the group it is [1, 0], and 0 is no company. Notices of a branch don't rise to the
  // group, except to their author.
  const above = [me.companyId, find(companies, me.companyId)?.parent_id]
  return rows(companyNotices).filter(
    ({ companyId, visibleRange, createId }) =>
      createId === me.id || (above.includes(companyId) && (!visibleRange || visibleRange === String(me.jobId))),
  )
}

export default desk(({ get, post }) => {
  post<{ companyId: number }>('/api/AppSysCompanyNotice/GetNoticeInfo', call => {
    mustTell(call.body, { companyId: call.me.companyId }, '只能查看本公司的公告')
    // Nothing is sorted here: the first visible row in stored order is shown, or null if there is
    // none.
    return status.ok({
      companyNotice: noticesFor(call)[0] ?? null,
      sysNotice: call.rows(systemNotices)[0] ?? null,
      noticetoday: todaysFigures(call),
    })
  })
  // This action isn't in the table of rights, so any staff member may call it, whatever their job.
  post('/api/AppSysCompanyNotice/GetUserNoticetoday', call => status.ok(todaysFigures(call)))

  post('/api/AppSysCompanyNotice/QueryPageList', call => {
    const seen = noticesFor(call)
    return paged(call, seen)
  })

  post<{ id: number }>('/api/AppSysCompanyNotice/GetDetail', call => {
    // Searches only what the caller may see, so a notice meant for another job gets the same
    // answer as one that doesn't exist.
    const found = noticesFor(call).find(({ id }) => id === Number(call.body.id))
    return found ? status.ok(found) : status.refuse('该公告不存在或已被删除')
  })

  post<NoticeEntry>('/api/AppSysCompanyNotice/Add', ({ body, add, me }) => {
    const { title, contents, visibleRange } = body
    if (!title?.trim()) return status.refuse('标题不能为空')
    if (!contents?.trim()) return status.refuse('内容不能为空')
    // Company and author come from the session, never from the body, so nobody can publish in
    // another's name. Title and contents are trimmed for the check only and stored as typed.
    const written = { title, contents, visibleRange, companyId: me.companyId, createId: me.id, createTime: now() }
    return status.ok(add(companyNotices, id => ({ id, ...written })).id, '发布成功')
  })

  /** Authors change their own notices; whoever may delete, also those of their company. */
  const own = ({ find, body, me }: Desk & World & { body: { id?: number } }) => {
    // Passes a row of the same company as well, which is enough for deleting but not for updating.
    // A notice of the parent company is readable in a branch, yet not changeable there unless the
    // caller wrote it.
    const row = find(companyNotices, body.id)
    return row && (row.createId === me.id || row.companyId === me.companyId) ? row : undefined
  }

  post<NoticeEntry>('/api/AppSysCompanyNotice/Update', call => {
    const row = own(call)
    const { title, contents, visibleRange } = call.body
    // Narrower than `own`: only the author may rewrite. A missing row ends here too, since its
    // `createId` is undefined and equals no id.
    if (row?.createId !== call.me.id) return status.refuse('该公告不存在或已被删除')
    if (!title?.trim()) return status.refuse('标题不能为空')
    if (!contents?.trim()) return status.refuse('内容不能为空')
    // Only these three fields are copied, so an update can't move a notice to another company or
    // author, and its creation time stays.
    Object.assign(row, { title, contents, visibleRange })
    return status.ok(row.id, '修改成功')
  })

  post<{ id: number }>('/api/AppSysCompanyNotice/Delete', call => {
    const row = own(call)
    if (!row) return status.refuse('该公告不存在或已被删除')
    call.remove(companyNotices, each => each === row)
    return status.ok(1, '删除成功')
  })

  // System notices aren't filtered by company or job. The count is that of all rows, not of the
  // page.
  post('/api/AppSysNotice/QueryPageList', ({ rows, page }) =>
    status.ok({ data: page(rows(systemNotices)), count: rows(systemNotices).length }),
  )

  get('/api/AppSysNotice/GetDetail', ({ query, find }) => {
    const found = find(systemNotices, query.noticeId)
    // The detail carries its time under `createdTime` as well, next to the `createTime` that the
    // list uses.
    return found ? status.ok({ ...found, createdTime: found.createTime }) : status.refuse('该公告不存在')
  })
})
