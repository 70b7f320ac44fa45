import { expect } from 'vitest'
import { journey } from '../journey.ts'

const post = { user: 1001, at: 'circle/pages/dyna_detail/dyna_detail?id=300' }

journey('on a page opened by a link, the phone’s back closes the picture first', post, async phone => {
  const viewer = phone.page.locator('.van-image-preview')
  await phone.tap('.page__scroll img', 1)
  await viewer.waitFor()
  await phone.back()
  await viewer.waitFor({ state: 'hidden' })
  await phone.isAt('circle/pages/dyna_detail/dyna_detail')
  await phone.back()
  await phone.page.waitForURL('about:blank')
})

// Icons that the picture can't carry are troubles here: their font is missing, or the content policy forbids it.
journey('a card for a chat carries a picture of the page, icons included', post, async phone => {
  await phone.tap('分享')
  await phone.tap('微信好友')
  await phone.sees('复制链接')
  expect(await phone.page.locator('.share-card img').getAttribute('src')).toMatch(/^data:image\/jpeg/)
})
