import { DRIVER_START } from '@/pages/api/portal'
import { session } from '@/qm/api/session'
import { reLaunch, Refused, usePage, withLoading } from '@/runtime'
import { useStore } from '@/store'
import { forMember } from '@/store/forMember'
import { wayOn } from '@/store/links'
import { my } from '$ajax/my'
import { user } from '$ajax/user'

/** The answer may have got lost, and with it the code is used up: asking for another would be no help. */
async function isBound(driverId: number): Promise<boolean> {
  const id = useStore().user_info.id!
  const { data } = await my.CircleGetUserDrtialInfo({ touserId: id, userId: id })
  return Number(data?.[0]?.bindQmDriverId) === driverId
}

/** Makes the member this driver, and leads them on. The phone takes over nothing before both backends have agreed. */
export function useDriverBinding(redirect = ''): (driverId: number) => Promise<void> {
  const { isCurrent } = usePage()
  return async driverId => {
    const bind = async () => {
      const { data } = await session.AuthAccessDiriverToken({ driverId })
      await user.BindQmDriverId({ bindQmDriverId: driverId }).catch(async error => {
        if (error instanceof Refused || !(await isBound(driverId).catch(() => false))) throw error
      })
      return data
    }
    const driver = await withLoading(forMember(bind()), { mask: true, text: '绑定中' })
    const store = useStore()
    store.RemoveQmCategory() // another company has other words
    store.SetQmSjUserInfo(driver)
    if (isCurrent()) await reLaunch(await wayOn(redirect, DRIVER_START))
  }
}
