/*
 * Sends a letter between two members and reads it on the same phone, which handTo() passes from
 * one to the other, and then checks where a long talk opens and how far back it goes. The unread
 * badge is followed from its 1 until it leaves the page.
 */
import { expect } from 'vitest'
import { letters } from '../../backend/content/letters.ts'
import { journey } from '../journey.ts'
import type { Phone } from '../phone.ts'

/** Somebody else takes the phone. */
async function handTo(phone: Phone, userId: number, address: string) {
  // The signed-in user lies in localStorage under user_info, so it has to be replaced before the
  // next address is opened.
  const user = JSON.stringify(phone.backend.signIn(userId))
  await phone.page.evaluate(text => localStorage.setItem('user_info', text), user)
  await phone.open(address)
}

journey(
  'a letter arrives as one unread, is answered, and the badge is gone',
  { user: 1008, at: 'my/pages/user_data/user_data?id=1012' },
  async phone => {
    await phone.tap('私信')
    await phone.type('说点什么~', '明早六点的冷链，缺一台车，来吗？')
    await phone.tap('发送')
    await phone.sees('发送成功')

    await handTo(phone, 1012, 'pages/my/my_center')
    await phone.sees(/^1$/)
    await phone.tap('消息提醒')
    await phone.tap('1条未读')
    await phone.isAt('my/pages/directMessages/directMessagesDetails')
    await phone.sees('明早六点的冷链，缺一台车，来吗？')
    await phone.type('发私信', '来，发个定位')
    await phone.tap('发送')
    await phone.sees('来，发个定位')
    await phone.back()
    await phone.sees('来，发个定位')
    await phone.lacks(/^1$/)
    await phone.back()
    await phone.isAt('pages/my/my_center')
    await phone.page.locator('.unread').waitFor({ state: 'detached' })

    await handTo(phone, 1008, 'my/pages/directMessages/directMessagesList')
    await phone.tap('来，发个定位')
    await phone.sees('明早六点的冷链，缺一台车，来吗？')
  },
)

journey(
  'a long talk opens at its end, also with the keyboard up, and goes back to its beginning',
  { user: 1001, at: 'my/pages/directMessages/directMessagesDetails?id=1007' },
  async phone => {
    const { page } = phone
    const newest = page.locator('article').last()
    // The letter's lower edge needs 50 pixels of room: in a window 480 high it has to end above
    // 430.
    const isSeen = () => newest.evaluate(letter => letter.getBoundingClientRect().bottom < innerHeight - 50)
    await newest.waitFor()
    await page.setViewportSize({ width: 390, height: 480 })
    await page.getByPlaceholder('发私信').tap()
    if (!(await isSeen())) throw new Error('the newest letter is hidden')
    await page.setViewportSize({ width: 390, height: 844 })

    // Rows stand newest first, so the last match is the oldest letter with this member.
    const { details } = phone.backend.rows(letters).findLast(each => [each.userId, each.toUserId].includes(1007))!
    const area = page.locator('.letters')
    await expect
      .poll(async () => {
        // Scrolling counts backwards from the end: 0 is at the newest letter, and negative values
        // lie further up. Each poll scrolls again, as older letters may have made the list longer.
        await area.evaluate(element => element.scrollTo(0, -element.scrollHeight))
        return page.locator('article').first().innerText()
      })
      .toBe(details)
  },
)
