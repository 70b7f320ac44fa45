/*
 * Plays whole courses of saving a bill against a small backend kept in this module, and checks
 * that no bill is stored twice, lost, or written over unheard. `fate` decides whether the next
 * save is stored and answered, while `slow`, `lag` and `isListDown` shape what the form can learn
 * afterwards. `open` mounts a record form, a staying form or a form of the test's own on a plain
 * page and adds helpers to save, reopen and go on. The backend is set up anew before each test,
 * and a `fate` serves for one save only.
 */
import { h } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { navigateTo, Refused, TransportError } from '@/runtime'
import { setOnline } from '#tests/openPage'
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
/** what becomes of the next save: `gone`, and the network with it */
let fate: 'answered' | 'unanswered' | 'never came' | 'unanswered, gone' | 'never came, gone'
/**
 * Counts the saves that found a network, also those lost afterwards. An attempt made offline isn't
 * counted, as `through` throws first.
 */
let sent: number

/**
 * `load` hands out copies and `save` keeps one, so a change in a form doesn't show in the stored
 * bill before it is saved.
 */
const copy = <T>(value: T) => JSON.parse(JSON.stringify(value)) as T
/** Nothing gets through without a network. */
function through() {
  if (!navigator.onLine) throw new TransportError('offline')
}
async function save(bill: Bill): Promise<{ data: number }> {
  // The elements are evaluated in order: `now` gets the old fate before it is set back to
  // 'answered'. An attempt made offline uses the fate up too.
  const [now] = [fate, (fate = 'answered')]
  through()
  sent++
  if (now.includes('gone')) setOnline(false)
  // The same error is thrown here, before anything is stored, and for 'unanswered' after it. The
  // form can't tell from the error whether the bill arrived and has to look.
  if (now.startsWith('never came')) throw new TransportError('offline')
  const id = bill.id ?? ++ids
  const lines = bill.lines.map(line => ({ id: line.id ?? ++ids, ...line }))
  const stored = copy({ ...bill, id, lines })
  bills = [...bills.filter(one => one.id !== id), stored]
  if (now.startsWith('unanswered')) throw new TransportError('offline')
  return { data: id }
}
/** until then the next reply is on its way, with the bill as it was when it was asked for */
let slow: Promise<void> | undefined
async function load(id: number): Promise<Bill> {
  through()
  // The bill is copied when it is asked for, so a save made while the reply is held isn't in it.
  // `slow` is cleared at once and holds back this one load only.
  const [bill, until] = [copy(bills.find(one => one.id === id)!), slow]
  slow = undefined
  await until
  return bill
}
const blank = () => ({ customer: '', note: '', lines: [], photos: [], due: 0 })
/** so many ms the list takes once something was sent */
let lag: number
let isListDown: boolean
async function listed() {
  through()
  if (isListDown) throw new TransportError('failed')
  // `lag` doesn't touch a look at the list before the first save, only those after something was
  // sent.
  if (sent) await new Promise(resolve => setTimeout(resolve, lag))
  return { data: bills.map(({ id, customer, note }) => ({ id, customer, note })) }
}

beforeEach(() => {
  bills = [
    { id: 1, customer: '顺达', note: '', lines: [{ id: 2, name: '保养', price: 300 }], photos: ['a.jpg'], due: 0 },
  ]
  // Bills and lines share this counter. It starts above the ids written by hand here (1, 2 and 5),
  // so a new id can't meet one of them.
  ids = 10
  fate = 'answered'
  sent = 0
  slow = undefined
  lag = 0
  isListDown = false
})

/**
 * Both kinds use the same `save`, which tells a new bill from an edited one by its id. The note
 * 已结算 is what closes a bill for the staying form.
 */
const kinds = {
  record: () => useRecordForm<Bill>({ titles: ['新账单', '账单'], blank, load, add: save, edit: save, listed }),
  staying: () =>
    useStayingForm<Bill>({ blank, load, add: save, save, listed, editable: ({ note }) => note !== '已结算' }),
}

