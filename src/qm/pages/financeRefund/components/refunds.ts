import type { Field, Tag } from '@/components/list/fields'
import { navigateTo } from '@/runtime'
import { can } from '@/store/rights'
import { formatDate } from '@/utils/dates'
import { money } from '@/utils/money'
import type { DepositRefund } from '../../../api/refunds'

export const noRefund: DepositRefund = {
  id: 0,
  driverName: '',
  carNumber: '',
  ytAmount: 0,
  ytTime: '',
  amount: null,
  refundTime: '',
  refundStatus: 0,
  remark: '',
  remarkImg: '',
}
export const isPaid = ({ refundStatus }: DepositRefund) => refundStatus === 2

/** A tap on a refund: pays it, or shows its payment. */
export const openRefund = () => ({
  right: can('AppFinanceRefund', 'GetByRefundjlDto'),
  tap: ({ id, refundStatus }: DepositRefund) => navigateTo('qm/pages/financeRefund/refundSubmit', { id, refundStatus }),
})

export const refundTag = (refund: DepositRefund): Tag =>
  isPaid(refund) ? { text: '已支付', tone: 'grey' } : { text: '未支付' }

export const dueCells = ({ ytAmount, ytTime }: DepositRefund): Field[] => [
  ['应付款', money(ytAmount)],
  ['应付日期', formatDate(ytTime)],
]
export const paidCells = (refund: DepositRefund): Field[] => [
  ['实付款', isPaid(refund) ? money(refund.amount) : ''],
  ['实付日期', isPaid(refund) ? formatDate(refund.refundTime) : ''],
]
