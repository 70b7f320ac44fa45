import { calls, get, post } from '@/runtime'
import { content } from '@/store/backends'
import type { Category } from './coupons'
import { orElse, withData, type ContentReply } from './replies'

export interface Liker {
  bbsId: number
  /** empty in entries that the app has added itself */
  logId: number | string
  userId: number
  /** whole address */
  wxAvatarUrl: string
}

/** A post: text with pictures, or one short video. */
export interface CircleDynamic {
  dynamicId: number
  createUserId: number
  wxnickName: string
  /** whole address */
  wxavatarUrl: string
  createTime: string
  /** the signed-in user follows the author */
  isAttention: boolean | number
  topicId: number
  topicName?: string
  /** stands before `content` */
  abstract?: string
  content: string
  /** stored paths, joined by "," */
  imgUrl?: string | null
  /** the video's cover; of several paths, joined by ",", the first */
  poster?: string | null
  videoUrl?: string | null
  /** seconds; only videos have one */
  duration?: number | null
  pointsInt: number
  commentcount: number
  /** the signed-in user likes it */
  isLog: boolean | number
  userDto?: Liker[] | null
  /** The detail only: 1 for a long article, whose heading is `content` */
  lengthType?: number
  /** HTML of a long article */
  contentDetails?: string | null
  isCollection?: boolean | number
}

/** A comment on a post, or an answer to one. */
export interface CircleComment {
  commentId: number
  dynamicId: number
  userId: number
  userName: string
  /** whole address */
  userAvatar: string
  details: string
  /** 0 on a comment to the post itself */
  toUserId: number
  toUserName: string
  createTime: string
  pointsInt: number
}
export interface NewComment {
  /** 0, or the comment that an answer is filed under */
  parentId: number | string
  details: string
  userId: number
  userName: string
  toUserId: number
  toUserName: string
  dynamicId: number | string
}

export interface CircleTopic {
  topicId: number
  topicName: string
  /** stored path */
  topicLogo: string
  topicContent: string
  /** members who take part */
  allcount: number
  /** reads */
  hits: number
  createTime: string
}

/** An activity runs for a while under a topic of its own. */
export interface HotActivity {
  /** the topic's id */
  typeId: number
  topicName: string
  /** stored path */
  topicLogo: string
  strTime: string
  endTime: string
}

export interface NewPost {
  circleId: 0
  topicId: number
  content: string
  imgUrl: string
  poster: string
  videoUrl: string
  /** bytes */
  videoSize?: number
  /** seconds; makes it a video post */
  duration?: number
  createUserId: number
  wxnickName: string
  wxavatarUrl: string
  AreaName: string
  TypeId: 0
  /** JSON text: whom the post mentions */
  ToUserIndfo: string
}

interface NewTopic {
  topicContent: string
  topicName: string
  topicLogo: string
  createUserID: number
  areaName: string
}

type Posts = ContentReply<CircleDynamic[] | null>
type Listed<Row> = ContentReply<{ list?: Row[] | null } | null>
type Found = ContentReply<{ Dynamiclist?: CircleDynamic[] | null } | null>

/** The member who asks: the id, or -1 for a visitor. Each call spells it its own way. */
export const circle = calls(content, {
  /** categories by what they are of: jobs are "T_DriverRecruitment" */
  getDynamicType: get<{ categoryname: string }, ContentReply<Category[] | null>>('/api/Circle/GetDynamicType'),

  /* posts */
  geRecommendCircleList: get<{ userid: number; areaName: string; keyword?: string; page: number }, Posts>(
    '/api/Circle/GeRecommendCircleList',
    withData,
  ),
  geHotCircleList: get<{ userid: number; page: number }, Posts>('/api/Circle/GeHotCircleList'),
  /** videos */
  getCircleIndexPage2: get<{ type: '1'; page: number; areaName: ''; categoryId: 0 }, Found>(
    '/api/Circle/getCircleIndexPage2',
    withData,
  ),
  /** `type`: 1 videos, 2 text with pictures */
  getCircleListBySearch: get<{ type: 1 | 2; keyword: string; areaName: ''; page: number; userID: number }, Found>(
    '/api/Circle/getCircleListBySearch',
  ),
  /** One video a page; `dynamicid` asks for the one to begin with. */
  GetCircleListTopN: get<{ type: 1; userId?: number; page: number; dynamicid?: number | string }, Posts>(
    '/api/Circle/GetCircleListTopN',
  ),
  getDynamicDetail: get<{ dynamicID: number | string; userId: number }, ContentReply<CircleDynamic>>(
    '/api/Circle/getDynamicDetail',
  ),
  getCenterDynamic: get<{ UserId: number | string; page: number }, Listed<CircleDynamic>>(
    '/api/Circle/GetCenterDynamic',
  ),
  GetMyCircleCollectionList: get<{ UserId: number | string; page: number }, Posts>('/api/Circle/GetMyCollectionList'),
  /** These rows spell their id `dynamicID`. */
  GetUserVideoList: get<
    { userid: number | string; page: number },
    ContentReply<(Omit<CircleDynamic, 'dynamicId'> & { dynamicID: number })[] | null>
  >('/api/Circle/GetUserVideoList'),
  addDynamic: post<NewPost, ContentReply>('/api/Circle/AddDynamic'),

  /* comments */
  getDynamicComment: get<{ dynamicID: number | string; page: number }, Listed<CircleComment>>(
    '/api/Circle/GetDynamicComment',
    withData,
  ),
  addComment: post<NewComment, ContentReply>('/api/Circle/AddComment', orElse('内容违规')),
  /** a comment with all its answers */
  getRepalyList: get<
    { commentID: number | string },
    ContentReply<{ comment: CircleComment; replay?: CircleComment[] | null }>
  >('/api/Circle/getRepalyList', withData),
  addCommentReplay: post<NewComment, ContentReply>('/api/Circle/AddCommentReplay', orElse('内容违规')),
  CircleDelComment: post<{ id: number; userID: number }, ContentReply>('/api/Circle/DelComment'),

  /* topics */
  getCircleTopicPage: get<{ page: number; size: number; type: 0; areaName: '' }, ContentReply<CircleTopic[] | null>>(
    '/api/Circle/GetCircleTopicPage',
    withData,
  ),
  topic_list: get<{ keyword: string; page: number }, ContentReply<CircleTopic[] | null>>(
    '/api/Circle/GetTopicListBySearch',
  ),
  topic_detail: get<{ topicId: number | string }, ContentReply<{ topiclist?: CircleTopic[] | null } | null>>(
    '/api/Circle/getTopicDetail',
    withData,
  ),
  topic_dyna: get<{ UserID: number; TopicID: number | string; page: number }, Listed<CircleDynamic>>(
    '/api/Circle/GetTopicDynamicBySearch',
  ),
  addTopicHits: get<{ topicId: number | string }, ContentReply>('/api/Circle/addTopicHits', { quiet: true }),
  CircleAddTopic: post<NewTopic, ContentReply>('/api/Circle/AddTopic'),
  GetHotTopicTopN: get<{ num: number }, ContentReply<CircleTopic[] | null>>('/api/Index/GetHotTopicTopN'),
  GetCircleTopicList: get<{ page: number }, ContentReply<HotActivity[] | null>>('/api/Index/GetCircleTopicList'),
})
