/*
 * Follows readers through liking, commenting, searching and opening links, and compares the
 * outcome with the page and the backend's rows. A visitor who likes or comments is led to the
 * sign-in page and back by signInAndReturn; what was typed survives that, but the tap has to be
 * repeated. Other journeys change the backend directly, by approving comments or writing an
 * article's body, and then look at what the page makes of it.
 */
import { expect } from 'vitest'
import { series } from '../../backend/catalogue/cars.ts'
import { articles } from '../../backend/catalogue/news.ts'
import { comments } from '../../backend/content/article.ts'
import { votes } from '../../backend/content/social.ts'
import { demoAccounts } from '../../backend/index.ts'
import { journey } from '../journey.ts'
import type { Phone } from '../phone.ts'

const detail = 'article/pages/article_infor/article_infor'

/** On the sign-in page, to which an article has led. */
async function signInAndReturn(phone: Phone) {
  // The first demo account is user 1001, the id that the vote below has to carry.
  const { tel, pwd } = demoAccounts[0]!
  await phone.isAt('pages/user/login_page')
  await phone.tap('密码登录')
  await phone.type('请输入手机号', tel)
  await phone.type('请输入密码', pwd)
  await phone.tap('我已阅读并同意')
  await phone.tap('登录')
  await phone.isAt(detail)
}

journey('a visitor likes an article, signs in for it, and finds it liked on the next visit', async phone => {
  const { title, newsId } = phone.backend.rows(articles)[0]!
  // Covered pages stay in the document, so the selector takes only the page on top. The label is
  // compared whole: a search for 点赞 does not find 取消点赞, and the two states cannot be mixed up.
  const liked = phone.page.locator('.page:not(.covered) .comment-bar [aria-label="取消点赞"]')
  await phone.tap(title)
  await phone.isAt(detail)
  await phone.tap('.comment-bar [aria-label="点赞"]')
  await signInAndReturn(phone)
  // The first tap led only to the sign-in page; the like itself needs this second one.
  await phone.tap('.comment-bar [aria-label="点赞"]')
  await liked.waitFor()
  await phone.back()
  await phone.reload()
  await phone.tap(title)
  await liked.waitFor()
  // Arrays must match in length too, so exactly one vote may be on record after both taps.
  expect(phone.backend.rows(votes)).toMatchObject([{ addType: '10', bbsId: newsId, userId: 1001 }])
})

journey('a comment waits while its author signs in', { at: `${detail}?id=999` }, async phone => {
  const said = '冬天满载能跑多少公里？'
  const place = () =>
    phone.page
      .locator('.page__scroll')
      .first()
      .evaluate(page => page.scrollTop)
  await phone.tap('发表评论~')
  // Measured after the tap has opened the field, so only a jump caused by typing counts.
  const before = await place()
  // Keys go to whatever has the focus, so the tap above must have put it into the field.
  await phone.page.keyboard.type(said)
  expect(await place()).toBe(before) // the article stays where it was read
  await phone.tap('发布')
  await signInAndReturn(phone)
  // Nothing is typed again: the text has to have outlasted the sign-in.
  await phone.tap('发布')
  await phone.sees(said)
  expect(phone.backend.rows(comments).filter(comment => comment.content === said)).toHaveLength(1)
})

journey(
  'a comment shows once staff approve it, is answered, and goes with its answers',
  { user: 1001, at: `${detail}?id=999`, holdBack: true },
  async phone => {
    const said = '满载爬坡的电耗有人测过吗'
    await phone.tap('发表评论~')
    await phone.type('发表评论~', said)
    await phone.tap('发布')
    await phone.sees('评论成功,等待审核')
    await phone.reload()
    await phone.sees(/共\d+条评论/)
    // Its absence means something only now that the count of comments is on screen.
    await phone.lacks(said)
    phone.backend.approve()
    await phone.reload()
    await phone.sees(said)

    await phone.tap('查看回复')
    await phone.isAt('pages/commen_detail/commen_detail')
    await phone.type('发表评论~', '自己来答：百公里二十三度')
    await phone.tap('发布')
    await phone.sees('评论成功,等待审核')
    // The answer was held back like the comment, hence a second approval.
    phone.backend.approve()
    await phone.sees('全部回复')
    await phone.sees('自己来答：百公里二十三度')

    await phone.tap('删除')
    await phone.tap('确定')
    // Deleting the comment leaves its own page, and the article has to have dropped it without a
    // reload.
    await phone.isAt(detail)
    await phone.lacks(said)
  },
)

