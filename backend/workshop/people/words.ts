import { paged } from '../../replies.ts'
import { collection } from '../../world.ts'
import { wordsOf } from '../../words.ts'
import { desk } from '../desk.ts'

/** What is looked at when a car is taken in, how people pay, how the shop buys. */
const words = `VisualInspection 1=前保险杠 2=后保险杠 3=左前门 4=右前门 5=货厢 6=前挡风玻璃 7=后视镜 8=灯光 9=轮胎轮毂
VisualInspectionAbnormal 1=划痕 2=凹陷 3=破损 4=掉漆 5=裂纹 6=缺失
InteriorInspection 1=仪表盘 2=中控屏 3=座椅 4=安全带 5=空调 6=随车工具 7=贵重物品
BatteryCheck 1=电池外壳 2=高压线束 3=充电口 4=冷却液 5=故障码
MotorCheck 1=电机异响 2=减速器漏油 3=电机接插件 4=电机温度
ECUCheck 1=整车控制器 2=电机控制器 3=DC-DC 4=车载充电机
PaymentMethod 1=现金 2=微信 3=支付宝 4=银行转账 5=POS刷卡
ProcureCategoryType 1=常规采购 2=紧急采购 3=客户订件 4=耗材采购
InvoiceType 0=不开票 1=增值税普通发票 2=增值税专用发票`

export const workshopWords = collection('id', () => wordsOf(words))

export default desk(({ post }) => {
  post('/api/Category/QueryCategoryDetailList', call => paged(call, call.rows(workshopWords)))
})
