import { expect, test } from 'vitest'
import { closePage } from '#tests/openPage'
import { openWith } from '#tests/openWith'
import { calls, get } from '@/runtime'
import { fleet } from '@/store/backends'

test('a call that the local backend lacks fails the test that made it', async () => {
  const { ask } = calls(fleet, { ask: get('/api/Nowhere/GetList') })
  await openWith(() => {
    void ask().catch(() => {})
    return () => ''
  })
  await expect(closePage()).rejects.toThrow('has no GET /fleet/api/Nowhere/GetList')
})
