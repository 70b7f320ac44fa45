/*
 * Writes the news feed from stock titles and paragraphs. Columns hold title patterns and say which
 * paragraphs and pictures suit them; these are flattened into one ordered list of drafts, and each
 * draft becomes an article with its gaps filled in. The place in that list decides id and age, so
 * the newest article has the highest id. Everything else that varies is drawn from a source named
 * after the article's id.
 */
import { clips, clipSeconds, picture } from '../pictures/paths.ts'
import type { SceneName } from '../pictures/scenes.ts'
import { random } from '../random.ts'
import { minutesAgo } from '../time.ts'
import { collection } from '../world.ts'
import { makers } from './brands.ts'

export interface Article {
  newsId: number
  /** 1 a video, 0 an article */
  type: number
  /**
   * The finished title, with maker, city and number already filled in.
   */
  title: string
  source: string
  /**
   * Grows older faster down the list: the first article is 6 minutes old, the eleventh 6 + 500 +
   * 250 = 756 minutes.
   */
  createTime: string
  /**
   * The same picture as `coverUrl`.
   */
  picUrl: string
  /** seconds */
  duration: number
  /** the pictures of an article with several, joined with "," */
  layoutPath: string
  /**
   * The key to filter by. Names are no substitute: 推荐, 政策 and 重卡 each belong to two columns.
   */
  categoryId: number
  categoryName: string
  /**
   * HTML with four paragraphs, and a picture after the first and the third; empty for a video.
   */
  content: string
  /**
   * The first of the drawn paragraphs, which a video gets as well although its `content` is empty.
   */
  summary: string
  coverUrl: string
  /** the page that plays the video */
  videoUrl: string
  authorAvatar: string
  dzNum: number
  hits: number
}

/**
 * Taken from the keys of `paragraphs`, so the compiler rejects a column whose theme has no text.
 */
type Theme = keyof typeof paragraphs

/**
 * Each article draws four paragraphs of its theme, so a theme needs at least four. Those with
 * exactly four use the same text in all their articles.
 */