/**
 * Mounts the form under test. With an `id` the route is then opened again with that id, and a
 * staying form is switched to editing, so that a test begins on the loaded bill.
 */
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
      // Named after the number of lines there are: on the bill with one line the first new one is
      // 喷漆1, the next 喷漆2.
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
  const button = kind === 'staying' ? '保存' : id ? '修改' : '提交'
  const reopen = async () => {
    await navigateTo(route, id ? { id } : {})
    await app.wait(1)
  }
  /** Goes on editing it, wherever the last save has led. */
  async function goOn() {
    // The network has to be back first, as opening the bill again loads it. The route is opened
    // anew only if the form has gone or shows another id, which the query holds as a text.
    await app.reconnect()
    if (!app.find('.form-page') || app.query().id !== (id && String(id))) await reopen()
    if (kind === 'staying' && app.text().endsWith('修改')) await app.tap('修改')
  }
  if (id) await reopen()
  if (id) await goOn()
  return {
    ...app,
    reopen,
    goOn,
    /** Saves, and what becomes of it. */
    async save(becomes: typeof fate = 'answered') {
      fate = becomes
      await app.tap(button)
      await app.wait(3000)
    },
  }
}
type App = Awaited<ReturnType<typeof open>>

/**
 * Without ids, since those depend on how often something was saved; `toMatchObject` passes over
 * fields that aren't named here.
 */
const [CARE, PAINT] = [
  { name: '保养', price: 300 },
  { name: '喷漆1', price: 1200 },
]
/**
 * Changes the stored bill directly and not through `save`, so `sent` and `fate` stay as they are
 * and an open form doesn't notice until it reads again.
 */
const colleague = (change: (bill: Required<Bill>) => unknown) => change(bills.find(({ id }) => id === 1)!)

/** Two things in a row on a bill that is there: what stands on it in the end, however the first save went. */
const edits: [
  what: string,
  first: (app: App) => Promise<unknown>,
  then: (app: App) => Promise<unknown>,
  becomes: object,
][] = [
  [
    'what is set back is set back',
    app => app.type('客户', '宏达'),
    app => app.type('客户', '顺达'),
    { customer: '顺达', lines: [CARE] },
  ],
  [
    'a line that was sent stands on it once',
    app => app.tap('加项目'),
    app => app.type('备注', '加急'),
    { note: '加急', lines: [CARE, PAINT] },
  ],
  ['a line that is taken out again is gone', app => app.tap('加项目'), app => app.tap('删喷漆1'), { lines: [CARE] }],
  [
    'a new line gets dearer, another follows',
    app => app.tap('加项目'),
    async app => {
      // This line may already be stored by the lost save. It has to get dearer, 1200 + 100 = 1300,
      // without a second 喷漆1 beside it.
      await app.tap('喷漆1加价')
      await app.tap('加项目')
    },
    { lines: [CARE, { name: '喷漆1', price: 1300 }, { name: '喷漆2', price: 1200 }] },
  ],
]
const losses = ['unanswered', 'never came', 'unanswered, gone', 'never came, gone'] as const
/**
 * 4 edits × 2 kinds of form × 4 losses × 2, with the app ended or not, make 64 courses.
 */
const all = edits.flatMap(([what, ...rest]) =>
  (['record', 'staying'] as const).flatMap(kind =>
    losses.flatMap(lost => [false, true].map(hasEnded => ({ what, kind, lost, hasEnded, rest }))),
  ),
)
test.each(all)('an edit ($kind, $lost, app ended: $hasEnded): $what', async ({ kind, lost, hasEnded, rest }) => {
  const [first, then, becomes] = rest
  const app = await open(kind, 1)
  await first(app)
  await app.save(lost)
  if (hasEnded) await app.restart()
  await app.goOn()
  await then(app)
  await app.save()
  // The outcome must be the same whether or not the first save was stored, and the single bill
  // shows that no edit was taken for a new one.
  expect(await load(1)).toMatchObject(becomes)
  expect(bills).toHaveLength(1)
})

test.each(['record', 'staying'] as const)(
  'what a colleague did since stays, and what both have changed is told once and can be theirs (%s)',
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
    await app.restart()
    expect(app.text()).toContain('已被更新：“备注”改为“同事写的”')
    // The colleague's price on the old line, then the user's new line, then the colleague's.
    const lines = [{ ...CARE, price: 350 }, PAINT, { name: '洗车', price: 30 }]
    await app.tap('换成同事的')
    expect(app.text()).toContain('同事写的')
    await app.tap('换回我的')
    await app.save()
    expect(await load(1)).toMatchObject({ customer: '宏达', note: '加急', lines })
  },
)

