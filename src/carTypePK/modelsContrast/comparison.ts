import type { ModelParameters, ParameterGroup } from '$ajax/vehicle'

export interface ComparedRow {
  title: string
  /** a model each, empty where nothing is known */
  values: string[]
  /** all models have the same value */
  same: boolean
}
export interface ComparedGroup {
  id: number
  name: string
  rows: ComparedRow[]
}

/** A model's values in a group by their parameters, in the order of its data sheet. */
function valuesIn(group: number, { itemExtValue }: ModelParameters): Map<string, string> {
  const values = new Map<string, string>()
  for (const { groupID, itemName, itemValue } of itemExtValue ?? []) {
    if (String(groupID) !== String(group) || !itemName) continue
    let title = itemName
    while (values.has(title)) title += ' ' // a parameter that stands there twice
    values.set(title, String(itemValue ?? ''))
  }
  return values
}

/** Lays the models side by side. The rows are those of the first one. */
export const compareModels = (models: readonly ModelParameters[], groups: readonly ParameterGroup[]): ComparedGroup[] =>
  groups.map(({ attributeSetId: id, attributeSetName: name }) => {
    const columns = models.map(model => valuesIn(id, model))
    const rows = [...(columns[0]?.keys() ?? [])].map(title => {
      const values = columns.map(column => column.get(title) ?? '')
      return { title, values, same: values.length > 1 && new Set(values).size === 1 }
    })
    return { id, name, rows }
  })
