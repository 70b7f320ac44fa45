import { expect, test } from 'vitest'
import { createBackend } from '../../index.ts'

test('the workbench counts the customers that their lists show', async () => {
  const backend = createBackend({ print: () => {} })
  const headers = { Authorization: `Bearer ${backend.signIn(1002).access_token}` }
  const ask = async (path: string) => {
    const body = JSON.stringify({ pageIndex: 1, pageSize: 1000 })
    const request = new Request(`http://localhost/fleet/api/${path}`, { method: 'POST', headers, body })
    return (await (await backend.fetch(request)).json()).data
  }
  const { allsjCount, yzsjCount, yqsjCount } = await ask('AppReportCarprofit/GetAPPReportManage')
  const lists = ['AppSjDriver/GetSjDriverList', 'AppSjDriver/GetDriverleaseList', 'AppRepaymentYs/GetExpectContract']
  const shown = await Promise.all(lists.map(async path => (await ask(path)).data.length))
  expect([allsjCount, yzsjCount, yqsjCount]).toEqual(shown)
  expect(Math.min(...shown)).toBeGreaterThan(0)
})
