/*
 * Opens the pop-ups and pickers inside a small test app, taps them by their visible texts and
 * checks what comes out: the route, the message to share or the value handed to the page. Pieces
 * with a method for opening go through `opened`; those steered by props are rendered directly with
 * `openWith`.
 */
import { h, onMounted, ref, useTemplateRef, type Component } from 'vue'
import { describe, expect, test, vi } from 'vitest'
import { calls, device, get, type ShareMessage } from '@/runtime'
import { content } from '@/store/backends'
import CityPanel from './CityPanel.vue'
import MorePopup from './MorePopup.vue'
import { openWith } from '#tests/openWith'
import PickrelRegion from './PickrelRegion.vue'
import SharePopup from './SharePopup.vue'
import WPicker from './WPicker.vue'

/** A page with this piece, opened by the method that pages call. */
const opened = (piece: Component, props: object, method: 'open' | 'show' = 'open', options = {}) =>
  openWith(() => {
    const popup = useTemplateRef<Record<string, () => void>>('popup')
    // The template ref is filled only once the piece is mounted, so the method can't be called any
    // earlier.
    onMounted(() => popup.value![method]!())
    return () => h(piece, { ref: 'popup', ...props })
  }, options)

test('reporting asks for a sign-in first and hands the whole title over', async () => {
  // Holds the characters that would cut a query string short or garble it if the title weren't
  // encoded.
  const title = '电量 100% & 续航=320?'
  const visitor = await opened(MorePopup, { type: '1', typeId: 7, title })
  await visitor.tap('举报')
  expect(visitor.route()).toBe('pages/user/login_page')
  const member = await opened(MorePopup, { type: '1', typeId: 7, title }, 'open', { user: 1001 })
  await member.tap('举报')
  expect(member.route()).toBe('pages/report/report')
  // The number 7 comes back as text, as everything in a query does.
  expect(member.query()).toEqual({ title, type: '1', typeId: '7' })
})

describe('sharing', () => {
  // The title is empty on purpose: the first two rows expect "分享" in its place.
  const shareinfo = {
    title: '',
    href: 'https://m.example/7',
    path: 'pages/x?id=7',
    imageUrl: 'https://m.example/7.jpg',
  }
  const { href, path, imageUrl } = shareinfo
  // Each row has the button, the props and the part of the message that matters. With "Applet" a
  // chat gets a card with `path`, while the timeline still gets a link; `shareTimelineImg` sends
  // just the picture.
  test.each<[string, object, Partial<ShareMessage>]>([
    ['微信好友', {}, { kind: 'link', scene: 'session', title: '分享', href, imageUrl }],
    ['微信好友', { platform: 'Applet' }, { kind: 'applet', scene: 'session', title: '分享', path, imageUrl }],
    ['微信朋友圈', { platform: 'Applet', shareList: ['shareTimeline'] }, { kind: 'link', scene: 'timeline', href }],
    ['微信朋友圈', { shareList: ['shareTimelineImg'] }, { kind: 'image', scene: 'timeline', imageUrl }],
  ])('%s with %o', async (name, props, message) => {
    const send = vi.fn(async () => true)
    const app = await opened(SharePopup, { shareinfo, ...props })
    device.wechat = { share: send, openMiniProgram: vi.fn(), signIn: vi.fn(), pay: vi.fn() }
    // The same mock stands behind both ways of sharing, so the count below covers them together.
    device.offer = send
    await app.tap(name)
    // A second tap must not send a second message. If the button is gone by then, the tap itself
    // fails, which is fine here.
    await app.tap(name).catch(() => {}) // the pop-up may have closed
    expect(send).toHaveBeenCalledExactlyOnceWith(expect.objectContaining(message))
  })

  test('says when it failed', async () => {
    const app = await opened(SharePopup, { shareinfo })
    device.wechat = {
      share: () => Promise.reject(new Error()),
      openMiniProgram: vi.fn(),
      signIn: vi.fn(),
      pay: vi.fn(),
    }
    await app.tap('微信好友')
    expect(app.text()).toContain('分享失败')
  })
})

