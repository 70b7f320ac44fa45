/*
 * Checks that a line is edited in a sheet as a copy, which reaches the form only once it is
 * confirmed. A tap on a line hands it to the sheet's `edit`, whose promise gives the edited line
 * or nothing, and the page then writes the result into its own line. The sheet's problems hold up
 * its own button, not the form's.
 */
import { h, ref, type Component } from 'vue'
import { expect, test } from 'vitest'
import { openWith } from '#tests/openWith'
import FormPage from './FormPage.vue'
import NumberField from './NumberField.vue'
import RowSheet from './RowSheet.vue'
import { useForm } from './useForm'

interface Line {
  name: string
  number: number | null
}

test('a line is edited as a copy; what is wrong in the sheet keeps the form from nothing', async () => {
  const sent: Line[][] = []
  const app = await openWith(() => {
    const order = useForm({
      load: () => ({ lines: [{ name: '轮胎', number: 1 }] as Line[] }),
      // Copied through JSON, so that `sent` keeps the lines as they were then and doesn't follow
      // later edits.
      send: async form => sent.push(JSON.parse(JSON.stringify(form.lines)) as Line[]),
      done: () => undefined,
    })
    const sheet = ref<{ edit(line: Line): Promise<Line | undefined> }>()
    async function edit(line: Line) {
      const edited = await sheet.value!.edit(line)
      // Closing the sheet gives undefined and leaves the line alone. Assigning into the same
      // object keeps its place in `form.lines`.
      if (edited) Object.assign(line, edited)
    }
    const number = ({ row }: { row: Line }) =>
      h(NumberField as Component, {
        label: '数量',
        modelValue: row.number,
        'onUpdate:modelValue': (value: number | null) => (row.number = value),
      })
    const lines = ({ form }: { form: { lines: Line[] } }) => [
      ...form.lines.map(line => h('button', { onClick: () => edit(line) }, `${line.name} × ${line.number}`)),
      h(RowSheet<Line>, { ref: sheet, rules: [['number', '数量不能为空']] }, { default: number }),
    ]
    return () => h(FormPage<{ lines: Line[] }>, { of: order }, { default: lines })
  })

  await app.tap('轮胎 × 1')
  await app.type('数量', '很多')
  await app.tap('确定')
  expect(app.text()).toContain('数量请输入正确的整数')
  await app.tap('关闭')
  // Lets the sheet go first; the invalid text typed into it must not stop the submit that follows.
  await app.wait(500)
  await app.tap('提交')
  expect(sent).toEqual([[{ name: '轮胎', number: 1 }]])

  await app.tap('轮胎 × 1')
  await app.type('数量', '')
  await app.tap('确定')
  expect(app.text()).toContain('数量不能为空')
  await app.type('数量', '4')
  await app.tap('确定')
  expect(app.text()).toContain('轮胎 × 4')
})
