/*
 * Covers signing out and clearing the cache from the settings page. Signing out must empty the
 * phone's storage and the store of everything about the user and end the session in the backend,
 * even where storage is blocked or the network is away. Clearing the cache must touch neither.
 * Globals such as localStorage and caches are replaced in some tests and restored after each.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { endedSessions } from '#backend/sessions'
import { openPage } from '#tests/openPage'
import { getStorage } from '@/runtime'
import { useStore } from '@/store'
import { sizeText } from './cache'

const PAGE = 'my/pages/mySet/mySet'
afterEach(() => vi.unstubAllGlobals())

test('signing out leaves nothing of the user on the phone, and what is the phone’s own', async () => {
  // One entry for each key that may hold something of the user, sessions of other parts of the app
  // included; a new key of that kind belongs here too.
  const theirs = {
    user_comment: [{ addType: 3, bbsId: 1, userId: 1002 }],
    qm_user_info: { id: 1 },
    qm_auth_button: [{ controllerName: 'AppCargo', actionName: 'Del' }],
    qm_sj_user_info: { id: 1 },
    wx_user_info: { id: 1, token: 'workshop' },
    zl_user_info: { id: 1, access_token: 'lease' },
    hy_user_info: { id: 1, type: 1 },
    duibiData: [{ carID: 7 }],
    'chooseCarSearch-historyList': ['冷藏车'],
    dyna_create_draft_1002: { content: '没发出去的话' },
    form_drafts_1002: [['qm/pages/customer/add', { changes: { name: '黄建军' } }]],
  }
  // The drafts of 1003 are another user's, so signing 1002 out must spare them.
  const stays = { pushStatus: true, form_drafts_1003: [['x', { changes: {} }]] }
  const app = await openPage(PAGE, { user: 1002, storage: { ...theirs, ...stays } })
  // Has to be read before signing out, which empties the store.
  const { access_token } = useStore().user_info
  await app.tap('退出登录')
  await app.tap('确定')
  expect(app.route()).toBe('pages/home/home')
  expect(app.text()).toContain('未登录')
  // Comparing all keys finds leftovers as well as too much having been deleted.
  expect(Object.keys(localStorage).sort()).toEqual(Object.keys(stays).sort())
  expect(JSON.stringify(useStore().$state)).not.toMatch(/林车管|AppCargo|workshop|lease/)
  const ask = new Request('http://localhost/api/PromoteCenter/GetUserWalletInfo', {
    headers: { Authorization: `Bearer ${access_token}` },
  })
  // Forgetting the token on the phone isn't enough: the backend must refuse it from now on.
  expect(await (await app.backend.fetch(ask)).json()).toMatchObject({ statuscode: 401 })
})

test('signing out works where the browser blocks the storage', async () => {
  const app = await openPage(PAGE, { user: 1002 })
  const blocked = () => {
    throw new DOMException('blocked', 'SecurityError')
  }
  // Put in place after the page has opened, so that only signing out meets the blocked storage.
  vi.stubGlobal('localStorage', { getItem: blocked, setItem: blocked, removeItem: blocked, clear: () => {} })
  await app.tap('退出登录')
  await app.tap('确定')
  expect([app.route(), useStore().signedIn]).toEqual(['pages/home/home', false])
})

test('without a network the phone forgets its user all the same, and the backend hears of it later', async () => {
  const app = await openPage(PAGE, { user: 1001 })
  const { access_token } = useStore().user_info
  app.fail('ExitLgoin')
  await app.tap('退出登录')
  await app.tap('确定')
  expect(useStore().signedIn).toBe(false)
  expect(JSON.stringify({ ...localStorage })).not.toContain(access_token)
  // The first request failed, and the token is no longer in localStorage; the second request, sent
  // when the network returns, must still name it to end the right session.
  window.dispatchEvent(new Event('online'))
  await app.wait(0)
  expect(app.sent('ExitLgoin')).toHaveLength(2)
  expect(app.backend.rows(endedSessions)).toEqual([{ token: access_token }])
})

// The sizes lie around the borders between units. 1048575 bytes are 1023.999 KB, which rounding
// would turn into 1024KB; cutting gives 1023.99KB.
test.each([
  [1023, '1023B'],
  [1536, '1.5KB'],
  [1_048_575, '1023.99KB'],
  [1_049_000, '1M'],
  [2_097_152, '2M'],
])('%i bytes read %s', (bytes, text) => expect(sizeText(bytes)).toBe(text))

test('the cache is cleared on request, and nobody is signed out by it', async () => {
  const kept = new Map([['pictures', new Response(new Uint8Array(1536))]])
  vi.stubGlobal('caches', {
    keys: async () => [...kept.keys()],
    // A response's body can be read only once, so each reading gets a clone.
    open: async (name: string) => ({ matchAll: async () => [kept.get(name)!.clone()] }),
    delete: async (name: string) => kept.delete(name),
  })
  const app = await openPage(PAGE, { user: 1001 })
  await app.tap('1.5KB')
  await app.tap('确定')
  expect(app.text()).toContain('0B')
  expect(getStorage('user_info')).toBeTruthy()
  // With nothing to clear the tap doesn't even ask.
  await app.tap('0B')
  expect(app.text()).not.toContain('确定清除缓存吗')
})
