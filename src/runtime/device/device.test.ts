/*
 * Runs the phone helpers behind the device index against a `device` whose methods the tests
 * replace, so a test decides what the phone answers. Each test opens a page first, since notes,
 * toasts and cards are drawn over it and read back through `app.text()`. The waits step past the
 * helpers' own timers, so their lengths belong to the delays in the code under test.
 */
import { describe, expect, it, vi } from 'vitest'
import { openPage } from '#tests/openPage'
import {
  chooseImage,
  chooseVideo,
  device,
  makePhoneCall,
  openFile,
  openMap,
  previewImage,
  requestPermissions,
  scanCode,
  share,
  type PermissionKind,
} from '..'

const open = () => openPage('pages/user/login_page')
const photo = (name: string) => new File(['…'], name, { type: 'image/jpeg' })

describe('requestPermissions', () => {
  const refused = '需要手动开启权限'

  it.each<[PermissionKind, string]>([
    ['location', '位置权限说明'],
    ['camera', '相机和照片权限说明'],
    ['call', '电话权限'],
  ])('says what %s is for while the system asks', async (kind, title) => {
    const app = await open()
    // Holds the promise's `resolve` once the right is asked for, so the test chooses when the
    // system answers.
    let answer = (_granted: boolean) => {}
    device.permission = () => new Promise(resolve => (answer = resolve))
    const request = requestPermissions(kind, '为您推荐附近的门店')
    await app.wait(100)
    // The note waits 150 ms, so that a quick answer shows none: at 100 ms it is missing, at 200 ms
    // it stands.
    expect(app.text()).not.toContain(title)
    await app.wait(100)
    expect(app.text()).toContain(`${title} 为您推荐附近的门店`)
    answer(true)
    expect(await request).toBe(true)
    await app.wait(0)
    expect(app.text()).not.toContain(title)
  })

  it('ends the action of a user who refuses, and says how to change it', async () => {
    const app = await open()
    // This answer comes before the note's 150 ms are over. Only then does the refusal text appear;
    // a user who has seen the note gets no second one.
    device.permission = async () => false
    device.open = vi.fn()
    // The rejection comes from `requestPermissions` and stops `makePhoneCall` before it reaches
    // `device.open`.
    await expect(makePhoneCall('400-123-4567')).rejects.toThrow()
    await app.wait(0)
    expect(app.text()).toContain(refused)
    expect(device.open).not.toHaveBeenCalled()
    await app.wait(2000)
    expect(app.text()).not.toContain(refused)
  })

  it('leaves it to the page to go on without a position', async () => {
    const app = await open()
    device.permission = async () => false
    expect(await requestPermissions('location')).toBe(false)
    await app.wait(0)
    expect(app.text()).not.toContain(refused)
  })
})

describe('choosing files', () => {
  it('leaves the album to a user who has refused the camera', async () => {
    await open()
    // On an iPhone a refusal comes back as false instead of an error, so `chooseImage` and
    // `scanCode` can go on and decide for themselves.
    vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('iPhone')
    device.permission = async () => false
    device.scan = vi.fn()
    device.pickFiles = vi.fn(async () => [])
    await chooseImage({ source: 'camera' })
    await scanCode()
    expect([device.scan, device.pickFiles].map(fn => vi.mocked(fn).mock.calls.length)).toEqual([0, 0])
    // No source was named, so the refused camera narrows the wish to the album instead of ending
    // it.
    await chooseVideo()
    expect(device.pickFiles).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ source: 'album' }))
    vi.restoreAllMocks()
  })

  it('gives no more pictures than were asked for', async () => {
    const app = await open()
    device.pickFiles = async () => [photo('1.jpg'), photo('2.jpg'), photo('3.jpg')]
    const picked = await chooseImage({ count: 2 })
    expect(picked.map(one => one.file.name)).toEqual(['1.jpg', '2.jpg'])
    await app.wait(0)
    expect(app.text()).toContain('最多选择2张图片')
  })

  it.each(['cancel', 'pointerdown'])('gives nothing to a user who turns back (%s)', async event => {
    await open()
    // Stands in for the system's picker: the input hears `cancel` itself, while `pointerdown` goes
    // to the window, where the picker listens for the next touch.
    const opened = vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
      setTimeout(() => (event === 'cancel' ? this : window).dispatchEvent(new Event(event)), 50)
    })
    const answers = Promise.all([chooseImage({ count: 9 }), chooseVideo()])
    await vi.advanceTimersByTimeAsync(100)
    expect(await answers).toEqual([[], undefined])
    opened.mockRestore()
  })
})

// The number is the first run of digits, blanks, brackets and hyphens, stripped to its digits. A
// slash or 转 ends the run, so "400-123-4567 转 8" gives 4001234567 without the extension.
it.each([
  ['0731-8888 6666', 'tel:073188886666'],
  ['(0731) 88886666', 'tel:073188886666'],
  ['13800000001/13800000002', 'tel:13800000001'],
  ['400-123-4567 转 8', 'tel:4001234567'],
])('dials %s', async (text, address) => {
  await open()
  device.open = vi.fn()
  await makePhoneCall(text)
  expect(device.open).toHaveBeenCalledWith(address)
})

it('shows a place by its position, and one without a position by its address', async () => {
  await open()
  const opened: URL[] = []
  device.open = address => opened.push(new URL(address))
  openMap({ latitude: '28.2', longitude: 112.9, name: '星沙店', address: '长沙市开元路1号' })
  // A latitude of 0 counts as no position, so the map searches, and by the address before the
  // name.
  openMap({ latitude: 0, longitude: 112.9, name: '星沙店', address: '长沙市开元路1号' })
  expect(opened[0]!.searchParams.get('position')).toBe('112.9,28.2')
  expect(opened[1]!.searchParams.get('keyword')).toBe('长沙市开元路1号')
})

it('opens no document that is a script', async () => {
  const app = await open()
  device.open = vi.fn()
  // An address with a scheme keeps it when resolved against the page, so this one fails the http
  // check; the relative path below takes the page's origin.
  openFile('javascript:alert(1)')
  openFile('/uploads/contract.pdf')
  expect(device.open).toHaveBeenCalledExactlyOnceWith(`${location.origin}/uploads/contract.pdf`)
  await app.wait(0)
  expect(app.text()).toContain('文件地址不正确')
})

describe('what lies over a page', () => {
  it('closes the picture viewer by a step back and leaves the page', async () => {
    const app = await openPage('pages/user/login_page')
    await previewImage(['/1.jpg', '/2.jpg'], '/2.jpg')
    await app.wait(400)
    expect(app.text()).toContain('2 / 2')
    await app.back()
    await app.wait(400)
    expect(app.find('.van-image-preview')).toBeNull()
    expect(app.route()).toBe('pages/user/login_page')
  })

  it('shows what would be shared, and copies the link', async () => {
    const app = await open()
    device.copy = vi.fn()
    // Not awaited here, because the promise settles only once the card is answered.
    const shared = share({ kind: 'link', scene: 'timeline', title: '微面销量', href: 'https://m.example/7' })
    await app.wait(400)
    expect(app.text()).toContain('微面销量 https://m.example/7')
    await app.tap('复制链接')
    await app.wait(400)
    expect(device.copy).toHaveBeenCalledWith('https://m.example/7')
    expect(await shared).toBe(true)
  })
})
