import { h } from 'vue'
import { beforeEach, expect, test } from 'vitest'
import { navigateTo, TransportError } from '@/runtime'
import { openWith } from '#tests/openWith'
import FormPage from './FormPage.vue'
import { useForm } from './useForm'
import { useRecordForm } from './useRecordForm'
import { useStayingForm } from './useStayingForm'

interface Line {
  id?: number
  name: string
  price: number
}
interface Bill {
  id?: number
  customer: string
  note: string
  lines: Line[]
  photos: string[]
  due: number
}

/** the backend: bills, of which each save gives new lines an id */
let bills: Required<Bill>[]
let ids: number
/** what becomes of the next save */
let fate: 'answered' | 'unanswered' | 'never came'
let sent: number

const copy = <T>(value: T) => JSON.parse(JSON.stringify(value)) as T
async function save(bill: Bill): Promise<{ data: number }> {
  const [now] = [fate, (fate = 'answered')]
  sent++
  if (now === 'never came') throw new TransportError('offline')
  const id = bill.id ?? ++ids
  const lines = bill.lines.map(line => ({ ...line, id: line.id ?? ++ids }))
  const stored = copy({ ...bill, id, lines })
  bills = [...bills.filter(one => one.id !== id), stored]
  if (now === 'unanswered') throw new TransportError('offline')
  return { data: id }
}
/** until then the next reply is on its way, with the bill as it was when it was asked for */
let slow: Promise<void> | undefined
async function load(id: number): Promise<Bill> {
  const [bill, until] = [copy(bills.find(one => one.id === id)!), slow]
  slow = undefined
  await until
  return bill
}
const blank = () => ({ customer: '', note: '', lines: [], photos: [], due: 0 })
const listed = async () => ({ data: bills.map(({ id, customer, note }) => ({ id, customer, note })) })

beforeEach(() => {
  bills = [
    { id: 1, customer: '顺达', note: '', lines: [{ id: 2, name: '保养', price: 300 }], photos: ['a.jpg'], due: 0 },
  ]
  ids = 10
  fate = 'answered'
  sent = 0
  slow = undefined
})

const kinds = {
  record: () => useRecordForm<Bill>({ titles: ['新账单', '账单'], blank, load, add: save, edit: save, listed }),
  staying: () =>
    useStayingForm<Bill>({ blank, load, add: save, save, listed, editable: ({ note }) => note !== '已结算' }),
}

async function open(kind: keyof typeof kinds | (() => ReturnType<typeof useForm<Bill, unknown>>), id?: number) {
  const app = await openWith(
    () => {
      const bill = typeof kind === 'function' ? kind() : kinds[kind]()
      const field = (form: Bill, name: 'customer' | 'note') =>
        h('div', { class: 'van-field' }, [
          h('span', { class: 'van-field__label' }, { customer: '客户', note: '备注' }[name]),
          h('input', {
            value: form[name],
            onInput: (event: Event) => (form[name] = (event.target as HTMLInputElement).value),
          }),
        ])
      const lineOf = (form: Bill, line: Line, at: number) =>
        h('p', [
          `${line.name} ${line.price}`,
          h('button', { onClick: () => (line.price += 100) }, `${line.name}加价`),
          h('button', { onClick: () => form.lines.splice(at, 1) }, `删${line.name}`),
        ])
      const add = (form: Bill) => () => void form.lines.push({ name: `喷漆${form.lines.length}`, price: 1200 })
      const fields = ({ form }: { form: Bill }) => [
        field(form, 'customer'),
        field(form, 'note'),
        ...form.lines.map((line, at) => lineOf(form, line, at)),
        h('button', { onClick: add(form) }, '加项目'),
        h('button', { onClick: () => form.photos.push('c.jpg') }, '加图片'),
      ]
      return () => h(FormPage<Bill>, { of: bill }, { default: fields })
    },
    { user: 1001 },
  )
  const route = app.route()
  const reopen = async () => {
    await navigateTo(route, id ? { id } : {})
    await app.wait(1)
  }
  if (id) await reopen()
  if (id && kind === 'staying') await app.tap('修改')
  const button = kind === 'staying' ? '保存' : id ? '修改' : '提交'
  return {
    ...app,
    /** The phone has ended the app, and the user comes back. */
    reopen,
    /** Saves, and what becomes of it. */
    async save(becomes: typeof fate = 'answered') {
      fate = becomes
      await app.tap(button)
      await app.wait(3000)
    },
  }
}
type App = Awaited<ReturnType<typeof open>>