const paragraphs = {
  car: [
    '新车沿用家族化前脸，贯穿式灯带配合封闭格栅，辨识度不错。货厢采用全承载结构，内壁平整，尾门开度达到270度，叉车可以直接作业。',
    '动力方面，整车匹配磷酸铁锂电池与永磁同步电机，满载爬坡不吃力。官方给出的快充时间为20%充至80%约40分钟，午休一顿饭的工夫就能补能到位。',
    '座舱配备悬浮中控屏、倒车影像和多功能方向盘，座椅支持六向调节。对于每天在车上待十个小时的师傅来说，这些细节比参数更实在。',
    '按每天行驶180公里、每公里电费0.25元计算，一年下来比同级燃油车能省出三万元左右，基本可以覆盖大半年的车贷。',
    '我们在市区、环城高速和物流园区三种工况下连续跑了三天，表显电耗18.6kWh/100km，空调全程开启，续航达成率约为82%。',
  ],
  policy: [
    '文件明确，符合条件的新能源城市配送车辆可在中心城区全天通行，不再受早晚高峰限制，并可在指定临时停靠点免费装卸30分钟。',
    '补贴采取先买后补的方式，车主需在上牌后90天内通过线上平台提交行驶证、购车发票和营业执照，审核通过后十五个工作日内到账。',
    '业内人士认为，路权比补贴更能打动司机。通行时间延长两小时，意味着每天可以多跑一到两趟，回本周期明显缩短。',
    '需要提醒的是，报废旧车必须交由具备资质的回收企业处理，并保留报废机动车回收证明，否则无法申领置换补贴。',
  ],
  data: [
    '从车型结构看，微面与中面依旧是销量主力，合计占比超过五成；轻卡增速最快，同比增长六成以上，换电车型贡献了接近三分之一的增量。',
    '从区域看，珠三角、长三角和成渝地区合计占全国销量的58%，其中深圳、广州、成都位列前三，二线城市的增速首次超过一线城市。',
    '价格方面，主流车型终端成交价比年初下降约4%，但八年或五十万公里的电池质保正在成为标配，用户的关注点从便宜转向省心。',
    '分析认为，随着电池成本下行和充电网络加密，城配场景的电动化率有望在两年内突破七成，竞争将从价格转向服务网络和残值管理。',
  ],
  driverless: [
    '无人配送车最高时速40公里，单次可装载600件快递，依靠激光雷达与视觉融合感知，可以自动避让行人、识别红绿灯并靠边停车。',
    '网点负责人算了一笔账：一台车每月综合成本约2500元，能替代过去一名司机往返驿站的工作，快递员可以把时间花在派件上。',
    '目前车辆由后台安全员一对多远程监管，遇到施工或复杂路口时可随时接管。运营三个月以来，平均每千公里人工介入不到一次。',
    '专家表示，下一阶段的关键是跨区路权互认和保险责任划分，只有规则清楚了，规模化落地才会真正提速。',
  ],
  heavy: [
    '换电站五分钟即可完成一次电池更换，车辆不用排队等充电，往返港口与堆场的短倒运输效率提升约两成。',
    '以单程120公里的砂石运输为例，电动重卡每公里能耗成本约1.6元，而柴油车接近3元，一年十万公里就能省下十四万元。',
    '不少车队选择车电分离方案，整车首付降低近一半，电池按月租赁，电池衰减和残值的风险也一并交给了运营方。',
    '司机反馈，电动重卡起步平顺、噪音小，缓速能量回收让长下坡更安心，刹车片的更换周期也延长了一倍。',
  ],
  tips: [
    '出车前花三分钟绕车一圈：看胎压、看灯光、看货厢门锁，再确认剩余电量和导航路线，能避开大部分路上的麻烦。',
    '电池最怕长期亏电和长期满电。日常建议保持在20%到90%之间，停放超过一周时留一半电量，并断开低压总闸。',
    '接单别只看运费，要把空驶里程、装卸等待、停车费和电费一起算进去，换成每小时净收入再比较，心里才有数。',
    '冬天续航打折很正常。提前预热电池、平缓加速、少开大风量暖风，可以多跑出二三十公里。',
    '遇到货物超重或尺寸不符，先拍照留证，再联系平台和货主协商加价，千万不要抱着侥幸心理上路。',
  ],
  story: [
    '早上五点半，他已经在批发市场装好了第一车菜。十年前开柴油小货车，冬天要先烤半小时油箱；如今按下启动键就能走。',
    '“刚换电车那会儿心里也打鼓，怕半路没电。”跑了两个月后他发现，城里三公里就有一座充电站，真正焦虑的反而是找车位。',
    '车厢里贴着女儿画的画，副驾驶放着保温饭盒。他说跑车是苦一点，但每天能回家吃晚饭，比什么都强。',
    '现在他和三位老乡组了个小车队，固定给两家超市送货，账目记在手机上，月底一起分，谁家有事其他人就顶上。',
  ],
}

/**
 * A section of the news, with what is needed to make articles for it.
 */
interface Column {
  id: number
  name: string
  theme: Theme
  /**
   * Used in turn, starting over at the end; the first one is the cover of each article in the
   * column.
   */
  scenes: SceneName[]
  /** B, C and N stand for a maker, a city and a number */
  titles: string[]
  /**
   * Turns all articles of the column into videos.
   */
  video?: true
}

/**
 * The order counts: within each round the drafts follow it, so the columns at the top get the
 * newer articles. A column may hold up to ten titles, since the drafts are made in ten rounds; an
 * eleventh would never appear. Inserting a title shifts the ids of the drafts after it, and with
 * them their pictures and drawn texts.
 */
