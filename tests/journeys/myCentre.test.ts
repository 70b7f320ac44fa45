/*
 * Checks what a member's own pages keep and what they give away: a changed profile, a vehicle with
 * its papers, and two people on one phone. signOut() ends on the home page and signIn() goes on
 * from there, so they are called in this order. In the last story some calls are held back until
 * somebody else has signed in, while an observer in the page reports texts that belong to the
 * person before.
 */
import { expect } from 'vitest'
import { demoPassword, users } from '../../backend/catalogue/users.ts'
import { carOwners } from '../../backend/content/my.ts'
import { journey } from '../journey.ts'
import type { Phone } from '../phone.ts'

const CENTRE = 'pages/my/my_center'

/** Picks a photo of one colour, twice as wide as high. */
async function pickPhoto(phone: Phone, button: string) {
  // Drawn in the browser, which has a canvas; it comes back as base64, the part of the data URL
  // behind the comma.
  const photo = await phone.page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 800, height: 400 })
    const pen = canvas.getContext('2d')!
    pen.fillStyle = '#c00'
    pen.fillRect(0, 0, 800, 400)
    return canvas.toDataURL().split(',')[1]!
  })
  await phone.pick(button, { name: 'photo.png', mimeType: 'image/png', buffer: Buffer.from(photo, 'base64') })
}

/** The photo glides into its place; a browser takes no tap right after a fling either. */
const glided = ({ page }: Phone) =>
  page.waitForFunction(() => !document.querySelector('.stage img')?.getAnimations().length)

async function signOut(phone: Phone) {
  await phone.tap('设置')
  await phone.tap('退出登录')
  await phone.tap('确定')
  await phone.isAt('pages/home/home')
  await phone.sees('未登录')
}

async function signIn(phone: Phone, tel: string) {
  await phone.tap('未登录')
  await phone.tap('登录 / 注册')
  await phone.tap('密码登录')
  await phone.type('请输入手机号', tel)
  await phone.type('请输入密码', demoPassword)
  await phone.tap('我已阅读并同意')
  await phone.tap('登录')
  await phone.isAt(CENTRE)
}

journey(
  'a new name and a cut picture show everywhere, and go when the user signs out',
  { user: 1001, at: CENTRE },
  async phone => {
    await phone.tap('设置')
    await phone.tap('我的资料')
    await phone.type('昵称', '老陈换新车')
    await pickPhoto(phone, '头像')
    await phone.sees('确定')
    // Two fingers move from 90 to 30 pixels apart, which would shrink the photo to a third; the
    // corners checked below show that it still fills the cut.
    await phone.swipe([[150, 380], [240, 380]], [[180, 380], [210, 380]]) // prettier-ignore
    await glided(phone)
    await phone.swipe([195, 380], [290, 420])
    await glided(phone)
    await phone.tap('确定')
    await phone.isAt('my/pages/myInfo/myInfo')
    await phone.tap('保存')
    await phone.isAt('my/pages/mySet/mySet')
    await phone.back()
    await phone.sees('老陈换新车')

    const { wxavatarUrl } = phone.backend.find(users, 1001)!
    const colours = await phone.page.evaluate(async address => {
      const picture = await createImageBitmap(await (await fetch(address)).blob())
      const pen = Object.assign(document.createElement('canvas'), { width: 100, height: 100 }).getContext('2d')!
      pen.drawImage(picture, 0, 0)
      // The photo's #c00 has a green of 0, and white would have 255; a limit of 40 leaves room for
      // small shifts from compression.
      const at = (x: number, y: number) => pen.getImageData(x, y, 1, 1).data[1]! < 40
      return [picture.width, picture.height, at(0, 0), at(99, 0), at(0, 99), at(99, 99)]
    }, wxavatarUrl)
    expect(colours).toEqual([100, 100, true, true, true, true])
    await phone.tap('点击查看个人主页')
    await phone.isAt('my/pages/user_data/user_data')
    await phone.sees('老陈换新车')
    await phone.back()

    await signOut(phone)
    const kept = await phone.page.evaluate(() => JSON.stringify(localStorage))
    expect(kept).not.toMatch(/老陈|member\.1001|19900000001/)
  },
)

