import { getQmCategoryListObj } from '@/store/dictionaries'
import { formatDate } from '@/utils/dates'
import { customerChoices, type Customer } from '../../../api/customers'

type Read = Partial<Customer>

/** Only what was read: whatever the photo doesn't show stays as it was typed. */
function person({ xm, xb, zz }: { xm?: string; xb?: string; zz?: string }): Read {
  return {
    ...(xm && { fullName: xm }),
    ...(xb && { sex: xb === '男' ? 1 : 0 }),
    ...(zz && { address: zz }),
  }
}

/** Nothing when there was no number to read. */
export async function readIdCard(image: string): Promise<Read> {
  const { data } = await customerChoices.IdentificationImgBaiduSfz({ imgType: 1, image })
  return data?.gmsfhm ? { ...person(data), cardNo: data.gmsfhm } : {}
}

/** Undefined when there was no class to read. */
export async function readDrivingLicence(image: string): Promise<Read | undefined> {
  const { data } = await customerChoices.IdentificationImgBaiduJSZ({ imgType: 1, image })
  if (!data?.zjcx) return undefined
  const classes = await getQmCategoryListObj('driver_licence')
  const read = classes.findLast(({ text }) => text === data.zjcx)
  const issued = formatDate(data.cclzrq?.replace(/^(\d{4})(\d\d)(\d\d)$/, '$1-$2-$3'))
  return {
    ...person(data),
    ...(data.zh && { cardNo: data.zh }),
    ...(read && { jzType: Number(read.value) }),
    ...(issued && { jzlzTime: issued }),
  }
}