const [CARE, PAINT] = [
  { name: '保养', price: 300 },
  { name: '喷漆1', price: 1200 },
]
const colleague = (change: (bill: Required<Bill>) => unknown) => change(bills.find(({ id }) => id === 1)!)

/** Two things in a row on a bill that is there: what stands on it in the end, however the first save went. */
const edits: [what: string, course: (app: App, lost: typeof fate) => Promise<unknown>, becomes: object][] = [
  [
    'what is set back is set back',
    async (app, lost) => {
      await app.type('客户', '宏达')
      await app.save(lost)
      await app.type('客户', '顺达')
    },
    { customer: '顺达', lines: [CARE] },
  ],
  [
    'a line that was sent stands on it once',
    async (app, lost) => {
      await app.tap('加项目')
      await app.save(lost)
      await app.type('备注', '加急')
    },
    { note: '加急', lines: [CARE, PAINT] },
  ],
  [
    'a line that is taken out again is gone',
    async (app, lost) => {
      await app.tap('加项目')
      await app.save(lost)
      await app.tap('删喷漆1')
    },
    { lines: [CARE] },
  ],
  [
    'a new line gets dearer, another follows',
    async (app, lost) => {
      await app.tap('加项目')
      await app.save(lost)
      await app.tap('喷漆1加价')
      await app.tap('加项目')
    },
    { lines: [CARE, { name: '喷漆1', price: 1300 }, { name: '喷漆2', price: 1200 }] },
  ],
  [
    'a colleague’s line stays, also when the phone ended the app',
    async (app, lost) => {
      await app.tap('加项目')
      await app.save(lost)
      colleague(({ lines }) => lines.push({ id: 5, name: '洗车', price: 30 }))
      await app.reopen()
      await app.type('备注', '加急')
    },
    { note: '加急', lines: [CARE, PAINT, { name: '洗车', price: 30 }] },
  ],
  [
    'a colleague’s note stays, and the line that they took out is gone',
    async (app, lost) => {
      await app.type('客户', '宏达')
      await app.save(lost)
      colleague(bill => Object.assign(bill, { note: '同事写的', lines: [] }))
    },
    { customer: '宏达', note: '同事写的', lines: [] },
  ],
]

const all = edits.flatMap(([what, ...rest]) =>
  (['record', 'staying'] as const).flatMap(kind =>
    (['unanswered', 'never came'] as const).map(lost => ({ what, kind, lost, rest })),
  ),
)
test.each(all)('an edit ($kind, $lost): $what', async ({ kind, lost, rest: [course, becomes] }) => {
  const app = await open(kind, 1)
  await course(app, lost)
  await app.save()
  expect(await load(1)).toMatchObject(becomes)
  expect(bills).toHaveLength(1)
})

test.each(['record', 'staying'] as const)(
  'what was typed before the phone ended the app is saved over nothing that a colleague did since (%s)',
  async kind => {
    const app = await open(kind, 1)
    await app.type('客户', '宏达')
    await app.type('备注', '加急')
    await app.tap('加项目')
    colleague(bill => {
      bill.note = '同事写的'
      bill.lines[0]!.price = 350
      bill.lines.push({ id: 5, name: '洗车', price: 30 })
    })
    await app.reopen()
    expect(app.text()).toContain('这条记录已被更新')
    await app.save()
    const lines = [{ ...CARE, price: 350 }, PAINT, { name: '洗车', price: 30 }]
    expect(await load(1)).toMatchObject({ customer: '宏达', note: '同事写的', lines })
  },
)

test('nobody hears that a figure was saved while a colleague’s stands there', async () => {
  const app = await open('record', 1)
  await app.type('客户', '宏达')
  await app.save('never came')
  colleague(bill => (bill.customer = '远舵'))
  await app.save()
  expect(app.text()).toMatch(/没有填入.*远舵/)
  await app.tap('填入')
  await app.save()
  expect(await load(1)).toMatchObject({ customer: '宏达' })
})

test.each(['unanswered', 'answered'] as const)('a reply from before it was saved (%s) changes nothing', async lost => {
  const app = await open('staying', 1)
  await app.tap('加项目')
  let arrive = () => {}
  slow = new Promise(resolve => (arrive = resolve))
  await app.leaveAndReturn()
  await app.save(lost)
  arrive()
  await app.wait(1)
  expect(app.text()).toContain('喷漆1')
  if (lost === 'unanswered') await app.save()
  expect(await load(1)).toMatchObject({ lines: [CARE, PAINT] })
})

