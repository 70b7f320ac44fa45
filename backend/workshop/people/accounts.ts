import { demoPassword } from '../../catalogue/users.ts'
import { collection } from '../../world.ts'

/** A workshop company, or one of its shops: a company with another above it. */
export interface WorkshopCompany {
  id: number
  name: string
  parentId: number
}
export const workshopCompanies = collection<WorkshopCompany>('id', () => [
  { id: 1, name: '周记新能源汽车维修', parentId: 0 },
  { id: 2, name: '周记宝安店', parentId: 1 },
  { id: 3, name: '周记龙岗店', parentId: 1 },
  { id: 4, name: '宏达汽修', parentId: 0 },
])

/** An account of a repair workshop. */
export interface WorkshopAccount {
  id: number
  /** the account that members bind */
  account: string
  fullName: string
  jobName: string
  /** 1 = the company's main account, others are those of its shops and staff */
  accountType: number
  companyId: number
  companyName: string
}

const people =
  `周国强 老板 1 zhouji|温晓玲 接车员 1|郭志军 施工员 1|程亚洲 施工员 1|龚文涛 质检员 1|戴月明 仓管 1|尹素梅 财务 1
段永平 店长 2 zhouji-ba|柯佩仪 接车员 2|卢建伟 施工员 2|霍启东 施工员 2
贺春生 店长 3 zhouji-lg|洪嘉欣 接车员 3|简国辉 施工员 3|麦伟雄 施工员 3
石宏达 老板 4 hongda`
    .split(/[|\n]/)
    .map(line => line.split(' ') as [string, string, string, string?])

export const workshopAccounts = collection<WorkshopAccount>('id', ({ find }) =>
  people.map(([fullName, jobName, company, account], index) => {
    const { id: companyId, name: companyName } = find(workshopCompanies, company)!
    const accountType = jobName === '老板' ? 1 : 2
    account ??= `137${20000001 + index}`
    return { id: index + 1, account, fullName, jobName, accountType, companyId, companyName }
  }),
)

/** What they sign in with; never part of a reply. */
export const workshopPasswords = collection<{ accountId: number; password: string }>('accountId', ({ rows }) =>
  rows(workshopAccounts).map(({ id }) => ({ accountId: id, password: demoPassword })),
)
