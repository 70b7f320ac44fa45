/*
 * Keeps private letters between members, fills them with demo conversations, and serves the list
 * of conversations, a single conversation and the sending of a letter. The seed puts the newest
 * letter first, and the routes build on that order: the list takes the first letter it meets as a
 * partner's latest, and the conversation is turned round before it is sent. Opening a conversation
 * marks its received letters as read, which lowers the unread numbers given by the list and by
 * `unreadLetters`.
 */
import { follows, users } from '../catalogue/users.ts'
import { random } from '../random.ts'
import { ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import { minutesAgo, now } from '../time.ts'
import { collection, type World } from '../world.ts'
import { byThemselves } from './asker.ts'

/** What one member writes to another; nobody else reads it. */
export interface Letter {
  letterId: number
  userId: number
  toUserId: number
  details: string
  /**
   * Compared as plain text when the demo letters are sorted, so its format must put earlier times
   * first.
   */
  createTime: string
  /**
   * Turns true once the recipient opens the conversation.
   */
  isRead: boolean
}

/** Whom the first demo user writes with, how many minutes ago the last letter came, how many are unread, and what was
 *  said: their own lines begin with ">". */
const talks: [other: number, ago: number, unread: number, lines: string][] = [
  [
    1004,
    6,
    2,
    `>周师傅，我那台轻卡右前轮有点吃胎，今天能过去看看吗？
可以，下午三点以后有工位
顺便把四轮定位做一下，半小时的事`,
  ],
  [
    1008,
    48,
    1,
    `>小雨你好，看你发的冷链线路，还缺车吗？
缺！4.2米冷藏，周一三五跑东莞到广州，要做过冷链的，温控记录要能导出来，方便的话把车辆照片和行驶证发我看一下，我这边跟调度对一下时间`,
  ],
  [1009, 190, 0, '哥，你上次说的那个卸货点几点关门？\n>晚上八点半，过了要跟保安打招呼\n好的，谢了'],
  [
    1002,
    60 * 9,
    0,
    '>林经理，车队还招司机吗？我朋友有C1，开过两年微面\n招的，让他直接来公司面试，带上驾驶证\n>太好了，明天就去',
  ],
  [1011, 60 * 22, 0, '看了你的续航实测，想请教一下冬天开暖风掉多少？\n>大概两成，座椅加热比暖风省电\n学到了'],
  [1003, 60 * 30, 0, '陈哥，充电桩那边排队吗？\n>不排，七号桩坏了别停那儿'],
  [1014, 60 * 51, 0, '>阿珍，你车的后视镜在哪儿换的？\n华南汽配城二楼，报我名字便宜二十'],
  [1018, 60 * 24 * 4, 0, '兄弟，同城单子你接不接？小件多，不用搬楼\n>接，发定位'],
  [1021, 60 * 24 * 6, 0, '你那台车卖了吗？\n>还没，想先开到年底'],
  [1023, 60 * 24 * 9, 0, '谢谢你上次帮忙搭电！\n>客气了，路上互相帮一把'],
  [1026, 60 * 24 * 16, 0, '>沈小姐，货已经送到，签收单拍给你了\n收到，辛苦师傅'],
  [1030, 60 * 24 * 33, 0, '冯队，年检在哪个站做的？\n>观澜那个站，不用预约'],
]

const places = ['华南城', '坂田', '虎门', '白云仓', '寮步', '龙华', '沙井', '厚街']

/** A partner of many months, whose letters fill screens. */
function longTalk(): string {
  const chance = random('long talk')
  return Array.from({ length: 60 }, () => {
    const [from, to] = chance.some(places, 2)
    const [ask, answer, end] = chance.pick([
      [`明天${from}到${to}有一趟，去不去？`, `>去，几点装货？`, `${chance.whole(6, 9)}点半，别迟到`],
      [`${to}那边下雨，路上慢点`, `>好，到了给你说`],
      [`>${from}的货装好了，${chance.whole(12, 60)}件`, '收到，我跟客户说一声'],
      [`回单记得拍照`, '>拍了，晚上一起发你'],
      [`>今天${to}查限行，绕了一下，晚二十分钟`, '没事，安全第一'],
    ])
    // Only the first template has a third line. Without the filter the missing one would be joined
    // as an empty string and become a blank letter.
    return [ask, answer, end].filter(Boolean).join('\n')
  }).join('\n')
}

/**
 * Letters are sorted oldest first to be numbered, so ids rise with time, and then reversed to be
 * stored newest first.
 */
export const letters = collection<Letter>('letterId', () =>
  [...talks, [1007, 60 * 3, 0, longTalk()] as const]
    .flatMap(([other, ago, unread, lines]) =>
      lines.split('\n').map((line, index, all) => {
        const mine = line.startsWith('>')
        // Letters that follow this one in the talk. With 1004 (3 lines, 6 minutes ago, 2 unread)
        // it runs 2, 1, 0: sent 14, 10 and 6 minutes ago, and only the first is read. Beyond 6 the
        // step grows from 4 to 300 minutes, so a long talk reaches back over weeks.
        const left = all.length - 1 - index
        return {
          userId: mine ? 1001 : other,
          toUserId: mine ? other : 1001,
          details: mine ? line.slice(1) : line,
          createTime: minutesAgo(ago + left * (left > 6 ? 300 : 4)),
          isRead: left >= unread,
        }
      }),
    )
    .toSorted((one, next) => one.createTime.localeCompare(next.createTime))
    .map((letter, index) => ({ letterId: index + 1, ...letter }))
    .toReversed(),
)

/**
 * Letters the member sent do not count, although they too are stored unread: that flag belongs to
 * the other side.
 */
export const unreadLetters = ({ rows }: World, userId: number): number =>
  rows(letters).filter(each => each.toUserId === userId && !each.isRead).length

/**
 * Expects `userId` to be one of the two; for an outsider it would return the sender. Callers check
 * that first.
 */
const otherOf = (letter: Letter, userId: number) => (letter.userId === userId ? letter.toUserId : letter.userId)

export default content(({ signedIn }) => {
  const inTheirName = byThemselves(signedIn, { named: true })
  // `shown` is whose name and picture go on the row: the partner in the list, the writer in a
  // conversation. `isattention` is about the partner in both cases. A member who is gone gets
  // empty strings.
  const rowFor = ({ rows, find }: World, letter: Letter, reader: number, shown: number) => ({
    ...letter,
    wXnickName: find(users, shown)?.wxnickName ?? '',
    wxAvatarUrl: find(users, shown)?.wxavatarUrl ?? '',
    isattention: Number(
      rows(follows).some(each => each.userId === reader && each.toUserId === otherOf(letter, reader)),
    ),
  })

  inTheirName.get('/api/Circle/GetDmUserList', world => {
    const reader = world.user.id
    const latest = new Map<number, Letter>()
    for (const letter of world.rows(letters)) {
      const other = otherOf(letter, reader)
      // The first letter per partner wins, and a Map keeps insertion order, so conversations are
      // ordered by their latest letter.
      if ([letter.userId, letter.toUserId].includes(reader) && !latest.has(other)) latest.set(other, letter)
    }
    // Paging comes first, so unread letters are counted only for the partners on this page. The
    // keys after the spread replace the letter's own `userId` and `isRead`.
    return ok(
      world.page([...latest]).map(([userId, letter]) => ({
        ...rowFor(world, letter, reader, userId),
        userId,
        isRead: world.rows(letters).filter(each => each.userId === userId && each.toUserId === reader && !each.isRead)
          .length,
      })),
    )
  })

  /** Here `userId` is the other member; `toUserId` is who reads. */
  signedIn.get('/api/Circle/GetDmUserDetail', world => {
    const reader = world.user.id
    const other = Number(world.query.userId)
    // A missing `toUserId` becomes NaN, which equals no id and is refused too.
    if (Number(world.query.toUserId) !== reader) return refuse('用户与登录的账号不符')
    const between = world
      .rows(letters)
      .filter(each => [each.userId, each.toUserId].includes(reader) && otherOf(each, reader) === other)
    // What somebody wrote before they left can still be read.
    if (!between.length && !world.find(users, other)) return refuse('用户不存在')
    // The rows are copies, made before the next line marks the letters. The other way round, new
    // letters would already show as read in this answer.
    const found = between.map(letter => rowFor(world, letter, reader, letter.userId))
    for (const letter of between) if (letter.toUserId === reader) letter.isRead = true
    return ok(found.reverse())
  })

  inTheirName.post<{ toUserId: number; details: string }>('/api/Circle/AddLetter', ({ body, user, find, add }) => {
    const other = find(users, body.toUserId)
    if (!other) return refuse('用户不存在')
    if (other.id === user.id) return refuse('不能给自己发私信')
    if (!body.details) return refuse('请输入内容')
    // The ids come from the records found, not from the body, because letters are matched by
    // strict number comparison.
    add(letters, letterId => ({
      letterId,
      userId: user.id,
      toUserId: other.id,
      details: body.details,
      createTime: now(),
      isRead: false,
    }))
    return ok(1, '发送成功')
  })
})
