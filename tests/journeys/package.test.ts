/*
 * Runs the app as a package and checks both what the screen shows and what lies beneath it.
 * `phone.below` gives access to key store, disk and plugins: a journey reads from them, sends an
 * event through them, or replaces a plugin's method before the tap that leads to it. Uploads are
 * compared with the backend's rows.
 */
import { readFileSync } from 'node:fs'
import { expect } from 'vitest'
import { demoAccounts } from '../../backend/index.ts'
import { files } from '../../backend/files.ts'
import { journey } from '../journey.ts'

const { tel, pwd } = demoAccounts[0]!

journey(
  'the session of a package lies in the phone’s key store, and ends there',
  { packed: true, at: 'pages/user/go_login_page' },
  async phone => {
    const { keyStore } = phone.below!
    await phone.tap('登录 / 注册')
    await phone.tap('密码登录')
    await phone.type('请输入手机号', tel)
    await phone.type('请输入密码', pwd)
    await phone.tap('我已阅读并同意')
    await phone.tap('登录')
    await phone.isAt('pages/my/my_center')
    // The reload drops what the page held in memory, so being signed in afterwards means that the
    // session was kept outside it.
    await phone.reload()
    await phone.sees('我的零用钱')
    expect(await phone.page.evaluate(() => JSON.stringify(localStorage))).not.toContain('access_token')
    expect([...keyStore.values()].join()).toContain('access_token')

    await phone.tap('设置')
    await phone.tap('退出登录')
    await phone.tap('确定')
    await phone.sees('未登录')
    expect(keyStore.size).toBe(0)
  },
)

journey(
  'a package opens links that other apps hold, and sends files of any size and name unspoilt',
  { packed: true, user: 1001 },
  async phone => {
    await phone.below!.tell('App', 'appUrlOpen', { url: 'zorvane://chooseCar/pages/wom_detail/wom_add?id=2' })
    await phone.isAt('chooseCar/pages/wom_detail/wom_add')
    const clip = readFileSync('backend/pictures/road.mp4')
    const long = Buffer.concat([clip, Buffer.alloc(3_000_000, 7)]) // players don't mind
    await phone.pick('添加图片', '左前门.jpg')
    await phone.tap('删除')
    await phone.pick('添加视频', { name: '满载爬坡.mp4', mimeType: 'video/mp4', buffer: long })
    await phone.page.locator('.media-field__item').waitFor()
    // Waits until no text ends in a percent sign, so that the upload is over before its rows are
    // read.
    await phone.lacks(/%$/)
    // The first file was deleted from the form, yet its row is still expected here, ahead of the
    // video's.
    const [photo, video] = phone.backend.rows(files)
    expect(photo).toMatchObject({ name: '左前门.jpg', type: 'image/jpeg' })
    // Byte for byte, with the 3,000,000 appended sevens: an upload cut short or encoded anew would
    // differ.
    expect(Buffer.from(video!.bytes).equals(long)).toBe(true)
  },
)

journey(
  'a package that the phone has ended behind its camera goes on where it was',
  { packed: true, user: 1001, at: 'chooseCar/pages/wom_detail/wom_add?id=2' },
  async phone => {
    await phone.type('购买价格', '38.5')
    // Listening starts before the tap, since a chooser that opens at once would otherwise be
    // missed. No file is chosen: the journey leaves while the chooser is open.
    const camera = phone.page.waitForEvent('filechooser')
    await phone.tap('添加图片')
    await camera
    await phone.open('/')
    await phone.isAt('chooseCar/pages/wom_detail/wom_add')
    // The page can be there before its saved form is, hence the poll.
    await expect.poll(() => phone.page.getByLabel('购买价格').inputValue()).toBe('38.5')
    await phone.back()
    await phone.isAt('pages/home/home')
  },
)

journey(
  'a package shares by WeChat, with a picture small enough; who comes back without an answer can go on',
  { packed: true, user: 1001, at: 'perplePromotion/pages/invite/invite' },
  async phone => {
    const shared: { thumbUrl: string }[] = []
    // This promise never settles, so code that only waits for `share` would hang. The two
    // visibilitychange events below must be enough to free the page.
    phone.below!.plugins.CapacitorWechat!.share = message => {
      shared.push(message)
      return new Promise(() => {})
    }
    await phone.tap('立即邀请')
    await expect.poll(() => shared.length).toBe(1)
    // Base64 carries 3 bytes in 4 characters, so the limit of 80,000 characters means 60,000 bytes
    // of JPEG. The lower limit rules out an empty picture.
    expect(shared[0]!.thumbUrl).toMatch(/^data:image\/jpeg;base64,.{1000,80000}$/)
    for (let turn = 0; turn < 2; turn++) {
      await phone.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
    }
    await phone.tap('我的邀请')
  },
)

journey(
  'a package offers pictures to all apps, and pays out 30 yuan though nobody gets this one',
  { packed: true, user: 1001, at: 'perplePromotion/pages/moneyWithdrawal/moneyWithdrawal' },
  async phone => {
    const { disk, plugins } = phone.below!
    let file: Buffer | undefined
    // Takes the bytes from the disk at the moment of the call, then fails as a cancelled share
    // does. The withdrawal has to go through all the same.
    plugins.Share!.share = ({ files }) => {
      file = disk.get(files[0])
      throw new Error('Share canceled')
    }
    await phone.tap('提现')
    await phone.tap('极速到账')
    await phone.isAt('perplePromotion/pages/withdrawalsSuccessful/withdrawalsSuccessful')
    expect(file!.subarray(0, 3)).toEqual(Buffer.from([0xff, 0xd8, 0xff])) // a JPEG
  },
)
