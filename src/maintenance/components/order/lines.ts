import { multiply } from '../../../utils/money.ts'
import type { AddProject } from '../../api/choices'
import type { LabourItem, Part } from '../../api/catalogue'
import type { WorkOrderAddItem, WorkOrderItem } from '../../api/orders'

export const LABOUR = 1
export const PART = 2

/** How items from the catalogue are charged at first: in full, to the customer. */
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
  ...{ ySprice: 0, stockId: 0, belongDep: 0, remarks: '' },
  ...{ salseUser: '', salseUserName: '', builderUser: '', builderUserName: '' },
}
export const labourLine = ({ id, name, categoryId, unitprice, ...picked }: PickedLabour): OrderLine => ({
  ...blank,
  ...{ type: LABOUR, projectId: id, projectName: name, projectType: categoryId, unitPrice: unitprice },
  ...{ number: picked.number, feeType: picked.feeType, discount: picked.discount, jMprice: picked.jMprice },
  children: [],
})
export const partLine = (
  { id, partName, partCategoryId, ...picked }: PickedPart,
  { projectId }: OrderLine,
): WorkOrderItem => ({
  ...blank,
  ...{ type: PART, projectId: id, projectName: partName, projectType: partCategoryId, unitPrice: picked.unitPrice },
  ...{ number: picked.number, feeType: picked.feeType, discount: picked.discount, jMprice: picked.jMprice },
  ...{ salseUser: picked.salseUser, salseUserName: picked.salseUserName, remarks: picked.remarks },
  belongManHourId: projectId,
})
export const addLine = ({ id, addProjectName, addProjectNo, salsePrice }: AddProject): WorkOrderAddItem => ({
  ...{ addProjectId: id, addProjectName, addProjectNo, unitPrice: salsePrice },
  ...{ number: 1, discount: 100, remarks: '', belongDep: 0, ySprice: 0 },
})

/** A line as the editors hold it. Labour has its parts below it. */
export type OrderLine = WorkOrderItem & { children?: WorkOrderItem[] }

const isLabour = (line: WorkOrderItem) => Number(line.type) === LABOUR
/** The backend writes ids as numbers here and as texts there. */
const isFor = (labour: WorkOrderItem, part: WorkOrderItem) => String(labour.projectId) === String(part.belongManHourId)

/**
 * The lines of a stored order, labour with its parts, the last one first. A part whose labour isn't there stands behind
 * them all: it was sold, and would be gone with the next save.
 */
export function treeOf(stored: readonly WorkOrderItem[] | null | undefined): OrderLine[] {
  const lines = (stored ?? []).map(line => ({ ...line, projectType: Number(line.projectType) }))
  const tree: (OrderLine & { children: WorkOrderItem[] })[] = lines
    .filter(isLabour)
    .map(line => ({ ...line, children: [] }))
  const alone: OrderLine[] = []
  for (const part of lines.filter(line => Number(line.type) === PART).reverse()) {
    const labour = tree.find(line => isFor(line, part))
    if (labour) labour.children.push(part)
    else alone.unshift(part)
  }
  return [...tree, ...alone]
}

/** What a line comes to before its discount, as it is sent. */
const gross = <Line extends { number: number; unitPrice: number }>(line: Line): Line & { ySprice: number } => ({
  ...line,
  ySprice: multiply(line.number, line.unitPrice).toNumber(),
})

/** The lines as they are sent: flat, each labour followed by its parts. */
export const flatLines = (tree: readonly OrderLine[]): WorkOrderItem[] =>
  tree.flatMap(({ children = [], ...line }) => [line, ...children]).map(gross)
export const flatAddItems = (items: readonly WorkOrderAddItem[]): WorkOrderAddItem[] => items.map(gross)

/** Who is sent to work: labour with builders, apart by whether it was dispatched before. */
export function toDispatch({ id, carNumber, workOrderNo }: Order, tree: readonly OrderLine[]) {
  const manned = tree.filter(line => isLabour(line) && line.builderUser)
  const first = manned.filter(line => !line.buildId)
  const again = manned.filter(line => line.buildId)
  return {
    send: first.length && {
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
    },
    sendAgain:
      again.length &&
      again.map(({ buildId, builderUser }) => ({ id: buildId, builderUser, checkUser: '', carNumber, workOrderNo })),
  }
}
interface Order {
  id: number
  carNumber: string
  workOrderNo: string
}
