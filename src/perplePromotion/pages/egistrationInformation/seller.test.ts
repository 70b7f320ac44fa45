import { expect, test } from 'vitest'
import { users } from '#backend/catalogue/users'
import { salesPeople } from '#backend/content/my'
import { openPage } from '#tests/openPage'
import { navigateTo } from '@/runtime'

test('who acts for a dealer keeps a name and a picture of their own', async () => {
  const app = await openPage('pages/my/my_center', {
    user: 1002,
    prepare: ({ rows }) =>
      void rows(salesPeople).push({
        userId: 1002,
        salseName: '鹏程销售小林',
        salsepath: '/dealer.png',
        salseTel: '075512345678',
      }),
  })
  const { wxnickName, wxavatarUrl } = { ...app.backend.find(users, 1002)! }
  await navigateTo('perplePromotion/pages/egistrationInformation/userInfo', { TaskId: 11 })
  await app.wait(1)
  await app.type('姓名', '林晓峰')
  await app.choose('所在城市')
  await app.type('地址', '科技园1号')
  await app.type('月收入', '8000')
  await app.tap('货运平台')
  for (const text of ['快狗', '确定', '提交']) await app.tap(text)
  expect(app.text()).toContain('恭喜您获得')
  expect(app.backend.find(users, 1002)).toMatchObject({ wxnickName, wxavatarUrl })
})
