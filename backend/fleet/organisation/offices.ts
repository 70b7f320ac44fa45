/*
 * Serves the branch fleets, the company lists, each company's settings and the registration of new
 * companies. Handlers made with desk know the caller as `me` and narrow rows through `sees` or the
 * caller's own company. Registration uses signedIn routes instead, because whoever applies need
 * not be staff yet. It takes two calls in order: one sends a code to a phone, the next spends that
 * code and writes the company, its administrator and the password.
 */
import type { CompanyApplication, CompanySetting, Fleet } from '../../../src/qm/api/company.ts'
import { decryptDES } from '../../../src/utils/cipher.ts'
import { isPhone } from '../../../src/utils/text.ts'
import { sendCode, useCode } from '../../content/account.ts'
import { must, mustTell, paged, status } from '../../replies.ts'
import { fleet, type Install } from '../../routes.ts'
import { DAY, now } from '../../time.ts'
import { areaRows } from './areas.ts'
import { companies, fleets, settings } from './companies.ts'
import { desk, staffOf } from './desk.ts'
import { ADMINISTRATOR } from './jobs.ts'
import { setPassword, staff } from './staff.ts'

/** What a new company's administrator signs in with first. */
const FIRST_PASSWORD = '123456'

const staffCalls = desk(({ post }) => {
  post('/api/AppCompany/GetCompanysInfo', call => {
    // A fleet is visible through its parent company, so parent_id is handed to `sees` as
    // companyId. Filtering comes before paging, so pages are cut from visible rows only.
    const seen = call.rows(fleets).filter(row => call.sees({ companyId: row.parent_id }))
    return paged(call, seen)
  })

  post<{ id: number }>('/api/AppCompany/GetDetail', ({ body, find, sees }) => {
    const found = find(fleets, body.id)
    // A fleet out of sight gets the same answer as a missing one, so the reply doesn't tell that
    // the id exists.
    return found && sees({ companyId: found.parent_id }) ? status.ok(found) : status.refuse('该车队不存在或已被删除')
  })

  // Add and Update share these checks. The optional chaining turns a missing field into a refusal
  // instead of a thrown error. Trimming only tests for blanks: the text is stored as it was sent.
  function check({ name, liaisonMan, liaisonPhone }: Omit<Fleet, 'id'>) {
    must(name?.trim(), '车队名称不能为空')
    must(liaisonMan?.trim(), '联系人不能为空')
    must(isPhone(liaisonPhone), '请输入正确的联系电话')
  }

  post<Omit<Fleet, 'id'>>('/api/AppCompany/Add', ({ body, add, rows, sees }) => {
    const { name, liaisonMan, liaisonPhone } = body
    // Turned into a number because the same-name check below compares with ===, where '2' would
    // never equal 2.
    const parent_id = Number(body.parent_id)
    check(body)
    if (!sees({ companyId: parent_id })) return status.refuse('无权限访问', 403)
    // Names are unique within one parent company; two companies may each have a fleet of the same
    // name.
    must(!rows(fleets).some(each => each.parent_id === parent_id && each.name === name), '已有同名车队')
    return status.ok(add(fleets, id => ({ id, parent_id, name, liaisonMan, liaisonPhone })).id, '新增成功')
  })

  post<Fleet>('/api/AppCompany/Update', ({ body, find, sees }) => {
    const row = find(fleets, body.id)
    must(row && sees({ companyId: row.parent_id }), '该车队不存在或已被删除')
    check(body)
    const parent_id = Number(body.parent_id)
    // Both ends of a move are checked: the company the fleet stands in above, the one it goes to
    // here. Nothing is written before this, so a refusal leaves the row as it was.
    if (!sees({ companyId: parent_id })) return status.refuse('无权限访问', 403)
    const { name, liaisonMan, liaisonPhone } = body
    Object.assign(row, { name, liaisonMan, liaisonPhone, parent_id })
    return status.ok(row.id, '修改成功')
  })

  // parent_id is renamed before filtering because `sees` reads companyId; with the two steps
  // swapped it would get rows that lack it.
  post('/api/AppCommon/GetCompanyFleet', ({ rows, sees }) =>
    status.ok(
      rows(fleets)
        .map(({ parent_id, ...row }) => ({ ...row, companyId: parent_id }))
        .filter(sees),
    ),
  )
  for (const action of ['GetCompanyAll', 'GetCompanyLevel'])
    post(`/api/AppCommon/${action}`, ({ rows, sees }) =>
      status.ok(
        rows(companies)
          .filter(({ id }) => sees({ companyId: id }))
          .map(({ id, name, parent_id, levelNum }) => ({ id, name, parent_id, levelNum })),
      ),
    )

  const otherCompany = '只能查看和设置本公司'
  type Settings = { companyId: number; dicType: number }
  post<Settings>('/api/APPCompanySett/GetList', ({ body, rows, me }) => {
    // The body has to name the caller's company, yet rows are picked by me.companyId and not by
    // what was sent.
    mustTell(body, { companyId: me.companyId }, otherCompany)
    return status.ok(
      rows(settings)
        .filter(each => each.companyId === me.companyId && each.dicType === Number(body.dicType))
        .map(({ name, dicKey, dicValue }) => ({ name, dicKey, dicValue })),
    )
  })
  post<Settings & { items: CompanySetting[] }>('/api/APPCompanySett/Sett', ({ body, rows, add, me }) => {
    mustTell(body, { companyId: me.companyId }, otherCompany)
    for (const { name, dicKey, dicValue } of body.items) {
      // Company and dicKey together identify a setting. A known key changes only its value,
      // keeping its stored name and dicType; an unknown one becomes a new row.
      const kept = rows(settings).find(each => each.companyId === me.companyId && each.dicKey === dicKey)
      if (kept) kept.dicValue = dicValue
      else add(settings, id => ({ id, companyId: me.companyId, dicType: Number(body.dicType), name, dicKey, dicValue }))
    }
    return status.ok(1, '设置成功')
  })
})

