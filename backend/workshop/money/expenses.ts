/*
 * Answers two calls about a workshop's expenses: a page of them and one in detail. The records are
 * built from a short text and hold little more than ids, a time, two texts and a job string.
 * `tell` looks up car, names and prices each time an expense is read, so the amount is worked out
 * and never stored. Both calls ask `call.sees` before they tell an expense, and the list cuts its
 * shorter rows out of the told form.
 */
import type { ExpenseOrder, ExpenseRow } from '../../../src/maintenance/api/money.ts'
import { multiply, sum } from '../../../src/utils/money.ts'
import { paged, status } from '../../replies.ts'
import { dayFromNow } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { isBetween, latest, speaksOf } from '../asked.ts'
import { carById, cars, isAbout } from '../cars/cars.ts'
import { desk } from '../desk.ts'
import { numbered } from '../numbers.ts'
import { labour } from '../orders/catalogue.ts'
import { linesOf } from '../orders/jobs.ts'
import { LABOUR } from '../orders/orders.ts'
import { namesOf } from '../people/staff.ts'
import { parts } from '../stock/parts.ts'

/** Work that the shop pays itself: on its own cars, and what it makes good. */
interface Expense {
  id: number
  companyId: number
  carId: number
  receiveUser: number
  expenseTime: string
  carReport: string
  remarks: string
  job: string
}

/**
 * Split at single spaces into car id, staff id, days ago, job, car report and remarks, with "-"
 * for an empty text. A space inside one of them would shift all that follows.
 */
const told = `521 2 1 前刹车片更换+前刹车片 试车正常 上次更换后异响，免费返工
538 2 3 补胎|动平衡*2+平衡块*4 - 三日内再次漏气，店里承担
539 2 6 低压蓄电池更换+低压蓄电池|线路短路排查+保险丝*4+继电器*2 已恢复 质保期内更换
523 1 11 大灯总成更换+大灯总成 - 施工时碰坏，由店里承担
524 2 17 普通洗车|内饰清洁 - 交车延误，赠送
541 2 26 三电系统保养检查|减速器油更换+减速器油*2 一切正常 老客户答谢
540 1 38 空调滤芯更换+空调滤芯 - -`
/**
 * Id and hour come from the line's position: the first is 951 at 10:20, the seventh 957 at 16:20.
 * The company is taken from the car, so every car id in the text must exist in `cars`.
 */
const expenses = collection<Expense>('id', ({ find }) =>
  told.split('\n').map((line, index) => {
    const [car, staff, days, job = '', ...texts] = line.split(' ')
    const [carReport = '', remarks = ''] = texts.map(text => (text === '-' ? '' : text))
    const carId = Number(car)
    return {
      ...{ id: 951 + index, companyId: find(cars, carId)!.companyId, carId, receiveUser: Number(staff) },
      ...{ expenseTime: `${dayFromNow(-Number(days))}T${10 + index}:20:00`, carReport, remarks, job },
    }
  }),
)

function tell(world: World, { id, carId, receiveUser, expenseTime, carReport, remarks, job }: Expense): ExpenseOrder {
  const { carNumber, customName, modeName } = carById(world, carId)
  const lines = linesOf(world, job)
  // The type decides in which collection `projectId` is looked up. For "普通洗车|内饰清洁" the two labour
  // lines cost 35 and 128, which makes an `expenseAmount` of 163.
  const itemlist = lines.map(({ type, projectId, belongManHourId, unitPrice, number }) => {
    const projectName = type === LABOUR ? world.find(labour, projectId)!.name : world.find(parts, projectId)!.partName
    return { type, projectId, belongManHourId, projectName, unitPrice, number }
  })
  return {
    ...{
      id,
      expenseNo: numbered('BX', id, expenseTime),
      carNumber,
      customName,
      modeName,
      expenseTime,
      carReport,
      remarks,
    },
    ...{ inPlantMileage: world.find(cars, carId)!.nowMileage ?? 0, receiveUserName: namesOf(world, receiveUser) },
    expenseAmount: sum(itemlist.map(({ unitPrice, number }) => multiply(unitPrice, number))).toNumber(),
    itemlist,
  }
}

export default desk(({ post }) => {
  post<{ keyword?: string; expenseNo?: string; strCreateTime?: string; endCreateTime?: string }>(
    '/api/ExpenseOrder/QueryPageList',
    call => {
      const { keyword, expenseNo, strCreateTime, endCreateTime } = call.body
      const found = call
        .rows(expenses)
        .filter(row => call.sees(row) && isBetween(row.expenseTime, strCreateTime, endCreateTime))
        .filter(({ carId }) => isAbout(keyword, carById(call, carId)))
        .sort(latest('expenseTime'))
        .map(row => tell(call, row))
      // The expense number is made by `tell`, so this filter has to run on told expenses, not on
      // stored ones.
      return paged(
        call,
        found.filter(row => speaksOf(expenseNo, row.expenseNo)),
        ({ id, carNumber, customName, modeName, expenseAmount, expenseTime, itemlist }): ExpenseRow => {
          // Parts yield an empty array and so drop out; a row names just the labour.
          const project = itemlist.flatMap(({ type, projectName }) => (type === LABOUR ? [{ projectName }] : []))
          return { id, carNumber, customName, modeName, expenseAmount, expenseTime, project }
        },
      )
    },
  )
  post<{ id?: number }>('/api/ExpenseOrder/GetDetail', call => {
    const expense = call.find(expenses, call.body.id)
    // An unknown id and another shop's expense get the same answer, null.
    return status.ok(expense && call.sees(expense) ? tell(call, expense) : null)
  })
})
