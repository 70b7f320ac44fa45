/** Who is signed in, as the backends tell it. Stored whole: what isn't named here stays in the record too. */
export interface UserInfo {
  /** missing while nobody is signed in */
  id?: number
  access_token?: string
  /** the phone number that signs in */
  account?: string
  tel?: string
  fullName?: string
  wxnickName?: string
  wxavatarUrl?: string
  wxprofiles?: string
  /** "1" for a man */
  wxgender?: number | string
  wxbirthday?: string
  provinceId?: string | number
  cityId?: string | number
  jobId?: number
  fans?: number
  attentions?: number
  /** 1 = muted: may not write comments */
  handle?: number
  /** the check-in reminder is on */
  ists?: boolean | number
  openId?: string
  /** bound fleet staff account */
  accountBinding?: string
  bindQmId?: number | string
  dAccount?: string
  dName?: string
  /** bound fleet driver */
  bindQmDriverId?: number | string
  /** bound workshop account */
  wxAccountBinding?: string
  bindWXId?: number | string
  /** bound lease merchant */
  bindzlid?: number | string
  /** used-truck seller */
  sellerId?: number
  audit?: number
}

/** Fleet staff. */
export interface QmUserInfo {
  id?: number
  companyId?: number
  companyName?: string
  userName?: string
  fullName?: string
  jobName?: string
  /** bound account of the traffic-management platform; its password is never kept */
  jgAccount?: string
}

/** Fleet driver. */
export interface QmSjUserInfo {
  id?: number
  driverId?: number
  companyName?: string
  fullName?: string
  /** Alipay user id */
  uid?: string
}

/** Workshop account. */
export interface WxUserInfo {
  id?: number
  token?: string
  access_token?: string
  /** 1 = the company's main account, others are shops */
  accountType?: number
  companyId?: number
  fullName?: string
  uid?: string | number
}

/** Merchant of the lease store. */
export interface ZlUserInfo {
  id?: number
  access_token?: string
  companyName?: string
  /** 1 = head store, which may add stores */
  type?: number
}

/** Who acts in freight: type 1 a driver, 2 a company. */
export interface HyUserInfo {
  id?: number
  type?: 1 | 2
  companyId?: number
}

export interface AuthButton {
  controllerName: string
  actionName: string
}

/** A like that the user has given. `addType`: 1 review, 3 post, 4 post comment, 8 complaint, 9 its comment, 10 article, 11 news comment. */
export interface UserVote {
  addType: number | string
  bbsId: number | string
  userId: number | string
}

export interface Location {
  /** GCJ-02; 0 or missing until known */
  latitude?: number
  longitude?: number
  city: string
  province?: string
  errMsg?: string
  address?: { country?: string; province?: string; city?: string; district?: string; address?: string }
}

/** The remote configuration file. */
export interface AppConfig {
  AMAPKEY?: string
  AMapWebKey?: string
  securityJsCode?: string
  HomeChargeActivityPageUrl?: string
  HomeChargeActivityImg?: string
  UserCenterChargeActivityPageUrl?: string
  DynaCreateAlertContent?: string
  luckyDrawSharePageUrl?: string
  showTvLogin?: boolean
}

/** What the content backend switches on and off. */
export interface AppDisplay {
  IsMallDisplay?: boolean | number
  IsTVZLDisplay?: boolean | number
}

/** Dictionaries by category code, each a map from value to name. */
export interface Dictionaries {
  startTime?: number
  codes?: Record<string, Record<string, string>>
  /** the values of each code in the backend's own order */
  order?: Record<string, string[]>
}
