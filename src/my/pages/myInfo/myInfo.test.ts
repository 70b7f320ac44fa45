/*
 * Edits a member's profile and checks that saving changes what was edited and nothing else. Most
 * tests write in the form, tap 保存 and then look at the request, at the backend's row or at the
 * store. Others cover the ways in which a profile could get lost or be saved wrongly: a load that
 * failed, a step back, a second tap, a missing answer, and a picture that didn't go up.
 */
import { expect, test } from 'vitest'
import { users } from '#backend/catalogue/users'
import { salesPeople } from '#backend/content/my'
import { openPage } from '#tests/openPage'
import { navigateTo, setPrePage } from '@/runtime'
import { useStore } from '@/store'

const PAGE = 'my/pages/myInfo/myInfo'

test('a profile that didn’t load can’t be saved over the stored one', async () => {
  const app = await openPage('pages/home/home', { user: 1001 })
  // The failure has to be in place before the page asks for the profile, hence the start from the
  // home page.
  app.fail('GetUserDrtialInfo')
  await navigateTo(PAGE)
  await app.wait(1)
  expect(app.text()).toContain('重新加载')
  expect(app.text()).not.toContain('保存')
  await app.tap('重新加载')
  expect(app.text()).toContain('老陈跑城配')
})

test('what is being written survives a look at another app, and is saved with all else as it was', async () => {
  const app = await openPage(PAGE, { user: 1001 })
  // A copy, as the row itself may be changed by the save that it is compared with.
  const before = { ...app.backend.find(users, 1001)! }
  await app.type('昵称', ' 老陈 跑冷链 ')
  await app.leaveAndReturn()
  await Promise.all([app.tap('保存'), app.tap('保存')])
  expect(app.sent('editUserInfo')).toHaveLength(1)
  // The blanks at both ends are cut and the one inside stays. Comparing the whole row shows that
  // no other field was emptied or altered on the way.
  expect(app.backend.find(users, 1001)).toEqual({ ...before, wxnickName: '老陈 跑冷链' })
  // The fetched profile is merged into what the store holds; losing the token there would sign the
  // member out.
  expect(useStore().user_info).toMatchObject({ wxnickName: '老陈 跑冷链', access_token: expect.any(String) })
})

test('a step back asks before it drops what was written, and only then', async () => {
  const app = await openPage('my/pages/mySet/mySet', { user: 1001 })
  await app.tap('我的资料')
  // Nothing has been written yet, so the form still equals the record that was loaded and the step
  // back isn't held up.
  await app.back()
  expect(app.route()).toBe('my/pages/mySet/mySet')
  await app.tap('我的资料')
  await app.type('昵称', '老陈换新车')
  await app.back()
  await app.tap('继续编辑')
  expect(app.text()).toContain('老陈换新车')
  await app.tap('保存')
  // The name differs from the one loaded, yet leaving after the save must not ask again.
  expect(app.route()).toBe('my/pages/mySet/mySet')
})

test('a city and a gender are kept as the profile knows them', async () => {
  const app = await openPage(PAGE, { user: 1001 })
  await app.tap('性别')
  await app.tap('女')
  await app.tap('所在城市')
  await app.tap('天津省')
  await app.tap('确认')
  await app.tap('保存')
  expect(app.sent('editUserInfo')[0]!.body).toMatchObject({ provinceID: '天津省', cityID: '天津市', wxGender: 2 })
})

test('wheels begin at what is chosen, so that closing them changes nothing', async () => {
  const app = await openPage(PAGE, { user: 1003 })
  const { cityId, jobId } = app.backend.find(users, 1003)!
  await app.tap('所在城市')
  await app.tap('确认')
  await app.tap('职业')
  await app.tap('确认')
  await app.tap('保存')
  // Both wheels were confirmed untouched; had they opened at their first entry, the stored city
  // and job would have been overwritten.
  expect(app.sent('editUserInfo')[0]!.body).toMatchObject({ cityID: cityId, jobId })
})

test('a new member needs a nickname; what was never told is sent as such', async () => {
  const app = await openPage(PAGE, { user: 1005 })
  await app.type('昵称', '  ')
  await app.tap('保存')
  expect(app.text()).toContain('请输入昵称')
  expect(app.sent('editUserInfo')).toEqual([])
  await app.type('昵称', '小新')
  await app.tap('保存')
  // A gender that was never chosen goes out as the text '1', while a chosen one is a number, such
  // as the 2 above.
  expect(app.sent('editUserInfo')[0]!.body).toMatchObject({ wxGender: '1', cityID: '', birthday: '', isSalse: 0 })
})

test('who acts for a dealer edits the dealer’s name, and keeps their own', async () => {
  const seller = { userId: 1001, salseName: '绿动小陈', salsepath: '/static/noHeadImg.png', salseTel: '13800000000' }
  // With this row the profile shows the dealer's name in place of the member's own, so the save
  // has to go to the row that the name came from.
  const app = await openPage(PAGE, { user: 1001, prepare: ({ rows }) => void rows(salesPeople).push(seller) })
  await app.type('昵称', '绿动老陈')
  await app.tap('保存')
  expect(app.backend.rows(salesPeople)).toEqual([{ ...seller, salseName: '绿动老陈' }])
  expect(app.backend.find(users, 1001)).toMatchObject({ wxnickName: '老陈跑城配', tel: '19900000001' })
})

test('a profile that was saved without an answer is found saved, and sent once', async () => {
  const app = await openPage('my/pages/myInfo/myInfo', { user: 1001 })
  await app.type('昵称', '老陈')
  app.fail('editUserInfo', 'unanswered')
  await app.tap('保存')
  // The page finds the new name already stored and reports success without a second request.
  expect([app.text().includes('保存成功'), app.sent('editUserInfo').length]).toEqual([true, 1])
})

test('a picture whose upload fails isn’t told as saved, and goes up with the next tap', async () => {
  const app = await openPage(PAGE, { user: 1001 })
  const picture = () => app.backend.find(users, 1001)!.wxavatarUrl
  const old = picture()
  await navigateTo('my/pages/user_data/user_data', { id: 1001 }) // in place of the page that cuts it
  // Hands the picture to the page beneath, which listens under the same key, just as the cutting
  // page would.
  await setPrePage(new File(['x'], 'me.png', { type: 'image/png' }), 'imageClipUrl')
  await app.wait(1)
  app.fail('UploadFile')
  await app.tap('保存')
  expect([app.text(), picture()]).toEqual([expect.not.stringContaining('成功'), old])
  // The upload's address is kept only once it has succeeded, so this tap uploads the same picture
  // again without its being chosen anew.
  await app.tap('保存')
  expect(picture()).not.toBe(old)
})
