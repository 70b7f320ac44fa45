/**
 * Renders the terms of a recurring payment as one self-contained HTML page. The amounts go through
 * Number(), so numeric strings work and other text shows as NaN instead of becoming markup.
 * Signing posts to the page's own address and goes back once that has been answered.
 */
interface Terms {
  singleAmount: number | string
  totalPayments: number
  /**
   * 'DAY' reads as 天; anything else reads as 个月.
   */
  periodType: string
  period: number
}

/** Stands for the Alipay app: shows an agreement, signs it and goes back. */
export const alipayPage = ({
  singleAmount,
  totalPayments,
  periodType,
  period,
}: Terms): string => `<!doctype html><html lang="zh-CN">
<meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>支付宝</title>
<style>
body { margin: 0; padding: 64px 24px; font: 16px/1.7 system-ui, sans-serif; text-align: center; color: #333 }
h1 { font-size: 20px; color: #1677ff } b { display: block; font-size: 34px; color: #000 }
button { display: block; width: 100%; height: 48px; margin-top: 16px; font: inherit; color: #1677ff; background: none; border: 0 }
#sign { margin-top: 48px; color: #fff; background: #1677ff; border-radius: 8px }
</style>
<h1>支付宝周期扣款（演示）</h1>
<p>每${Number(period)}${periodType === 'DAY' ? '天' : '个月'}最多扣款<b>￥${Number(singleAmount)}</b>共${Number(totalPayments)}期</p>
<button id="sign">同意协议并签约</button><button id="back">返回</button>
<script>
back.onclick = () => history.back()
sign.onclick = async () => { await fetch(location.href, { method: 'POST' }); history.back() }
</script></html>`
