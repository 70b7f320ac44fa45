/*
 * Seeds the staff and their sign-in passwords, and sets passwords later on. Staff rows are built
 * from companies and jobs, password rows from staff, so a change to the people listed here carries
 * through to both.
 */
import type { StaffMember } from '../../../src/qm/api/staff.ts'
import { random } from '../../random.ts'
import { collection, type World } from '../../world.ts'
import { companies } from './companies.ts'
import { ADMINISTRATOR, jobs } from './jobs.ts'

/** Accounts that anybody may try without a binding of their own, one for each job. */
export const demonstrationAccounts = ['admin', 'vehicles', 'finance', 'sales'].map(
  name => `${name}@demo.zorvane.example`,
)

/**
 * Name, job and company id, parted by spaces. An entry's position decides its id, phone and
 * userName, so new people belong at the end.
 */
const people = `林晓峰 管理员 1|苏雅琴 管理员 1|梁志强 车管 1|陈美玲 财务 1|黄文静 销售 1
郑建国 管理员 2|吴海波 车管 2|蔡小明 车管 2|欧阳锦程 车管 2|徐丽娟 财务 2|马晓东 销售 2|胡佩珊 销售 2|叶志豪 销售 2|沈秋萍 销售 2
邓伟雄 管理员 3|曾宪荣 车管 3|潘国华 车管 3|谭咏欣 财务 3|冯少芬 财务 3|袁浩然 销售 3|姚梓琪 销售 3|范振邦 销售 3|江淑仪 销售 3|阮绍祥 车管 3|司徒婉莹 销售 3`
  .split(/[|\n]/)
  .map(line => line.split(' ') as [string, string, string])

/** One of them has bound an account of the traffic platform. */
const BOUND = { phone: '13820000007', jgAccount: 'szcg_wuhb', jgPassword: 'jiaoguan#2026' }

export const staff = collection<StaffMember>('id', ({ rows }) => {
  // A share is drawn only from index 6 on: the first six are always status 1, later ones become 3
  // when it falls below 0.1.
  const chance = random('staff')
  // Index 0 signs in as linxf, indexes 1 to 4 take the demonstration names, and the rest use their
  // phone.
  return people.map(([fullName, jobName, company], index) => {
    const at = rows(companies).find(({ id }) => id === Number(company))!
    // The group's people see the branches too.
    const sees = rows(companies).filter(each => at.parent_id === 0 || each.id === at.id)
    // Index 6 gives 13820000007, the phone in BOUND; if that entry moves, someone else gets the
    // platform account.
    const phone = `138${String(20000001 + index)}`
    return {
      id: index + 1,
      userName: index === 0 ? 'linxf' : (demonstrationAccounts[index - 1] ?? phone),
      fullName,
      phone,
      companyId: at.id,
      companyName: at.name,
      jobId: rows(jobs).find(job => job.jobName === jobName)?.id ?? ADMINISTRATOR,
      jobName,
      status: index > 5 && chance.share() < 0.1 ? 3 : 1,
      dataAuthority: sees.map(({ id }) => id).join(','),
      dataAuthorityName: sees.map(({ name }) => name).join(','),
      jgAccount: phone === BOUND.phone ? BOUND.jgAccount : '',
    }
  })
})

/** What staff sign in with; never part of a reply. */
export const staffPasswords = collection<{ staffId: number; password: string; jgPassword: string }>(
  'staffId',
  ({ rows }) =>
    rows(staff).map(({ id, jgAccount }) => ({
      staffId: id,
      password: 'zv123456',
      jgPassword: jgAccount && BOUND.jgPassword,
    })),
)

export function setPassword({ rows, find }: World, staffId: number, password: string): void {
  const kept = find(staffPasswords, staffId)
  // An existing record keeps its jgPassword. A new one is pushed as it is, because its key is the
  // staff id passed in.
  if (kept) kept.password = password
  else rows(staffPasswords).push({ staffId, password, jgPassword: '' })
}
