/*
 * Keeps the staff accounts: listing, reading, adding, editing, deleting and changing one's own
 * password. Add and Edit take the same path: `authority` cuts the requested companies down to
 * those that may be given, `mustKnow` compares the result with what the form named, and only then
 * is a row written. Passwords lie in a collection of their own under the staff id, so adding and
 * deleting have to touch both collections.
 */
import type { StaffEntry, StaffMember } from '../../../src/qm/api/staff.ts'
import { isPhone } from '../../../src/utils/text.ts'
import { mustTell, paged, status } from '../../replies.ts'
import type { World } from '../../world.ts'
import { companies } from './companies.ts'
import { desk, type StaffCall } from './desk.ts'
import { ADMINISTRATOR, jobs } from './jobs.ts'
import { setPassword, staff, staffPasswords } from './staff.ts'

/**
 * Takes 6 to 16 characters without line breaks. Null and undefined become empty text and fail; a
 * number is measured by its digits.
 */
const goodPassword = (password: unknown) => /^.{6,16}$/.test(String(password ?? ''))

/** The companies that a colleague may see: those that whoever lets them sees too, and what others have allowed before. */
function authority({ rows }: World, wanted: string, me: StaffMember, before = '') {
  // Without `before` the text ends in a comma, as in '1,2,'; the filter drops that empty piece, so
  // a blank request can't match and yields an empty dataAuthority.
  const possible = `${me.dataAuthority},${before}`.split(',').filter(Boolean)
  // With possible companies 1, 2 and 3, a request for '3,3,4' leaves '3': repeats and ids not
  // allowed fall away, and the order of the request stays.
  const ids = [...new Set(String(wanted ?? '').split(','))].filter(id => possible.includes(id))
  const named = ids.map(id => rows(companies).find(company => String(company.id) === id)?.name)
  return { dataAuthority: ids.join(','), dataAuthorityName: named.filter(Boolean).join(',') }
}

/** The form names those that whoever fills it in may see. */
function mustKnow({ find, sees, body }: StaffCall<StaffEntry>, { dataAuthority }: Pick<StaffMember, 'dataAuthority'>) {
  // Ids out of the caller's sight stay in dataAuthority but aren't named. For '2,3' and a caller
  // who sees only 2, the form must send both ids and the name of company 2 alone.
  const seen = dataAuthority.split(',').filter(id => sees({ companyId: Number(id) }))
  const dataAuthorityName = seen.map(id => find(companies, id)?.name).join()
  mustTell(body, { dataAuthority, dataAuthorityName }, '管辖信息已变更，请重新选择')
}

export default desk(({ get, post }) => {
  post('/api/AppUser/QueryPageList', call => {
    const seen = call.rows(staff).filter(call.sees)
    return paged(call, seen)
  })

  get('/api/AppUser/GetById', ({ query, find, sees }) => {
    // `sees` is asked even when nothing was found, and has to say no then: the `!` in the reply
    // relies on it.
    const found = find(staff, query.userId)
    return sees(found) ? status.ok(found!) : status.refuse('该员工不存在或已被删除')
  })

  post<StaffEntry>('/api/AppUser/Add', world => {
    const { body, rows, find, add, me } = world
    const job = find(jobs, body.jobId)
    const allowed = authority(world, body.dataAuthority, me)
    if (!body.fullName?.trim()) return status.refuse('姓名不能为空')
    if (!isPhone(body.phone)) return status.refuse('请输入正确的手机号')
    if (!goodPassword(body.password)) return status.refuse('密码长度6位-16位')
    // The administrator's job is refused with the same words as an unknown one.
    if (!job || job.id === ADMINISTRATOR) return status.refuse('岗位不存在')
    if (!allowed.dataAuthority) return status.refuse('管辖不能为空')
    mustKnow(world, allowed)
    // A phone may equal neither another's phone nor another's userName, since both serve as the
    // name to sign in with.
    if (rows(staff).some(each => [each.phone, each.userName].includes(body.phone)))
      return status.refuse('该手机号已被其他员工使用')
    mustTell(body, { companyId: me.companyId }, '只能为本公司新增员工')
    // The company is taken from the caller, not from the body, and `allowed` fills in both
    // authority fields.
    const row = add(staff, id => ({
      id,
      userName: body.userName || body.phone,
      fullName: body.fullName.trim(),
      phone: body.phone,
      companyId: me.companyId,
      companyName: me.companyName,
      jobId: job.id,
      jobName: job.jobName,
      status: 1,
      ...allowed,
      jgAccount: '',
    }))
    setPassword(world, row.id, body.password)
    return status.ok(row.id, '新增成功')
  })

  post<StaffEntry>('/api/AppUser/Edit', world => {
    const { body, find, me, sees } = world
    const row = find(staff, body.id)
    const job = find(jobs, body.jobId)
    if (!row || !sees(row)) return status.refuse('该员工不存在或已被删除')
    if (!body.fullName?.trim()) return status.refuse('姓名不能为空')
    // An administrator may keep the job when edited, but nobody else can be moved into it.
    if (!job || (job.id === ADMINISTRATOR && row.jobId !== ADMINISTRATOR)) return status.refuse('岗位不存在')
    if (![1, 3].includes(Number(body.status))) return status.refuse('状态不能为空')
    // Status 3 is a stopped account, which staff can't set on themselves.
    if (row.id === me.id && Number(body.status) === 3) return status.refuse('不能停用自己的账号')
    if (body.password && !goodPassword(body.password)) return status.refuse('密码长度6位-16位')
    // The member's present companies count as possible too, so an editor who sees fewer can save
    // without stripping the others.
    const allowed = authority(world, body.dataAuthority, me, row.dataAuthority)
    if (!allowed.dataAuthority) return status.refuse('管辖不能为空')
    mustKnow(world, allowed)
    const { fullName } = body
    // Phone, userName and company are left alone here. A blank password below means that the old
    // one stays.
    Object.assign(row, { fullName, jobId: job.id, jobName: job.jobName, status: Number(body.status), ...allowed })
    if (body.password) setPassword(world, row.id, body.password)
    return status.ok(row.id, '修改成功')
  })

  post<{ id: number }>('/api/AppUser/Del', ({ body, find, remove, me, sees }) => {
    const row = find(staff, body.id)
    if (!row || !sees(row)) return status.refuse('该员工不存在或已被删除')
    if (row.id === me.id) return status.refuse('不能删除自己的账号')
    remove(staff, each => each === row)
    // Without this the password would outlive the member it belongs to.
    remove(staffPasswords, each => each.staffId === row.id)
    return status.ok(1, '删除成功')
  })

  post<{ password: string; newPassword: string }>('/api/AppUser/SetPassword', ({ body, find, me }) => {
    // The id comes from the caller, so staff can change no password but their own here.
    const kept = find(staffPasswords, me.id)
    if (kept?.password !== body.password) return status.refuse('原密码错误')
    if (!goodPassword(body.newPassword)) return status.refuse('长度在6到16个字符')
    kept.password = body.newPassword
    return status.ok(1, '修改成功')
  })

  // A company has one administrator, so that job isn't given away.
  get('/api/AppCommon/GetJobNames', ({ rows }) =>
    status.ok(
      rows(jobs)
        .filter(({ id }) => id !== ADMINISTRATOR)
        .map(({ id, jobName }) => ({ id, jobName })),
    ),
  )
})
