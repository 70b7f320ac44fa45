/*
 * Sets up the stored complaints and the comments on them. Each line of `told` becomes one
 * complaint, whose state says how many steps it has been through. The last part hands `fill` a new
 * source for the shared comments, which runs the earlier one first and adds comments on approved
 * complaints after its rows.
 */
import { models } from '../../catalogue/cars.ts'
import { users } from '../../catalogue/users.ts'
import { clips, picture } from '../../pictures/paths.ts'
import { random } from '../../random.ts'
import { daysAgo } from '../../time.ts'
import { collection, fill } from '../../world.ts'
import { comments } from '../article.ts'

/** What `classId` and `addType` call a complaint: comments on one, its likes and its comments' likes. */
export const ON_COMPLAINT = 23
export const COMPLAINT_LIKE = '8'
export const COMMENT_LIKE = '9'

export interface Complaint {
  cid: number
  userId: number
  /** 1 before the sale, 2 after it, 3 quality, 10 anything else */
  type: number
  title: string
  text: string
  /** the business, and its picture */
  merchant: string
  logo: string
  /** a model, or 0 */
  carId: number
  photos: string[]
  /**
   * Takes the place of photos: a complaint has one or the other, both in the rows made here and in
   * those sent in.
   */
  video?: { path: string; cover: string }
  createTime: string
  /** likes from before anybody kept count of who gave them */
  likes: number
  /** What was said as it went on: filed, approved, in process, answered, and the verdict. So many say how it stands. */
  steps: { time: string; text: string }[]
}

// who complains, type, how far it is, photos (or a video), business, title, text, its answer
const told = `1001 2 4 3 深圳绿驰新能源服务站 质保期内更换电机控制器，被要求付一千八 车子刚跑四万公里，上坡报“驱动系统故障”。店里说控制器坏了，属于人为涉水，不给保。可那几天根本没下雨，行车记录都在。我每天靠这台车接单，停了六天，一天少挣五百多。 经查，控制器接插件密封不良属于质量问题，费用已全额退回，并赠送保养一次。给您添麻烦了，停运损失请提供流水，我们按天补。
1001 1 1 0 广州众达汽车贸易有限公司 定金说好可退，现在改口了 签的是意向单，写着七天内可退。第五天去退，说只能抵车款。 -
1012 3 5 clip 东莞恒运新能源 新车提回来尾门一直异响 走烂路像敲锣一样，视频里能听见。去了两次店里，拧拧螺丝就让我走了，第二天照响。 已更换尾门锁扣和缓冲胶，并做了路试。
1018 2 3 2 佛山顺通维修中心 保养等了两天，说好的当天取车 预约的是上午九点，到了才告诉我前面还排着八台。第二天中午才弄完，也没人打个电话。 -
1023 1 2 1 深圳捷运汽车销售 宣传续航三百二，实际只能跑一百九 空车、不开空调、限速八十，充满电从龙岗到惠州来回都悬。销售当时拍着胸脯说城配一天一充。现在一天两充，中午还得排队，一趟活就这么没了。我不是不懂电车打折，可打六折也太离谱了吧？ -
1005 10 2 0 某充电站 停车费和宣传的不一样 写着充电免两小时停车，出场还是收了我十五。 -
1010 3 4 4 成都川驰新能源汽车 半年换了三次空调压缩机 夏天拉生鲜，驾驶室四十多度。每次换完管两个月。我只想知道到底是哪里的问题。 第三次更换时已加装减震支架，延长该部件质保至三年。
1027 2 2 0 杭州远拓服务站 换下来的旧件不给看 换了两个刹车片，收了六百八。我说旧的拿给我看看，说已经扔了。 -
1031 1 3 1 武汉江城货车城 说好送的货厢加高，提车那天没影了 合同背面手写了“送货厢加高二十公分”，销售离职了，新来的说不认。 -
1015 3 5 2 西安秦运汽车 仪表黑屏，高速上什么都看不见 跑西宝高速，仪表突然黑了，速度、电量全没有。只能跟着前车慢慢挪到服务区。 已升级仪表软件并更换线束，召回同批次车辆检查。
1020 10 3 0 同城快运平台 申诉三次都是机器人回复 客户地址写错，超时扣了我八十。申诉上传了通话记录，秒回“已核实，维持原判”。 -
1036 2 4 0 苏州姑苏电动车服务中心 事故车修了四十天还没交车 保险都赔完了，店里一直说等件。租车跑活每天贴一百六。 配件已于昨日到货，三日内交车，期间租车费用由我店承担一半。
1009 1 2 0 上海沪运汽车销售服务有限公司（国家级新能源商用车示范经销单位） 贷款手续费合同里没有，放款时多扣了三千六百块 签合同的时候一条条问过，都说没有别的费用了。放款那天少了三千六，说是“金融服务费”，连收据都不给开。 -
1025 3 2 3 郑州中原新能源 货厢地板三个月就起皮锈穿 拉的都是纸箱，没沾过水。问了同一批提车的，五台里有三台这样。 -
1033 10 2 0 某停车场 充电位长期被油车占着 管理员说他也没办法，那我充电找谁？ -
1022 2 5 1 重庆山城货运服务站 换电后少了一格电，店里不认账 换上来的电池显示满电，跑出去二十公里掉到七成。 已核对换电记录，退回差额电费四十二元。
1029 1 3 0 长沙湘驰汽车 提的是库存车，按新车价卖的 铭牌上是去年三月产的，提车时说刚下线。轮胎日期也对得上。 -
1013 3 2 2 北京京运通新能源 倒车影像一下雨就花屏 店里说都这样。都这样就不修了？ -`

