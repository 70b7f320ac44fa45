/*
 * Seeds the companies, their fleets and their settings, which other collections refer to by id.
 * Settings are derived from the company rows, one for each, so a company added to the seed gets
 * its setting without further work.
 */
import type { Company, CompanySetting, Fleet } from '../../../src/qm/api/company.ts'
import { collection } from '../../world.ts'

export interface CompanyRow extends Company {
  registerTime: string
  expireTime: string
}

/** One group with two branches. */
export const companies = collection<CompanyRow>('id', () =>
  [
    { id: 1, name: '鹏程绿运车队', parent_id: 0, levelNum: 0 },
    { id: 2, name: '鹏程绿运深圳分公司', parent_id: 1, levelNum: 1 },
    { id: 3, name: '鹏程绿运广州分公司', parent_id: 1, levelNum: 1 },
  ].map(company => ({ ...company, registerTime: '2022-03-15T09:00:00', expireTime: yearsAhead(2) })),
)

/**
 * The seed above calls this from its callbacks. A const can't be read before its line has run, so
 * those callbacks must not run while the module is still loading.
 */
const yearsAhead = (years: number) => `${new Date().getFullYear() + years}-03-14T23:59:59`

/**
 * Here `parent_id` is the id of a company, not of another fleet: 2 is the Shenzhen branch, 1 the
 * group itself.
 */
export const fleets = collection<Fleet>('id', () => [
  { id: 1, parent_id: 2, name: '宝安城配一队', liaisonMan: '刘振华', liaisonPhone: '13800010001' },
  { id: 2, parent_id: 2, name: '龙岗冷链二队', liaisonMan: '赵卫东', liaisonPhone: '13800010002' },
  { id: 3, parent_id: 3, name: '白云快递三队', liaisonMan: '何志明', liaisonPhone: '13800010003' },
  { id: 4, parent_id: 3, name: '南沙港区重卡四队', liaisonMan: '罗铁柱', liaisonPhone: '13800010004' },
  { id: 5, parent_id: 1, name: '集团直属车队', liaisonMan: '林晓峰', liaisonPhone: '13800010005' },
])

/** Settings that a company has changed: the return of cars begins in the standard way. */
export const settings = collection<CompanySetting & { id: number; companyId: number; dicType: number }>(
  'id',
  ({ rows }) =>
    rows(companies).map(({ id }) => ({
      id,
      companyId: id,
      dicType: 5,
      name: '退车流程模式',
      dicKey: 'returnCarType',
      dicValue: '1',
    })),
)
