/*
 * Holds the choices behind the app's pick lists as compact text, which `wordsOf` turns into rows
 * when the collection is filled. The truck kinds are built separately, because their codes are
 * JSON, and are joined in as the last category.
 */
import { wordsOf } from '../../words.ts'
import { collection } from '../../world.ts'

/** Kinds of trucks for freight. What a record holds is the text of all that can be chosen for one. */
const trucks = [
  { value: '微面', type: ['厢式'], tags: ['可拆座', '带尾门'] },
  { value: '中面', type: ['厢式'], tags: ['可拆座', '双侧滑门'] },
  { value: '3.8米', type: ['厢式', '高栏', '平板'], tags: ['带尾板', '双排座'] },
  { value: '4.2米', type: ['厢式', '高栏', '平板', '冷藏'], tags: ['带尾板', '纯电动', '可进市区'] },
  { value: '6.8米', type: ['厢式', '高栏', '冷藏'], tags: ['带尾板', '飞翼'] },
  { value: '9.6米', type: ['厢式', '高栏'], tags: ['飞翼', '可拼车'] },
  { value: '13米半挂', type: ['高栏', '平板'] },
].map(truck => `${JSON.stringify(truck)}=${truck.value}`)

/**
 * Each line is a category followed by its `code=text` entries. Spaces part the entries, so neither
 * a code nor a text may contain one; `JSON.stringify` without indentation adds none to the truck
 * codes. Codes are stored in records, so gaps in the numbering must stay: renumbering would change
 * what existing rows mean. Leading zeros count as well, as in 01 and 02.
 */
const words = `Car_rentingStatus 1=已租 0=未租 2=已售 3=维修中 4=停运 5=已处置 6=预订 7=备用 8=预售
disabledRentingStatusList 0=未租 4=停运 6=预订 7=备用 8=预售
Car_carType 1=微型面包车 2=轻型货车 3=中型货车 4=重型货车 5=厢式货车 6=冷藏车 9=牵引车
Car_carStandard 1=国六 2=纯电动 3=插电混动 4=国五 5=氢燃料
Cartype122 01=大型汽车 02=小型汽车 51=大型新能源汽车 52=小型新能源汽车
carPhoto_Type 1=行驶证 2=道路运输证 3=机动车登记证书 5=通行证 9=其他
insureType 1=交强险 2=商业险 3=承运人责任险 5=货物险
maintenanceProjectType 1=常规保养 2=轮胎 3=制动系统 4=三电系统 6=钣金喷漆 9=其他
Case_Status 0=未报案 1=已报案 2=定损中 3=理赔中 4=已结案
carAccidentCaseStatus 0=未报案 1=已报案 2=定损中 3=理赔中 4=已结案
handleType 1=出售 2=报废 3=退回厂家 5=过户
CarTrailer_Type 1=逾期未付租金 2=合同到期 3=违规用车 5=客户失联
ContractInfoType 1=月租 2=以租代购 3=日租 4=一次性购车
ContractPayitem 1=租金 2=押金 3=服务费 4=保险费 5=首付款 6=过户费 7=全款
ContractPayType 1=一次性 2=月付（满月） 3=月付（自然月） 4=季付 5=年付 6=周付 7=后付（满月） 8=月付（自然月）按天 9=后付（周） 10=日付
IncomePayType 1=微信 2=支付宝 3=银行转账 4=现金 5=POS刷卡 20=支付宝代扣
driver_licence 1=A1 2=A2 3=B1 4=B2 5=C1 6=C2
ContractDeliveryCurrency 1=车身外观 2=轮胎 3=灯光 4=随车工具 5=行驶证 6=车内清洁
ContractDeliveryNewenergy 1=动力电池 2=充电口 3=充电枪 4=电机 5=高压线束
ContractDeliveryItemStatus 1=正常 2=轻微损伤 3=损坏 4=缺失
accidentCostType 1=维修费 2=折旧费 3=保险上浮 4=拖车费
violationFeeType 1=罚款 2=代办费 3=扣分费
settlementFinanceType 1=租金结算 2=违约金 3=清洁费 4=充电费 5=其他
driver_appointmenttype1 1=退车 2=更换同款车 3=更换其他车型
driver_appointmenttype2 1=常规保养 2=故障维修 3=轮胎更换 4=三电检测 9=其他
userWarningAlarm 2=超速告警 8=主电欠压告警 10=开机告警 11=关机告警 16=震动告警 18=拆除告警 19=低电告警 33=进入围栏告警 34=离开围栏告警 35=进入GPS盲区告警 36=出GPS盲区告警 37=ACC关闭告警 38=ACC开启告警 39=离线告警
ReceiptType 1=运费 2=装卸费 3=其他
cargoCarModel ${trucks.join(' ')}`

/**
 * The category list call in `auth.ts` pages through these rows and reports their full number as
 * the count.
 */
export const dictionary = collection('id', () => wordsOf(words))