const registration = fleet(({ signedIn }) => {
  // Drivers look for cargo by region, staff choose one in most forms.
  signedIn.post('/api/AppCommon/GetAllAreaInfo', async call => {
    // A bound driver passes at once; the staff lookup runs only for the others.
    const isTheirs = call.user.bindQmDriverId || staffOf(call, call.user, call.request)
    return isTheirs ? status.ok(await areaRows()) : status.refuse('无权限访问', 403)
  })

  signedIn.post<{ tel: string }>('/api/AppAuth/SendCodenewGS', world => {
    const tel = decryptDES(world.body.tel, 'yzm')
    if (!isPhone(tel)) return status.refuse('请输入正确的电话号码')
    sendCode(world, tel)
    return status.ok(1, '验证码已发送')
  })

  signedIn.post<CompanyApplication>('/api/AppCompany/Register', world => {
    const { body, rows, add, whenApproved } = world
    const { name, liaisonMan, liaisonPhone } = body
    if (!name?.trim() || !liaisonMan?.trim()) return status.refuse('请完善企业信息')
    if (rows(companies).some(company => company.name === name)) return status.refuse('该企业已注册')
    if (rows(staff).some(each => [each.phone, each.userName].includes(liaisonPhone)))
      return status.refuse('该手机号已有企业账号，请直接绑定')
    // Tried last, so a form refused for its name or phone never gets as far as the code.
    if (!useCode(world, liaisonPhone, body.code)) return status.refuse('验证码错误或已过期')
    // Zero means that no company exists yet. If whenApproved runs its callback at once, the reply
    // carries the new id, such as '4'; otherwise it carries '0' and says that the application was
    // submitted.
    let companyId = 0
    whenApproved(() => {
      // Worked out on approval, not on application. Any day of 2030 gives '2031-12-31T23:59:59',
      // so the first term lasts between one and two years.
      const expireTime = `${new Date().getFullYear() + 1}-12-31T23:59:59`
      // The company comes first, since its id goes into the administrator's companyId and
      // dataAuthority.
      companyId = add(companies, id => ({ id, name, parent_id: 0, levelNum: 0, registerTime: now(), expireTime })).id
      const { id: staffId } = add(staff, id => ({
        id,
        userName: liaisonPhone,
        fullName: liaisonMan,
        phone: liaisonPhone,
        companyId,
        companyName: name,
        jobId: ADMINISTRATOR,
        jobName: '管理员',
        status: 1,
        dataAuthority: String(companyId),
        dataAuthorityName: name,
        jgAccount: '',
      }))
      setPassword(world, staffId, FIRST_PASSWORD)
    })
    return status.ok(String(companyId), companyId ? '注册成功' : '已提交审核')
  })
})

/**
 * A day that has begun counts whole: 30 hours left is 1.25 days and gives 2. A time already past
 * gives 0, and text that can't be parsed gives NaN.
 */
export const daysLeft = (until: string): number => Math.max(0, Math.ceil((Date.parse(until) - Date.now()) / DAY))

const install: Install = server => {
  staffCalls(server)
  registration(server)
}
export default install
