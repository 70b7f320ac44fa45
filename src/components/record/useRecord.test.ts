import { h } from 'vue'
import { expect, test } from 'vitest'
import { Failure } from '@/runtime'
import { setOnline } from '#tests/openPage'
import { openWith } from '#tests/openWith'
import RecordGate from './RecordGate.vue'
import { useRecord, type Stored } from './useRecord'

test('a record that the backend doesn’t have is no blank page', async () => {
  const app = await openWith(() => {
    const car = useRecord(async () => null as { plate: string } | null)
    return () => h(RecordGate<typeof car.value>, { of: car }, { default: () => car.value!.plate })
  })
  expect(app.text()).toContain('记录不存在或已删除')
})

test('a form opens once its record is there, stays when a fresh look at that fails, and gets one when the network is back', async () => {
  let [online, number] = [false, '粤B12345']
  let plate!: Stored<string>
  const app = await openWith(() => {
    plate = useRecord(async () => {
      if (!online) throw new Failure('没有网络')
      return number
    })
    return () => h(RecordGate<string>, { of: plate }, { default: () => `保存${plate.value}` })
  })
  expect(app.text()).not.toContain('保存')
  online = true
  await app.tap('重新加载')
  online = false
  setOnline(false)
  await plate.reload()
  await app.wait(0)
  expect(app.text()).toMatch(/没有网络[^]*保存粤B12345/)

  online = true
  number = '粤B54321'
  await app.reconnect()
  expect(app.text()).toContain('保存粤B54321')
})
