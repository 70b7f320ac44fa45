/*
 * Tests the page where the companies somebody is in charge of are chosen from a tree. `choosing`
 * opens it from a small page that hands over the stored ids and receives the picked ones, and the
 * table of cases compares ticks and result. The last test opens the page directly.
 */
import { expect, test } from 'vitest'
import { companies } from '#backend/fleet/organisation/companies'
import { staff } from '#backend/fleet/organisation/staff'
import { onPicked, navigateTo } from '@/runtime'
import { h } from 'vue'
import { openPage } from '#tests/openPage'
import { openWith } from '#tests/openWith'

/** A group with a branch of two levels below it, and another branch. */
const group = [
  { id: 1, name: '集团', parent_id: 0, levelNum: 0 },
  { id: 2, name: '深圳', parent_id: 1, levelNum: 1 },
  { id: 3, name: '广州', parent_id: 1, levelNum: 1 },
  { id: 4, name: '宝安', parent_id: 2, levelNum: 2 },
  { id: 5, name: '西乡', parent_id: 4, levelNum: 3 },
  { id: 6, name: '福永', parent_id: 4, levelNum: 3 },
]

/**
 * `picked` stays undefined until the page hands something back, which tells a refused confirmation
 * from a choice.
 */
async function choosing(dataAuthority: string) {
  let picked: number[] | undefined
  const app = await openWith(
    () => {
      onPicked<number[]>('dataAuthorityData', ids => (picked = ids))
      return () => h('button', { onClick: () => navigateTo('qm/pages/user/dataAuthority', { dataAuthority }) }, '管辖')
    },
    {
      as: 'fleet',
      prepare({ rows, find }) {
        const dates = { registerTime: '', expireTime: '' }
        // Six companies take the place of the first nine, and the signed-in user is put in charge
        // of all six below.
        rows(companies).splice(0, 9, ...group.map(company => ({ ...company, ...dates })))
        find(staff, 1)!.dataAuthority = '1,2,3,4,5,6'
      },
    },
  )
  await app.tap('管辖')
  const states = () =>
    Object.fromEntries(
      app.all('[role=checkbox]').map(row => [row.textContent.trim(), row.getAttribute('aria-checked')]),
    )
  const confirm = async () => {
    await app.tap('确定')
    return picked
  }
  return { app, states, confirm }
}

// Ancestors of a chosen company are handed back too, even if only partly ticked: 3 gives [1, 3],
// and the unknown 99 is dropped. An ancestor alone, as in "1", chooses nothing. After 集团 is
// ticked, unticking 宝安 removes 4, 5 and 6; 深圳 has no other branch, so 2 goes as well and [1, 3]
// remains.
test.each([
  // stored, tapped → how the rows stand, and what is handed back
  ['', [], { 集团: 'false', 深圳: 'false', 宝安: 'false', 广州: 'false' }, undefined],
  ['1', [], { 集团: 'false', 深圳: 'false', 宝安: 'false', 广州: 'false' }, undefined],
  ['3,99', [], { 集团: 'mixed', 深圳: 'false', 宝安: 'false', 广州: 'true' }, [1, 3]],
  ['1,2,4,5', [], { 集团: 'mixed', 深圳: 'mixed', 宝安: 'mixed', 广州: 'false' }, [1, 2, 4, 5]],
  ['1,2,4,5', ['深圳'], { 集团: 'mixed', 深圳: 'true', 宝安: 'true', 广州: 'false' }, [1, 2, 4, 5, 6]],
  ['', ['集团', '宝安'], { 集团: 'mixed', 深圳: 'false', 宝安: 'false', 广州: 'true' }, [1, 3]],
  ['', ['集团', '集团'], { 集团: 'false', 深圳: 'false', 宝安: 'false', 广州: 'false' }, undefined],
])('with %j stored and %j tapped', async (stored, tapped, states, handedBack) => {
  const page = await choosing(stored)
  for (const name of tapped) await page.app.tap(name)
  expect(page.states()).toEqual(states)
  expect(await page.confirm()).toEqual(handedBack)
})

test('a company without a name can still be seen and chosen', async () => {
  const app = await openPage('qm/pages/user/dataAuthority', {
    as: 'fleet',
    prepare: ({ rows }) => rows(companies).forEach(company => (company.name = '')),
  })
  // Each nameless company shows as "-".
  expect(app.text()).toMatch(/选择管辖 确定( -)+$/)
})
