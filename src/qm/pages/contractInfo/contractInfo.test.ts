/*
 * Checks how contracts are listed, searched and passed on. The tests open the list by car, by
 * signature state or from a customer's page, then compare the filter that was sent with the cards
 * that came back. Others follow a tap: into the form, to a refusal, to the phone, or back to the
 * page that asked for a contract.
 */
import { expect, test } from 'vitest'
import { contracts } from '#backend/fleet/contracts/contracts'
import { customers } from '#backend/fleet/contracts/customers'
import { cars } from '#backend/fleet/vehicles/cars'
import { createBackend, type Backend } from '#backend/index'
import { jobs } from '#backend/fleet/organisation/jobs'
import { openPage } from '#tests/openPage'
import { device, onPicked } from '@/runtime'
import { pageMap } from '@/runtime/pageMap'

const LIST = 'qm/pages/contractInfo/contractInfo'

test('one car’s contracts are searched by customer, and stay this car’s', async () => {
  // The plate is part of the address and so is needed before the app exists. It comes from a
  // backend of its own, which works as long as a fresh backend gives car 1 the same plate.
  const plate = createBackend().find(cars, 1)!.carNumber
  const app = await openPage(`${LIST}?carNumber=${encodeURIComponent(plate)}`, { as: 'fleet' })
  expect(app.all('.record-card')).toHaveLength(2)
  await app.type('请输入司机或公司名称', '黄建军')
  await app.wait(600)
  // The typed name must be added to the plate, not replace it. The last request is the one
  // compared, since opening the page has already sent another.
  const asked = { type: 1, carNumber: plate, fullName: '黄建军', signStatus: null, pageIndex: 1 }
  expect(app.sent('QueryList').at(-1)!.body).toMatchObject(asked)
  expect(app.all('.record-card')).toHaveLength(1)
})

test('the contracts that wait for their signature open in the form, for those who may sign', async () => {
  const app = await openPage(`${LIST}?signStatus=0`, { as: 'fleet' })
  // The address holds the text "0" but the request must carry the number 0, which a check for
  // truthiness would have dropped.
  expect(app.sent('QueryList')[0]!.body).toMatchObject({ type: 2, signStatus: 0 })
  expect(app.all('.record-card')).toHaveLength(3)
  await app.tap('.record-card')
  expect([app.route(), app.query()]).toEqual(['qm/pages/contractInfo/add', { id: '37' }])

  const finance = await openPage(`${LIST}?signStatus=0`, {
    as: '财务',
    prepare: ({ rows }) => {
      // Taking the Add right from all jobs leaves the list readable, so the refusal comes from the
      // tap on the card and the route stays where it was.
      for (const job of rows(jobs)) job.rights = job.rights.filter(({ actionName }) => actionName !== 'Add')
    },
  })
  await finance.tap('.record-card')
  expect([finance.route(), finance.text()]).toEqual([LIST, expect.stringContaining('无权限访问')])
})

test('a call is no look at the contract', async () => {
  const opened: string[] = []
  const app = await openPage(LIST, { as: 'fleet' })
  // Addresses are collected here instead of being opened. The unchanged route shows that the tap
  // on the button did not also count as a tap on its card.
  device.open = address => void opened.push(address)
  await app.tap('打电话')
  expect([app.route(), opened]).toEqual([LIST, [expect.stringMatching(/^tel:1\d{10}$/)]])
})

test('a contract is found by a part of its number and handed back whole', async () => {
  const picked: unknown[] = []
  // A bare page that listens for the picked contract. The comma expression registers the listener
  // during setup and then returns a render function that yields empty text.
  pageMap.set('qm/pages/opener', async () => ({
    default: { setup: () => (onPicked('contractInfoSearchData', one => void picked.push(one)), () => '') },
  }))
  const app = await openPage('qm/pages/opener', { as: 'fleet' })
  const { navigateTo } = await import('@/runtime')
  await navigateTo('qm/pages/contractInfo/search', { type: 3, signStatus: 1 })
  await app.wait(0)
  const { id, contractNo } = app.backend.find(contracts, 1)!
  // Without its first two characters the number can be found only by a search that matches parts.
  await app.type('请输入车牌号/合同号', contractNo.slice(2))
  await app.wait(600)
  await app.tap(contractNo)
  expect([app.route(), picked]).toEqual(['qm/pages/opener', [expect.objectContaining({ id, fullName: '黄建军' })]])
})

test.each([true, false])(
  'a customer’s contracts are theirs alone, not those of others whose names hold theirs (told by id: %s)',
  async hasId => {
    const namesake = (world: Backend) => {
      const { find, rows, fetch } = world
      // In the second run the key leaseDriverId is renamed in all replies, so the list can't tell
      // customers apart by id.
      world.fetch = async request => {
        const text = await (await fetch(request)).text()
        return new Response(hasId ? text : text.replaceAll('"leaseDriverId"', '"_"'))
      }
      // A search for 陈国栋 now finds customer 11 too, whose twelve added contracts come first in the
      // list.
      find(customers, 11)!.fullName = '陈国栋（个体）'
      const own = rows(contracts).find(({ customerId }) => customerId === 11)!
      // so many that a page of the list holds no other
      rows(contracts).unshift(...Array.from({ length: 12 }, (_, at) => ({ ...own, id: 800 + at, createTime: '2027' })))
    }
    const app = await openPage('qm/pages/sjDriver/detail?id=4', { as: 'fleet', prepare: namesake })
    await app.tap('签约记录')
    // The expected number is counted by customer id in the backend, so both a missing contract and
    // a namesake's would show.
    const own = app.backend.rows(contracts).filter(({ customerId }) => customerId === 4)
    expect(app.all('.record-card')).toHaveLength(own.length)
    expect(app.text()).not.toContain('个体')
  },
)
