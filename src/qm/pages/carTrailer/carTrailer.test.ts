/*
 * Opens recovery 1 by its id and edits it while a hundred other rows stand beside it.
 */
import { expect, test } from 'vitest'
import { recoveries } from '#backend/fleet/vehicles/records'
import { openPage } from '#tests/openPage'

test('a recovery can still be changed when a hundred others have followed', async () => {
  const app = await openPage('qm/pages/carTrailer/add?id=1', {
    as: 'fleet',
    // The copies differ from recovery 1 only in id and time, so a mix-up would hit a near twin.
    prepare({ add, find }) {
      for (let more = 0; more < 100; more++)
        add(recoveries, id => ({ ...find(recoveries, 1)!, id, trailerTims: '2026-12-24 08:00:00' }))
    },
  })
  await app.type('收车人', '欧阳锦程')
  await app.tap('修改')
  expect(app.backend.find(recoveries, 1)).toMatchObject({ people: '欧阳锦程' })
})
