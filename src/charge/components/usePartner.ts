import { chargeInfo, type PartnerPageLink } from '$ajax/chargeInfo'
import type { ContentCodeReply } from '$ajax/replies'
import { useAction, type Submit } from '@/components/form/useSubmit'
import { hearPage } from '@/pages/components/bridge'
import { device, isWebAddress, navigateTo, scanCode, toast, withLoading } from '@/runtime'
import { useStore } from '@/store'
import { pageOnLoad } from '@/store/gate'

/** The platform's pages know their visitor by the end of the browser's name; in a browser they read it in their address. */
async function open({ url, seq }: PartnerPageLink) {
  if (!device.showPage || !isWebAddress(url)) return navigateTo('pages/webview/webview-nav', { url, uaAppend: seq })
  return device.showPage({ address: url, agent: seq, hear: hearPage })
}

interface Partner {
  /** asks who the user is there, so that their orders open at once */
  enter(): Promise<string>
  scan: Submit<[]>
  openOrders: Submit<[]>
}

/** The user at the platform 快电, where charges and orders have pages of their own. */
export function usePartner(): Partner {
  const store = useStore()
  let token: string | undefined
  let entering: Promise<string> | undefined
  let orders: PartnerPageLink | undefined

  async function ask() {
    const { account, tel } = store.user_info
    return (token = (await chargeInfo.getChargeInfoUserToken({ phone: account || tel || '' })).data.token)
  }
  const enter = () => (entering ??= ask().finally(() => (entering = undefined)))

  async function link(of: (token: string) => Promise<ContentCodeReply<PartnerPageLink>>) {
    try {
      return (await of(token ?? (await enter()))).data
    } catch (error) {
      token = undefined // it may have run out
      throw error
    }
  }

  return {
    enter,
    scan: useAction(async () => {
      await pageOnLoad()
      const qrCode = await scanCode({ qrOnly: true })
      if (!qrCode) return
      await open(
        await withLoading(
          link(token => chargeInfo.getStartChargeUrl({ token, qrCode })),
          { mask: true },
        ),
      )
    }),
    openOrders: useAction(async () => {
      await pageOnLoad()
      if (!token) {
        void enter()
        return toast('请稍后重试')
      }
      orders ??= await withLoading(link(token => chargeInfo.getUserCenterUrl({ token })))
      await open(orders)
    }),
  }
}
