/*
 * Seeds the members the backend starts with, their logins and who follows whom. Members come from
 * a list of names, and logins and follows are derived from the rows of users, so their ids point
 * at seeded members. A member is built in layers: blankUser gives each field a value, drawn
 * details go over it, and bindings has the last word. The functions handed to collection read
 * constants declared further down, so they must not run before this module has finished loading.
 */
import { picture } from '../pictures/paths.ts'
import { random } from '../random.ts'
import { daysAgo, timeText } from '../time.ts'
import { collection } from '../world.ts'

/** A member of the app, as the content backend tells the app at sign-in. */
export interface User {
  id: number
  /** the phone number that signs in */
  account: string
  tel: string
  telephone: string
  wxnickName: string
  /** taken as it comes, without the image host */
  wxavatarUrl: string
  wxprofiles: string
  fullName: string
  /** 1 man, 2 woman, 0 not told */
  wxgender: number
  wxbirthday: string
  /** names, not ids */
  provinceId: string
  cityId: string
  jobId: number
  /**
   * Stays 0 in the seeded rows, like attentions; signIn counts the follows rows and puts the real
   * figures in its reply.
   */
  fans: number
  attentions: number
  /** 1 = muted: may not write comments */
  handle: number
  isRealName: number
  /** check-in reminder */
  ists: number
  createTime: string
  /** the fleet's staff account */
  accountBinding: string
  bindQmId: number
  dAccount: string
  dName: string
  /** the fleet's driver */
  bindQmDriverId: number
  wxAccountBinding: string
  bindWXId: number
  /** the lease store's merchant */
  bindzlid: number
  sellerId: number
  audit: number
}

/** What a member signs in with; never part of a reply. */
export interface Login {
  userId: number
  pwd: string
  openId: string
}

/**
 * userId is the one who follows, toUserId the one followed: signIn counts the first for attentions
 * and the second for fans.
 */
export interface Follow {
  followId: number
  userId: number
  toUserId: number
  createTime: string
}

/**
 * Shared by demoAccounts and the seeded logins, so the two can't drift apart.
 */
export const demoPassword = 'zv123456'

/** Whom `npm start` offers for a first look. */
export const demoAccounts = [
  { id: 1001, tel: '19900000001', pwd: demoPassword, name: '老陈跑城配', about: '司机、购车人，资料齐全' },
  { id: 1002, tel: '19900000002', pwd: demoPassword, name: '林车管', about: '车队管理，已绑定企业账号' },
  { id: 1003, tel: '19900000003', pwd: demoPassword, name: '阿军师傅', about: '租车司机，已绑定司机端' },
  { id: 1004, tel: '19900000004', pwd: demoPassword, name: '周记新能源维修', about: '维修厂老板，已绑定维修系统' },
  { id: 1005, tel: '19900000005', pwd: demoPassword, name: '', about: '刚注册的新用户' },
  { id: 1006, tel: '19900000006', pwd: demoPassword, name: '话多的老郑', about: '已被禁言的用户' },
  { id: 1007, tel: '19900000007', pwd: demoPassword, name: '绿能租车老丁', about: '租车商家，已绑定商家账号' },
  {
    id: 1033,
    tel: '19900000033',
    pwd: demoPassword,
    name: '二手车小袁',
    about: '二手车卖家，有在售、审核中和下架的车源',
  },
  { id: 1034, tel: '19900000034', pwd: demoPassword, name: '省电小能手', about: '卖家申请正在审核' },
]

/**
 * Dealt out by index modulo 14, so 1001 and 1015 both land in 深圳市.
 */
const cities = [
  ['广东省', '深圳市'],
  ['广东省', '广州市'],
  ['广东省', '东莞市'],
  ['广东省', '佛山市'],
  ['上海市', '上海市'],
  ['北京市', '北京市'],
  ['四川省', '成都市'],
  ['浙江省', '杭州市'],
  ['湖北省', '武汉市'],
  ['陕西省', '西安市'],
  ['江苏省', '苏州市'],
  ['河南省', '郑州市'],
  ['湖南省', '长沙市'],
  ['重庆市', '重庆市'],
] as const

/**
 * Nickname, a space, full name. The position sets the id, counting from 1001, so a name inserted
 * in the middle shifts the later ones away from their entries in demoAccounts and bindings. The
 * blank fifth entry has to stay: it leaves 1005 without names, and that makes the member fresh.
 */
