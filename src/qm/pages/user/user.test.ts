/*
 * Covers the staff list, the form for adding and editing a colleague, the change of one's own
 * password and the binding of a traffic platform account. Each test fills in fields as a user
 * would, then looks at the message, at the request body or at the stored record. Several of them
 * lose an answer on purpose to see that the page neither reports a false success nor does the work
 * twice.
 */
import { expect, test } from 'vitest'
import { jobs } from '#backend/fleet/organisation/jobs'
import { staff, staffPasswords } from '#backend/fleet/organisation/staff'
import { openPage, type TestApp } from '#tests/openPage'

const FORM = 'qm/pages/user/add'
/**
 * Undefined as long as no edit was sent, which is how a form that was held back is recognised.
 */
const edited = (app: TestApp) => app.sent('AppUser/Edit')[0]?.body as Record<string, unknown> | undefined

test('a colleague for one branch is added with all that the form asks for', async () => {
  const app = await openPage('qm/pages/user/user', { as: 'fleet' })
  await app.tap('新增')
  // Each round submits first, reads the complaint and only then types the text, so the table also
  // fixes the order of the checks. The short phone number and password are there to provoke the
  // next complaint.
  for (const [problem, field, text] of [
    ['姓名不能为空', '姓名', '慕容晓晓'],
    ['手机号不能为空', '手机', '1381234'],
    ['请输入正确的手机号', '手机', '13812345678'],
    ['密码不能为空', '密码', '12345'],
    ['密码长度6位-16位', '密码', '123456'],
  ] as const) {
    await app.tap('提交')
    expect(app.text()).toContain(problem)
    await app.type(field, text)
  }
  await app.tap('提交')
  expect(app.text()).toContain('岗位不能为空')
  await app.wait(2500)
  await app.choose('岗位', '车管')
  await app.tap('提交')
  expect(app.text()).toContain('管辖不能为空')
  await app.wait(2500)
  await app.tap('管辖')
  await app.tap('确定')
  expect(app.text()).toContain('请选择管辖信息')
  await app.tap('鹏程绿运广州分公司')
  await app.tap('确定')
  app.fail('AppUser/Add', 'unanswered')
  await app.tap('提交')
  // Exactly one request, although its answer was lost. The branch 3 was tapped, and its parent 1
  // is sent along in both ids and names.
  expect(app.sent('AppUser/Add').map(({ body }) => body)).toEqual([
    {
      userName: '',
      password: '123456',
      companyId: 1,
      jobId: '21',
      fullName: '慕容晓晓',
      phone: '13812345678',
      status: 0,
      dataAuthority: '1,3',
      dataAuthorityName: '鹏程绿运车队,鹏程绿运广州分公司',
    },
  ])
  await app.wait(1500)
  expect([app.route(), app.text()]).toEqual(['qm/pages/user/user', expect.stringContaining('慕容晓晓')])
})

test('whoever has that phone number already isn’t taken for the new one', async () => {
  const app = await openPage(FORM, { as: 'fleet' })
  // Name and phone are those of an existing colleague. After the lost answer, finding such a
  // person in the list must not count as proof that the new one was saved.
  const { fullName, phone } = app.backend.find(staff, 9)!
  await app.type('姓名', fullName)
  await app.type('手机', phone)
  await app.type('密码', '123456')
  await app.choose('岗位', '财务')
  await app.tap('管辖')
  await app.tap('鹏程绿运广州分公司')
  await app.tap('确定')
  app.fail('AppUser/Add', 'unanswered')
  await app.tap('提交')
  await app.wait(9000)
  await app.tap('再次提交')
  expect(app.text()).toContain('该手机号已被其他员工使用')
})

test('an edited colleague keeps their company, their phone and a password that nobody has typed', async () => {
  const app = await openPage(`${FORM}?id=9`, {
    as: 'fleet',
    // A remark that the test never touches and a stored password, both of which have to come
    // through the edit unchanged.
    prepare: ({ find }) => Object.assign(find(staff, 9)!, { remark: '夜班', password: 'x'.repeat(32) }),
  })
  const before = { ...app.backend.find(staff, 9)! }
  await app.choose('状态', '停用')
  await app.tap('修改')
  // The whole record goes back, with only the status changed and the job id as text.
  expect(edited(app)).toEqual({ ...before, jobId: '21', status: 3 })
})

