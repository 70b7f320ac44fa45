import { navigateTo, onPicked } from '@/runtime'
import { choicePages, type Choices } from '../../../components/picker/choices'

/** the warehouse */
interface House {
  aepotinfoId: number | null
  aepotinfoIdName: string
}
/** a place there; several ways to say that there is none */
export interface Placed {
  aepotholdingsId?: number | '' | null
  aepotholdingsIdName?: string
}
type Asked<Choice> = Choice & { key: string }

/**
 * Where goods will lie: a warehouse, and a place in it for each of them. Whoever asks for a place is asked for the warehouse
 * first; another warehouse has other places. `own` tells these goods from others on the page.
 */
export function usePlaces(own: string, house: () => House, lines: () => Placed[]) {
  const { warehouse, position } = choicePages
  const chooseWarehouse = () =>
    navigateTo(warehouse.page, { key: own, defaultSelect: house().aepotinfoId || undefined })
  const choosePlace = (at: number) => {
    const { aepotinfoId: aepotId } = house()
    if (!aepotId) return chooseWarehouse()
    const defaultSelect = lines()[at]?.aepotholdingsId || undefined
    return navigateTo(position.page, { aepotId, key: `${own}-${at}`, defaultSelect })
  }

  onPicked<Asked<Choices['warehouse']>>(
    warehouse.name,
    ({ id, aepotName }) => {
      if (id === house().aepotinfoId) return
      Object.assign(house(), { aepotinfoId: id, aepotinfoIdName: aepotName })
      for (const line of lines()) Object.assign(line, { aepotholdingsId: 0, aepotholdingsIdName: '' })
    },
    ({ key }) => key === own,
  )
  onPicked<Asked<Choices['position']>>(
    position.name,
    ({ id, holdingsName, key }) =>
      Object.assign(lines()[Number(key.slice(own.length + 1))] ?? {}, {
        aepotholdingsId: id,
        aepotholdingsIdName: holdingsName,
      }),
    ({ key }) => key.startsWith(`${own}-`),
  )
  return { chooseWarehouse, choosePlace }
}
