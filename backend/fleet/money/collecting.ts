/*
 * Answers requests that list, add, turn down and delete receivables and the receipts booked
 * against them. The rows live in the two collections of receivables.ts, and what is paid or still
 * due is computed from the receipts on each read, so no handler here updates a balance. Handlers
 * that write pass the row's contract through seenContract before anything changes.
 */
import type { NewReceipt, NewReceivable } from '../../../src/qm/api/receivables.ts'
import { must, mustTell, paged, status } from '../../replies.ts'
import { today } from '../../time.ts'
import { namesOf, seenContract } from '../contracts/contracts.ts'
import { desk, type Eye } from '../organisation/desk.ts'
import {
  allItems,
  dueItems,
  expiring,
  incomes,
  isOpen,
  itemsOf,
  overdue,
  owe,
  receipts,
  receiptsFor,
  receivables,
  receive,
} from './receivables.ts'

export default desk(({ post }) => {
  // A filter left blank becomes the empty string, which every text includes, so it lets all rows
  // through.
  const matches = (text: string, typed: string | undefined) => text.includes((typed ?? '').trim())
  // Reverses in place, so callers hand over an array they have just built, not a stored one.
  const turned = <Row>(rows: Row[], type: number) => (Number(type) === 1 ? rows.reverse() : rows)

  post<{ carNumber: string; driverName: string; moneyType: number | null }>(
    '/api/AppRepaymentYs/GetAllYsList',
    call => {
      const { carNumber, driverName, moneyType } = call.body
      return paged(
        call,
        allItems(call).filter(
          item =>
            matches(item.carNumber, carNumber) &&
            matches(item.driverName, driverName) &&
            (moneyType === null || moneyType === undefined || item.type === Number(moneyType)),
        ),
      )
    },
  )
  post<{ contractId: number }>('/api/AppRepaymentYs/GetList', call => {
    if (!Number(call.body.contractId)) return status.ok([])
    return status.ok(itemsOf(call, [seenContract(call, call.body.contractId)]))
  })
  post<{ driverName: string; type: number }>('/api/AppRepaymentYs/GetAllList', call => {
    const { driverName, type } = call.body
    // The sort by stage below is stable, so items of the same stage keep the day order that
    // itemsOf gave them; a null stage counts as 0.
    const items = dueItems(call).filter(item => matches(item.driverName, driverName))
    return paged(
      call,
      turned(
        items.sort((a, b) => (a.stage ?? 0) - (b.stage ?? 0)),
        type,
      ),
    )
  })
  post<{ driverName: string; type: number }>('/api/AppRepaymentYs/GetExpectContract', call => {
    const { driverName, type } = call.body
    // overdue has already folded the late items into one row per contract, so dsAmount is the
    // contract's whole late sum and ysPayTime its earliest late day.
    const rows = overdue(call)
      .filter(row => matches(row.driverName, driverName))
      .sort((a, b) => a.ysPayTime.localeCompare(b.ysPayTime))
      .map(({ contract, driverId, driverName: name, phone, carNumber, dsAmount, ysPayTime }) => ({
        ...{ driverId, driverName: name, phone, carNumber, dsAmount, ysPayTime },
        refundTime: contract.endTime,
      }))
    return paged(call, turned(rows, type))
  })
  post<{ driverName: string }>('/api/AppRepaymentYs/GetFallConnection', call =>
    paged(
      call,
      expiring(call)
        .map(contract => {
          const { fullName, phone, carNumber, leaseDriverId } = namesOf(call, contract)
          const rent = contract.item.find(({ type }) => type === 1)
          return {
            driverId: leaseDriverId,
            fullName,
            phone,
            carNumber,
            contractAmount: rent?.amount ?? null,
            endTime: contract.endTime,
          }
        })
        .filter(row => matches(row.fullName, call.body.driverName)),
    ),
  )
  // What has fallen due or been paid: the instalments of the years to come are no records.
  post<{ carNumber: string; driverName: string }>('/api/AppRepaymentYs/GetSkjl', call => {
    // A plate, if given, decides alone and the name is ignored; both are compared whole, unlike
    // the partial match of the other lists.
    const { carNumber, driverName } = call.body
    return status.ok(
      allItems(call)
        .filter(item => (carNumber ? item.carNumber === carNumber : item.driverName === driverName))
        .filter(item => item.ysAmount > 0 || item.ysPayTime <= today())
        .sort((a, b) => b.ysPayTime.localeCompare(a.ysPayTime)),
    )
  })
  post<NewReceivable>('/api/AppRepaymentYs/AddIncome', call => {
    const { contractId, type, amount, ysPayTime } = call.body
    const contract = seenContract(call, contractId)
    const { carNumber, fullName, leaseDriverId } = namesOf(call, contract)
    mustTell(call.body, { carNumber, fullName, leaseDriverId }, '车辆的合同已变更，请重新选择车辆')
    // Type 0 is SETTLEMENT, whose rows reopen deletes when it undoes the closing of a contract, so
    // a receivable added by hand must not carry it.
    must(type > 0, '收款类型不能为空')
    return status.ok(
      owe(call, { contractId: contract.id, type, payMethod: 0, stage: 0, amount, ysPayTime }).id,
      '新增成功',
    )
  })

  post<{ title: string; feiType: number }>('/api/AppFinanceIncome/GetList', call => {
    const { title, feiType } = call.body
    return paged(
      call,
      incomes(call).filter(
        income =>
          (matches(income.fullName, title) || matches(income.carNumber, title)) &&
          (!feiType || income.feiType === Number(feiType)),
      ),
    )
  })
  post<NewReceipt>('/api/AppFinanceIncome/AddIncome', call => {
    // The sent receipt names only its receivable, so the contract to check is reached through that
    // row. receive then checks the money: with 500 still due, 600 is refused.
    const row = call.find(receivables, call.body.repaymentYsId)
    must(row, '期数不能为空')
    seenContract(call, row.contractId)
    return status.ok(receive(call, call.body).id, '收款成功')
  })

  /* No page asks for these. */
  const found = (call: Eye & { body: { id?: unknown } }) => {
    const row = call.find(receivables, call.body.id)
    must(row, '该应收款不存在或已被删除')
    seenContract(call, row.contractId)
    return row
  }
  const editing: [string, string] = ['AppRepaymentYs', 'AddIncome']
  post<{ id: number; status: number }>(
    '/api/AppRepaymentYs/YsHandle',
    call => {
      const row = found(call)
      must([-1, 0].includes(call.body.status), '状态不正确')
      // 0 clears the claim, and tell then reports status 0 while something is due; -1 makes isOpen
      // false for the item and receive refuse money for it.
      row.claim = call.body.status === -1 ? -1 : undefined
      return status.ok(row.id, '操作成功')
    },
    editing,
  )
  // Unlike dueItems this sets no limit on the day, so open instalments far ahead are listed too.
  post('/api/AppRepaymentYs/GetYsList', call => paged(call, allItems(call).filter(isOpen)), [
    'AppRepaymentYs',
    'GetAllYsList',
  ])
  post<{ id: number }>(
    '/api/AppRepaymentYs/HandRepaymentYsSms',
    call => status.ok(found(call).id, '短信已发送'),
    editing,
  )
  post<{ id: number }>(
    '/api/AppRepaymentYs/DelIncome',
    call => {
      const row = found(call)
      // Receipts point at their receivable by id, so deleting one that has receipts would leave
      // money that incomes can no longer list.
      must(!receiptsFor(call, row.id).length, '该应收款已有收款，不能删除')
      call.remove(receivables, each => each === row)
      return status.ok(1, '删除成功')
    },
    editing,
  )
  const receiptOf = (call: Eye & { body: { id?: unknown } }) => {
    const receipt = call.find(receipts, call.body.id)
    must(receipt, '该实收单不存在或已被删除')
    seenContract(call, call.find(receivables, receipt.repaymentYsId)?.contractId)
    return receipt
  }
  const receiving: [string, string] = ['AppFinanceIncome', 'AddIncome']
  post<NewReceipt & { id: number }>(
    '/api/AppFinanceIncome/EditIncome',
    call => {
      const receipt = receiptOf(call)
      const { remark, payeeImg, payType } = call.body
      // Amount, day and receivable stay as booked, so an edit cannot shift what is still due.
      Object.assign(receipt, { remark, payeeImg, payType })
      return status.ok(receipt.id, '修改成功')
    },
    receiving,
  )
  post('/api/AppFinanceIncome/GetYsDriver', call => paged(call, dueItems(call)), ['AppFinanceIncome', 'GetList'])
  post<{ id: number }>(
    '/api/AppFinanceIncome/DelIncome',
    call => {
      const receipt = receiptOf(call)
      // On a running contract the debt comes back by itself: for 800 with receipts of 500 and 300,
      // removing the 300 leaves dsAmount 300, and the status is no longer 2.
      call.remove(receipts, each => each === receipt)
      return status.ok(1, '删除成功')
    },
    receiving,
  )
})
