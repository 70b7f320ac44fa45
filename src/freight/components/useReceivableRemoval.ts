import { can } from '@/store/rights'
import { receivables, type CargoReceivable } from '../api/receivables'
import { useDeleteButton } from './useDeleteButton'

/** A receivable is deleted where it is read and where it is collected, but never with money that has come in. */
export const useReceivableRemoval = (record: () => CargoReceivable | null | undefined, gone?: () => void): void =>
  useDeleteButton({
    record,
    right: can('AppReceipt', 'Del'),
    question: '确定要删除该应收单吗',
    hindrance: ({ receiptAmount }) => (receiptAmount ? '请先删除实收' : ''),
    send: ({ id }) => receivables.AppReceiptDel({ id }, { loading: 'mask' }),
    list: receivables.AppReceiptQueryPageList,
    gone,
  })
