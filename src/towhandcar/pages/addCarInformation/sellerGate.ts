/*
 * Looks up the member's own seller whenever the returned function is called, and returns for an
 * approved one or throws after starting the dialog.
 */
import { Failure, navigateBack, redirectTo, showModal, useLivePage, usePage } from '@/runtime'
import { mySeller } from '../../api/seller'

export const MARKET = 'towhandcar/pages/index/index'

/** Lets approved sellers in. Anybody else hears what is missing, and is led there. */
export function useSellerGate(): () => Promise<void> {
  const { isCurrent } = usePage()
  const { depth } = useLivePage()

  async function turnAway(text: string, lead: () => Promise<void>) {
    await showModal({ content: text, showCancel: false })
    // The page may have been left while the dialog was open.
    if (isCurrent()) await lead()
  }
  const signUp = () => redirectTo('towhandcar/pages/applymai/applymai')
  const goBack = () => (depth ? navigateBack() : redirectTo(MARKET))

  return async () => {
    const seller = await mySeller()
    if (seller?.audit) return
    const text = seller ? '您提交的信息在审核中，暂时无法发布车型！' : '请先注册成为卖家才能发布车型！'
    // Not awaited, so the caller gets the Failure at once, not after the dialog.
    void turnAway(text, seller ? goBack : signUp)
    throw new Failure(text)
  }
}
