import { can } from '@/store/rights'
import { payables, type CargoPayable } from '../../../api/payables'
import { useDeleteButton } from '../../../components/useDeleteButton'

/** A payable is deleted where it is read and where it is paid. */
export const usePayableRemoval = (record: () => CargoPayable | null | undefined, gone?: () => void): void =>
  useDeleteButton({
    record,
    right: can('AppMeet', 'Del'),
    question: '确定要删除该应付单吗',
    note: '如果应付有付款信息，也将被删除',
    send: ({ id }) => payables.AppMeetDel({ id: [id] }, { loading: 'mask' }),
    list: payables.AppMeetQueryPageList,
    gone,
  })
