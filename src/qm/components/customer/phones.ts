import { can } from '@/store/rights'
import { desensitization } from '@/utils/text'

/** A customer's phone as these staff may read it. Calls and links still get the number itself. */
export const phoneOf = (phone: string | null | undefined): string =>
  can('AppSjDriver', 'viewSensitiveData') ? (phone ?? '') : desensitization.phoneHide(phone ?? '')