/**
 * The order matters, as a step's place in the list is its status. The business's answer comes
 * fourth and the verdict fifth.
 */
const heard = ['提交了投诉，等待平台核实。', '投诉内容属实，已对外公开。', '已联系商家，请等待答复。']
const verdict = '满意，问题已经解决，谢谢平台。'

export const complaints = collection<Complaint>('cid', ({ rows }) => {
  const all = told.split('\n')
  const cars = rows(models)
  return all.map((line, index) => {
    // Fields are parted by single spaces, so none of the texts may contain one. A '-' stands for
    // no answer and is used only with states below 4, where the cut below leaves it out.
    const [userId, type, state, shots, merchant = '', title = '', text = '', answer = ''] = line.split(' ')
    // Ids count down: the first of the 18 lines gets 18, the last gets 1.
    const cid = all.length - index
    // Age in days: 3, 1, 9, 13 and then four more for each line, so the second line is the newest.
    const age = index < 2 ? 3 - index * 2 : 1 + index * 4
    const reached = [...heard, answer, verdict].slice(0, Number(state))
    // Each step comes a sixth of the age after the one before. The third line, nine days old with
    // five steps, has them 9, 7.5, 6, 4.5 and 3 days ago. For `clip`, `Number` gives NaN, so there
    // are no photos.
    return {
      cid,
      userId: Number(userId),
      type: Number(type),
      title,
      text,
      merchant,
      logo: picture.badge(merchant.slice(0, 2), cid),
      carId: type === '10' ? 0 : cars[(index * 7) % cars.length]!.carID,
      photos: Array.from({ length: Number(shots) || 0 }, (_, at) =>
        picture.scene((['depot', 'shop', 'road', 'charge'] as const)[at % 4]!, `told${cid}~${at}`),
      ),
      ...(shots === 'clip' && {
        video: { path: `${clips.depot}?v=told${cid}`, cover: picture.scene('depot', `told${cid}`) },
      }),
      createTime: daysAgo(age),
      likes: Number(state) > 1 ? (cid * 37) % 90 : 0,
      steps: reached.map((said, at) => ({ time: daysAgo(age * (1 - at / 6)), text: said })),
    }
  })
})

const replies = `我也遇到过，后来是找厂家热线才解决的。
把合同和聊天记录留好，平台会管的。
同款车，同样的毛病，顶上去让更多人看到。
这家店我去过，态度是真不行。
等一个结果，解决了说一声。
支持维权！司机挣点钱不容易。
先别急，配件确实缺货，我的也等了半个月。
多少公里了？过了质保就麻烦了。`.split('\n')

/** Comments of all kinds lie in one book. */
const others = comments.seed
// `others` is read before this call, so that the function given here can still run the earlier
// source.
fill(comments, world => {
  const before = others(world)
  const chance = random('complaint comments')
  const people = world.rows(users).filter(user => user.wxnickName && !user.handle)
  const said = world.rows(complaints).flatMap(({ cid, createTime, steps }) => {
    // A complaint with a single step isn't public yet, so it gets no comments.
    const texts = chance.some(steps.length > 1 ? replies : [], chance.whole(0, 5))
    // As many people are picked as there are texts, so that `at` stays within `texts`.
    return chance.some(people, texts.length).map(({ id: userId, wxnickName: nickName, wxavatarUrl: userIcon }, at) => {
      return { newsId: cid, userId, nickName, userIcon, content: texts[at]!, createTime }
    })
  })
  const plain = { classId: ON_COMPLAINT, threadId: 0, replayNickName: '' }
  // Ids go on from the number of earlier comments: after 40 of them the first is 41. That keeps
  // them unique only while the earlier ids don't exceed their count.
  return [...before, ...said.map((comment, index) => ({ ...plain, ...comment, id: before.length + index + 1 }))]
})
