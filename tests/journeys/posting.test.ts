/*
 * Writes posts through the form and compares them with the backend's rows, once from within a
 * topic and once with a draft that outlives a reload. In the second, the topic is created halfway
 * through the post, so text, picture and topic must come together again in one row.
 */
import { expect } from 'vitest'
import { posts, topics } from '../../backend/content/circleRows.ts'
import { journey } from '../journey.ts'

journey(
  'a post with two pictures is in the topic that it was written under',
  { user: 1001, at: 'circle/pages/topic_detail/topic_detail?id=2' },
  async phone => {
    await phone.tap('参与话题')
    await phone.sees('#今天拉了什么货')
    await phone.type('说点什么吧~', '一车西瓜进城，一个没破')
    await phone.pick('添加图片', 'a.jpg', 'b.jpg')
    await phone.tap('发布')
    await phone.isAt('circle/pages/topic_detail/topic_detail')
    await phone.sees(/一车西瓜进城/)
    const post = phone.backend.rows(posts)[0]!
    // imgUrl joins its pictures with commas: two give two parts, while one or none would give a
    // single part.
    expect([post.topicId, post.imgUrl.split(',').length]).toEqual([2, 2])
  },
)

journey(
  'a post survives the end of the app, and goes out under a topic made on the way',
  { user: 1001, at: 'circle/pages/circle/circle' },
  async phone => {
    await phone.tap('发布动态')
    await phone.pick('添加图片', 'noodles.jpg')
    await phone.sees('1/9')
    await phone.reload()
    await phone.sees('接着上次没发布的内容写')
    // The counter is back without another pick, so the picture was kept with the draft.
    await phone.sees('1/9')
    await phone.type('说点什么吧~', '服务区的面，十五块一大碗')

    await phone.tap('话题')
    await phone.type('搜索热门话题', '服务区美食')
    await phone.sees('没有这个话题，创建一个吧')
    await phone.tap('创建话题')
    await phone.pick('添加图片', 'logo.jpg')
    await phone.type('为你的话题做个简单介绍吧~', '哪个服务区的饭好吃？')
    await phone.tap('.van-button')
    await phone.sees('正在努力审核')
    await phone.tap('确定')
    await phone.tap(/服务区美食/)
    await phone.sees('#服务区美食')
    await phone.tap('发布')
    await phone.isAt('circle/pages/circle/circle')

    const [post, topic] = [phone.backend.rows(posts)[0]!, phone.backend.rows(topics)[0]!]
    // Compares with the id of the topic just made, so a post under some other topic fails.
    expect(post).toMatchObject({ content: '服务区的面，十五块一大碗', topicId: topic.topicId })
    expect(post.imgUrl).not.toBe('')
  },
)
