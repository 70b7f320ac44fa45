import type { Rule } from '@/components/form/check'
import { isSameValue } from '@/components/form/sameValue'
import { useStayingForm, type StayingForm } from '@/components/form/useStayingForm'
import { Failure, textOf, TransportError, usePageQuery, usePageRecord } from '@/runtime'
import type { StatusReply } from '@/store/backends'
import { building } from '../../api/building'
import type { PickedCar } from '../../api/cars'
import { orders, type NewOrder, type OrderRow } from '../../api/orders'
import type { PageReply } from '../../api/paging'
import { reception, type Reception } from '../../api/reception'
import { sentBefore } from '../sentBefore'
import { blankOrder, changedOrder, editedOrder, newOrder, type OrderForm } from './form'
import { isLabour, lineList, toDispatch, treeOf } from './lines'
import { isOpen } from './status'

export interface OrderKind {
  /** labour may have parts */
  parts?: boolean
  /** what a new one has besides */
  blank?: Partial<OrderForm>
  /** what a car brings along, from a picker or the page about it */
  car: (car: PickedCar) => Partial<OrderForm>
  /** what is known of a car that was taken in, besides itself */
  received: (taken: Reception) => Partial<OrderForm>
  /** A booking that led here. */
  booked?: (prebookId: number) => Promise<Partial<OrderForm>>
  /** what must be known of how the car came */
  rules: Rule<OrderForm>[]
  add: (order: NewOrder) => Promise<StatusReply<number>>
  /** the list in which a new one stands */
  listed: (asked: { keyword: string; pageIndex: number; pageSize: number }) => Promise<PageReply<OrderRow>>
}

const missing = () => new Failure('工单不存在')
function unlessMissing(error: unknown): undefined {
  if (!(error instanceof Failure)) throw error
}

/** An order on its page: a new one, perhaps made from a booking, from a car that was taken in or for a car, or a stored one. */
export function useOrderForm(kind: OrderKind): StayingForm<OrderForm> {
  const { prebookId, meetcarId } = usePageQuery()
  const car = usePageRecord<PickedCar>()
  const blank = { ...blankOrder(), ...kind.blank, ...(car?.id && kind.car(car)) }

  async function fromReception(id: number): Promise<OrderForm> {
    const { data: taken } = await reception.apiMeetCarinfoGetDetailByPost({ id })
    if (!taken) throw missing()
    const { prebookId, meetcarTime, customCarId, customName, carNumber, modeName, img, errorDescription } = taken
    // What was booked is still to be done; a booking that has gone keeps nobody from it.
    const booked = prebookId ? await kind.booked?.(prebookId).catch(unlessMissing) : undefined
    return {
      ...blank,
      meetcarId: id,
      billingdate: meetcarTime,
      customerCarId: customCarId,
      customName,
      carNumber,
      modeName,
      pickImg: img,
      errorDescribe: errorDescription,
      userInfo: taken.carInfo,
      ...kind.received(taken),
      ...(booked && { itemlist: booked.itemlist }),
    }
  }

  async function load(id: number): Promise<OrderForm> {
    const { data } = await orders.apiWorkOrderGetTotalOrderDetailByPost({ id })
    if (!data) throw missing()
    return editedOrder(data, kind.parts ? treeOf : lineList)
  }
  return useStayingForm<OrderForm>({
    blank() {
      if (prebookId && kind.booked)
        return kind.booked(Number(prebookId)).then(booked => ({ ...blank, prebookId: Number(prebookId), ...booked }))
      return meetcarId ? fromReception(Number(meetcarId)) : blank
    },
    load,
    rules: [
      [({ customerCarId }) => customerCarId, '请选择车辆'],
      ...kind.rules,
      [({ itemlist }) => itemlist.some(isLabour), '请选择工时项目'],
    ],
    editable: isOpen,
    add: order => kind.add(newOrder(order)),
    save: order => orders.apiWorkOrderUpdateTotalOrderInfoByPost(changedOrder(order)),
    async after({ id, itemlist }) {
      // What a new one says of builders goes out with its next save.
      const problem = id && itemlist.some(line => line.builderUser) && (await sendBuilders(id))
      return problem ? `，但派工失败：${problem}` : ''
    },
    async listed(sent) {
      const { data } = await kind.listed({ keyword: sent.carNumber || sent.customName, pageIndex: 1, pageSize: 20 })
      return sentBefore(data.data, ({ billingdate }) => isSameValue(sent.billingdate, billingdate), load, sent)
    },
  })
}

/** Lines have their ids once they are saved. Whoever is refused keeps nobody else from it. Answers what went wrong. */
async function sendBuilders(id: number, isSecond = false): Promise<string> {
  const problems = new Set<string>()
  let isUnanswered = false
  const attempt = <T>(call: Promise<T>) =>
    call.catch((error: unknown) => {
      problems.add(textOf(error))
      isUnanswered ||= error instanceof TransportError
    })
  const masked = { loading: 'mask' } as const
  const order = (await attempt(orders.apiWorkOrderGetTotalOrderDetailByPost({ id }, masked)))?.data
  if (order && isOpen(order)) {
    const { send, sendAgain } = toDispatch(order, order.porject)
    if (send) await attempt(building.apiWorkorderBuildSendWorkOrderByPost(send, masked))
    if (sendAgain.length) await attempt(building.apiWorkorderBuildAgainBuildBatchByPost(sendAgain, masked))
  }
  // Whoever had been dispatched without an answer is only dispatched again, which does no harm.
  return isUnanswered && !isSecond ? sendBuilders(id, true) : [...problems].join('，')
}
