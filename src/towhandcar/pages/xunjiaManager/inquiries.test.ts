/*
 * Follows one price question through the list of the seller who received it and the list of the
 * buyer who sent it. Each test first reduces the backend to the questions it needs, then taps
 * through the page and looks at both the screen and the stored row. What matters is who opens a
 * question: the seller's opening marks it as read, the buyer's doesn't.
 */
import { expect, test } from 'vitest'
import { inquiries, type Inquiry } from '#backend/content/dealer'
import { trucks } from '#backend/content/trucks/trucks'
import { openPage } from '#tests/openPage'

const RECEIVED = 'towhandcar/pages/xunjiaManager/xunjiaManager'
const SENT = 'towhandcar/pages/userXunjiaManager/userXunjiaManager'
/** One question of member 1001 to the first seller, and no other. */
const open = (page: string, { user, ...changes }: Partial<Inquiry> & { user: number }) =>
  openPage(page, {
    user,
    prepare({ rows, remove }) {
      // Number() lets the comparison hold whether TypeID is stored as a number or as text.
      const [asked] = rows(inquiries).filter(({ TypeID, userId }) => Number(TypeID) === 5 && userId === 1001)
      remove(inquiries, each => each !== asked)
      // The changes come last, so a test can override the defaults, such as the empty reply.
      Object.assign(asked!, { DealerId: 1, isRead: false, reply: '', FullName: '老陈' }, changes)
    },
  })

test('what the seller opens is read; their buyer sees that, and the answer later', async () => {
  const app = await open(RECEIVED, { user: 1033 })
  // The same row object is looked at again after the tap, which is how the change of isRead
  // becomes visible.
  const [asked] = app.backend.rows(inquiries)
  await app.tap(app.backend.find(trucks, asked!.CarId)!.carName)
  expect(app.query()).toEqual({ id: String(asked!.inquiryId), typeID: '5', consultType: '1' })
  // The question is still pending here although opening it has set isRead: that status waits for a
  // reply, not for a reading.
  expect(app.text()).toMatch(/老陈.*处理状态： ?待处理/)
  expect(asked!.isRead).toBe(true)
  await app.back()
  expect(app.text()).toContain('已查看')
})

test('a buyer reads the answer, which is no reading by the seller', async () => {
  const app = await open(SENT, { user: 1001, reply: '价格还能谈' })
  const [asked] = app.backend.rows(inquiries)
  await app.tap('待处理')
  expect(app.text()).toMatch(/已回复.*价格还能谈/)
  expect(asked!.isRead).toBe(false)
  await app.back()
  // In the buyer's list the status opens the question, while the truck's name leads to the truck.
  await app.tap(app.backend.find(trucks, asked!.CarId)!.carName)
  expect([app.route(), app.query()]).toEqual(['towhandcar/pages/carDetails/carDetails', { id: String(asked!.CarId) }])
})

test('whoever has asked for the price of one truck twice finds both questions', async () => {
  const app = await openPage(SENT, {
    user: 1001,
    prepare({ rows, remove }) {
      const own = rows(inquiries).filter(({ TypeID, userId }) => Number(TypeID) === 5 && userId === 1001)
      remove(inquiries, each => !own.slice(0, 2).includes(each))
      // Both questions now name the same truck, so a list that merged its rows by CarId would show
      // one item instead of two.
      own[1]!.CarId = own[0]!.CarId
    },
  })
  expect(app.all('.inquiry-item')).toHaveLength(2)
})

test('who gives neither name nor area asks all the same', async () => {
  const app = await open(RECEIVED, { user: 1033, FullName: '', AreaName: '' })
  expect(app.text()).not.toMatch(/\d{4}-\d\d-\d\d/)
  await app.tap('待处理')
  // An empty name is replaced by a word for anonymous, whereas an empty area drops its whole line.
  expect(app.text()).toContain('匿名')
  expect(app.text()).not.toContain('询价区域')
})