const names = `老陈跑城配 陈志远|林车管 林晓峰|阿军师傅 黄建军|周记新能源维修 周国强| |话多的老郑 郑大勇
  绿能租车老丁 丁志远|跑冷链的小雨 李思雨|城配一哥 王磊|深圳小马哥 马俊杰|大表哥拉货 刘振华|电车老司机 赵卫东
  新能源老吴 吴文斌|珠三角专线 何志明|爱车的阿珍 谢玉珍|微面小周 周伟|搬家老孙 孙立国|绿牌达人 徐子豪|同城快送小胡 胡鹏
  川A跑腿侠 邓成|西安老秦 秦宝山|充电桩猎手 宋一鸣|轻卡之家 高建平|重卡兄弟 罗铁柱|快递点小叶 叶婷婷|冷藏车阿杰 梁文杰
  江城货的 彭浩|杭州小沈 沈佳怡|拉菜的老苏 苏福全|夜班司机老韩 韩冬|物流园阿彪 曾彪|车队长老冯 冯国栋|二手车小袁 袁野
  省电小能手 许诺|长沙伢子 唐亮|山城货运 蒋川|苏州老潘 潘建华|换电先锋 余海波|东莞跑厂的阿辉 蔡辉|郑州小田 田甜
  建材配送老魏 魏长青|顺路捎货 薛凯`
  .split(/[|\n]/)
  .map(name => name.trim().split(' '))

const signatures = [
  '安全第一，准时送达',
  '跑城配八年，换了电车再没加过油',
  '专拉建材家具，有货随时喊我',
  '每天两百公里，续航我最有发言权',
  '诚信为本，互相帮助',
  '新手上路，请多关照',
  '不超载，不疲劳，平安回家',
  '',
]

/**
 * Index 6, for example, becomes id 1007; cities[6] is 成都市, but bindings is spread last and puts
 * 深圳市 over it. A fresh member keeps mostly blank details and joined 0.1 days ago. Birthdays need
 * no calendar check, as the day never passes 28.
 */
export const users = collection<User>('id', () => {
  const chance = random('users')
  return names.map(([nickName = '', fullName = ''], index) => {
    const id = 1001 + index
    const tel = String(19900000001 + index)
    const [province, city] = cities[index % cities.length]!
    const fresh = !nickName
    const woman = /[雨珍婷怡甜诺]/.test(fullName)
    return {
      ...blankUser(id, tel),
      wxnickName: nickName,
      wxavatarUrl: fresh ? '' : picture.person(id, woman),
      wxprofiles: fresh ? '' : signatures[index % signatures.length]!,
      fullName,
      wxgender: fresh ? 0 : woman ? 2 : 1,
      wxbirthday: fresh ? '' : `${chance.whole(1972, 1999)}-0${chance.whole(1, 9)}-${chance.whole(10, 28)}`,
      provinceId: fresh ? '' : province,
      cityId: fresh ? '' : city,
      jobId: fresh ? 0 : chance.whole(1, 6),
      isRealName: fresh ? 0 : 1,
      createTime: daysAgo(fresh ? 0.1 : chance.whole(40, 900)),
      ...bindings[id],
    }
  })
})

/**
 * Keyed by user id. An id without an entry gives undefined, which spreads to nothing.
 */
const bindings: Record<number, Partial<User>> = {
  1002: { accountBinding: 'linxf', bindQmId: 1, dAccount: 'linxf', dName: '鹏程绿运车队' },
  1003: { bindQmDriverId: 1 },
  1004: { wxAccountBinding: 'zhouji', bindWXId: 1 },
  1006: { handle: 1 },
  1007: { provinceId: '广东省', cityId: '深圳市', bindzlid: 1 },
}

/**
 * Also the starting row for people who sign up later. The return type makes a field that is added
 * to User but forgotten here a compile error.
 */
export const blankUser = (id: number, tel: string): User => ({
  id,
  account: tel,
  tel,
  telephone: tel,
  wxnickName: '',
  wxavatarUrl: '',
  wxprofiles: '',
  fullName: '',
  wxgender: 0,
  wxbirthday: '',
  provinceId: '',
  cityId: '',
  jobId: 0,
  fans: 0,
  attentions: 0,
  handle: 0,
  isRealName: 0,
  ists: 0,
  createTime: timeText(new Date()),
  accountBinding: '',
  bindQmId: 0,
  dAccount: '',
  dName: '',
  bindQmDriverId: 0,
  wxAccountBinding: '',
  bindWXId: 0,
  bindzlid: 0,
  sellerId: 0,
  audit: -2,
})

/**
 * ResetPassword and BindPhone rely on finding a row here for each member.
 */
export const logins = collection<Login>('userId', ({ rows }) =>
  rows(users).map(user => ({ userId: user.id, pwd: demoPassword, openId: '' })),
)

/**
 * Pairs of a member with themselves go before the numbering, so followId runs from 1 without gaps.
 */
export const follows = collection<Follow>('followId', ({ rows }) => {
  const chance = random('follows')
  const everyone = rows(users).filter(user => user.wxnickName)
  const pairs = everyone.flatMap(user =>
    chance.some(everyone, chance.whole(2, 9)).map(other => ({ userId: user.id, toUserId: other.id })),
  )
  return pairs
    .filter(({ userId, toUserId }) => userId !== toUserId)
    .map((pair, index) => ({ followId: index + 1, ...pair, createTime: daysAgo(chance.whole(0, 200)) }))
})