test('the note names no field that another one could be', async () => {
  const app = await open('record', 1)
  await app.type('客户', '宏达')
  // Customer and note now hold the same text, so a message that named one of them could be taken
  // for the other.
  await app.type('备注', '宏达')
  colleague(bill => (bill.note = '同事写的'))
  await app.save()
  expect(app.text()).toMatch(/已被更新：同事也改了/)
})

test('whoever asks what became of an edit hears that its record is gone', async () => {
  // Gives undefined for a bill that isn't there, where `load` would throw on parsing it. `through`
  // runs first, so that being offline isn't mistaken for a missing record.
  const read = async (id: number) => (through(), bills.find(one => one.id === id))
  const app = await open(
    () => useRecordForm<Bill>({ titles: ['新账单', '账单'], blank, load: read, add: save, edit: save }),
    1,
  )
  await app.type('客户', '宏达')
  await app.save('never came, gone')
  bills = []
  await app.reconnect()
  await app.tap('重新确认')
  expect(app.text()).toContain('这条记录不在了')
})

test('nobody saves over a colleague’s change of the same without having heard of it', async () => {
  const app = await open('record', 1)
  await app.type('客户', '宏达')
  colleague(bill => (bill.customer = '远舵'))
  await app.save()
  expect([app.text(), sent]).toEqual([expect.stringContaining('已被更新'), 0])
  // The first save was stopped before anything went out. Now the user has been told, and saving
  // again means that their text is to stand.
  await app.save()
  expect(await load(1)).toMatchObject({ customer: '宏达' })
})

test('a tap that was meant for the slow network doesn’t overrule a colleague', async () => {
  const app = await open('record', 1)
  await app.type('客户', '宏达')
  colleague(bill => (bill.customer = '远舵'))
  // Two taps without a wait between them: the second can't be an answer to a message that its user
  // had no time to read, so still nothing is sent.
  for (const _ of [1, 2]) await app.tap('.van-button--primary')
  expect([app.text(), sent]).toEqual([expect.stringContaining('已被更新'), 0])

  // whoever steps back at once can send it later all the same
  await app.back()
  await app.wait(3000)
  await app.reopen()
  await app.type('客户', '宏达')
  await app.save()
  expect(await load(1)).toMatchObject({ customer: '宏达' })
})

test.each(losses)('while nobody knows whether it arrived nothing in it changes (%s)', async lost => {
  const app = await open('record')
  await app.type('客户', '宏达')
  fate = lost
  await app.tap('提交')
  // With 'unanswered' the network is there and the list can show the bill at once, so the question
  // may be settled by now. In the other cases the fields stay locked while it is open.
  if (lost !== 'unanswered') expect(app.find('.form-fields--locked')).not.toBeNull()
  await app.reconnect()
  // Where nothing was stored, looking finds nothing, and the user is offered to send again. In the
  // other two cases the bill is found, and a second sending would double it.
  if (lost.startsWith('never came')) {
    await app.wait(9000)
    await app.tap('再次提交')
  }
  expect(bills.slice(1)).toMatchObject([{ customer: '宏达' }])
  expect(app.text()).toContain('提交成功')
})

test('a phone whose clock is set back meanwhile keeps nobody waiting', async () => {
  const app = await open('record')
  await app.type('客户', '宏达')
  await app.save('never came')
  // The clock goes back by an hour. A wait that ended at a fixed clock time would now last that
  // hour longer, yet nine seconds have to do.
  vi.setSystemTime(Date.now() - 3_600_000)
  await app.wait(9000)
  expect(app.text()).toContain('没有查到记录')
})

test('what a page still shows without a network is no sign that it isn’t there', async () => {
  const shown: number[] = []
  // The backend starts with one bill, so more than one means that the save arrived. Offline the
  // old count stays, and the false that comes of it proves nothing.
  const arrived = async () => {
    if (navigator.onLine) shown.splice(0, 1, bills.length)
    return shown[0]! > 1
  }
  const app = await open(() => useForm<Bill, unknown>({ load: blank, send: save, arrived }))
  await app.type('客户', '宏达')
  await app.save('unanswered, gone')
  await app.wait(9000)
  // The lookahead rejects a page on which 再次提交 stands anywhere after the first text; `[^]` matches
  // line breaks too.
  expect(app.text()).toMatch(/联网后自动确认(?![^]*再次提交)/)
  await app.reconnect()
  expect([app.find('.form-page'), bills.length]).toEqual([null, 2])
})

