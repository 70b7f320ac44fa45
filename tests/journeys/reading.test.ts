import { articles } from '../../backend/catalogue/news.ts'
import { series } from '../../backend/catalogue/cars.ts'
import { demoAccounts } from '../../backend/index.ts'
import { journey } from '../journey.ts'

const detail = 'article/pages/article_infor/article_infor'

journey('a visitor likes an article, signs in for it, and finds it liked later', async phone => {
  const { title } = phone.backend.rows(articles)[0]!
  const { tel, pwd } = demoAccounts[0]!
  await phone.tap(title)
  await phone.isAt(detail)
  await phone.tap('.comment-bar [aria-label="点赞"]')
  await phone.isAt('pages/user/login_page')
  await phone.tap('密码登录')
  await phone.type('请输入手机号', tel)
  await phone.type('请输入密码', pwd)
  await phone.tap('我已阅读并同意')
  await phone.tap('登录')
  await phone.isAt(detail)
  await phone.tap('.comment-bar [aria-label="点赞"]')
  await phone.page.locator('.comment-bar [aria-label="取消点赞"]').waitFor()
  await phone.back()
  await phone.tap(title)
  await phone.page.locator('.page:not(.covered) .comment-bar [aria-label="取消点赞"]').waitFor()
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
    await phone.lacks(said)
    phone.backend.approve()
    await phone.reload()
    await phone.sees(said)

    await phone.tap('查看回复')
    await phone.isAt('pages/commen_detail/commen_detail')
    await phone.type('发表评论~', '自己来答：百公里二十三度')
    await phone.tap('发布')
    await phone.sees('评论成功,等待审核')
    phone.backend.approve()
    await phone.sees('全部回复')
    await phone.sees('自己来答：百公里二十三度')

    await phone.tap('删除')
    await phone.tap('确定')
    await phone.isAt(detail)
    await phone.lacks(said)
  },
)

journey('a word finds a series, and is in the history on the next visit', async phone => {
  const { seriesName } = phone.backend.rows(series)[0]!
  await phone.tap('.home__search')
  await phone.type('搜索车系/新闻/视频', seriesName)
  await phone.tap('.go')
  await phone.sees('-相关热门车系')
  await phone.tap('车系')
  await phone.tap('[role=tabpanel]:not([inert]) .car-series-item h3')
  await phone.isAt('chooseCar/pages/carDetails/carDetails')
  await phone.back()
  await phone.back()
  await phone.tap('.home__search')
  await phone.tap(seriesName)
  await phone.sees('-相关热门车系')
})

journey("an article's body keeps its pictures and players, and nothing that could harm", async phone => {
  phone.backend.find(articles, 999)!.content =
    `<p>第一段_ueditor_page_break_tag_</p><img src="/uploads/scene/road~1.jpg">` +
    `<img src="/uploads/scene/road~2.jpg" onload="document.title='hacked'"><script>document.title='hacked'</script>` +
    `<iframe\n src="//player.example/txp/player.html"></iframe>` +
    `<iframe srcdoc="<script>parent.document.title='hacked'</script>"></iframe>` +
    `<p><a href="javascript:document.title='hacked'">坏链接</a> <a href="/pages/search/search">好链接</a></p>`
  await phone.page.route('https://player.example/player.html', route =>
    route.fulfill({ contentType: 'text/html; charset=utf-8', body: '正在播放' }),
  )
  phone.expectTrouble(/inline event handler/) // looking at the body is enough for the browser to complain
  await phone.open(`${detail}?id=999`)
  await phone.page.frameLocator('.rich-text iframe').getByText('正在播放').waitFor()
  await phone.tap('坏链接')
  const left = await phone.page.locator('.rich-text').evaluate(body => ({
    text: body.textContent,
    risks: body.querySelectorAll('script, [onload], [srcdoc], [href^="javascript"]').length,
    title: document.title,
  }))
  if (left.risks || left.title === 'hacked' || left.text?.includes('_ueditor')) throw new Error(JSON.stringify(left))
  await phone.tap('好链接')
  await phone.isAt('pages/search/search')
  await phone.back()
  await phone.tap('.rich-text img')
  await phone.sees('1 / 2')
})
