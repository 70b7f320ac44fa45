import { useQmCategory } from '@/store/dictionaries'
import { checkCategories, type CheckItem } from '../../api/handover'

type Point = Pick<CheckItem, 'categoryId' | 'deliveryType'>

/** The points that a vehicle is checked for, a list for each category, and the states that they may be in. */
export function useCheckLists() {
  const general = useQmCategory('ContractDeliveryCurrency')
  const newEnergy = useQmCategory('ContractDeliveryNewenergy')
  const states = useQmCategory('ContractDeliveryItemStatus')
  const listOf = (categoryId: number) => (Number(categoryId) === 1 ? general : newEnergy)
  const pointOf = ({ categoryId, deliveryType }: Point) => listOf(categoryId).names[deliveryType] ?? ''
  return {
    pointsOf: (categoryId: number) =>
      listOf(categoryId).choices.map(({ value, text }) => ({ value: Number(value), text })),
    pointOf,
    /** as they are sent: rows that come back from the backend may have lost their names */
    named: (items: CheckItem[]) =>
      items.map(item => ({ ...item, deliveryTypeName: pointOf(item) || item.deliveryTypeName })),
    fullNameOf: (item: Point) => `${checkCategories[item.categoryId] ?? ''}/${pointOf(item)}`,
    get states() {
      return states.choices
    },
    stateOf: ({ status }: Pick<CheckItem, 'status'>) => states.names[status] ?? '',
  }
}
