/*
 * Builds the table of forty brands from the list of maker names. A maker's place in that list
 * decides its id, its badge and whether it is hot, and cars.ts looks names up by brand id minus
 * one, so reordering the list renames existing cars.
 */
import { picture } from '../pictures/paths.ts'
import { collection } from '../world.ts'

export interface Brand {
  brandId: number
  brandName: string
  /** the badge; some calls name it `logoPath` */
  brandPhoto: string
  jianJie: string
  isHot: boolean
}

// Invented makers. The first twelve are the well-known ones.
export const makers =
  '青骓 凌驮 云辕 远舵 骋牧 鲲载 禾辙 鹿行 捷辕 泰驷 星辇 川骐 海辔 岚牧 曜辙 朗骐 益驼 广驷 沃辕 贝驼 骏辙 顺骓 祥辇 晟牧 启骐 新辕 安驼 佳辙 恒骓 致驷 瀚载 腾辕 北骐 南驼 东辙 丰骓 欧骐 艾驼 伊辕 万辙'.split(
    ' ',
  )
const founded = [
  '专注城市配送',
  '从换电轻卡起步',
  '以底盘技术见长',
  '主打高性价比微面',
  '深耕冷链运输',
  '由物流企业发起',
]

export const brands = collection<Brand>('brandId', () =>
  makers.map((name, index) => ({
    brandId: index + 1,
    brandName: `${name}汽车`,
    brandPhoto: picture.badge(name, index + 1),
    jianJie: `${name}汽车成立于${2009 + (index % 12)}年，${founded[index % founded.length]}，产品覆盖新能源面包车、轻卡与专用车，在全国设有${60 + ((index * 37) % 240)}家销售与服务网点。`,
    isHot: index < 12,
  })),
)
