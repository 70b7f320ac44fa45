import type { HotActivity } from '$ajax/circle'
import { series } from '../catalogue/cars.ts'
import { users, type User } from '../catalogue/users.ts'
import { picture } from '../pictures/paths.ts'
import { random } from '../random.ts'
import { daysAgo, minutesAgo } from '../time.ts'
import { collection, type World } from '../world.ts'
import { activities, captions, cheers, essays, talks, topicIntros, type Talk } from './circleTexts.ts'

export interface Topic {
  topicId: number
  topicName: string
  topicLogo: string
  topicContent: string
  hits: number
  createTime: string
  createUserID: number
  areaName: string
}

export type Activity = HotActivity

/** A post as it's kept; who likes it, and whom the reader follows, is added to each answer. */
export interface Post {
  dynamicId: number
  createUserId: number
  createTime: string
  topicId: number
  abstract: string
  content: string
  imgUrl: string
  poster: string
  videoUrl: string
  duration: number | null
  lengthType: number
  contentDetails: string
  areaName: string
  /** members who liked it before the world began */
  likers: number[]
  /** and how many more there are */
  likes: number
}

export interface PostComment {
  commentId: number
  dynamicId: number
  /** 0, or the comment that an answer stands under */
  parentId: number
  userId: number
  details: string
  toUserId: number
  createTime: string
}

export const topics = collection<Topic>('topicId', ({ rows }) => {
  const chance = random('topics')
  const named = [
    ...talks.map(({ topic, scenes }, index) => [topic, topicIntros[index]!, scenes[0]!] as const),
    ...activities.map(([name, intro]) => [name, intro, chance.pick(['expo', 'road', 'charge'] as const)] as const),
  ]
  return named.map(([topicName, topicContent, scene], index) => ({
    topicId: index + 1,
    topicName,
    topicLogo: picture.scene(scene, `topic${index}`),
    topicContent,
    hits: chance.whole(800, 36_000),
    createTime: daysAgo(chance.whole(10, 200)),
    createUserID: chance.pick(rows(users)).id,
    areaName: '',
  }))
})

export const hotActivities = collection<Activity>('typeId', ({ rows }) =>
  rows(topics)
    .slice(talks.length)
    .map(({ topicId, topicName, topicContent }, index) => ({
      typeId: topicId,
      topicName,
      topicLogo: picture.banner(topicName, topicContent.slice(0, 12), topicId),
      strTime: daysAgo(4 + index * 9),
      endTime: daysAgo(index * 9 - 26),
    })),
)

const places = [
  '江南批发市场',
  '清湖物流园',
  '白云货运站',
  '城东建材城',
  '南站货场',
  '高新产业园',
  '海吉星',
  '龙岗仓库',
]

type Chance = ReturnType<typeof random>

const fill = (text: string, chance: Chance, { cityId }: User, { rows }: World): string => {
  const values: Record<string, () => string | number> = {
    city: () => cityId.replace('市', ''),
    place: () => chance.pick(places),
    series: () => chance.pick(rows(series)).seriesName,
    fee: () => `0.${chance.whole(32, 58)}元`,
    fare: () => `${chance.whole(28, 96) * 10}元`,
    km: () => chance.whole(90, 260),
    budget: () => chance.whole(7, 19),
    piles: () => chance.whole(6, 40),
    minutes: () => chance.whole(32, 55),
    month: () => chance.whole(3, 20),
    money: () => chance.whole(8, 42) * 100,
    count: () => chance.whole(12, 80),
    count2: () => chance.whole(2, 20),
    tip: () => chance.whole(5, 30) * 10,
    left: () => chance.whole(12, 38),
    wan: () => chance.whole(5, 18),
    meal: () => chance.whole(10, 18),
  }
  return text.replace(/\{(\w+)\}/g, (_, name: string) => String(values[name]!()))
}

const photo = (talk: Talk, chance: Chance): string => {
  const id = chance.whole(1, 900)
  return chance.share() < 0.5
    ? picture.scene(chance.pick(talk.scenes), id)
    : picture.car(chance.pick(talk.cars), id, chance.pick(talk.views))
}

/** how many pictures people take */
const counts = [1, 3, 1, 2, 6, 1, 4, 3, 9, 1, 3, 2, 5, 1, 3]

const WITH_PICTURES = 300
const VIDEOS = 40

