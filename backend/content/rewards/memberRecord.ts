/*
 * Takes in what drivers tell about themselves and what they apply for, and hands the stored
 * records back to whoever is signed in. Both posts check the body step by step and stop at the
 * first answer from `no`, so a row is written after the last check has passed. Member details pay
 * at once through `book`; an application goes on to `file`, where two approvals in turn move its
 * status from 0 to 1 and then to 3, and the second one pays.
 */
import { byThemselves } from '../asker.ts'
import { readFileSync } from 'node:fs'
import { serve } from '../../files.ts'
import { ok } from '../../replies.ts'
import { content, type Call } from '../../routes.ts'
import { book } from './ledger.ts'
import { tasks } from './tasks.ts'
import { applications, memberOf, members, type Application, type Member } from './members.ts'

type Told = Record<string, unknown>

/** What an application of each type has to tell, the form that it comes from, and what it pays once it is done, yuan. */
const types: Record<number, { asks: string[]; form: string; pays: number; remarks: string }> = {
  1: {
    asks: ['name', 'mobile', 'platform', 'income', 'address', 'freeTime'],
    form: 'carFollowingShooting',
    pays: 20,
    remarks: '跟车拍摄奖励',
  },
  2: { asks: ['name', 'mobile', 'platform'], form: 'carSticker', pays: 10, remarks: '贴车贴奖励' },
  3: { asks: ['videoPt', 'videoPtId'], form: 'userInfo', pays: 3, remarks: '登记视频账号奖励' },
}
/** Whoever opens a form by itself comes without a task. */
const leadsTo = (form: string, taskId: unknown) =>
  !Number(taskId) || tasks.some(task => task.taskId === Number(taskId) && task.taskUrl.includes(`/${form}?`))

const yes = () => ok({ state: 1, message: '提交成功' })
/**
 * Refusals go out through `ok` as well, so a caller has to look at `state` to tell them from a
 * success.
 */
const no = (message: string) => ok({ state: 0, message })
const isPhone = (text: unknown) => /^1[3-9]\d{9}$/.test(String(text))
/**
 * Compared as text: 1 and '1' both match, while an empty or missing value does not turn into 0 and
 * pass as that choice.
 */
const isEither = (told: unknown, ...choices: number[]) => choices.map(String).includes(String(told))
/**
 * Missing and null fields become '' and blanks are trimmed away, so one search for '' finds
 * whatever was left out.
 */
const textsOf = (body: Told, names: string[]): Record<string, string> =>
  Object.fromEntries(names.map(name => [name, String(body[name] ?? '').trim()]))

export default content(({ get, ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn, { named: true })
  get('/main_image/perplePromotion/egistrationInformation/2.pdf', ({ request }) =>
    serve(request, new Uint8Array(readFileSync(new URL('./data/sticker.pdf', import.meta.url))), 'application/pdf'),
  )

  signedIn.get('/api/Appeal/GetWxVipinfoByIdAsyn', world => ok(memberOf(world, world.user.id) ?? null))
  signedIn.get('/api/Appeal/GetWxVipinfoListAsyn', ({ rows, user }) =>
    ok(
      rows(applications)
        .filter(({ userId, taskId }) => userId === user.id && taskId)
        .map(({ taskId, status }) => ({ taskId, status })),
    ),
  )

  signedIn.post<Told>('/api/Appeal/InsertVipInfo', world => {
    const { body, user, add } = world
    // Stands before the booking below, so a user who already has a record is not paid the 2 yuan
    // again.
    if (memberOf(world, user.id)) return no('您已完善过会员信息')
    const needed = textsOf(body, ['name', 'mobile', 'provinceId', 'cityId', 'address', 'income'])
    if (Object.values(needed).includes('')) return no('请填写完整的会员信息')
    if (!isPhone(needed.mobile)) return no('请输入正确的手机号')
    if (!isEither(body.sex, 0, 1)) return no('请选择性别')
    if (!leadsTo('userInfo', body.TaskId)) return no('任务不存在')
    const more = textsOf(body, ['areaId', 'platform', 'birthday', 'videoPt', 'videoPtId'])
    if (!more.platform && !(more.videoPt && more.videoPtId)) return no('请选择货运平台')
    add(members, vipid => ({ ...needed, ...more, sex: Number(body.sex), vipid, userId: user.id }) as Member)
    book(world, user.id, { of: 'money', amount: 2, remarks: '完善会员信息奖励' })
    return yes()
  })

  signedIn.post<Told>('/api/Appeal/InsertWxVipInfoItem', world => {
    const { body, user } = world
    // A TaskId that is missing or not a number becomes 0, which `leadsTo` lets through as a form
    // opened by itself.
    const [type, taskId, byMail] = [Number(body.Type), Number(body.TaskId) || 0, Number(body.lqType) !== 2]
    if (!types[type]) return no('申请类型不存在')
    if (!leadsTo(types[type].form, taskId)) return no('任务不存在')
    const vipid = body.VipId ?? body.vipid
    // Type 3 needs a member record; the other types may leave the id out, but one that is sent
    // must be the user's own. Without a record `memberOf` gives undefined, which no number equals.
    if ((vipid || type === 3) && Number(vipid) !== memberOf(world, user.id)?.vipid) return no('会员信息不存在')
    const told = textsOf(body, types[type].asks)
    if (Object.values(told).includes('')) return no('请填写完整的申请信息')
    if (told.mobile && !isPhone(told.mobile)) return no('请输入正确的手机号')
    if (type !== 3 && !isEither(body.sex, 0, 1)) return no('请选择性别')
    if (type === 2 && !isEither(body.lqType, 1, 2)) return no('请选择车贴的领取方式')
    if (type === 2 && byMail && !body.address) return no('请填写车贴的邮寄地址')
    // One of each kind, under whatever task it comes: each is paid for once.
    const before = world.rows(applications).find(each => each.userId === user.id && each.type === type)
    if (before && before.status !== 2) return no('您已提交过申请，请耐心等待审核')
    file(world, { userId: user.id, taskId, type, status: 0, told: { ...told, address: body.address, byMail } }, before)
    return yes()
  })
})

/** Staff approve it first, and say later that it is done: that is when it pays. */
function file(world: Call, filed: Omit<Application, 'id'>, before?: Application) {
  // Applying again overwrites the old row in place: it keeps its id and goes back to status 0, and
  // the user still has one row of that type.
  const application = before ? Object.assign(before, filed) : world.add(applications, id => ({ id, ...filed }))
  world.whenApproved(() => {
    application.status = 1
    world.whenApproved(() => {
      application.status = 3
      const { pays, remarks } = types[application.type]!
      book(world, application.userId, { of: 'money', amount: pays, remarks })
    })
  })
}
