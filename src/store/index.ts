import { defineStore } from 'pinia'
import { getStorage, removeStorage, send, setStorage } from '@/runtime'
import { settings } from '@/settings'
import type {
  AppConfig,
  AppDisplay,
  AuthButton,
  Dictionaries,
  HyUserInfo,
  Location,
  QmSjUserInfo,
  QmUserInfo,
  UserInfo,
  UserVote,
  WxUserInfo,
  ZlUserInfo,
} from './types'

export type * from './types'

/** Fields kept on the phone, each under the key of its name, with what they hold while nobody is signed in. */
const persisted = {
  user_info: (): UserInfo => ({}),
  user_comment: (): UserVote[] => [],
  qm_user_info: (): QmUserInfo => ({}),
  qm_auth_button: (): AuthButton[] => [],
  qm_category_obj: (): Dictionaries => ({}),
  qm_sj_user_info: (): QmSjUserInfo => ({}),
  wx_user_info: (): WxUserInfo => ({}),
  wx_auth_button: (): AuthButton[] => [],
  zl_user_info: (): ZlUserInfo => ({}),
  hy_user_info: (): HyUserInfo => ({}),
}
type Persisted = { [K in keyof typeof persisted]: ReturnType<(typeof persisted)[K]> }

/** "controller action", in small letters: the backends write the names now in small letters, now in capitals. */
export const rightOf = (controller: string, action: string): string => `${controller} ${action}`.toLowerCase()
const rightsIn = (buttons: AuthButton[]) =>
  new Set(buttons.map(({ controllerName, actionName }) => rightOf(controllerName, actionName)))

/** Whose session was the last on this phone. */
export const LAST_USER = 'last_user'

/** The main workshop account and its shops, while one of the shops is active. */
const MAIN_WORKSHOP = ['sourseWxUserinfo', 'sourseWxShopList']

const nowhere = (): Location => ({ latitude: 0, longitude: 0, city: '', province: '' })

/** Who is signed in and what they may do. Business sessions nest in the content user's. */
export const useStore = defineStore('app', {
  state: () => ({
    ...(Object.fromEntries(
      Object.entries(persisted).map(([key, empty]) => [key, getStorage(key) ?? empty()]),
    ) as Persisted),
    wx_category_obj: {} as Dictionaries,
    location: nowhere(),
    appConfig: {} as AppConfig,
    appDisplay: {} as AppDisplay,
  }),
  getters: {
    signedIn: state => !!state.user_info.id,
    /* Thousands of rows may ask, one by one. */
    fleetRights: state => rightsIn(state.qm_auth_button),
    workshopRights: state => rightsIn(state.wx_auth_button),
  },
  actions: {
    save<K extends keyof Persisted>(key: K, value: Persisted[K]) {
      setStorage(key, value)
      ;(this as Persisted)[key] = value
    },
    forget(...keys: (keyof Persisted)[]) {
      removeStorage(...keys)
      for (const key of keys) (this as unknown as Record<string, unknown>)[key] = persisted[key]()
    },

    /* ── content user ── */
    UpdataUserInfo(record: UserInfo) {
      this.save('user_info', record)
    },
    setUserComment(votes: UserVote[]) {
      this.save('user_comment', votes)
    },
    /** Ends every session on this phone: the next person must not act with any of them. */
    logOut() {
      if (this.user_info.id) setStorage(LAST_USER, this.user_info.id)
      this.forget(...(Object.keys(persisted) as (keyof Persisted)[]))
      this.wxLogOut()
    },

    /* ── fleet ── */
    SetQmUserInfo(record: QmUserInfo) {
      // The backend's record also holds the password of the traffic-management platform.
      const { jgPassword: _secret, ...kept } = record as QmUserInfo & { jgPassword?: string }
      this.save('qm_user_info', kept)
    },
    setQmAuthButton(rights: AuthButton[]) {
      this.save('qm_auth_button', rights)
    },
    saveQmCategory(dictionaries: Dictionaries) {
      this.save('qm_category_obj', dictionaries)
    },
    RemoveQmCategory() {
      this.forget('qm_category_obj')
    },
    /** Ends the fleet session, with all that it allowed. The binding stays, and opens the next one. */
    leaveCompany() {
      this.forget('qm_user_info', 'qm_auth_button', 'qm_category_obj')
      if (this.hy_user_info.type === 2) this.forget('hy_user_info') // staff at the freight desk
    },
    /** Ends the fleet session and the binding behind it; the content user stays. */
    qmLogOut() {
      this.leaveCompany()
      this.UpdataUserInfo({ ...this.user_info, bindQmId: 0, accountBinding: '', dAccount: '', dName: '' })
    },
    /** A driver's session also says who acts in freight. */
    SetQmSjUserInfo(record: QmSjUserInfo) {
      this.save('qm_sj_user_info', record)
      this.UpdataUserInfo({ ...this.user_info, bindQmDriverId: record.driverId })
      this.SetHyUserInfo({ id: record.id, type: 1 })
    },
    /** Ends the driver's session, with the freight that they drove under it, and the binding behind it. */
    qmSjLogOut() {
      this.forget('qm_sj_user_info', 'hy_user_info', 'qm_category_obj')
      this.UpdataUserInfo({ ...this.user_info, bindQmDriverId: 0 })
    },
    SetHyUserInfo(record: HyUserInfo) {
      this.save('hy_user_info', record)
    },

    /* ── workshop ── */
    setWxUserInfo(record: WxUserInfo) {
      this.save('wx_user_info', record)
    },
    setWxAuthButton(rights: AuthButton[]) {
      this.save('wx_auth_button', rights)
    },
    saveWxCategory(dictionaries: Dictionaries) {
      this.wx_category_obj = dictionaries
    },
    RemoveWxCategory() {
      this.wx_category_obj = {}
    },
    /** Moves between the main account and its shops; the main one waits on the phone meanwhile. */
    changeWxUser({ userinfo, shopList }: { userinfo: WxUserInfo; shopList?: unknown }) {
      if (this.wx_user_info.accountType === 1) {
        setStorage('sourseWxUserinfo', this.wx_user_info)
        setStorage('sourseWxShopList', shopList)
      } else if (userinfo.accountType === 1) removeStorage(...MAIN_WORKSHOP)
      this.setWxUserInfo({ ...userinfo, token: userinfo.access_token })
    },
    wxLogOut() {
      this.forget('wx_user_info', 'wx_auth_button')
      removeStorage('wx_category_obj', ...MAIN_WORKSHOP)
      this.RemoveWxCategory()
    },

    /* ── lease store ── */
    SetZlUserInfo(record: ZlUserInfo) {
      this.save('zl_user_info', record)
    },
    zlLogOut() {
      this.forget('zl_user_info')
    },

    /* ── the app itself ── */
    setLocation(location: Location) {
      this.location = location
    },
    setAppDisplay(display: AppDisplay) {
      this.appDisplay = display
    },
    /** Fetches the remote configuration anew; without an answer the old one stays and the result is empty. */
    async getAppConfig(): Promise<AppConfig> {
      const answer = await send({
        url: `${settings.imgUrl}/main_image/appConfig.json`,
        query: { t: Date.now() },
        timeout: 20_000,
      }).catch(() => undefined)
      if (answer?.status !== 200 || typeof answer.body !== 'object' || !answer.body) return {}
      return (this.appConfig = answer.body as AppConfig)
    },
  },
})
