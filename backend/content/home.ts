/*
 * Supplies the home screen: its adverts, its grid of icons, the series that buyers ask prices for,
 * and the pictures for these. Adverts and icons are written as short rows and expanded into
 * collections, with ids given by position. Links are stored relative and made absolute on request
 * where an icon opens a web page. The lists of series are picked from the catalogue on each
 * request and have no collection of their own.
 */
import type { Advert as ShownAdvert, HomeIcon as ShownIcon } from '$ajax/home'
import { series, type Series } from '../catalogue/cars.ts'
import { sendDrawing } from '../pictures/svg.ts'
import { ok } from '../replies.ts'
import { content } from '../routes.ts'
import { collection } from '../world.ts'
import { homePictures } from './homePictures.ts'

export type Advert = Required<ShownAdvert> & { advertId: number }
/**
 * The third value of a row is given just for the advert that leads to another mini program; the
 * defaults fill in an empty string for the rest. The name becomes the file name of the picture.
 */
export const adverts = collection<Advert>('advertId', () =>
  [
    ['ranking', '/pages/home/salesVolume?apiType=0'],
    ['trade-in', '/chooseCar/pages/carDetails/carDetails?id=4'],
    ['test-drive', '/home/dealers/dealersList'],
    ['freight', 'pages/index/index', 'mini|wx-local-freight'],
    ['repair', '/maintain/pages/new_detail/new_detail?id=1'],
  ].map(([name, linkUrl = '', xuHang = ''], index) => ({
    advertId: index + 1,
    photoPath: `/main_image/home/${name}.jpg`,
    linkUrl,
    xuHang,
  })),
)

/**
 * Several icons share a drawing, so `name` doesn't identify one. That is why `isLogin` is decided
 * by the title: `gift` also stands for 购车减免, which needs no login. `guide` occurs once and gives
 * type 2, a web page.
 */
export type HomeIcon = Required<ShownIcon> & { iconId: number }
/** The last one stands first on the screen. In front are those that lead somewhere already. */
export const icons = collection<HomeIcon>('iconId', () =>
  [
    ['guide', '服务说明', '/main_image/policy/service.html?showNav=1'],
    ['cup', '名人堂', '/circle/pages/hallOfFame/hallOfFame'],
    ['board', '社区排行', '/circle/pages/communityRanking/communityRanking'],
    ['gift', '签到有礼', '/perplePromotion/pages/luckyDraw/luckyDraw'],
    ['group', '分享赚钱', '/my/pages/share_money/share_money'],
    ['repair', '维修站入驻', '/maintain/pages/enter/enter'],
    ['gift', '购车减免', '/activity/pages/activity/activity'],
    ['group', '司机活动', '/activity/pages/freight_driver_exchangeing/freight_driver_exchangeing'],
    ['repair', '维修网点', '/maintain/pages/shop_list/shop_list'],
    ['fine', '查违章', '/car/pages/violation/violation'],
    ['station', '司机驿站', '/driverStation/pages/index/index'],
    ['rent', '租车商城', '/TavrinLease/pages/index/index'],
    ['used', '二手货车', '/towhandcar/pages/index/index'],
    ['charge', '小桔充电', '/charge/pages/charging/charging?sourceType=4'],
    ['charge', '找充电站', '/charge/pages/charging/charging'],
    ['van', '我要租车', '/pages/rentalCar/rentalCar'],
    ['job', '司机招聘', '/recruitment/pages/recruitmentIndex/recruitmentIndex'],
    ['group', '司机交流群', '/circle/pages/index_ht/index_ht'],
    ['calculator', '购车计算', '/calculator/pages/index/index'],
    ['filter', '条件选车', '/chooseCar/pages/conditionCard/conditionCard'],
    ['dealer', '找经销商', '/home/dealers/dealersList'],
    ['coupon', '领优惠券', '/coupons/pages/couponsIndex/couponsIndex'],
    ['community', '司机社区', '/circle/pages/circle/circle'],
  ].map(([name, iconName = '', iconUrl = ''], index) => ({
    iconId: index + 1,
    iconName,
    iconImgUrl: `/main_image/home/${name}.png`,
    type: name === 'guide' ? 2 : 3,
    appId: '',
    iconUrl,
    isLogin: iconName === '签到有礼',
  })),
)

/** Which classes of the catalogue stand behind the lists of series that buyers ask prices for. */
const asked = { zmlist: 42, qklist: 48, xklist: 46, haishilist: 44, wmlist: 41, wklist: 47, ltlist: 9 }

/**
 * Cuts a series down to the four fields that these lists show.
 */
const inquired = ({ seriesID, seriesName, picPath, minShopPrice }: Series) => ({
  seriesID,
  seriesName,
  picPath,
  minShopPrice,
})

export default content(({ get }) => {
  // Registers one route for each drawing, so a picture added to `homePictures` is served without a
  // change here.
  for (const [path, drawn] of Object.entries(homePictures)) {
    get(path, () => sendDrawing(drawn))
  }

  get('/api/Index/GetCarAdList', ({ rows }) => ok({ ADdata12: rows(adverts) }))

  // A link of type 2 starts with a slash, so resolving it against the request keeps the host and
  // replaces the whole path. The spread makes a copy, which leaves the stored icon relative and
  // right for requests under another host.
  get('/api/Index/GetIconInfoList', ({ rows, request }) =>
    ok(
      rows(icons).map(icon => ({
        ...icon,
        iconUrl: icon.type === 2 ? new URL(icon.iconUrl, request.url).href : icon.iconUrl,
      })),
    ),
  )

  get('/api/Index/GetCarInquiryList', ({ rows }) =>
    ok(
      Object.fromEntries(
        Object.entries(asked).map(([name, level]) => {
          // Keeps the order of the catalogue and takes the first three, so with five series on
          // sale the last two are left out. A class with none on sale still gets its key, with an
          // empty list.
          const onSale = rows(series).filter(each => each.levelId === level && !each.stopProduction)
          return [name, onSale.slice(0, 3).map(inquired)]
        }),
      ),
    ),
  )
})
