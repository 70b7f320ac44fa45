/*
 * Builds the encyclopedia's entries from plain text and serves them, as one full entry or as a
 * page of short rows. The text holds three lines per entry, and the seed turns them into ready
 * HTML, so the handlers only look up and select.
 */
import { picture } from '../pictures/paths.ts'
import type { SceneName } from '../pictures/scenes.ts'
import { ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import { daysAgo } from '../time.ts'
import { collection } from '../world.ts'

/** An entry of the repair encyclopedia. */
export interface Baike {
  baiKeId: number
  title: string
  source: string
  createTime: string
  photoUrl: string
  /**
   * HTML in two parts around a page break marker: description, picture and steps before it, the
   * closing advice after it.
   */
  content: string
}

// title; what it is; what to do, step by step
const told = `动力电池鼓包的原因和处理
电池包内部产气会让外壳微微鼓起，常见于长期高温、过充，或者磕碰后进水。鼓包的电池容量会明显下降，继续使用有起火风险。
立即停止充电，把车移到通风的空地|不要拆开电池包，高压部件只能由持证人员处理|联系厂家售后检测单体电压和绝缘电阻|确认故障后走三电质保，费用由厂家承担
充电跳枪怎么办
充到一半自动断开，多半是枪口接触不良、桩端过温保护，或者车辆检测到绝缘异常。先换一把枪试试，能排除一半的可能。
检查充电口有没有异物和烧蚀痕迹|换桩、换枪各试一次|记下屏幕上的故障码|仍然跳枪，去服务站检查充电口温度传感器
磷酸铁锂电池为什么要定期充满
磷酸铁锂的电压曲线很平，电池管理系统很难只靠电压判断剩余电量。定期充满一次，可以让系统重新校准，避免显示还有电却突然趴窝。
每周至少用慢充充满一次|充满后静置半小时再出发|长时间停放前留一半左右的电量
电机异响的自查方法
电机本身几乎没有声音。起步时的嗡嗡声通常来自减速器，随车速升高的啸叫可能是轴承磨损。
空挡滑行，听声音是否随车速变化|检查减速器油位和油色|固定螺栓是否松动|声音越来越大时不要继续跑长途
刹车变软是什么原因
踩下去行程变长、力量不足，常见原因是制动液含水、管路进气，或者真空泵故障。
查看制动液液面和颜色|热车后连续踩三脚，看踏板高度|每两年更换一次制动液|真空泵频繁启动要尽快检修
货车轮胎多久该换
轮胎花纹低于1.6毫米必须更换，跑高速建议不低于3毫米。轮胎侧面的四位数字是生产日期，超过五年即使花纹还深也要小心。
每月测一次胎压，满载时按标签上限|前后轮每一万公里换位|发现鼓包立即更换，不能修补
冷藏机组不制冷的排查顺序
先看电，再看风，最后看制冷剂。大多数不制冷其实是冷凝器太脏或者风机不转。
确认机组供电和设定温度|清洗冷凝器翅片|听压缩机是否启动|以上正常再找专业人员测压力
货厢门密封条老化怎么处理
密封条变硬、开裂后会进水进灰，冷藏车还会明显增加耗电。更换并不难，半小时就能完成。
用纸条夹在门缝里，能轻松抽出就该换了|撕掉旧胶条并清理残胶|从门上沿中间开始往两边装|装好后关门静置一晚`.split('\n')

const scenes: SceneName[] = ['charge', 'shop', 'depot', 'road']

/**
 * Depends on the text keeping exactly three lines per entry: one line too many or too few shifts
 * the titles of the entries behind it.
 */
export const baike = collection<Baike>('baiKeId', () =>
  Array.from({ length: told.length / 3 }, (_, index) => {
    // Index 2 skips six lines and takes the seventh, eighth and ninth as title, description and
    // steps; the steps are split at the bars further down.
    const [title = '', about = '', steps = ''] = told.slice(index * 3)
    const photoUrl = picture.scene(scenes[index % scenes.length]!, 700 + index)
    // The third and seventh entries have no source. Dates go back 11 days per entry, from 3 days
    // ago for the first, so the list runs from newest to oldest.
    return {
      baiKeId: index + 1,
      title,
      source: index % 4 === 2 ? '' : '周记新能源维修',
      createTime: daysAgo(3 + index * 11),
      photoUrl,
      content:
        `<p>${about}</p><p><img src="${photoUrl}"></p><h3>处理步骤</h3>` +
        `<ol>${steps
          .split('|')
          .map(step => `<li>${step}</li>`)
          .join('')}</ol>_ueditor_page_break_tag_<p>涉及高压部件的检修，请务必交给有资质的维修厂。</p>`,
    }
  }),
)

export default content(({ get }) => {
  get('/api/MaintainerRepair/GetBaiKeDetialById', ({ find, query }) => {
    const BaikeInfo = find(baike, query.id)
    return BaikeInfo ? ok({ BaikeInfo }) : refuse('词条不存在')
  })
  get('/api/MaintainerRepair/GetPartsBaiKeBySearch', ({ rows, page }) => {
    // Leaves out content and source, which the list doesn't carry; the full entry comes from the
    // call by id.
    const found = page(rows(baike)).map(({ baiKeId, title, photoUrl, createTime }) => ({
      ...{ baiKeId, title, photoUrl, createTime },
    }))
    // A page without entries is answered with null, not with an empty list.
    return ok(found.length ? found : null)
  })
})
