import { getStorage, removeStorage, setStorage } from '@/runtime'

/** A model put aside for comparison, kept as its writer held it. Readers rely on these two fields only. */
export interface BasketModel {
  carID: number | string
  carName?: string
}

const KEY = 'duibiData'
/** as many models as are compared side by side */
export const basketLimit = 4

const same = (a: BasketModel, b: BasketModel) => String(a.carID) === String(b.carID)

/** The models put aside, the oldest first. */
export function readBasket<Model extends BasketModel = BasketModel>(): Model[] {
  const models = getStorage<Model[]>(KEY)
  return Array.isArray(models) ? models : []
}

export function saveBasket(models: readonly BasketModel[]): void {
  if (models.length) setStorage(KEY, models)
  else removeStorage(KEY)
}

/** Adds at the end, once. A full basket may grow here: `trimBasket` drops the oldest when it is shown. */
export function addToBasket(model: BasketModel): void {
  const models = readBasket()
  if (!models.some(other => same(other, model))) saveBasket([...models, model])
}

export function removeFromBasket(model: BasketModel): void {
  saveBasket(readBasket().filter(other => !same(other, model)))
}

/** Keeps the models added last, as many as can be compared, and gives them. */
export function trimBasket<Model extends BasketModel = BasketModel>(): Model[] {
  const models = readBasket<Model>().slice(-basketLimit)
  saveBasket(models)
  return models
}