export const posts = collection<Post>('dynamicId', world => {
  const chance = random('posts')
  const members = world.rows(users).filter(user => user.wxnickName)
  const total = WITH_PICTURES + VIDEOS + WITH_PICTURES / 20 + essays.length
  let minutes = 2
  const made = { pictures: 0, videos: 0, essays: 0 }

  return Array.from({ length: total }, (_, index): Post => {
    const author = chance.pick(members)
    const post: Post = {
      dynamicId: total - index,
      createUserId: author.id,
      createTime: minutesAgo(minutes),
      topicId: 0,
      abstract: '',
      content: '',
      imgUrl: '',
      poster: '',
      videoUrl: '',
      duration: null,
      lengthType: 0,
      contentDetails: '',
      areaName: author.cityId,
      likers: chance.some(members.slice(6), chance.whole(0, 12)).map(user => user.id),
      likes: chance.share() < 0.2 ? chance.whole(20, 2400) : 0,
    }
    minutes += chance.whole(4, 110)

    if (index % 9 === 4 && made.videos < VIDEOS) return { ...post, ...video(made.videos++) }
    if (index % 150 === 20 && made.essays < essays.length) return { ...post, ...essay(made.essays++) }
    const number = made.pictures++
    const theme = number % talks.length
    const talk = talks[theme]!
    const turn = Math.floor(number / talks.length)
    const text = talk.begin[turn % 6]! + talk.end[turn % 5]!
    const pictures = number % 21 === 13 ? 0 : counts[number % counts.length]!
    return {
      ...post,
      topicId: number % 4 === 3 ? 0 : number % 17 === 5 ? talks.length + 1 + (turn % activities.length) : theme + 1,
      content: fill(text, chance, author, world),
      imgUrl:
        number % 31 === 7 ? tall(theme, number) : Array.from({ length: pictures }, () => photo(talk, chance)).join(),
    }
  })
})

/** Pictures that stand upright, cut from the scenes; see circle.ts. */
export const tall = (theme: number, id: number | string): string =>
  `/main_image/circle/${talks[theme % talks.length]!.scenes[0]}~${id}.jpg`

function video(number: number): Partial<Post> {
  const { theme, text } = captions[(number * 11) % captions.length]!
  const clip = `/main_image/circle/clips/${talks[theme]!.clip}`
  return {
    topicId: theme + 1,
    content: text,
    poster: `${clip}.jpg`,
    videoUrl: `${clip}.mp4?v=${number + 1}`,
    duration: 6,
  }
}

function essay(number: number): Partial<Post> {
  const [content, ...paragraphs] = essays[number]!
  const pictures = paragraphs.map((_, at) => picture.scene(at % 2 ? 'charge' : 'road', `essay${number}${at}`))
  return {
    content,
    lengthType: 1,
    imgUrl: pictures[0],
    contentDetails: paragraphs.map((text, at) => `<p>${text}</p><p><img src="${pictures[at]}"></p>`).join(''),
  }
}

export const postComments = collection<PostComment>('commentId', world => {
  const chance = random('comments')
  const members = world.rows(users).filter(user => user.wxnickName)
  const comments: PostComment[] = []
  for (const post of world.rows(posts)) {
    const answers = talks[post.topicId - 1]?.answers ?? talks[post.dynamicId % talks.length]!.answers
    const texts = chance.some([...answers, ...cheers], chance.pick([0, 1, 2, 3, 4, 6, 9]))
    const written = Date.parse(post.createTime)
    const age = (Date.now() - written) / 60_000
    for (const text of texts) {
      const author = chance.pick(members)
      const comment = {
        commentId: comments.length + 1,
        dynamicId: post.dynamicId,
        parentId: 0,
        userId: author.id,
        details: fill(text, chance, author, world),
        toUserId: 0,
        createTime: minutesAgo(age * chance.share()),
      }
      comments.push(comment)
      if (chance.share() < 0.3)
        comments.push({
          ...comment,
          commentId: comments.length + 1,
          parentId: comment.commentId,
          userId: post.createUserId,
          toUserId: author.id,
          details: chance.pick(['谢谢支持', '对，就是这样', '有空一起交流', '哈哈，辛苦大家了', '你那边情况怎么样？']),
          createTime: minutesAgo(0.5),
        })
    }
  }
  return comments.reverse()
})
