import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { openTask } from './tasks'

const open = (taskUrl: string, more = {}) => openTask({ taskId: 20, taskName: '', taskUrl, ...more })

test('tasks lead to their page, or else to my centre; a task without an end always does', async () => {
  const app = await openPage('perplePromotion/pages/taskCenter/taskCenter', { user: 1001 })
  await open('/my/pages/mySet/mySet', { completion: 3, num: 3 })
  expect(app.route()).toBe('perplePromotion/pages/taskCenter/taskCenter')
  await open('/my/pages/mySet/mySet', { completion: 3 })
  expect(app.route()).toBe('my/pages/mySet/mySet')
  await open('javascript:alert(1)')
  expect(app.route()).toBe('pages/my/my_center')
})
