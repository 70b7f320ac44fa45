/** What is taken off the deposit when a car comes back in the simplified mode. */
export const deductions = {
  tqhkwyj: '提前还车违约金',
  yqnjwyj: '逾期年检违约金',
  yqzj: '逾期租金',
  yqwyj: '逾期违约金',
  cxjszjf: '事故加速折旧费',
  bxsffy: '保险上浮费用',
  wzdkfy: '违章代扣费用',
  wzwyj: '违章违约金',
  dswxf: '定损/维修费',
  bxjdmp: '保险绝对免赔',
  qzscf: '强制收车费',
  ybzj: '应补租金',
  other: '其他扣款',
}
export type Deduction = keyof typeof deductions
