/*
 * Submits forms that fail with different texts and checks which field is scrolled into view for
 * each.
 */
import { h } from 'vue'
import { expect, test, vi } from 'vitest'
import { openWith } from '#tests/openWith'
import FormPage from './FormPage.vue'
import TextField from './TextField.vue'
import { useForm } from './useForm'

// 这里还缺点什么 names no label, so the first required empty field is meant. 请输入正确的手机号 shares three
// characters with both 紧急联系人手机号 and 手机号, and the label named whole wins.
test.each([
  ['合同号不能为空', '', '合同号'],
  ['请选择租车', '', '租车类型'],
  ['这里还缺点什么', '', '租车类型'],
  ['缴款日只能为1~31的数字', '99', '缴款日'],
  ['请输入正确的手机号', '1380', '手机号'],
])('“%s” brings its field into view', async (text, paymentDay, label) => {
  const app = await openWith(() => {
    const form = useForm({
      // Without a payment day the empty `no` breaks a rule about a field to be filled. With one a
      // function fails, and the complaint is about a wrong value.
      load: () => ({ type: '', no: '', paymentDay }),
      rules: paymentDay ? [[() => false, text]] : [['no', text]],
      send: async () => ({}),
    })
    const labels = ['租车类型', '合同号', '缴款日', '紧急联系人手机号', '手机号']
    const fields = () =>
      labels.map((one, at) => h(TextField, { label: one, required: at < 2, modelValue: at < 4 ? '' : '1380' }))
    return () => h(FormPage<{ type: string; no: string; paymentDay: string }>, { of: form }, { default: fields })
  })
  // The spy sits on the prototype, so the element scrolled to is the `this` of the last call, kept
  // in `mock.contexts`.
  const shown = vi.spyOn(Element.prototype, 'scrollIntoView')
  await app.tap('提交')
  expect((shown.mock.contexts.at(-1) as Element).textContent).toMatch(new RegExp(`^${label}`))
})
