/** why a form wasn't sent */
export interface Complaint {
  text: string
  /** it is about a field that must be filled */
  isEmpty: boolean
}

/** Also where one of a few choices is tapped. */
function isEmpty(field: Element): boolean {
  if (field.matches('.rows-table')) return !field.querySelector('tbody')
  if (field.querySelector('.media-field')) return !field.querySelector('.media-field__item')
  if (field.querySelector('.pickrel-region')) return !field.querySelector('.pickrel-region > .chosen')
  if (field.querySelector('.link-field')) return !!field.querySelector('.link-field.empty')
  if (field.querySelector('[role="group"]')) return !field.querySelector('[aria-pressed="true"]')
  return field.querySelector<HTMLInputElement>('input, textarea')?.value === ''
}

/** The longest part of the label that the text names: "送修人不能为空" is about 送修人姓名. */
function named(label: string, text: string): number {
  for (let length = label.length; length > 0; length--)
    for (let at = 0; at + length <= label.length; at++) if (text.includes(label.slice(at, at + length))) return length
  return 0
}

/**
 * The field that a complaint is about, by its label: of several with such a label the first that is still to be filled, then
 * the one that is named whole, and the first of all to be filled where none is named.
 */
export function fieldOf(page: Element, { text, isEmpty: mustBeFilled }: Complaint) {
  const labels = [...page.querySelectorAll('.van-field__label, .rows-table h3')]
  const fields = labels.flatMap(label => {
    const field = label.closest('.van-field, .rows-table')!
    const isOpen = (label.matches('.van-field__label--required') || field.matches('.required')) && isEmpty(field)
    const name = label.textContent?.trim() ?? ''
    const match = named(name, text)
    return mustBeFilled && !isOpen ? [] : { field, isOpen, match, isWhole: match === name.length }
  })
  const best = Math.max(...fields.map(({ match }) => match))
  const found = fields.filter(({ match }) => match === best)
  const meant =
    found.length > 1 ? (found.find(({ isOpen }) => isOpen) ?? found.find(({ isWhole }) => isWhole)) : found[0]
  return mustBeFilled || best > 1 ? meant?.field : undefined
}