test('whoever rather waits is told, though the network was back while they were still asked', async () => {
  const app = await open('record')
  await app.type('客户', '宏达')
  await app.save('unanswered, gone')
  await app.tap('重新确认')
  expect(app.text()).not.toContain('再次提交') // not without a network
  // The network comes back but the list fails, so the question stays open although the app is
  // online again.
  isListDown = true
  await app.reconnect()
  await app.tap('重新确认')
  setOnline(false)
  await app.wait(1)
  isListDown = false
  await app.reconnect()
  await app.tap('先不提交')
  expect([app.find('.form-page'), sent]).toEqual([null, 1])
})

test('a slow network is given time to tell that it is there', async () => {
  const app = await open('record')
  await app.type('客户', '宏达')
  // Longer than the 3000 ms that `save` waits, so the look is still under way then. The 2500 ms
  // after it make 5500, enough for the list to come.
  lag = 5000
  await app.save('unanswered')
  await app.wait(2500)
  expect([app.find('.form-page'), bills.length]).toEqual([null, 2])
})

test('where each call takes long it is known what stood there before, and found', async () => {
  // The list is read when the 6000 ms are over, not when it is asked for. If the save overtook the
  // first look, the new bill would pass for one that had been there before.
  async function slowly() {
    await new Promise(resolve => setTimeout(resolve, 6000))
    return listed()
  }
  const app = await open(() => useForm<Bill, unknown>({ load: blank, send: save, listed: slowly }))
  await app.type('客户', '宏达')
  fate = 'unanswered'
  await app.tap('提交')
  await app.wait(12_500)
  expect([app.find('.form-page'), bills.length]).toEqual([null, 2])
})

test.each([
  ['while the question stands there', 0, 10_000],
  ['soon after a long wait for the answer', 20_000, 1000],
])('what a slow backend stores %s isn’t sent again', async (_, waits, stores) => {
  const sleep = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))
  const app = await open(() =>
    useForm<Bill, unknown>({
      load: blank,
      // The answer fails after `waits` ms, but the bill is stored `stores` ms later still, as
      // nobody awaits that part. A look right after the failure therefore finds nothing yet.
      async send(bill) {
        await sleep(waits)
        void sleep(stores).then(() => save(bill))
        throw new TransportError('failed')
      },
      listed,
    }),
  )
  await app.type('客户', '宏达')
  await app.tap('提交')
  await app.wait(waits + 11_000)
  // By now the bill is stored in both cases, after 10,000 of 11,000 ms or 21,000 of 31,000 ms.
  // Only the first case still shows the question, and its tap must find the bill and not add
  // another.
  if (!waits) await app.tap('再次提交')
  expect([app.find('.form-page'), bills.length]).toEqual([null, 2])
})

test('whoever looks at a further page while it is found doesn’t come back to a form that could be sent again', async () => {
  const app = await open('record')
  await app.type('客户', '宏达')
  lag = 2000
  fate = 'unanswered'
  await app.tap('提交')
  await navigateTo('pages/report/report')
  await app.wait(3000)
  await app.back()
  await app.wait(3000)
  expect([app.find('.form-page'), bills.length]).toEqual([null, 2])
})

test('an older one that says the same isn’t the new one', async () => {
  const app = await open('record')
  // The same customer and the same empty note as bill 1, which must not be taken for the one just
  // sent.
  await app.type('客户', '顺达')
  await app.save('never came')
  await app.wait(9000)
  expect(app.text()).toContain('没有查到记录')
  await app.tap('继续填写')
  await app.type('备注', '加急')
  await app.save()
  expect(bills.slice(1)).toMatchObject([{ customer: '顺达', note: '加急' }])
})

