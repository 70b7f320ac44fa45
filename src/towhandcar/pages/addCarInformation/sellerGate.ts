import { hush, navigateBack, redirectTo, showModal, useLivePage, usePage } from '@/runtime'
import { mySeller } from '../../api/seller'

export const MARKET = 'towhandcar/pages/index/index'

/** Lets approved sellers in. Anybody else hears what is missing, and is led there. */
export function useSellerGate(): () => Promise<void> {
  const { isCurrent } = usePage()
  const { depth } = useLivePage()

  return async () => {
    const seller = await mySeller()
    if (seller?.audit) return
    await showModal({
      content: seller ? '您提交的信息在审核中，暂时无法发布车型！' : '请先注册成为卖家才能发布车型！',
      showCancel: false,
    })
    if (isCurrent()) {
      if (!seller) await redirectTo('towhandcar/pages/applymai/applymai')
      else await (depth ? navigateBack() : redirectTo(MARKET))
    }
    throw hush(new Error('no approved seller'))
  }
}
