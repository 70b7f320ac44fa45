/*
 * Seeds the suppliers that purchases refer to and answers the search for them by name. Ids follow
 * the position in the text, so moving an entry changes whom a `supplierId` means.
 */
import type { Supplier } from '../../../src/maintenance/api/choices.ts'
import { status } from '../../replies.ts'
import { collection } from '../../world.ts'
import { desk } from '../desk.ts'

const told = `恒驱电机（深圳）配件中心 蒋文华|固联制动系统经销部 罗秀兰|稳行底盘件批发 邹建平|路驰轮胎深圳总代理 范志伟|联泰线束 曹敏
长岭润滑油直营店 赖国辉|清岚汽车空调 沈佳|明途车灯 |青骓汽车原厂配件库 邓洁|博恩密封件 袁立新|驼能蓄电池经销处 何志远`

export const suppliers = collection<Supplier>('id', () =>
  told.split(/[|\n]/).map((line, index) => {
    // A supplier without a contact gets no mobile number either.
    const [supplierName = '', contacts = ''] = line.split(' ')
    return { id: index + 1, supplierName, contacts, mobile: contacts && `136${33000101 + index * 1137}` }
  }),
)

export default desk(({ post }) => {
  post<{ UserName?: string }>('/api/CommonApp/GetSupplierDropList', ({ body, rows }) =>
    status.ok(rows(suppliers).filter(row => row.supplierName.includes((body.UserName ?? '').trim()))),
  )
})