test('a slow answer that comes after the user has gone on is heard by the page that waits for it', async () => {
  let arrive = () => {}
  const app = await open(() =>
    useForm<Bill, unknown>({
      load: blank,
      async send(bill) {
        // Nothing is stored or counted until `arrive` is called, so leaving the page and coming
        // back happen while the sending is still open.
        await new Promise<void>(resolve => (arrive = resolve))
        return save(bill)
      },
      listed,
    }),
  )
  await app.reopen()
  await app.type('客户', '宏达')
  await app.tap('提交')
  await app.back()
  await app.reopen()
  await app.wait(20_000)
  expect(app.text()).toContain('还在处理')
  expect([app.text(), app.find('.van-button--loading')]).toEqual([
    expect.not.stringContaining('再次提交'),
    expect.anything(),
  ])
  arrive()
  await app.wait(1)
  // The page that is open now hears of the success: it is unlocked and no longer shows what was
  // sent.
  expect([bills.length, app.find('.form-fields--locked')]).toEqual([2, null])
  expect(app.text()).not.toContain('宏达')
})

test('a reply from before it was saved changes nothing', async () => {
  const app = await open('staying', 1)
  await app.tap('加项目')
  let arrive = () => {}
  // The load on return is held with the bill as it was before the save. Its reply comes last and
  // would take 喷漆1 off the page again.
  slow = new Promise(resolve => (arrive = resolve))
  await app.leaveAndReturn()
  await app.save()
  arrive()
  await app.wait(1)
  expect(app.text()).toContain('喷漆1')
  expect(await load(1)).toMatchObject({ lines: [CARE, PAINT] })
})

test('a reply that a newer one has overtaken is no measure of what was typed', async () => {
  let form!: ReturnType<typeof useForm<Bill, unknown>>
  const app = await open(() => (form = useForm<Bill, unknown>({ load: () => load(1), send: save })))
  let arrive = () => {}
  // The first reload is held with 顺达 while the second brings 远舵. If the older reply became the
  // measure on arriving, an untouched form would count as changed.
  slow = new Promise(resolve => (arrive = resolve))
  void form.reload()
  colleague(bill => (bill.customer = '远舵'))
  await form.reload()
  arrive()
  await app.wait(1)
  expect(form.isChanged()).toBe(false)
})

test('what is typed after the same form above was given up stays', async () => {
  const app = await open('staying', 1)
  await app.type('客户', '宏达')
  await app.reopen()
  await app.back()
  await app.tap('返回')
  // Giving up the page above has dropped 宏达 here too, so the customer saved is 顺达. The price is
  // changed after that and counts: 300 + 100 = 400.
  await app.tap('保养加价')
  await app.save()
  expect(bills).toMatchObject([{ customer: '顺达', lines: [{ price: 400 }] }])
})

test('what was refused is no lost answer, though the record was loaded anew meanwhile', async () => {
  let form!: ReturnType<typeof useForm<Bill, unknown>>
  async function send() {
    await new Promise(resolve => setTimeout(resolve, 2000))
    throw new Refused({}, '余额不足')
  }
  const app = await open(() => (form = useForm<Bill, unknown>({ load: async () => blank(), send, listed })))
  await app.type('客户', '宏达')
  await app.tap('提交')
  // This load ends while the refusal is still on its way. The refusal must be told as one all the
  // same, and not lock the fields as an unknown outcome would.
  await form.reload()
  await app.wait(2000)
  expect([app.text(), app.find('.form-fields--locked')]).toEqual([expect.stringContaining('余额不足'), null])
})

test('a network that is gone for a moment while the app looks keeps it from nothing', async () => {
  // Fails a second after the next `offline` event, like a request whose connection broke. With a
  // list that takes 2000 ms the race is lost even though the network is back by then, so the form
  // has to look once more.
  const breaks = () =>
    new Promise<never>((_, fail) =>
      window.addEventListener('offline', () => setTimeout(fail, 1000, new TransportError('failed')), { once: true }),
    )
  const app = await open(() =>
    useForm<Bill, unknown>({ load: blank, send: save, listed: () => Promise.race([listed(), breaks()]) }),
  )
  await app.type('客户', '宏达')
  lag = 2000
  fate = 'unanswered'
  await app.tap('提交')
  setOnline(false)
  await app.wait(1)
  setOnline(true)
  await app.wait(4000)
  expect([app.find('.form-page'), bills.length]).toEqual([null, 2])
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
  if (hasEnded) await app.restart()
  // The customer was typed and sent, so 宏达 stays; the note was left empty and takes 默认.
  fill()
  await app.save()
  await app.tap('再次提交')
  expect(bills[1]).toMatchObject({ customer: '宏达', note: '默认' })
})

