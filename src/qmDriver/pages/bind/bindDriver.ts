import { DRIVER_START } from '@/pages/api/portal'
import { session } from '@/qm/api/session'
import { reLaunch, withLoading } from '@/runtime'
import { useStore } from '@/store'
import { forMember } from '@/store/gate'
import { wayOn } from '@/store/links'
import { user } from '$ajax/user'

/** Makes the member this driver, and leads them on. The phone takes over nothing before both backends have agreed. */
export async function bindDriver(driverId: number, redirect = ''): Promise<void> {
  const bind = async () => {
    const { data } = await session.AuthAccessDiriverToken({ driverId })
    await user.BindQmDriverId({ bindQmDriverId: driverId })
    return data
  }
  const driver = await withLoading(forMember(bind()), { mask: true, text: '绑定中' })
  const store = useStore()
  store.RemoveQmCategory() // another company has other words
  store.SetQmSjUserInfo(driver)
  await reLaunch(await wayOn(redirect, DRIVER_START))
}
