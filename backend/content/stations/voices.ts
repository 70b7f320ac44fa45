/*
 * Lets members rate a station visit, report a station, and read what others wrote. A rating hangs
 * on one of the member's own claims: the claim must be used and not rated yet, and the comment row
 * stored here is what marks it as rated from then on. Points are booked right after the comment is
 * added. Complaints are checked against the offerings and the list of complaint types, and stored
 * only when no rule fails.
 */
import { byThemselves } from '../asker.ts'
import type { HComplaint } from '$ajax/HPostHouse'
import { users } from '../../catalogue/users.ts'
import { files } from '../../files.ts'
import { code } from '../../replies.ts'
import { content } from '../../routes.ts'
import { now } from '../../time.ts'
import { book } from '../rewards/ledger.ts'
import * as books from './rows.ts'
import { spaced, type Comment } from './rows.ts'
import { claimRow, commentRow, list, ofItem, ownClaims, stateOf } from './tell.ts'

export default content(({ get, post, ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn)
  const inTheirName = byThemselves(verbs.signedIn, { named: true })
  get('/api/HPostHouse/GetServiceHEvaluateRecordList', world => {
    // Without a PostHouseId this compares with NaN and the list comes out empty.
    const here = ({ postHouseId }: Comment) => postHouseId === Number(world.query.PostHouseId)
    const said = world.rows(books.comments).filter(ofItem(world.query.ServiceItemsId)).filter(here)
    return list(world.page(said).map(each => commentRow(world, each)))
  })
  inTheirName.get('/api/HPostHouse/GetHEvaluateRecordList', world => {
    const own = world.rows(books.comments).filter(({ userId }) => userId === world.user.id)
    return list(world.page(own).map(each => commentRow(world, each)))
  })
  type Said = Pick<Comment, 'score' | 'content' | 'url' | 'urlType' | 'postHouseId' | 'serviceItemsId'>
  signedIn.post<Said & { ReceivingRecordId: number }>('/api/HEvaluateRecord/Add', world => {
    const { ReceivingRecordId, postHouseId, serviceItemsId, score, content: text, url = '', urlType } = world.body
    // The search runs over the member's own claims only, so someone else's claim id gets the same
    // answer as one that does not exist.
    const own = ownClaims(world, world.user).find(({ id }) => id === Number(ReceivingRecordId))
    const no = (msg: string) => ({ code: 0, msg, data: null })
    if (!own) return no('领取记录不存在')
    // The ids sent must agree with the claim, and the new row copies them from the claim, not from
    // the body.
    if (Number(postHouseId) !== own.postHouseId || Number(serviceItemsId) !== own.serviceItemsId)
      return no('领取记录与驿站或服务项目不符')
    if (!own.used) return no('核销后才能评价')
    // One comment per claim: claimRow looks for a stored comment with this claim's id, so it finds
    // the one added below when the same claim is sent again.
    if (claimRow(world, own).isEvaluate) return no('您已评价过了')
    // The score is made a number first, so "5" passes while 0, 6 and 4.5 are refused.
    if (![1, 2, 3, 4, 5].includes(Number(score)) || !text) return no('请填写完整的评价')
    const isVideo = world.find(files, url)?.type.startsWith('video/')
    // The type must be 1 for a url that is not a stored video, and 2 for a video or for no url at
    // all.
    if (Number(urlType) !== (url && !isVideo ? 1 : 2)) return no('图片或视频的类型不正确')
    world.add(books.comments, id => ({
      id,
      claimId: own.id,
      postHouseId: own.postHouseId,
      serviceItemsId: own.serviceItemsId,
      userId: world.user.id,
      score: Number(score),
      content: text,
      url,
      urlType,
      createTime: spaced(now()),
    }))
    // Ten points for the comment, ten more for a url and ten for at least 20 characters after
    // trimming: a picture with 25 characters earns 30, a short text alone 10.
    const points = 10 + (url ? 10 : 0) + (text.trim().length >= 20 ? 10 : 0)
    book(world, world.user.id, { of: 'points', amount: points, remarks: '评价驿站服务' })
    return { code: 1, msg: '', data: { message: `评价成功，获得${points}积分` } }
  })
  // Keys start at 1, so a complaint's type is its place in the list plus one, and AddHComplaint
  // takes the one off again.
  post('/api/HEvaluateRecord/GetComplaintTypeDic', () => ({
    code: 1,
    msg: '',
    data: books.complaintTypes.map((value, index) => ({ key: index + 1, value })),
  }))
  signedIn.post<Record<'postHouseId' | 'serviceItemsId' | 'type', number> & { content: string; url: string }>(
    '/api/HEvaluateRecord/AddHComplaint',
    world => {
      const { postHouseId, serviceItemsId, type, content: text, url = '' } = world.body
      // The station must offer this very service; it is not enough that both exist.
      const isOffered = world
        .rows(books.offerings)
        .some(each => each.postHouseId === Number(postHouseId) && each.serviceItemsId === Number(serviceItemsId))
      // The first rule that fails gives the message, so the order matters. A type of 0 looks up
      // index -1, finds undefined and is refused.
      const rules: [unknown, string][] = [
        [isOffered, '该驿站没有这个服务项目'],
        [books.complaintTypes[Number(type) - 1], '举报类型不存在'],
        [text, '请输入举报内容'],
      ]
      const problem = rules.find(([holds]) => !holds)?.[1] ?? ''
      if (!problem)
        world.add(books.complaints, id => ({
          id,
          userId: world.user.id,
          postHouseId: Number(postHouseId),
          serviceItemsId: Number(serviceItemsId),
          type: Number(type),
          content: text,
          url,
          createTime: spaced(now()),
        }))
      return stateOf(problem, '举报成功，我们会尽快核实')
    },
  )
  post<{ postHouseId: number | string; rows: number }>('/api/HEvaluateRecord/HComplaintList', world => {
    const told = world
      .rows(books.complaints)
      .filter(({ postHouseId }) => postHouseId === Number(world.body.postHouseId))
    return code.ok({
      data: world.page(told, Number(world.body.rows)).map(({ userId, content: text, url, createTime }): HComplaint => {
        const member = world.find(users, userId)
        return {
          wxAvatarUrl: member?.wxavatarUrl,
          wXnickName: member?.wxnickName || '匿名用户',
          createTime,
          content: text,
          url,
        }
      }),
    })
  })
})
