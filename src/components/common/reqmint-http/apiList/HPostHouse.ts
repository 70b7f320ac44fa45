import { calls, get, post } from '@/runtime'
import { content } from '@/store/backends'
import type { ContentCodeReply, ContentReply } from './replies'

/** A number that may come as text, and may be missing. */
type Loose = number | string | null

/** A driver service station. Positions are GCJ-02; the second one counts for each coordinate that the first lacks. */
export interface HPostHouse {
  id: number
  /** empty: no longer in service */
  name: string
  coverImg?: string
  score?: Loose
  /** how many drivers have been there */
  reNum?: number
  address?: string
  latitude?: Loose
  longitude?: Loose
  latitude2?: Loose
  longitude2?: Loose
  /** what it offers, in the list of the home page only */
  serviceItem?: { name: string; coverImg: string }[] | null
}

/** Something that stations do for drivers, free of charge. */
export interface HServiceItems {
  name: string
  coverImg?: string
  score?: Loose
}

/* What one station offers of one item comes in three forms. */

/** with the station */
export interface StationGift {
  serviceItemsId: number
  name: string
  coverImg?: string
  /** when it is to be had, in words */
  frameTime?: string
}
/** to be claimed at the station */
export interface ClaimableItem {
  /** the offering's id */
  myServiceItemsId: number
  serviceItemsName: string
  /** how many are left */
  surplus: number
  /** how many the user has claimed today */
  receiveCount: number
  /** 2: only between the two times */
  validityType?: number
  validityStartTime?: string | null
  validityEndTime?: string | null
}
/** at each station that has the item */
export interface MyServiceItems {
  /** the offering's id */
  id: number
  postHouseId: number
  /** how many there were, and how many of them are claimed */
  number: number
  lqNumber: number
  name?: string
  address1?: string
  address2?: string
  type?: number
}

/** What a driver has claimed. */
export interface HReceivingRecord {
  id: number
  /** one operator's claims are written off together */
  operatorId: number
  /** 0 open, 1 expired, 2 used */
  status: number
  /** 0: not commented yet */
  isEvaluate: number
  postHouseId: number
  postHouseName: string
  serviceItemsId: number
  serviceItemsName: string
  coverImg?: string
  userName?: string
  /** the plate */
  cph?: string
  createTime?: string
}

/** A comment on an item at a station. */
export interface HEvaluateRecord {
  userImg?: string
  userName: string
  createTime: string
  content: string
  /** stored path of a picture or a video */
  url?: string
  /** 1 a picture, 2 a video or nothing */
  urlType?: number
  postHouseId: number
  postName: string
  /** the station's */
  coverImg?: string
}

/** A report against a station. */
export interface HComplaint {
  wxAvatarUrl?: string
  wXnickName: string
  createTime: string
  content: string
  /** stored path of a picture or a video */
  url?: string
}

/** What a station needs to write claims off. */
export interface WriteOff {
  /** stored path of the code that the station scans */
  qrcodeUrl: string
  startTime?: string
  endTime?: string
  /** joined by "," */
  serviceItemsName?: string
  operatorName: string
  operatorID?: number
  postHouseName: string
  address1: string
  latitude: Loose
  longitude: Loose
}

/** The driver who claims. */
interface Claimant {
  userName: string
  phome: string
  userId: number
}
interface Pages {
  page: number
  size: number
}
/** Some lists come without a word on success. */
interface List<Row> {
  data?: Row[] | null
}
interface StateInData {
  data?: { state?: number; message?: string } | null
}

const codeOne = { accept: ({ code }: { code: number | string }): boolean => Number(code) === 1 }
const stateInData = {
  accept: ({ data }: StateInData): boolean => Number(data?.state) === 1,
  says: ({ data }: StateInData): string | undefined => data?.message,
}