const columns: Column[] = [
  {
    id: 81,
    name: '推荐',
    theme: 'car',
    scenes: ['road', 'city', 'depot'],
    titles: [
      'B携手三家物流平台，首批N00台城配车在C交付',
      '城配司机的一天：从C凌晨四点的物流园说起',
      '新能源物流车怎么选？这五个参数比续航更重要',
      'B发布终身质保计划，三电系统不限里程',
      'C新增N座公共充电站，物流园区优先覆盖',
      '以租代购还是全款？算完这笔账你就明白了',
      '货厢多装一方，一年能多赚多少钱？',
      '充电五分钟跑一单，C推广超充进园区',
      '二手电动货车行情回暖，这几款最保值',
    ],
  },
  {
    id: 257,
    name: '新车',
    theme: 'car',
    scenes: ['expo', 'shop'],
    titles: [
      '续航突破N00公里，B新一代封闭货车上市',
      'B首款宽体轻客亮相C，货厢容积达14立方',
      '售价下探两万元，B中面推出城运版',
      '全系标配倒车影像，B小卡焕新登场',
      '专为冷链打造，B冷藏车正式开启预订',
      '三分钟看懂B新款微面：改了哪些地方',
      '换电版轻卡来了，B与C车队签下千台订单',
      '侧滑门加低地板，B新车瞄准快递市场',
    ],
  },
  {
    id: 258,
    name: '评测',
    theme: 'car',
    scenes: ['road', 'charge', 'city'],
    titles: [
      '满载一吨跑C环城，B中面实测电耗公布',
      '冬季零下五度，四款微面续航谁最扎实',
      '连开三天B轻卡，这些优缺点值得说说',
      '大空间和好停车能兼得吗？B大面深度体验',
      '爬坡、涉水、急刹，B小卡通过了全部考验',
      '两万公里长测：B的电池衰减了多少',
      '同价位对比：B和两位老对手谁更划算',
    ],
  },
  {
    id: 12,
    name: '政策',
    theme: 'policy',
    scenes: ['city', 'charge'],
    titles: [
      'C放宽新能源货车通行时段，早晚高峰也能进城',
      '老旧货车报废更新补贴细则公布，最高可领八万元',
      'C发布城市配送车辆标识管理办法，下月起施行',
      '新能源物流车购置税减免怎么申请？一文讲清',
      'C将建设N个绿色配送示范区',
      '充电桩进小区有新规，物业不得无故拒绝',
      '冷藏车年检周期调整，这些变化要留意',
      '多地推行货车电子通行码，线上三步即可办理',
    ],
  },
  {
    id: 11,
    name: '数据',
    theme: 'data',
    scenes: ['chart'],
    titles: [
      '上月新能源物流车销量出炉，轻卡同比增长六成',
      '一季度城配车上牌量：C首次进入前三',
      '微面市场格局生变，B跃升第二',
      '充电量数据看货运：夜间快充占比超过四成',
      '半年报：换电重卡保有量突破新高',
      '新能源轻客出口翻番，东南亚成最大市场',
      '司机收入调查：月均净收入九千元以上的占N%',
    ],
  },
  {
    id: 205,
    name: '洞察',
    theme: 'data',
    scenes: ['chart', 'depot'],
    titles: [
      '价格战之后，新能源商用车拼什么',
      '从卖车到卖运力，主机厂为何纷纷下场',
      '电池租赁模式跑通了吗？三家车队的真实账本',
      '城配电动化率逼近七成，下一个增量在哪里',
      '二手车残值难题，正在被谁解决',
      '县域市场崛起：渠道下沉的机会与陷阱',
      '冷链电动化的拐点，可能比想象中来得早',
      '为什么说服务网络决定商用车品牌的生死',
      '运价下行周期，车队如何守住利润',
      '解读B年报：毛利率回升背后的三个动作',
    ],
  },
  {
    id: 286,
    name: '推荐',
    theme: 'driverless',
    scenes: ['driverless'],
    titles: [
      '无人配送车开进C，一台车一天送六百件',
      '快递网点的新同事：不吃饭也不请假的无人车',
      'C发放N张无人配送车路权牌照',
      '一台无人车能省多少钱？网点老板亲自算账',
      '下雨天无人车还能跑吗？记者跟车一整天',
      '从园区走向街头，无人车迎来规模化元年',
    ],
  },
  {
    id: 287,
    name: '场景',
    theme: 'driverless',
    scenes: ['driverless', 'depot'],
    titles: [
      '生鲜、药品、洗衣：无人车还能送什么',
      '无人车夜间接驳，让菜市场提前一小时开门',
      '校园快递最后一公里，交给无人车',
      'C产业园试点无人车送餐，午高峰不再排队',
      '港区无人驾驶集卡编队作业实录',
    ],
  },
  {
    id: 288,
    name: '政策',
    theme: 'driverless',
    scenes: ['driverless', 'city'],
    titles: [
      'C出台无人配送车管理细则，明确事故责任划分',
      '无人车上路要满足哪些条件？最新要求汇总',
      '多城路权互认，无人车跨区不再换牌',
      '低速无人车保险方案发布，保额最高两百万元',
    ],
  },
  {
    id: 290,
    name: '企业',
    theme: 'driverless',
    scenes: ['driverless', 'expo'],
    titles: [
      'B成立无人车事业部，首款产品年内量产',
      '一年交付三千台，无人车企业如何跨过盈亏线',
      'B与C邮政合作，投放N0台无人邮递车',
      '无人车企业扎堆融资，资本看中了什么',
    ],
  },
  {
    id: 289,
    name: '技术',
    theme: 'driverless',
    scenes: ['driverless'],
    titles: [
      '激光雷达降到千元级，无人车成本再下台阶',
      '无人车如何看懂交警手势',
      '远程接管延迟低于一百毫秒，背后靠什么',
      '换电还是快充？无人车补能路线之争',
    ],
  },
  {
    id: 232,
    name: '重卡',
    theme: 'heavy',
    scenes: ['heavy'],
    titles: [
      '五分钟换电再出发，C港口跑起百台电动重卡',
      '电动重卡跑长途靠谱吗？跟车一千公里实测',
      'B重卡续航突破四百公里，瞄准干线物流',
      '砂石运输电动化，车队老板说真香',
      '重卡换电站半小时一座？高速补能网络提速',
      '420度电的大块头，B新款牵引车静态体验',
    ],
  },
  {
    id: 276,
    name: '重卡',
    theme: 'heavy',
    scenes: ['heavy', 'night'],
    titles: [
      '柴油车换电动，一年省下十四万是怎么算的',
      '矿区无人重卡二十四小时不停工',
      '电动重卡保险为什么贵？看看理赔数据',
      '夜班重卡司机：噪音小了，人没那么累了',
      'C钢厂短倒车队全部换成换电重卡',
    ],
  },
  {
    id: 227,
    name: '拉货',
    theme: 'tips',
    scenes: ['depot', 'road'],
    titles: [
      '新手拉货第一周，这八个坑千万别踩',
      '搬家单怎么报价不吃亏？老司机的公式送给你',
      '一天跑N单的师傅，路线是这样规划的',
      '货物捆绑有讲究，三种绑法适用不同货',
      '平台接单还是找固定货源？看完再决定',
      '雨季运输防潮指南：一块油布能省上千元',
    ],
  },
  {
    id: 228,
    name: '选车',
    theme: 'tips',
    scenes: ['shop', 'expo'],
    titles: [
      '预算八万买什么电动面包车？这四款值得看',
      '拉建材选小卡还是轻卡？先看这三点',
      '买车前一定要问销售的十个问题',
      '冷藏车怎么选机组：独立式和非独立式的区别',
      '两座还是五座？微面选错真的很麻烦',
      '验车清单请收藏：提车当天逐项打勾',
    ],
  },
  {
    id: 229,
    name: '养车',
    theme: 'tips',
    scenes: ['charge', 'shop'],
    titles: [
      '电动货车保养到底要花多少钱',
      '轮胎磨损不均？多半是这个原因',
      '夏天充电发烫别慌，先做这两步',
      '续航掉得快，先别急着换电池',
      '刹车异响自查指南，五分钟找到原因',
      '长途前的检查：比洗车更重要的七件事',
    ],
  },
  {
    id: 236,
    name: '行业观察',
    theme: 'data',
    scenes: ['chart', 'depot'],
    titles: [
      '同城货运平台抽成下调，司机能多拿多少',
      '物流园电动化改造，谁来出这笔钱',
      '前置仓越来越多，城配需求发生了什么变化',
      '快递进村提速，小型货车迎来新机会',
      '车队数字化：从一张排班表开始',
    ],
  },
  {
    id: 230,
    name: '司机故事',
    theme: 'story',
    scenes: ['night', 'road'],
    titles: [
      '从下岗工人到车队长，他用十二年跑出一个家',
      '夫妻档货车司机：一个开车一个导航',
      '90后姑娘开轻卡：装卸货我从不求人',
      '凌晨三点的C，他们正在给城市送早餐',
      '女儿高考那天，他推掉了所有订单',
    ],
  },
  {
    id: 5,
    name: '试驾评测',
    theme: 'car',
    scenes: ['road', 'city'],
    video: true,
    titles: [
      '试驾B大面：满载上坡到底有没有劲',
      '开着B微面去C进货，能装多少箱水',
      '六分钟看完B轻卡：货厢细节全展示',
      '实测快充：一顿午饭能充多少电',
      '倒库、窄巷、地库，B小卡好不好开',
      '老司机盲评三款中面，结果出人意料',
    ],
  },
  {
    id: 17,
    name: '物流神车',
    theme: 'car',
    scenes: ['expo', 'depot'],
    video: true,
    titles: [
      '月销三千台的B，凭什么被叫做神车',
      '七万块的电动面包车，拆开看看用料',
      '能拉能住！把B改成移动小店',
      '这台小卡跑了四十万公里，电池还剩多少',
      '全网最能装的中面？我们塞进了N0个纸箱',
    ],
  },
  {
    id: 15,
    name: '司生活',
    theme: 'story',
    scenes: ['night', 'city'],
    video: true,
    titles: [
      '跟拍C货运司机：一天收入全公开',
      '车里的厨房：三十块钱吃一天热饭',
      '下班后的老陈：从货车司机到广场舞领队',
      '跑车路上的风景，只有司机看得到',
      '装卸间隙十分钟，教你缓解腰酸背痛',
      '除夕夜还在路上的人，向你们致敬',
    ],
  },
]

