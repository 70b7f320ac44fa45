import { mediaAddress } from '@/components/address'
import { fromJson } from '@/utils/json'

/** A station's pictures come as JSON text, some of them empty. */
export function picturesOf(text: string | null | undefined): string[] {
  const told = fromJson(text ?? '')
  return Array.isArray(told) ? told.filter(one => one && typeof one === 'string').map(one => mediaAddress(one)) : []
}
