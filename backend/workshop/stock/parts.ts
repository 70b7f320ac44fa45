/*
 * Holds the starting catalogue as a text table and parses it once, when the module loads, into
 * lines. The two collections build their rows from that, and partOf limits a lookup to what one
 * company may use.
 */
import type { PartCategory } from '../../../src/maintenance/api/choices.ts'
import { collection, type World } from '../../world.ts'

/** Parts by category: name, brand, model, specification, unit, price, cost. A category without parts has others below it. */
const told = `1 三电系统
11 电驱配件 1：减速器油 长岭 ATF-E 1L 瓶 68 38|驱动电机总成 恒驱 TZ220 60kW 台 6800 5100|电机控制器 恒驱 MCU-60 - 台 2980 2150|电机接插件 联泰 HV-35 35A 个 86 42|减速器油封 博恩 45×62×8 - 个 28 11
12 电池配件 1：动力电池冷却液 长岭 -40℃ 10L 桶 128 76|高压维修开关 联泰 MSD-250 250A 个 260 158|电池包密封胶条 博恩 P38 3.8m 条 180 95|高压线束 联泰 HV-50 2m 根 420 265|低压蓄电池 驼能 12V60Ah 左负 块 380 255
13 充电配件 1：慢充口总成 联泰 AC-32 32A 个 320 198|快充口总成 联泰 DC-250 250A 个 680 430|车载充电机 恒驱 OBC-6.6 6.6kW 台 1680 1180|DC-DC转换器 恒驱 DC-1.5 1.5kW 台 980 690|充电口盖 青骓 E7 左 个 58 26
2 制动系统
21 刹车片 2：前刹车片 固联 FB-6120 轻卡 副 168 92|后刹车片 固联 RB-6121 轻卡 副 158 86|前刹车片(微面) 固联 FB-4080 微面 副 118 62|驻车制动蹄 固联 PB-3010 - 副 138 78
22 制动配件 2：前刹车盘 固联 FD-280 280mm 个 198 118|制动液 长岭 DOT4 500ml 瓶 38 18|真空助力泵 固联 EVP-12 12V 个 460 298|制动软管 固联 BH-45 450mm 根 46 21
3 底盘悬挂
31 减震 3：前减震器 稳行 SA-210 左右通用 支 268 165|后减震器 稳行 SA-320 左右通用 支 238 148|减震器顶胶 稳行 SM-21 - 个 46 19|钢板弹簧 稳行 LS-5 5片 副 620 420
32 转向 3：转向拉杆球头 稳行 TR-18 M18 个 68 32|转向助力电机 恒驱 EPS-12 12V 台 1280 890|下摆臂 稳行 LA-07 左 个 260 158|轮毂轴承 博恩 HB-42 42mm 个 188 112|半轴油封 博恩 50×72×10 - 个 32 13
4 轮胎轮毂：轮胎 路驰 185R14C 8层级 条 398 298|轮胎(轻卡) 路驰 7.00R16 14层级 条 680 520|钢圈 路驰 5.5J-16 5孔 个 260 170|气门嘴 路驰 TR413 橡胶 个 5 1.2|平衡块 路驰 WB-50 50g 个 3 0.8
5 空调系统：空调滤芯 清岚 AC-E7 活性炭 个 45 18|电动压缩机 清岚 EC-27 27cc 台 1880 1320|PTC加热器 清岚 PTC-3 3kW 个 560 365|制冷剂 清岚 R134a 250g 瓶 35 16|冷凝器 清岚 CD-E7 - 个 480 310
6 电器灯光：大灯总成 明途 HL-E7 左 个 460 295|尾灯总成 明途 TL-E7 右 个 168 96|H4灯泡 明途 H4-55 55W 个 28 11|雨刮片 明途 WB-24 24寸 条 32 13|雨刮电机 明途 WM-12 12V 个 188 115|保险丝 联泰 FS-15 15A 个 2 0.5|继电器 联泰 RL-40 40A 个 18 7.5|喇叭 明途 HN-12 12V 个 48 22
7 车身货厢：前保险杠 青骓 E7 黑 个 480 310|后视镜总成 青骓 E7 左 个 160 92|货厢门锁 固联 BL-02 不锈钢 套 120 66|货厢密封条 博恩 BX-10 10m 卷 95 48|侧护栏 固联 SG-21 2.1m 根 210 130|尾板液压油 长岭 HV32 4L 桶 98 56
8 耗材：玻璃水 清岚 -25℃ 2L 瓶 12 5|润滑脂 长岭 MP-3 400g 支 22 10|清洗剂 清岚 BC-01 450ml 瓶 18 8|扎带 联泰 CT-300 100根 包 10 4`

/** A part as the shops know it. Those that everybody has belong to nobody. */
export interface PartRow {
  id: number
  /**
   * 0 marks a part that everybody has; otherwise the id of the company that added it.
   */
  companyId: number
  /**
   * The category the part is filed under directly, which may itself lie below another.
   */
  partCategoryId: number
  partName: string
  partNo: string
  partBrand: string
  partModel: string
  specifications: string
  basicunit: string
  ckprice: number
  vipprice: number
  pfprice: number
  yjcgprice: number
  /** 0 on the shelf, 1 taken off it */
  partStatus: number
}

/**
 * Before the full-width colon stand id, name and an optional parent, after it the parts, divided
 * by bars. "11 电驱配件 1" gives id 11 below 1; without a third word the parent is 0, the top level. A
 * second full-width colon in a line would cut off what follows it.
 */
const lines = told.split('\n').map(line => {
  const [category = '', parts] = line.split('：')
  const [id, partCategoryName = '', parentId = 0] = category.split(' ')
  const row: PartCategory = { id: Number(id), parentId: Number(parentId), partCategoryName }
  return { row, parts: parts?.split('|') ?? [] }
})
/**
 * Copies the rows, so changes to a collection's rows do not reach the parsed table.
 */
export const partCategories = collection<PartCategory>('id', () => lines.map(({ row }) => ({ ...row })))

/**
 * Rounds to one decimal: a price of 68 gives 64.6 at 0.95 and 57.8 at 0.85.
 */
const share = (price: number, part: number) => Number((price * part).toFixed(1))
export const parts = collection<PartRow>('id', () =>
  lines
    .flatMap(({ row, parts }) => parts.map(text => ({ text, partCategoryId: row.id })))
    .map(({ text, partCategoryId }, index) => {
      // Single spaces divide the fields, so no value may contain one; an absent specification
      // needs its "-" to keep the later fields in place.
      const [partName = '', partBrand = '', partModel = '', size = '', basicunit = '', price, cost] = text.split(' ')
      const ckprice = Number(price)
      // The index runs through all categories together: the first part gets id 1001 and code
      // PJ110001. Inserting a part in the middle of the table therefore shifts the ids and codes
      // of those after it.
      return {
        id: 1001 + index,
        companyId: 0,
        partCategoryId,
        partName,
        partNo: `PJ${partCategoryId}${String(index + 1).padStart(4, '0')}`,
        partBrand,
        partModel,
        specifications: size === '-' ? '' : size,
        basicunit,
        ckprice,
        vipprice: share(ckprice, 0.95),
        pfprice: share(ckprice, 0.85),
        yjcgprice: Number(cost),
        partStatus: partName === '侧护栏' ? 1 : 0,
      }
    }),
)

/** A part that the shop knows: everybody's, or one that it has added. */
export function partOf({ find }: World, companyId: number, id: unknown): PartRow | undefined {
  const part = find(parts, id)
  // Another company's part gives undefined, just like an unknown id.
  return part && [0, companyId].includes(part.companyId) ? part : undefined
}
