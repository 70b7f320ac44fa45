import { memberRecord } from '$ajax/memberRecord'
import { my } from '$ajax/my'
import type { Rule } from '@/components/form/check'
import { refreshProfile } from '@/my/api/profile'
import { isRefusal } from '@/runtime'
import { useStore } from '@/store'
import { who, type Applicant } from './application'

export interface MemberForm extends Applicant {
  birthday: string
  /** names */
  provinceId: string
  cityId: string
  areaId: string
  address: string
  income: string
  videoPtId: string
  videoPt: string
}

export const blankMember = (mobile = ''): MemberForm => ({
  vipid: '',
  name: '',
  sex: 1,
  birthday: '',
  mobile,
  provinceId: '',
  cityId: '',
  areaId: '',
  address: '',
  platform: '',
  income: '',
  videoPtId: '',
  videoPt: '',
})

const videoRules: Rule<MemberForm>[] = [
  ['videoPtId', '请输入视频平台账号ID'],
  ['videoPt', '请输入视频平台'],
]
/** A member whose record is there comes to add a video account; others may. */
export const givesVideo = ({ vipid, videoPt, videoPtId }: MemberForm): boolean => !!(vipid || videoPt || videoPtId)
export const memberRules = (form: MemberForm): Rule<MemberForm>[] => [
  ...who,
  ['provinceId', '请选择所在城市'],
  ['address', '请输入地址'],
  ['income', '请输入收入'],
  ...(givesVideo(form) ? videoRules : [['platform', '请选择货运平台'] as Rule<MemberForm>]),
]

export async function register(member: MemberForm, TaskId: string): Promise<void> {
  const { vipid: _none, ...told } = member
  try {
    await memberRecord.InsertVipInfo({ UserId: useStore().user_info.id!, TaskId, ...told })
  } catch (error) {
    if (isRefusal(error)) void completeProfile(member)
    throw error
  }
}

/**
 * The community's profile learns what it doesn't know yet, also when the record is refused. Nobody waits for it. It goes out
 * whole: what another phone has changed would be lost if it weren't read before.
 */
export async function completeProfile(told: MemberForm): Promise<void> {
  const me = await refreshProfile().catch(() => undefined)
  // Who acts for a dealer is known here under the dealer's name and picture: they aren't the member's own.
  if (!me || Number(me.isSalse) === 1) return
  await my.CircleeditUserInfo(
    {
      userId: me.id!,
      userName: me.wxnickName || '',
      fullName: me.fullName || told.name,
      userAvatar: me.wxavatarUrl || '',
      description: me.wxprofiles || '',
      wxGender: Number(me.wxgender) || (told.sex === 1 ? 1 : 2),
      provinceID: String(me.provinceId || told.provinceId),
      tel: me.tel || told.mobile,
      cityID: String(me.cityId || told.cityId),
      birthday: me.wxbirthday || told.birthday,
      isSalse: 0,
      jobId: me.jobId ?? null,
    },
    { quiet: true },
  )
}

export const fileVideo = ({ videoPt, videoPtId }: MemberForm, VipId: number | string, TaskId: string) =>
  memberRecord.InsertWxVipInfoItem({ UserId: useStore().user_info.id!, Type: 3, videoPt, videoPtId, VipId, TaskId })
