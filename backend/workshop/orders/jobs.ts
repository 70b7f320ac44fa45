/*
 * Turns a short job text into order lines with catalogue prices. Each labour item comes first,
 * followed by its parts, and a name that isn't in the catalogue or the stock is refused.
 */
import type { WorkOrderItem } from '../../../src/maintenance/api/orders.ts'
import { must } from '../../replies.ts'
import type { World } from '../../world.ts'
import { parts } from '../stock/parts.ts'
import { labour, USUAL_FEE } from './catalogue.ts'
import { LABOUR, PART } from './orders.ts'

type JobLine = Omit<WorkOrderItem, 'id' | 'projectName' | 'projectType'>

/** Reads "轮胎更换*2+轮胎*2|动平衡*2": labour, each with the parts that it needs, by name. */
export function linesOf({ rows }: World, job: string): JobLine[] {
  const usual = {
    ...{ discount: 100, jMprice: 0, feeType: USUAL_FEE, remarks: '', stockId: 0, belongDep: 0 },
    ...{ salseUser: '', salseUserName: '', builderUser: '', builderUserName: '' },
  }
  const line = (type: number, projectId: number, count: string | undefined, unitPrice: number): JobLine => {
    // No count means one: "动平衡*2" at 30 gives `ySprice` 60, "动平衡" gives 30.
    const number = Number(count ?? 1)
    return { ...usual, type, projectId, number, unitPrice, ySprice: number * unitPrice, belongManHourId: 0 }
  }
  return job.split('|').flatMap(text => {
    const [[name, number] = [], ...needed] = text.split('+').map(item => item.split('*'))
    const work = rows(labour).find(row => row.name === name)
    must(work, `没有工时项目${name}`)
    return [
      line(LABOUR, work.id, number, work.unitprice),
      ...needed.map(([partName, count]) => {
        const part = rows(parts).find(row => row.partName === partName)
        must(part, `没有配件${partName}`)
        // Ties the part to its labour by the catalogue id, not by a line id; lines have no id yet.
        return { ...line(PART, part.id, count, part.ckprice), belongManHourId: work.id }
      }),
    ]
  })
}
