/*
 * Opens pages for a user with a staff and a driver session, and checks that the store's user type
 * follows the page in front: 1 in the hall, 2 on staff pages.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { navigateBack, navigateTo } from '@/runtime'
import { useStore } from '@/store'

test('staff who drive, too, act as what the page in front is for', async () => {
  const app = await openPage('freight/pages/my/my', {
    as: 'freight',
    storage: { qm_sj_user_info: { id: 1, driverId: 1 } },
  })
  const acts = () => useStore().hy_user_info.type
  await navigateTo('freight/pages/index/index')
  await app.wait(0)
  expect(acts()).toBe(1)
  await navigateBack()
  await app.wait(0)
  expect(acts()).toBe(2)
  await navigateTo('freight/pages/index/index')
  await navigateTo('freight/pages/issue-order/issue-order')
  await app.wait(0)
  expect(acts()).toBe(2)
  // The hall was opened before and has to set its type again.
  await navigateBack()
  await app.wait(0)
  expect(acts()).toBe(1)
})