test('the city panel offers a retry, and then the cities by their letters', async () => {
  const { cities } = calls(content, {
    cities: get<void, { data: { cityName: string; cityId: number }[] }>('/api/Index/GetCityByid'),
  })
  const chosen = vi.fn()
  const app = await openWith(() => {
    // The page owns `show` and has to take over the panel's updates, or the panel could not close.
    const show = ref(false)
    return () => [
      h('button', { onClick: () => (show.value = true) }, '选城市'),
      h(CityPanel<{ cityName: string; cityId: number }>, {
        load: () => cities(),
        city: '深圳',
        show: show.value,
        'onUpdate:show': (now: boolean) => (show.value = now),
        onChoose: chosen,
      }),
    ]
  })
  // Set before the panel opens, so that its first load fails and the retry button appears.
  app.fail('GetCityByid')
  await app.tap('选城市')
  await app.tap('重新加载')
  const groups = app.all('.city-panel__group h3').map(heading => heading.textContent)
  // Makes sure there is something to compare; an empty list would count as sorted.
  expect(groups.length).toBeGreaterThan(3)
  // Sorts a copy, because `sort` would change `groups` itself and the comparison would prove
  // nothing.
  expect(groups).toEqual([...groups].sort())
  const city = app.find('.city-panel__group button:not(:disabled)')!.textContent!.trim()
  await app.tap(city)
  await app.tap('选城市')
  await app.tap('全国')
  // "全国", the whole country, is told as an empty name with id 0.
  expect(chosen.mock.calls).toEqual([[{ cityName: city, cityId: expect.any(Number) }], [{ cityName: '', cityId: 0 }]])
  expect(app.find('.city-panel')).toBeNull()
})

// In the first row "位置" is no city: it shows as it is until confirming yields the first city of
// the province. In the second, short names find their full ones. With two levels only the last
// name shows, with three all of them.
test.each([
  [2, ['广东省', '位置'], '位置', ['广东省', '广州市'], '广州市'],
  [3, ['广东', '深圳', '南山'], '广东 深圳 南山', ['广东省', '深圳市', '南山区'], '广东省 深圳市 南山区'],
] as const)('a region of %i levels', async (columns, defaultValue, before, names, after) => {
  const change = vi.fn()
  const app = await openWith(() => () => h(PickrelRegion, { columns, defaultValue, onChange: change }))
  await app.tap(before)
  await app.tap('确认')
  expect(change.mock.calls[0]![0].map((node: { name: string }) => node.name)).toEqual(names)
  expect(app.find('.pickrel-region')!.textContent).toContain(after)
})

// A value outside `min` or `max` is kept, whereas a `start` of 2030-01 is drawn back to the `max`
// of 2024-04. Seconds are dropped. Among the options the number 2 has to match the key "2" and not
// "02".
test.each([
  [{ mode: 'date', value: '1990-05-07T08:00:00' }, '1990-05-07'],
  [{ mode: 'date', value: '1925-03-01', min: '1930-01-01' }, '1925-03-01'],
  [{ mode: 'date', value: '2028-05-06', max: '2026-12-31' }, '2028-05-06'],
  [{ mode: 'month', start: '2030-01', max: '2024-04' }, '2024-04'],
  [{ mode: 'datetime', value: '2024-05-07T08:09:10.123' }, '2024-05-07 08:09'],
  [{ mode: 'time', value: '08:07' }, '08:07'],
  [{ mode: 'options', value: 2, options: { 2: '挂车', 1: '货车', '02': '客车' } }, '挂车'],
  [
    {
      mode: 'options',
      value: 2,
      options: [
        { text: '司机', value: 1 },
        { text: '车队', value: 2 },
      ],
    },
    '车队',
  ],
])('the wheels of %o start where they should', async (props, result) => {
  const confirm = vi.fn()
  const app = await opened(WPicker, { ...props, onConfirm: confirm }, 'show')
  // Confirms without turning a wheel, so the result is where the wheels began.
  await app.tap('确认')
  expect(confirm).toHaveBeenCalledWith(expect.objectContaining({ result }))
})
