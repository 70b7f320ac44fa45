import { multiply } from '../../../utils/money.ts'
import type { Dispatch, Redispatch } from '../../api/building'
import type { LabourItem, Part } from '../../api/catalogue'
import type { AddProject } from '../../api/choices'
import { LABOUR, PART } from '../../api/codes.ts'
import type { WorkOrderAddItem, WorkOrderItem } from '../../api/orders'
import { priceOf } from './prices.ts'

/** A line as it is edited: what it comes to is counted when it is shown, and when it is sent. */
export type Line = Omit<WorkOrderItem, 'ySprice' | 'jmPrice'>
/** Labour has its parts below it. */
export type OrderLine = Line & { children?: Line[] }
export type AddLine = Omit<WorkOrderAddItem, 'ySprice' | 'jmPrice'>

export const isLabour = (line: Pick<Line, 'type'>): boolean => Number(line.type) === LABOUR

/* ── from the catalogue ── */

/** How an item is charged at first: in full, to the customer. */
export const charged = { feeType: 12, discount: 100, jMprice: 0 }
type Charged = typeof charged & { number: number }
/** What the page with the shop's labour hands over as `selectManhourinfoList`. */
export type PickedLabour = LabourItem & Charged
/** What the page with its parts hands over as `selectPartinfoData`, for the labour at this place of the order. */
export interface PickedParts {
  data: PickedPart[]
  selectKey: string
}
export type PickedPart = Pick<Part, 'id' | 'partName' | 'partCategoryId'> &
  Charged &
  Pick<WorkOrderItem, 'unitPrice' | 'salseUser' | 'salseUserName' | 'remarks'>
/** What the page with further items hands over as `addProjectSearchData`. */
export interface PickedItems {
  data: AddProject[]
  key: string
}

const blank = {
  stockId: 0,
  belongDep: 0,
  remarks: '',
  salseUser: '',
  salseUserName: '',
  builderUser: '',
  builderUserName: '',
}
const chargeOf = ({ number, feeType, discount, jMprice }: Charged): Charged => ({ number, feeType, discount, jMprice })

export const labourLine = ({ id, name, categoryId, unitprice, ...picked }: PickedLabour): OrderLine => ({
  ...blank,
  ...chargeOf(picked),
  type: LABOUR,
  projectId: id,
  projectName: name,
  projectType: categoryId,
  unitPrice: unitprice,
  children: [],
})
export const partLine = (
  { id, partName, partCategoryId, unitPrice, salseUser, salseUserName, remarks, ...picked }: PickedPart,
  labour: OrderLine,
): Line => ({
  ...blank,
  ...chargeOf(picked),
  unitPrice,
  salseUser,
  salseUserName,
  remarks,
  type: PART,
  projectId: id,
  projectName: partName,
  projectType: partCategoryId,
  belongManHourId: labour.projectId,
})
export const addLine = ({ id, addProjectName, addProjectNo, salsePrice }: AddProject): AddLine => ({
  addProjectId: id,
  addProjectName,
  addProjectNo,
  unitPrice: salsePrice,
  number: 1,
  discount: 100,
  remarks: '',
  belongDep: 0,
})

/* ── from the backend and back ── */

/** Without what it comes to: once its number has changed, that would be another line's price. */
export function unpriced<Item extends WorkOrderItem | WorkOrderAddItem>(line: Item): Omit<Item, 'ySprice' | 'jmPrice'> {
  const { ySprice: _ySprice, jmPrice: _jmPrice, ...rest } = line
  return rest
}
/** The lines of a stored order as they stand there. */
export const lineList = (stored: readonly WorkOrderItem[]): OrderLine[] =>
  stored.map(line => ({ ...unpriced(line), projectType: Number(line.projectType) }))

/** The backend writes ids as numbers here and as texts there. */
const isFor = (labour: Line, part: Line) => String(labour.projectId) === String(part.belongManHourId)

/**
 * The lines of a stored order, labour with its parts, the last one first. A part whose labour isn't there stands behind
 * them all: it was sold, and would be gone with the next save.
 */
export function treeOf(stored: readonly WorkOrderItem[] | null | undefined): OrderLine[] {
  const lines = lineList(stored ?? [])
  const tree = lines.filter(isLabour).map(line => ({ ...line, children: [] as Line[] }))
  const alone: OrderLine[] = []
  for (const part of lines.filter(({ type }) => Number(type) === PART).reverse()) {
    const labour = tree.find(line => isFor(line, part))
    if (labour) labour.children.push(part)
    else alone.unshift(part)
  }
  return [...tree, ...alone]
}

/** With what its discount takes off, and what it comes to before that. */
const priced = <Item extends Line | AddLine>(line: Item): Item & { jmPrice: number; ySprice: number } => ({
  ...line,
  jmPrice: priceOf(line).jmPrice,
  ySprice: multiply(line.number, line.unitPrice).toNumber(),
})

/** The lines as they are sent: flat, each labour followed by its parts. */
export const flatLines = (tree: readonly OrderLine[]): WorkOrderItem[] =>
  tree.flatMap(({ children = [], ...line }) => [line, ...children]).map(priced)
export const flatAddItems = (items: readonly AddLine[]): WorkOrderAddItem[] => items.map(priced)

/* ── to the builders ── */

/** Who is sent to work: labour with builders, apart by whether it was dispatched before. */
export function toDispatch({ id, carNumber, workOrderNo }: Order, lines: readonly Line[]) {
  const manned = lines.filter(line => isLabour(line) && line.builderUser)
  const first = manned.filter(({ buildId }) => !buildId)
  const again = manned.filter(({ buildId }) => buildId)
  const send: Dispatch | undefined = first.length
    ? {
        workOrderId: id,
        carNumber,
        workOrderNo,
        items: first.map(({ id: line, builderUser }) => ({
          id: line,
          builderUser,
          buildStationId: 0,
          estimateTime: 0,
          qualityUserId: '',
        })),
      }
    : undefined
  const sendAgain = again.map(({ buildId, builderUser }): Redispatch => ({
    id: buildId!,
    builderUser,
    checkUser: '',
    carNumber,
    workOrderNo,
  }))
  return { send, sendAgain }
}
interface Order {
  id: number
  carNumber: string
  workOrderNo: string
}
