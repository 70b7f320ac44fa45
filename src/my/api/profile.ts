import { Refused } from '@/runtime'
import { useStore, type UserInfo } from '@/store'
import { forMember } from '@/store/forMember'
import { pageOnLoad } from '@/store/gate'
import { my, type UserDetail } from '$ajax/my'

/** What the app keeps about the signed-in member: what came at sign-in, and the profile as it was last fetched. */
export type Profile = UserInfo & UserDetail

/** Whose pages these are; a visitor gets the sign-in page in their place. */
export async function myId(): Promise<number> {
  await pageOnLoad(true)
  return useStore().user_info.id!
}

/** Fetches the signed-in member's profile and keeps it with what else is known of them. */
export async function refreshProfile(): Promise<Profile> {
  const store = useStore()
  const id = await myId()
  const reply = await forMember(my.CircleGetUserDrtialInfo({ touserId: id, userId: id }))
  const detail = reply.data?.[0]
  if (!detail) throw new Refused(reply, reply.msg || reply.message || '请求失败')
  const profile = merge(store.user_info, detail)
  store.UpdataUserInfo(profile)
  return profile
}

function merge(kept: UserInfo, detail: UserDetail): Profile {
  // Who acts for a dealer is shown under the dealer's name.
  const seller = Number(detail.isSalse) === 1 && {
    wxnickName: detail.salseName,
    wxavatarUrl: detail.salsepath,
    tel: detail.salseTel,
  }
  return {
    ...kept,
    ...detail,
    fans: detail.fansCount,
    attentions: detail.concernCount,
    wxbirthday: detail.birthday,
    cityId: detail.cityID,
    wxgender: detail.wxGender,
    wxprofiles: detail.description,
    wxnickName: detail.userName,
    wxavatarUrl: detail.userAvatar,
    ...seller,
    id: kept.id,
    access_token: kept.access_token,
  }
}
