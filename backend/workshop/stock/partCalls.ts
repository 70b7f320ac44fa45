/*
 * Lists the parts a shop can use and lets it add its own. Both lists start from knownParts and are
 * completed by partTeller with category name and stock, and Add checks a new code against the same
 * set.
 */
import type { NewPart, Part } from '../../../src/maintenance/api/catalogue.ts'
import { taken } from '../../keeper.ts'
import { must, paged, status } from '../../replies.ts'
import { speaksOf } from '../asked.ts'
import { desk, type Shop } from '../desk.ts'
import { partCategories, parts, type PartRow } from './parts.ts'
import { stockOf } from './stock.ts'

/** Everybody's parts, and those that the shop has added. */
export const knownParts = ({ rows, sees }: Shop): PartRow[] => rows(parts).filter(row => !row.companyId || sees(row))

/** by name, code, brand, model or specification */
export const isPart = (word: unknown, row: PartRow): boolean =>
  speaksOf(word, row.partName, row.partNo, row.partBrand, row.partModel, row.specifications)

/**
 * Reads the stock once and returns a function that uses this snapshot for many rows. After stock
 * has changed, a new teller is needed. Parts without stock count 0.
 */
export function partTeller(call: Shop): (row: PartRow) => Part {
  const stock = stockOf(call, call.me.companyId)
  return row => ({
    ...row,
    partCategoryName: call.find(partCategories, row.partCategoryId)!.partCategoryName,
    stockCount: stock.get(row.id) ?? 0,
  })
}

const blank = {
  ...{ partcategoryId: 0, partName: '', partNo: '', basicunit: '' },
  ...{ ckprice: 0, vipprice: 0, pfprice: 0, yjcgprice: 0 },
}

export default desk(({ post }) => {
  post<{ keyWord?: string }>('/api/AppPartinfo/QueryPartinfoList', call => {
    // Only parts on the shelf are offered here; the next call also returns those taken off it.
    const found = knownParts(call).filter(row => !row.partStatus && isPart(call.body.keyWord, row))
    return paged(call, found, partTeller(call))
  })
  post<{ partId?: number }>('/api/CommonApp/GetPartinfoXl', call => {
    const found = knownParts(call).filter(({ id }) => !call.body.partId || id === Number(call.body.partId))
    return paged(call, found, partTeller(call))
  })

  post<NewPart>('/api/AppPartinfo/Add', call => {
    // The blanks stand in for missing fields, so the trims and comparisons below have text and
    // numbers to work on.
    const { partcategoryId: partCategoryId, ...sent } = { ...blank, ...taken(blank, { ...call.body }) }
    must(call.find(partCategories, partCategoryId), '配件分类不能为空')
    must(sent.partName.trim(), '配件名称不能为空')
    must(sent.partNo.trim(), '配件编码不能为空')
    must(sent.basicunit.trim(), '单位不能为空')
    // The selling price must be above 0, whereas the three other prices may be 0.
    must(sent.ckprice > 0, '参考售价不能为空')
    must(
      [sent.vipprice, sent.pfprice, sent.yjcgprice].every(price => price >= 0),
      '价格不能小于0',
    )
    // The code has to be unique among the common parts and the shop's own.
    must(!knownParts(call).some(({ partNo }) => partNo === sent.partNo), '配件编码已存在')
    const unknown = { partBrand: '', partModel: '', specifications: '', partStatus: 0 }
    const row = call.add(parts, id => ({ id, companyId: call.me.companyId, partCategoryId, ...sent, ...unknown }))
    return status.ok(row.id, '新增成功')
  })
})