journey(
  'a verified vehicle takes the place of the way to add one, until it is withdrawn',
  { user: 1007, at: CENTRE },
  async phone => {
    await phone.tap('添加爱车')
    await phone.tap('品牌')
    await phone.tap('凌驮汽车')
    await phone.tap('车系')
    await phone.tap('.price-row')
    await phone.tap('车牌号码')
    // A string is gone through by character, so the plate is tapped key by key, eight in all.
    for (const key of '粤BF67890') await phone.tap(key)
    await phone.tap('完成')
    for (const photo of ['上传驾驶证', '上传行驶证', '含清晰车牌的全车照片']) await pickPhoto(phone, photo)
    await phone.page.locator('.media-field img').nth(2).waitFor()
    await phone.tap('提交审核')
    await phone.isAt(CENTRE)
    await phone.sees('粤BF67890')
    await phone.lacks('添加爱车')
    expect(phone.backend.rows(carOwners).find(car => car.userId === 1007)).toMatchObject({
      brandId: 2,
      cardPath: expect.stringContaining('/uploads/files/'),
    })
    await phone.tap('车辆管理')
    await phone.tap('注销认证')
    await phone.tap('确定')
    await phone.isAt(CENTRE)
    await phone.sees('添加爱车')
  },
)

/** What only their owner may read, on the screen or in the phone's storage. */
const people = [
  { tel: '19900000002', name: '林车管', theirs: '林车管|鹏程绿运|物流调度|AppCargo|member\\.1002' },
  { tel: '19900000001', name: '老陈跑城配', theirs: '老陈|粤BD12345|36\\.5|member\\.1001' },
]
/** Answers that are on their way until somebody else has signed in. */
let late: (() => void)[] = []
/**
 * Read anew for each matching request, so the story can switch between holding back and letting
 * through while it runs.
 */
let slow = true

journey(
  'two people share a phone on a slow network, and neither ever sees the other’s data',
  {
    user: 1002,
    at: CENTRE,
    before: page =>
      page.route(/\/api\/(Circle\/GetUserDrtialInfo|PromoteCenter|AppAuth|AppJobrelation)/, async route => {
        // The request waits until its own resolver in `late` is called; before that it doesn't
        // reach the backend.
        if (slow) await new Promise<void>(arrive => late.push(arrive))
        await route.continue()
      }),
  },
  async phone => {
    const seen: string[] = []
    // The page reports across to the test as soon as its text changes, so something that shows
    // just for a moment is caught, too.
    await phone.page.exposeFunction('tell', (text: string) => seen.push(text))
    await phone.page.evaluate(() => {
      const page = window as unknown as { theirs?: string; tell: (text: string) => void }
      const look = () => {
        const found = page.theirs && new RegExp(page.theirs).exec(document.body.innerText)
        if (found) page.tell(found[0])
      }
      new MutationObserver(look).observe(document.body, { subtree: true, childList: true, characterData: true })
    })

    // Both directions are tried: the second round starts with the person who signed in during the
    // first.
    for (const [before, after] of [people, people.toReversed()] as const) {
      await phone.sees(before!.name)
      await signOut(phone)
      // Set after signing out, since until then these texts are rightly on the screen.
      await phone.page.evaluate(theirs => Object.assign(window, { theirs }), before!.theirs)
      await signIn(phone, after!.tel)
      await phone.sees(after!.name)
      // This comes before the release, or calls that follow the released ones would be held in
      // turn and the network wouldn't come to rest.
      slow = false
      for (const arrive of late.splice(0)) arrive()
      await phone.page.waitForLoadState('networkidle')
      expect(await phone.page.evaluate(() => JSON.stringify(localStorage))).not.toMatch(new RegExp(before!.theirs))
      expect(seen).toEqual([])

      // From here calls are held again, so the two taps below can leave the current person's
      // answers open for the next round.
      slow = true
      await phone.page.evaluate(() => Object.assign(window, { theirs: '' }))
      await phone.tap('首页')
      await phone.tap('我的')
    }
  },
)
