/*
 * Mounts a `RecordCard` whose tag calls what `useAsked` returns, then taps through the question, a
 * refusal, the retry and giving up. `send`, `done` and the card's own click write to one log, so
 * its order shows what ran and what didn't.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { Failure } from '@/runtime'
import { openWith } from '#tests/openWith'
import RecordCard from './RecordCard.vue'
import { useAsked } from './useAsked'

/** A card whose tag finishes the order. The backend refuses the first time. */
async function order(right: boolean) {
  const log: string[] = []
  const app = await openWith(() => {
    const finish = useAsked<string>({
      right,
      title: '完成订单',
      text: '确定要完成该维保订单吗',
      async send(id) {
        log.push(`send ${id}`)
        // The entry is pushed before this check, so the length is 1 on the first send alone; the
        // retry finds 2 and goes through.
        if (log.length === 1) throw new Failure('订单正在处理')
      },
      done: id => log.push(`done ${id}`),
    })
    // The result must be handed back: without the right it is false, which lets the tap go on to
    // the card's `onClick`.
    const tag = { text: '维修中', tap: () => finish('7') }
    return () => h(RecordCard, { title: '粤B', tag, onClick: () => log.push('open') })
  })
  return { app, log }
}

test('what was refused is asked again, and can be given up', async () => {
  const { app, log } = await order(true)
  await app.tap('维修中')
  await app.tap('确定')
  expect(app.text()).toContain('订单正在处理')
  expect(app.text()).toContain('确定要完成该维保订单吗')
  await app.tap('确定')
  // `done` is missing after the first send because a refusal goes back to the question.
  expect(log).toEqual(['send 7', 'send 7', 'done 7'])
  await app.tap('维修中')
  await app.tap('取消')
  expect(log).toHaveLength(3)
})

test('the tap of somebody without the right goes on to the record', async () => {
  const { app, log } = await order(false)
  await app.tap('维修中')
  expect([log, app.text()]).toEqual([['open'], expect.stringContaining('无权限访问')])
})

test('a reason is asked for anew each time, and stays while the same question comes again', async () => {
  const sent: string[] = []
  const app = await openWith(() => {
    const cancel = useAsked<string>({
      title: '确定取消订单吗？',
      reason: '输入取消原因',
      async send(_, reason) {
        sent.push(reason)
        if (sent.length === 1) throw new Failure('订单正在处理')
      },
    })
    return () => h(RecordCard, { title: '粤B', tag: { text: '待处理', tap: () => cancel('7') } })
  })
  await app.tap('待处理')
  await app.type('输入取消原因', '不租了')
  await app.tap('确定')
  expect(app.text()).toContain('订单正在处理')
  await app.tap('确定')
  await app.tap('待处理')
  await app.tap('确定')
  // The typed reason lives as long as one run: it fills the box again after the refusal, while the
  // next tap starts from an empty text.
  expect(sent).toEqual(['不租了', '不租了', ''])
})