/** Driver service stations: their free items, who has claimed them, and what drivers say. */
export const stations = calls(content, {
  /* stations and what they offer */
  GetHPostHouseList: get<Pages & { Name?: string; Longitude?: number; Latitude?: number }, List<HPostHouse>>(
    '/api/HPostHouse/GetHPostHouseList',
  ),
  /** nearest first, or with one of the two flags the most visited or the best */
  GetHPostHouseList2: post<
    { page: number; longitude?: number; latitude?: number; reNum?: 'true'; score?: 'true' },
    List<HPostHouse>
  >('/api/HPostHouse/GetHPostHouseList2'),
  GetHPostHouseByIdAsyn: get<
    { Id: number | string },
    ContentReply<{ detail: HPostHouse; hMyService?: StationGift[] | null; hEvaluatlist?: HEvaluateRecord[] | null }>
  >('/api/HPostHouse/GetHPostHouseByIdAsyn'),
  GetHServiceItemsByIdAsyn: get<
    { Id: number | string },
    ContentReply<{ detail: HServiceItems; hMyService?: HPostHouse[] | null; hEvaluatlist?: HEvaluateRecord[] | null }>
  >('/api/HPostHouse/GetHServiceItemsByIdAsyn'),
  GetXZPostHouseList: get<Pages & { ServiceItemsId: number | string }, List<MyServiceItems>>(
    '/api/HPostHouse/GetXZPostHouseList',
  ),
  HPostHouseServiceItemsLoad: get<{ PostHouseId: number | string }, ContentCodeReply<ClaimableItem[] | null>>(
    '/api/HPostHouse/ServiceItemsLoad',
  ),

  /* claims */
  /** `cph` is the whole plate, `region` and `prefix` its first two characters, `myServiceItemsId` one offering */
  InsertHEvaluateRecord: post<
    Claimant & { cph: string; region: string; prefix: string; myServiceItemsId: number },
    StateInData
  >('/api/HPostHouse/InsertHEvaluateRecord', stateInData),
  /** `myServiceItemsId` is offerings joined by ","; a refusal may name those that were claimed before */
  InsertHEvaluateRecord2: post<
    Claimant & { myServiceItemsId: string },
    ContentCodeReply<{ name: string }[] | null | undefined>
  >('/api/HPostHouse/InsertHEvaluateRecord2', {
    says: ({ data }) => (Array.isArray(data) ? data.map(({ name }) => `${name}重复领取,`).join('') : ''),
  }),
  /** `msg` is "未领取" unless the user has claimed this offering today */
  GetReceivingRecordByIdAsyn: get<{ UserId: number; MyServiceItemsId: number }, { msg?: string }>(
    '/api/HPostHouse/GetReceivingRecordByIdAsyn',
    { accept: () => true },
  ),
  /** Everybody's latest. `MyServiceItemsId` is an item here, not an offering. */
  GetHReceivingRecordList: get<Pages & { MyServiceItemsId: number | string }, List<HReceivingRecord>>(
    '/api/HPostHouse/GetHReceivingRecordList',
  ),
  /** the user's own */
  GetUserHReceivingRecordList2: get<Pages, List<HReceivingRecord>>('/api/HPostHouse/GetUserHReceivingRecordList2'),
  /** `RecordIds` is claims joined by "," */
  HPostHouseGetHxDetail: get<{ RecordIds: string; type: 'app' }, ContentCodeReply<WriteOff>>(
    '/api/HPostHouse/GetHxDetail',
  ),

  /* comments and reports */
  GetServiceHEvaluateRecordList: get<
    Pages & { PostHouseId: number | string; ServiceItemsId: number | string },
    List<HEvaluateRecord>
  >('/api/HPostHouse/GetServiceHEvaluateRecordList'),
  /** the user's own */
  GetHEvaluateRecordList: get<Pages & { UserId: number }, List<HEvaluateRecord>>(
    '/api/HPostHouse/GetHEvaluateRecordList',
  ),
  /** `url` is a stored path or empty; `urlType` 1 a picture, 2 a video or nothing */
  HEvaluateRecordAdd: post<
    {
      url: string
      score: number
      urlType: 1 | 2
      serviceItemsId: number
      postHouseId: number
      content: string
      /** the claim's id */
      ReceivingRecordId: number
    },
    ContentCodeReply<{ message?: string } | null>
  >('/api/HEvaluateRecord/Add', codeOne),
  GetComplaintTypeDic: post<object, ContentCodeReply<{ key: number | string; value: string }[] | null>>(
    '/api/HEvaluateRecord/GetComplaintTypeDic',
    codeOne,
  ),
  /** `type` is a key of those */
  AddHComplaint: post<
    { postHouseId: number; url: string; serviceItemsId: number; type: number | string; content: string },
    StateInData
  >('/api/HEvaluateRecord/AddHComplaint', stateInData),
  HComplaintList: post<
    { postHouseId: number | string; page: number; rows: number },
    ContentCodeReply<{ data?: HComplaint[] | null } | null>
  >('/api/HEvaluateRecord/HComplaintList'),
})