test('a line’s price that gave way to a colleague’s isn’t reported as saved', async () => {
  const app = await open('record', 1)
  await app.tap('保养加价')
  await app.save('never came')
  colleague(({ lines }) => (lines[0]!.price = 350))
  await app.tap('修改')
  expect(app.text()).toMatch(/已被更新[^]*保养 350/)
  expect(app.find('.form-page')).not.toBeNull()
})

test.each([false, true])('what is filled in takes no place of what was sent (the app ended: %s)', async hasEnded => {
  let fill = () => {}
  const app = await open(() => {
    const form = useForm<Bill, unknown>({ load: blank, send: save })
    fill = () => form.prefill({ customer: '本人', note: '默认' })
    return form
  })
  await app.type('客户', '宏达')
  await app.save('never came')
  if (hasEnded) await app.reopen()
  fill()
  await app.save()
  await app.tap('再次提交')
  expect(bills[1]).toMatchObject({ customer: '宏达', note: '默认' })
})

test('photos are one value: a colleague’s aren’t replaced unasked', async () => {
  const app = await open('record', 1)
  await app.tap('加图片')
  colleague(({ photos }) => photos.push('b.jpg'))
  await app.reopen()
  await app.type('备注', '加急')
  await app.save()
  expect(await load(1)).toMatchObject({ note: '加急', photos: ['a.jpg', 'b.jpg'] })
})

test('an amount that came as a text stays what it is', async () => {
  colleague(bill => Object.assign(bill, { due: '1,234.50' }))
  const app = await open('record', 1)
  await app.type('备注', '加急')
  await app.save()
  expect(await load(1)).toMatchObject({ note: '加急', due: '1,234.50' })
})

test('whoever comes back to one that was closed meanwhile hears why nothing of theirs is left', async () => {
  const app = await open('staying', 1)
  await app.tap('加项目')
  colleague(bill => (bill.note = '已结算'))
  await app.leaveAndReturn()
  expect(app.text()).toMatch(/已不能修改[^]*已结算/)
  expect(app.text()).not.toContain('喷漆1')
})

test('one that was closed meanwhile is shown as it is, locked, and nothing is sent', async () => {
  const app = await open('staying', 1)
  await app.type('客户', '宏达')
  colleague(bill => (bill.note = '已结算'))
  await app.save()
  expect(sent).toBe(0)
  expect(app.text()).toMatch(/顺达 备注 已结算/)
  expect(app.find('footer')).toBeNull()
  await app.reopen()
  expect(app.text()).not.toContain('宏达')
})

test.each(['record', 'staying'] as const)('a new one (%s) is stored once, with what was typed since', async kind => {
  const app = await open(kind)
  await app.type('客户', '宏达')
  await app.tap('加项目')
  await app.save('unanswered')
  await app.type('备注', '加急')
  await app.tap('加项目')
  await app.save()
  expect(bills.slice(1)).toMatchObject([{ customer: '宏达', note: '加急', lines: [{ price: 1200 }, { price: 1200 }] }])
})

test('one that can’t be edited says what isn’t in it', async () => {
  const arrived = async ({ customer }: Bill) => bills.find(bill => bill.customer === customer)
  const app = await open(() => useForm<Bill, unknown>({ load: blank, send: save, arrived }))
  await app.type('客户', '宏达')
  await app.save('unanswered')
  await app.type('备注', '加急')
  await app.save()
  expect(app.text()).toContain('之后修改的“备注”没有包含在内')
  await app.tap('知道了')
  expect(sent).toBe(1)
  expect(app.find('.form-page')).toBeNull()
})

test('a payment is booked once, though the amount due is another one when the page opens again', async () => {
  let due = 3550
  const asked = () =>
    useForm<Bill & { due: number }, unknown>({
      load: () => ({ ...blank(), due }),
      subject: 7,
      shared: true,
      send: async bill => {
        due -= 500
        return save(bill)
      },
      arrived: async before => before.due - 500 === due,
    }) as unknown as ReturnType<typeof useForm<Bill, unknown>>
  const app = await open(asked)
  await app.type('备注', '500')
  await app.save('unanswered')
  await navigateTo(app.route(), { due })
  await app.wait(1)
  await app.save()
  expect([due, sent]).toEqual([3050, 1])
})
