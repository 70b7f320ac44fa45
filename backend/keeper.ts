import { must, paged, status } from './replies.ts'
import type { Call } from './routes.ts'
import type { Collection } from './world.ts'

type Body = Record<string, unknown>

/** A call of staff: what is sent, and whose rows exist for them. */
export type Clerk = Call<Body> & { sees: (row: { companyId: number } | undefined) => boolean }

interface Kind<Kept, By, Own extends keyof Kept> {
  of: Collection<Kept>
  /** what it is called when it isn't there */
  name: string
  /** what staff may write, and what stands there until they do; nothing else is taken from a body */
  blank: Omit<Kept, Own | 'id'>
  /** what the backend writes itself: whose the record is, who made it and when */
  own: (call: By, before?: Kept) => Pick<Kept, Own>
  /** whose it is, where its own `companyId` doesn't say so */
  whose?: (row: Kept, call: By) => { companyId: number } | undefined
  /** lists begin with the latest */
  time?: keyof Kept
  /** which rows a list shall show */
  asked?: (call: By) => (row: Kept) => boolean
  /** refuses a record that can't be kept */
  check?: (row: Omit<Kept, 'id'>, call: By) => void
  /** what is told about a record, where it isn't just the record */
  tell?: (row: Kept, call: By) => object
}

/** Takes what a record may hold from a body, as what it is: a typed amount must be a number, and where null stands it may
 *  also be nothing. */
export function taken<Fields extends object>(blank: Fields, body: Body): Partial<Fields> {
  const fields: Body = {}
  for (const [name, empty] of Object.entries(blank)) {
    const sent = body[name]
    if (sent === undefined) continue
    if (typeof empty === 'number' || empty === null) {
      fields[name] = empty === null && (sent === null || sent === '') ? null : Number(sent ?? 0)
      const isTyped = typeof sent !== 'string' || /^-?\d*\.?\d*$/.test(sent.trim())
      must(isTyped && Number.isFinite(fields[name] ?? 0), '请输入正确的数字')
    } else if (typeof empty === 'boolean') fields[name] = [true, 1, '1', 'true'].includes(sent as never)
    else if (Array.isArray(empty)) fields[name] = Array.isArray(sent) ? sent : []
    else fields[name] = sent === null ? '' : String(sent)
  }
  return fields as Partial<Fields>
}

/**
 * The calls that each kind of record has. Rows that aren't the caller's don't exist for them.
 *
 *   const booking = keeper({
 *     of: bookings,
 *     name: '预约单',
 *     blank: { carNumber: '', phone: '', prebooktime: '' },
 *     own: ({ me }: ShopCall, before) => ({ companyId: before?.companyId ?? me.companyId }),
 *     check: ({ carNumber }) => must(carNumber, '车牌号不能为空'),
 *   })
 *   post('/api/Prebookinfo/Add', booking.add)
 */
export function keeper<Kept extends { id: number }, By extends Clerk, Own extends keyof Kept>(
  kind: Kind<Kept, By, Own>,
) {
  const { of, name, blank, own, whose, time, asked, check, tell = row => row } = kind
  const isTheirs = (call: By, row: Kept) =>
    call.sees(whose ? whose(row, call) : (row as unknown as { companyId: number }))

  function found(call: By, id = call.body.id ?? call.query.id): Kept {
    const row = call.find(of, id)
    must(row && isTheirs(call, row), `该${name}不存在或已被删除`)
    return row
  }
  /** what a call would keep, checked */
  function draft(call: By, before?: Kept): Omit<Kept, 'id'> {
    const row = { ...(before ?? blank), ...taken(blank, call.body), ...own(call, before) } as Omit<Kept, 'id'>
    check?.(row, call)
    return row
  }
  function rows(call: By): Kept[] {
    const isAsked = asked?.(call) ?? (() => true)
    const theirs = call.rows(of).filter(row => isTheirs(call, row) && isAsked(row))
    return theirs.sort((a, b) => (time ? String(b[time]).localeCompare(String(a[time])) : 0) || b.id - a.id)
  }

  return {
    found,
    draft,
    rows,
    list: (call: By) => paged(call, rows(call), row => tell(row, call)),
    detail: (call: By) => status.ok(tell(found(call), call)),
    add: (call: By) => {
      const row = draft(call)
      return status.ok(call.add(of, id => ({ ...row, id }) as Kept).id, '新增成功')
    },
    edit: (call: By) => {
      const row = found(call)
      Object.assign(row, draft(call, row))
      return status.ok(row.id, '修改成功')
    },
    remove: (call: By) => {
      const row = found(call)
      call.remove(of, each => each === row)
      return status.ok(1, '删除成功')
    },
  }
}
