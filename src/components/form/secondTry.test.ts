import { h } from 'vue'
import { beforeEach, expect, test } from 'vitest'
import { Refused, TransportError } from '@/runtime'
import { setOnline, type TestApp } from '#tests/openPage'
import { openWith } from '#tests/openWith'
import FormPage from './FormPage.vue'
import { lookFirst } from './lostReply'
import TextField from './TextField.vue'
import { useForm, type SendOptions } from './useForm'
import { useAction, useOnce, useSubmit } from './useSubmit'

interface Payment {
  amount: string
}
/** the backend: it takes the same payment any number of times */
let payments: (Payment & { id: number })[]
/** what the next payments fail with, whether they are stored all the same, and what else happens then */
let fates: [error: Error, isStored?: boolean, then?: () => unknown][]
/** so many ms its list takes; without any it fails */
let lag: number | undefined
beforeEach(() => {
  ;[payments, fates, lag] = [[], [], 0]
})

const sleep = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))
const lost = () => new TransportError('failed')
const store = (amount: string) => payments.push({ id: payments.length + 1, amount })
async function send({ amount }: Payment = { amount: '500' }) {
  if (!navigator.onLine) throw new TransportError('offline')
  const [error, isStored, then] = fates.shift() ?? [undefined, true]
  if (isStored) store(amount)
  then?.()
  if (error) throw error
}
async function listed() {
  if (lag === undefined || !navigator.onLine) throw lost()
  await sleep(lag)
  return [...payments]
}
const count = async () => (await listed()).length

function form(look: SendOptions<Payment, unknown> = { listed }) {
  const payment = useForm<Payment, unknown>({ load: () => ({ amount: '500' }), send, ...look })
  const field = ({ form }: { form: Payment }) =>
    h(TextField, { label: '金额', modelValue: form.amount, 'onUpdate:modelValue': text => (form.amount = text ?? '') })
  return () => h(FormPage<Payment>, { of: payment }, { default: field })
}
const button = (tap: () => unknown) => () => h('button', { class: 'van-button--primary', onClick: () => tap() }, '付款')
const ways = {
  form: () => form(),
  'form that can’t look': () => form({}),
  useOnce: () =>
    button(useOnce(() => send(), { of: () => 'rent', before: count, arrived: async had => (await count()) > had })),
  useSubmit: () => button(useSubmit(() => send())),
  lookFirst: () => button(useAction(lookFirst(send, async () => (await count()) > 0))),
}
const open = (way: keyof typeof ways) => openWith(ways[way], { user: 1001 })
const tap = (app: TestApp) => app.tap('.van-button--primary')

/** It arrives, its answer doesn't, and from then on the list takes so long. */
async function loseAnswer(app: TestApp, then: typeof lag) {
  fates.push([lost(), true, () => (lag = then)])
  await tap(app)
}

const secondTries: Record<string, (app: TestApp) => Promise<void>> = {
  async 'has no network'(app) {
    setOnline(false)
    await tap(app)
    expect(app.text()).toMatch(/^网络中断，可能已经成功(?![^]*再次提交)/)
  },
  async 'loses it while the question stands there'(app) {
    await tap(app)
    setOnline(false)
    await app.tap('再次提交')
  },
  async 'is lost on its way there'(app) {
    fates.push([lost()])
    await tap(app)
    await app.tap('再次提交')
  },
  async 'meets a busy backend'(app) {
    fates.push([new Refused({}, '系统繁忙')])
    await tap(app)
    await app.tap('再次提交')
  },
}
const twice = (['form', 'form that can’t look', 'useOnce', 'useSubmit'] as const)
  .flatMap(way => Object.keys(secondTries).map(second => [way, second] as const))
  .filter(([way, second]) => way !== 'useSubmit' || second !== 'meets a busy backend')
test.each(twice)('%s: a second try that %s doesn’t wipe out the first', async (way, second) => {
  const app = await open(way)
  await loseAnswer(app, undefined)
  await secondTries[second]!(app)
  lag = 0
  await app.reconnect()
  if (app.find('.van-button--primary')) await tap(app)
  expect(app.text()).toMatch(way === 'form' || way === 'useOnce' ? /^(上次提交已经|提交)成功/ : /要再提交一次吗/)
  expect(payments).toHaveLength(1)
})