const outlets = [
  '绿色货运观察',
  '城配前线',
  '新能源商用车网',
  '电车老司机',
  '物流车周刊',
  'Zorvane',
  '卡友之家',
  '充电地图',
]
/**
 * Without 市, because the names are put into the middle of headlines.
 */
const places = ['深圳', '广州', '成都', '杭州', '武汉', '西安', '苏州', '郑州', '长沙', '重庆']

/** Each column's first articles come first, so that any mixed list begins with something of everything. What names a
 *  maker or a city has happened before, elsewhere. */
const drafts = [(title: string) => title !== '', (title: string) => /[BC]/.test(title)].flatMap(fits =>
  Array.from({ length: 10 }, (_, turn) =>
    columns.flatMap(column => {
      // Most columns have fewer than ten titles. The empty text that stands in for a missing one
      // fails both tests, the second because it has neither B nor C.
      const title = column.titles[turn] ?? ''
      // An empty list vanishes in flatMap, so this filters and builds in one step. A title with a
      // B or C passes in both rounds of `fits` and is told twice, with names drawn anew; one
      // without them appears once.
      return fits(title) ? [{ column, title }] : []
    }),
  ).flat(),
)

export const articles = collection<Article>('newsId', () =>
  drafts.map(({ column, title }, index) => {
    // Counts down, so that sorting by id and sorting by time agree. The list is far shorter than a
    // thousand, which keeps the ids positive.
    const newsId = 1000 - index
    // A source of its own for each article: one more draw here changes the later fields of every
    // article, but does not carry over from one article to the next.
    const chance = random(`news${newsId}`)
    // A number because `type` is one; the code below also uses it as a condition, where `video &&
    // clipSeconds` leaves 0 for an article.
    const video = column.video ? 1 : 0
    // Ten picture numbers are set aside for each article, so `turn` has to stay below ten to keep
    // them from running into those of the next id. Article 998 uses 9980 for its cover, 9980 to
    // 9982 for a layout of several pictures, and 9983 and 9985 inside its text.
    const cover = (turn: number) => picture.scene(column.scenes[turn % column.scenes.length]!, newsId * 10 + turn)
    const told = chance.some(paragraphs[column.theme], 4)
    // Drawn for articles as well, though only a video's address uses it, so both kinds make the
    // same draws in the same order.
    const clip = chance.pick([clips.road, clips.city, clips.depot])
    // Each replace fills just the first match, so a title can hold one B, one C and one N. The
    // number is a single digit from 3 to 9, and the zeros belong to the title: N00 becomes 300 to
    // 900. Among articles, those with an index of 3, 10, 17 and so on get three pictures in
    // `layoutPath`; the others leave it empty.
    return {
      newsId,
      type: video,
      title: title
        .replace('B', chance.pick(makers.slice(0, 16)))
        .replace('C', chance.pick(places))
        .replace('N', String(chance.whole(3, 9))),
      source: chance.pick(outlets),
      createTime: minutesAgo(6 + index * 50 + index ** 2 * 2.5),
      picUrl: cover(0),
      duration: video && clipSeconds,
      layoutPath: !video && index % 7 === 3 ? [0, 1, 2].map(cover).join(',') : '',
      categoryId: column.id,
      categoryName: column.name,
      content: video
        ? ''
        : told.map((text, turn) => `<p>${text}</p>${turn % 2 ? '' : `<p><img src="${cover(turn + 3)}"></p>`}`).join(''),
      summary: told[0]!,
      coverUrl: cover(0),
      videoUrl: video ? `/main_image/player.html?video=${clip}` : '',
      authorAvatar: picture.person(newsId),
      dzNum: chance.whole(0, 320),
      hits: chance.whole(200, 28_000),
    }
  }),
)