journey('a word finds a series, and is in the history on the next visit', async phone => {
  const { seriesName } = phone.backend.rows(series)[0]!
  await phone.tap('.home__search')
  await phone.type('搜索车系/新闻/视频', seriesName)
  await phone.tap('.search-bar__go')
  await phone.sees('-相关热门车系')
  await phone.tap('车系')
  // Tabs that are not showing are inert, and without this their rows could match as well.
  await phone.tap('[role=tabpanel]:not([inert]) .car-series-item h3')
  await phone.isAt('chooseCar/pages/carDetails/carDetails')
  await phone.back()
  await phone.back()
  await phone.reload()
  await phone.tap('.home__search')
  await phone.tap('.search-history__word')
  await phone.sees('-相关热门车系')
})

journey("an article's body keeps its pictures and players, and nothing that could harm", async phone => {
  phone.backend.find(articles, 999)!.content =
    `<p>第一段_ueditor_page_break_tag_</p><img src="/uploads/scene/road~1.jpg">` +
    `<img src="/uploads/scene/road~2.jpg" onload="document.title='hacked'"><script>document.title='hacked'</script>` +
    `<iframe\n src="//player.example/txp/player.html"></iframe>` +
    `<iframe srcdoc="<script>parent.document.title='hacked'</script>"></iframe>` +
    `<p><a href="javascript:document.title='hacked'">坏链接</a> <a href="/pages/search/search">好链接</a></p>` +
    `<svg width="90" height="30"><a xlink:href="https://elsewhere.example"><text y="20">画中链接</text></a></svg>`
  let players = 0
  // The article names this player under /txp. Only an address without that part is answered and
  // counted here, so the app has to rewrite it.
  await phone.page.route('https://player.example/player.html', route => {
    players++
    return route.fulfill({ contentType: 'text/html; charset=utf-8', body: '正在播放' })
  })
  // Announced before the article opens, since the complaint comes while the body is being looked
  // at.
  phone.expectTrouble(/inline event handler/) // looking at the body is enough for the browser to complain
  await phone.open(`${detail}?id=999`)
  await phone.page.frameLocator('.rich-text iframe').getByText('正在播放').waitFor()
  await phone.tap('.rich-text img')
  await phone.sees('1 / 2')
  // Closes the preview, which would otherwise cover the links tapped next.
  await phone.tap('.van-image-preview__image')
  await phone.lacks('1 / 2')
  await phone.tap('坏链接')
  // Read after the tap on the bad link, so the title shows whether its script ran. Left as it was
  // written, the body would give 4 risks: the script, the onload, the srcdoc and the javascript
  // link.
  const left = await phone.page.locator('.rich-text').evaluate(body => ({
    text: body.textContent,
    risks: body.querySelectorAll('script, [onload], [srcdoc], [href^="javascript"]').length,
    title: document.title,
  }))
  // One throw for all three checks, so that a failure shows text, risks and title together.
  if (left.risks || left.title === 'hacked' || left.text?.includes('_ueditor')) throw new Error(JSON.stringify(left))
  await phone.tap('好链接')
  await phone.isAt('pages/search/search')
  await expect.poll(() => players).toBe(2) // began anew: what was playing is silent
  await phone.back()
  await phone.tap('画中链接')
  await phone.isAt('pages/webview/webview-nav') // and not the whole app elsewhere
})
