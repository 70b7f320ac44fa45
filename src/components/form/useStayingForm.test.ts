import { defineComponent, h } from 'vue'
import { expect, test } from 'vitest'
import { fleets } from '#backend/fleet/organisation/companies'
import { company, FLEET, type Fleet } from '@/qm/api/company'
import { Failure, navigateTo } from '@/runtime'
import { pageMap } from '@/runtime/pageMap'
import { openWith } from '#tests/openWith'
import FormPage from './FormPage.vue'
import TextField from './TextField.vue'
import { useFormPart } from './useFormPart'
import { useStayingForm } from './useStayingForm'

type Entry = Omit<Fleet, 'id'> & { id?: number }
const fieldOf = (form: Entry, name: 'name' | 'liaisonMan' | 'liaisonPhone', label: string) =>
  h(TextField, {
    label,
    modelValue: form[name],
    'onUpdate:modelValue': (text = '') => (form[name] = text),
  })

const MORE = 'components/more'
pageMap.set(MORE, async () => ({
  default: defineComponent(() => {
    const part = useFormPart<Entry>()
    return () =>
      h(
        FormPage<Entry>,
        { of: part },
        { default: ({ form }: { form: Entry }) => [fieldOf(form, 'liaisonPhone', '电话')] },
      )
  }),
}))

/** what a page that was loaded anew knows of the form below it */
let remembered: unknown

/** The page of a fleet, on which it is read and edited. */
async function open() {
  const app = await openWith(
    () => {
      const fleet = useStayingForm<Entry>({
        blank: () => ({ parent_id: 2, name: '', liaisonMan: '李工', liaisonPhone: '13800000000' }),
        load: async id => (await company.CompanyGetDetail({ id })).data,
        rules: [['name', '车队名称不能为空']],
        add: form => company.CompanyAdd(form),
        save: form => company.CompanyUpdate(form as Fleet),
        listed: () => company.CompanyGetCompanysInfo({ pageIndex: 1, pageSize: 1000, type: FLEET }),
        editable: ({ liaisonMan }) => liaisonMan !== '停用',
      })
      const more = () => {
        remembered = JSON.parse(JSON.stringify(fleet.begun()))
        return navigateTo(MORE, {}, fleet.begun())
      }
      const fields = ({ form }: { form: Entry }) => [
        fieldOf(form, 'name', '名称'),
        fieldOf(form, 'liaisonMan', '联系人'),
        h('p', `电话 ${form.liaisonPhone}`),
        h('button', { onClick: more }, '更多'),
      ]
      return () => h(FormPage<Entry>, { of: fleet }, { default: fields })
    },
    { as: 'fleet' },
  )
  const route = app.route()
  return {
    ...app,
    stored: (name: string) => app.backend.rows(fleets).filter(row => row.name === name),
    isLocked: () => app.all('input').every(input => (input as HTMLInputElement).readOnly),
    /** The page is closed, as by a reload, and opened again. */
    async reopen(id?: string) {
      await navigateTo(route, id ? { id } : {})
      await app.wait(1)
    },
  }
}

test('a new record goes on at its own address, locked until it is to be changed', async () => {
  const app = await open()
  await app.type('名称', '坪山新队')
  const answer = app.hold('GetDetail')
  await app.tap('保存')
  await answer()
  const [made] = app.stored('坪山新队')
  expect(app.query()).toEqual({ id: String(made!.id) })
  expect(app.isLocked()).toBe(true)

  await app.tap('修改')
  await app.type('联系人', '许工')
  await app.tap('保存')
  expect(app.stored('坪山新队')).toEqual([{ ...made, liaisonMan: '许工' }])
  expect(app.isLocked()).toBe(true)

  // The next new one begins with nothing of it.
  await app.reopen()
  expect(app.text()).not.toContain('坪山')
})

test('it is fresh at each return, but while it is edited', async () => {
  const app = await open()
  const [fleet] = app.backend.rows(fleets)
  await app.reopen(String(fleet!.id))
  const leave = async () => {
    await app.tap('更多')
    await app.back()
  }
  fleet!.name = '同事改的'
  await leave()
  expect(app.text()).toContain('同事改的')

  await app.tap('修改')
  await app.type('联系人', '许工')
  fleet!.name = '又改了'
  await leave()
  expect(app.text()).toContain('许工')
  await app.tap('保存')
  expect(fleet).toMatchObject({ name: '又改了', liaisonMan: '许工' })

  fleet!.liaisonMan = '停用'
  await leave()
  expect(app.find('footer')).toBeNull()
})

test('whoever begins to change it after a while sees what a colleague has made of it', async () => {
  const app = await open()
  const [fleet] = app.backend.rows(fleets)
  await app.reopen(String(fleet!.id))
  fleet!.name = '同事改的'
  await app.wait(60_000)
  app.fail('GetDetail')
  await app.tap('修改')
  expect(app.isLocked()).toBe(true)
  await app.tap('修改')
  expect(app.isLocked()).toBe(false)
  expect(app.text()).toContain('同事改的')

  await app.reopen(String(fleet!.id))
  fleet!.liaisonMan = '停用'
  await app.wait(60_000)
  await app.tap('修改')
  expect(app.isLocked()).toBe(true)
  expect(app.find('footer')).toBeNull()
})

test('what was typed and never sent opens unlocked; without an answer nothing is sent twice', async () => {
  const app = await open()
  const [fleet] = app.backend.rows(fleets)
  await app.reopen(String(fleet!.id))
  await app.tap('修改')
  await app.type('联系人', '许工')
  await app.reopen(String(fleet!.id))
  expect(app.text()).toContain('许工')
  expect(app.isLocked()).toBe(false)
  app.fail('AppCompany/Update', 'unanswered')
  await app.tap('保存')
  expect(app.sent('AppCompany/Update')).toHaveLength(1)
  expect(app.isLocked()).toBe(true)

  await app.reopen()
  await app.type('名称', '坪山新队')
  app.fail('AppCompany/Add', 'unanswered')
  await app.tap('保存')
  expect(app.query()).toEqual({ id: String(app.stored('坪山新队')[0]!.id) })
  expect(app.stored('坪山新队')).toHaveLength(1)
})

test('what is typed on a second page belongs to the first, also after a reload', async () => {
  const app = await open()
  await app.type('名称', '坪山新队')
  await app.tap('更多')
  await app.type('电话', '13800000001')
  await app.back()
  expect(app.text()).toContain('电话 13800000001')

  await app.tap('更多')
  await navigateTo(MORE, { again: 1 }, remembered)
  await app.type('电话', '13800000002')
  await app.tap('确定')
  await app.reopen()
  expect(app.text()).toMatch(/坪山新队.*电话 13800000002/)
})

test('a new record that couldn’t begin is open once it has', async () => {
  let tries = 0
  async function blank(): Promise<Entry> {
    if (!tries++) throw new Failure('网络不好')
    return { parent_id: 2, name: '坪山新队', liaisonMan: '', liaisonPhone: '' }
  }
  const app = await openWith(
    () => {
      const fleet = useStayingForm<Entry>({ blank, load: async () => null, add: form => company.CompanyAdd(form) })
      return () =>
        h(FormPage<Entry>, { of: fleet }, { default: ({ form }: { form: Entry }) => fieldOf(form, 'name', '名称') })
    },
    { as: 'fleet' },
  )
  await app.tap('重新加载')
  expect(app.find('input')).toMatchObject({ value: '坪山新队', readOnly: false })
  expect(app.text()).toMatch(/保存$/)
})