test.each([false, true])('what is typed after a second try isn’t told as paid (the app ended: %s)', async hasEnded => {
  const app = await open('form')
  await loseAnswer(app, undefined)
  await secondTries['meets a busy backend']!(app)
  await app.type('金额', '300')
  lag = 0
  await (hasEnded ? app.restart() : tap(app))
  expect(app.text()).toContain('上次提交已经成功，之后的修改还没有提交')
  await tap(app)
  expect(payments).toMatchObject([{ amount: '500' }, { amount: '300' }])
})

test.each([
  ['the second is found', false, true, '提交成功'],
  ['nobody says that the first isn’t there', true, false, '可能已经成功'],
])('where the first try went out unseen, %s', async (_, isFirstStored, isSecondStored, told) => {
  const app = await open('form')
  lag = undefined
  fates.push([lost(), isFirstStored], [lost(), isSecondStored])
  await tap(app)
  lag = 0
  await tap(app)
  await app.tap('再次提交')
  if (!isSecondStored) await app.wait(9000)
  expect([app.text(), payments.length]).toEqual([expect.stringContaining(told), 1])
})

test('what never went out isn’t asked about for another one’s lost answer', async () => {
  const app = await openWith(() => {
    const pay = useSubmit((amount: string) => send({ amount }))
    return () => ['500', '300'].map(amount => h('button', { onClick: () => pay(amount) }, `付${amount}`))
  })
  fates.push([lost()])
  await app.tap('付500')
  setOnline(false)
  await app.tap('付300')
  await app.reconnect()
  await app.tap('付300')
  expect(payments).toMatchObject([{ amount: '300' }])
})

test.each(['form', 'useOnce', 'lookFirst'] as const)('%s: a look takes as long as its calls take', async way => {
  const app = await open(way)
  await loseAnswer(app, 14_000)
  await app.wait(11_000)
  expect(app.text()).not.toContain('可能已经成功')
  await app.wait(3500)
  expect([app.text().includes('提交成功'), payments.length]).toEqual([way !== 'lookFirst', 1])
})

test('a new row that says something else may be it: the way on is red, and there is another', async () => {
  const app = await open('form')
  await loseAnswer(app, 1000)
  payments[0]!.amount = '550'
  await app.wait(10_000)
  expect(app.text()).not.toContain('没有查到记录')
  await tap(app)
  await app.wait(1000)
  expect(document.querySelector('.dangerous')!.textContent).toMatch(/可能已经成功.*再次提交/)
  await app.tap('先不提交')
  await app.tap('重新填写')
  await app.tap('清空')
  expect([app.find('.form-fields--locked'), payments.length]).toEqual([null, 1])
})

test('what is stored late is found by itself, though a colleague’s row came first', async () => {
  const app = await open('form')
  fates.push([lost()])
  await tap(app)
  store('80')
  await app.wait(5000)
  store('500')
  await app.wait(2000)
  expect(app.text()).toContain('提交成功')
})

test('a form is left behind while its look hangs', async () => {
  const app = await open('form')
  await loseAnswer(app, 60_000)
  await app.tap('重新填写')
  expect(app.text()).toContain('可能已经成功')
  await app.tap('清空')
  expect(app.find('.van-button--loading')).toBeNull()
  await app.type('金额', '300')
  await app.wait(60_000)
  expect([app.text(), app.find('.form-fields--locked')]).toEqual([expect.stringContaining('金额 300'), null])
})

test('what is typed after starting anew doesn’t go out with a second try that still looks', async () => {
  const app = await open('form')
  fates.push([lost()])
  await tap(app)
  await app.wait(9000)
  lag = 5000
  for (const what of ['再次提交', '重新填写', '清空']) await app.tap(what)
  await app.type('金额', '8')
  await app.wait(15_000)
  expect(payments).toEqual([])
})

test('a field that is set back after a second try isn’t told as paid either, and is locked while the app looks', async () => {
  const app = await open('form')
  await app.type('金额', '300')
  await loseAnswer(app, undefined)
  await secondTries['meets a busy backend']!(app)
  await app.type('金额', '500')
  lag = 1000
  await tap(app)
  expect(app.find('.form-fields--locked')).not.toBeNull()
  await app.wait(1000)
  expect(app.text()).toContain('之后的修改还没有提交')
})

test('what is changed, and then typed again as it went out, is the same payment', async () => {
  const app = await open('form')
  await loseAnswer(app, undefined)
  for (const amount of ['300', '500']) {
    await secondTries['meets a busy backend']!(app)
    await app.type('金额', amount)
  }
  lag = 0
  await tap(app)
  expect(app.text()).toMatch(/^提交成功/)
})
