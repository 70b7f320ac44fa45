import { expect, test } from 'vitest'
import type { WorkOrderItem } from '../../api/orders'
import { flatLines, toDispatch, treeOf, type Line } from './lines'
import { priceOf, totalsOf } from './prices'
import { billText, canCancel, nextSteps } from './status'

const line = (projectId: number, more: Partial<Record<keyof WorkOrderItem, unknown>> = {}) =>
  ({ type: 1, projectId, number: 1, unitPrice: 0, discount: 100, builderUser: '', ...more }) as WorkOrderItem
const part = (projectId: number, belongManHourId: unknown, more = {}) =>
  line(projectId, { type: 2, belongManHourId, ...more })
const ids = (lines: readonly Line[]) => lines.map(({ projectId }) => projectId)

test('parts stand under their labour, the last one first, and none is lost', () => {
  const stored = [part(21, 1), line(1), line(2), part(22, '1'), line(1, { id: 9 }), part(23, 7)]
  const tree = treeOf(stored)
  expect(ids(tree)).toEqual([1, 2, 1, 23])
  expect(ids(tree[0]!.children!)).toEqual([22, 21])
  expect(ids(flatLines(tree))).toEqual([1, 22, 21, 2, 1, 23])
})

test('a line is sent with what it comes to before the discount', () => {
  const [sent] = flatLines(treeOf([line(1, { number: 3, unitPrice: 10.1, discount: 90 })]))
  expect(sent).toMatchObject({ ySprice: 30.3 })
  expect(sent).not.toHaveProperty('children')
  expect(priceOf(sent!).ySprice).toBe(27.27)
})

test('totals are exact, and a discount above the bill shows', () => {
  const itemlist = treeOf([line(1, { unitPrice: 100, number: 2, discount: 90 }), part(2, 1, { unitPrice: 50 })])
  expect(totalsOf({ itemlist })).toMatchObject({ gSprice: 180, pJprice: 50, itemSum: 230, ySprice: 230, yHprice: 20 })
  const jdinfo = { managePrice: 10, taxation: 5, allDiscounts: 20 }
  expect(totalsOf({ itemlist, jdinfo })).toMatchObject({ dSprice: 245, ySprice: 225 })
  expect(totalsOf({ itemlist: [], jdinfo }).ySprice).toBe(-5)
  expect(priceOf({ unitPrice: 33.33, number: 3, discount: 85 }).ySprice).toBe(84.9915)
  const tenths = [0.1, 0.2].map(unitPrice => line(1, { unitPrice, discount: 0 }))
  expect(totalsOf({ itemlist: tenths })).toMatchObject({ yHprice: 0.3, ySprice: 0 })
})

test('only labour with builders is dispatched, apart by whether it was before', () => {
  const order = { id: 5, carNumber: '粤B12345', workOrderNo: 'G5' }
  const lines = [line(1, { id: 11, builderUser: '3,7' }), line(2, { buildId: 8, builderUser: '3' }), line(3)]
  const { send, sendAgain } = toDispatch(order, treeOf([...lines, part(4, 1, { builderUser: '3' })]))
  expect(send).toMatchObject({ workOrderId: 5, items: [{ id: 11, builderUser: '3,7' }] })
  expect(sendAgain).toMatchObject([{ id: 8, builderUser: '3', carNumber: '粤B12345' }])
  expect(toDispatch(order, [])).toEqual({ send: undefined, sendAgain: [] })
})

test('an order offers the steps that its state allows', () => {
  const texts = (workStatus: number) => nextSteps({ id: 1, workStatus, workType: 1 }).map(({ text }) => text)
  expect([0, 1, 2, 3, 4, 5, 6, 7].map(texts)).toEqual([
    ['施工', '完工'],
    ['报价确认', '施工', '完工'],
    ['施工', '完工'],
    ['完工'],
    ['返工'],
    [],
    [],
    [],
  ])
  expect(nextSteps({ workStatus: 1, workType: 1 })).toEqual([])
  expect(canCancel({ id: 1, workStatus: 3, workType: 1 }, false)).toBe(true)
  expect(canCancel({ id: 1, workStatus: 4, workType: 1 }, true)).toBe(false)
  expect(canCancel({ id: 1, workStatus: 4, workType: 2 }, true)).toBe(true)
  expect(canCancel({ workStatus: 0, workType: 1 }, true)).toBe(false)
  expect(canCancel({ id: 1, workStatus: 1, workType: 6 }, false)).toBe(false)

  const bill = (workType: number) => [1, 3, 4, 5, 6, 7].map(workStatus => billText({ id: 1, workStatus, workType }))
  expect(bill(1)).toEqual([undefined, undefined, '去收款', '去收款', undefined, '收款详情'])
  expect(bill(6)).toEqual(['去收款', '去收款', '去收款', '去收款', undefined, '收款详情'])
})
