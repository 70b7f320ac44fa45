/*
 * Serves the app's display switches and newest version, and takes members' reports. A report is
 * stored only when its reason is on the list and its title equals the text that subjectOf finds
 * for the reported item.
 */
import { articles } from '../catalogue/news.ts'
import { code, ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import { now } from '../time.ts'
import { collection, type World } from '../world.ts'
import { posts } from './circleRows.ts'

/** What a member has reported; `type` is 1 for news, 2 for a post or a video. */
export interface Report {
  reportId: number
  userId: number
  reportTypeId: number
  reportContent: string
  type: string
  typeId: string
  /**
   * The article's title or the post's content, exactly as stored when the report came in.
   */
  title: string
  createTime: string
}
export const reports = collection<Report>('reportId')

/**
 * The ids are positions counted from 1, so a new reason belongs at the end if stored reports are
 * to keep their meaning.
 */
const reportTypes = ['垃圾广告', '色情低俗', '辱骂攻击', '虚假信息', '诈骗引流', '违法违规', '侵犯权益', '其他'].map(
  (typeName, index) => ({ typeId: index + 1, typeName }),
)

/** What a report is about, in its own words. */
const subjectOf = ({ find }: World, { type, typeId }: Pick<Report, 'type' | 'typeId'>): string | undefined =>
  ({ 1: find(articles, typeId)?.title, 2: find(posts, typeId)?.content })[type]

/**
 * GetIsAppUpdate answers with the first row, so the newest version has to stand first.
 */
export const appVersion = collection<{
  versionCode: number
  versionName: string
  isForce: number
  content: string
  url: string
}>('versionCode', () => [{ versionCode: 100, versionName: '1.0.0', isForce: 0, content: '', url: '' }])

export default content(({ get, signedIn }) => {
  get('/api/app/User/GetIsAppDisplay', () => ok({ IsMallDisplay: true, IsTVZLDisplay: true }))

  /** the newest version there is; the app compares it with its own */
  get('/api/app/User/GetIsAppUpdate', ({ rows }) => code.ok(rows(appVersion)[0]))

  get('/api/Report/GetReportTypeList', () => ok(reportTypes))

  signedIn.post<Omit<Report, 'reportId' | 'userId' | 'createTime'>>('/api/Report/AddReport', world => {
    const { body, user, add } = world
    const { reportTypeId, reportContent = '', type, typeId, title } = body
    if (!reportTypes.some(each => each.typeId === Number(reportTypeId))) return refuse('请选择举报类型')
    const subject = subjectOf(world, body)
    // The test for undefined is needed on its own: with an unknown item and no title sent, both
    // sides would be undefined and count as equal.
    if (subject === undefined || subject !== title) return refuse('举报的内容不存在或已删除')
    add(reports, reportId => ({
      reportId,
      userId: user.id,
      reportTypeId: Number(reportTypeId),
      reportContent,
      type,
      typeId,
      title,
      createTime: now(),
    }))
    return ok(1, '举报成功，我们会尽快处理')
  })
})