test('a password set for somebody is one that they can change', async () => {
  const app = await openPage(`${FORM}?id=9`, { as: 'fleet' })
  await app.type('密码', '12345')
  await app.tap('修改')
  // No request may leave the form while the password is too short.
  expect([app.text(), edited(app)]).toEqual([expect.stringContaining('密码长度6位-16位'), undefined])
})

test('an administrator stays one', async () => {
  const app = await openPage(`${FORM}?id=2`, { as: 'fleet' })
  // The job is not offered for this person, yet the edit still has to carry the id they have.
  expect(app.text()).not.toContain('岗位')
  await app.tap('修改')
  expect(edited(app)).toMatchObject({ jobId: '18' })
})

test('no form opens without the jobs and companies that it chooses from', async () => {
  const app = await openPage('qm/pages/user/user', { as: 'fleet' })
  // Without the list of jobs the form shows no field at all, only a way to load again.
  app.fail('GetJobNames')
  await app.tap('欧阳锦程')
  expect(app.find('.van-field')).toBeNull()
  await app.tap('重新加载')
  expect(app.text()).toContain('车管')
})

test('who may not change staff only reads the list', async () => {
  // The only right added for staff is reading the list; adding and opening somebody stay
  // forbidden.
  const may = { controllerName: 'AppUser', actionName: 'QueryPageList' }
  const app = await openPage('qm/pages/user/user', {
    as: '财务',
    prepare: ({ find }) => void find(jobs, 22)!.rights.push(may),
  })
  expect(app.find('[aria-label="新增"]')).toBeNull()
  await app.tap('欧阳锦程')
  expect([app.route(), app.text()]).toEqual(['qm/pages/user/user', expect.stringContaining('无权限访问')])
})

test('a password is changed by who knows the old one', async () => {
  const app = await openPage('qm/pages/user/setPassword', { as: 'fleet' })
  // The old password is checked for presence and length before the new one. Whether it is correct
  // comes after both, and only the last row changes anything.
  for (const [old, fresh, problem] of [
    ['', '', '密码不能为空'],
    ['12345', '', '长度在6到16个字符'],
    ['zv123456', '', '新密码不能为空'],
    ['zv123456', '1'.repeat(17), '长度在6到16个字符'],
    ['zv1234567', '654321', '原密码错误'],
    ['zv123456', '654321', '修改成功'],
  ] as const) {
    await app.type('密码', old)
    await app.type('新密码', fresh)
    await app.tap('修改')
    expect(app.text()).toContain(problem)
    await app.wait(2500)
  }
})

test.each(['unanswered', 'offline'] as const)(
  'a password is changed once, though the answer got lost (%s)',
  async how => {
    const app = await openPage('qm/pages/user/setPassword', { as: 'fleet' })
    await app.type('密码', 'zv123456')
    await app.type('新密码', '654321')
    app.fail('SetPassword', how)
    await app.tap('修改')
    // Offline, the user has to tap again. In both cases the backend must end up with the new
    // password, and the page must report success.
    if (how === 'offline') await app.tap('修改')
    expect(app.text()).toMatch(/(修改|提交)成功/)
    expect(app.backend.find(staffPasswords, 1)!.password).toBe('654321')
  },
)

test('the account of the traffic platform is kept, its password isn’t', async () => {
  const app = await openPage('qm/pages/user/bd122', { as: 'fleet' })
  await app.type('交管平台账号', 'szcg01')
  await app.tap('绑定')
  expect(app.text()).toContain('交管平台密码不能为空')
  await app.type('交管平台密码', 'geheim')
  await app.tap('绑定')
  expect(JSON.parse(localStorage.getItem('qm_user_info')!)).toMatchObject({ jgAccount: 'szcg01' })
  // All of the storage is searched, so the password may not turn up under another key either.
  expect(JSON.stringify({ ...localStorage })).not.toContain('geheim')
})