test('photos that two have added are all there', async () => {
  const app = await open('record', 1)
  await app.tap('加图片')
  colleague(({ photos }) => photos.push('b.jpg'))
  await app.save()
  expect(await load(1)).toMatchObject({ photos: ['a.jpg', 'c.jpg', 'b.jpg'] })
})

test('an amount that came as a text stays what it is', async () => {
  // `Object.assign` gets a text past the number type. An amount that nobody touched has to go back
  // as the very same text, comma included.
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

test.each(losses)('an edit that closes its record was saved, or hears that it wasn’t (%s)', async lost => {
  const app = await open('staying', 1)
  // Here the user's own edit closes the bill: once it is stored, `editable` is false and the
  // footer with its button is gone.
  await app.type('备注', '已结算')
  fate = lost
  await app.tap('保存')
  await app.reconnect()
  // Only where nothing was stored is a second save needed. Otherwise the stored bill itself shows
  // that the edit went through.
  if (lost.startsWith('never came')) await app.tap('保存')
  expect(app.text()).toMatch(/提交成功[^]*已结算/)
  expect([app.find('footer'), bills]).toEqual([null, [expect.objectContaining({ note: '已结算' })]])
})

test('one that was closed meanwhile is shown as it is, locked, and nothing is sent', async () => {
  const app = await open('staying', 1)
  await app.type('客户', '宏达')
  colleague(bill => (bill.note = '已结算'))
  await app.save()
  // The colleague's closing is noticed before anything goes out, so what was typed neither reaches
  // the bill nor comes back when it is opened again.
  expect(sent).toBe(0)
  expect(app.text()).toMatch(/顺达 备注 已结算/)
  expect(app.find('footer')).toBeNull()
  await app.reopen()
  expect(app.text()).not.toContain('宏达')
})

test('a payment is booked once, though the amount due is another one when the app opens again', async () => {
  let due = 3550
  const app = await open(
    () =>
      useForm<Bill & { due: number }, unknown>({
        load: async () => ({ ...blank(), due }),
        subject: 7,
        shared: true,
        async send(bill) {
          // Booked before `save` throws, so the amount falls although the answer is lost: 3550 -
          // 500 = 3050.
          due -= 500
          return save(bill)
        },
        // The amount as it stood before the payment comes back to `arrived` as `before`. After the
        // restart 3550 - 500 equals the 3050 now due, which shows that the payment was booked. A
        // comparison with the newly loaded amount would miss it.
        standing: async () => due,
        async arrived(_, before: number) {
          through()
          return before - 500 === due
        },
      }) as unknown as ReturnType<typeof useForm<Bill, unknown>>,
  )
  await app.type('备注', '500')
  await app.save('unanswered, gone')
  await app.restart()
  expect(app.text()).toContain('上次提交已经成功')
  expect([due, sent]).toEqual([3050, 1])
})

test('what colleagues did while the network was away is there once it is back', async () => {
  const app = await open('staying', 1)
  setOnline(false)
  await app.wait(1)
  colleague(bill => (bill.note = '同事写的'))
  await app.reconnect()
  expect(app.text()).toContain('同事写的')
})

test('the same form below hears of a payment that went out from the one above, though it could read nothing then', async () => {
  let isDown = false
  const read = async <T>(value: T) => {
    if (isDown) throw new TransportError('failed')
    return value
  }
  const app = await open(() =>
    useForm<Bill, unknown>({
      load: () => read(blank()),
      subject: 7,
      shared: true,
      async send(bill) {
        await save(bill)
        // From here on the form's reads fail, so the upper page can't find out that its payment
        // arrived.
        isDown = true
        throw new TransportError('failed')
      },
      listed: () => read({ data: bills.map(({ id, note }) => ({ id, note })) }),
    }),
  )
  await app.type('备注', '500')
  await app.reopen()
  await app.save()
  await app.back()
  isDown = false
  // The page below sent nothing itself, but has the same `subject`. Its tap has to find the
  // payment first, so `sent` stays at 1.
  await app.tap('提交')
  expect([app.text(), sent]).toEqual([expect.stringContaining('提交成功'), 1])
})
