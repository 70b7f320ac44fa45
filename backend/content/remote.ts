/*
 * Serves the files that the app loads from `/main_image`: its settings, the names of the vehicle
 * levels, the policy pages and a bare video player. The JSON routes hand back plain objects, while
 * the pages go through `html`, which sets their content type and shared style. The player takes
 * its video from the query and uses it just when the path starts with `/uploads/`.
 */
import { levels } from '../catalogue/cars.ts'
import { plain } from '../pictures/svg.ts'
import { content } from '../routes.ts'

const appConfig = {
  AMAPKEY: 'local-map-key',
  AMapWebKey: 'local-web-map-key',
  securityJsCode: 'local-web-map-code',
  HomeChargeActivityPageUrl: '/coupons/pages/couponsIndex/couponsIndex',
  HomeChargeActivityImg: '/main_image/home/campaign.png',
  UserCenterChargeActivityPageUrl: '/perplePromotion/pages/luckyDraw/luckyDraw',
  luckyDrawSharePageUrl: '/perplePromotion/pages/invite/invite',
  DynaCreateAlertContent: '<p>请文明发言，不要发布广告、联系方式和他人隐私。</p><p>发布后内容会经过审核。</p>',
  showTvLogin: true,
}

/**
 * The key becomes the page's file name, so `service` is found at `/main_image/policy/service.html`
 * and renaming it moves the page. The first item of each list is the title; the rest are pairs of
 * heading and text, in the order shown.
 */
const policies: Record<string, [title: string, ...sections: [string, string][]]> = {
  service: [
    'Zorvane 服务协议',
    [
      '一、服务内容',
      'Zorvane 为新能源商用车司机、购车人和运输企业提供资讯、选车、社区、充电、找车与车队管理等服务。具体功能以您使用的版本为准。',
    ],
    [
      '二、账号',
      '您使用手机号注册并登录。请妥善保管账号和验证码，不要转借他人。如发现账号被他人使用，请立即修改密码并联系客服。',
    ],
    [
      '三、用户行为',
      '您发布的内容应当真实、合法，不得侵犯他人权益，不得发布广告、诈骗或低俗信息。违反约定的内容会被删除，账号可能被禁言。',
    ],
    [
      '四、交易信息',
      '平台展示的车辆报价、续航和补贴信息来自厂商、经销商与用户，仅供参考。签约前请与商家核实，并保留书面合同。',
    ],
    [
      '五、协议变更',
      '协议修改后会在应用内公示。继续使用服务即表示您接受修改后的内容；如不同意，您可以停止使用并注销账号。',
    ],
  ],
  privacy: [
    'Zorvane 隐私政策',
    [
      '一、我们收集的信息',
      '注册时收集手机号；完善资料时收集昵称、头像和所在城市；认证车主时收集行驶证照片。未经您同意，我们不会收集其他个人信息。',
    ],
    [
      '二、权限的使用',
      '位置用于推荐附近的经销商与充电站；相机和相册用于上传照片；电话权限用于一键拨号。您可以随时在系统设置中关闭。',
    ],
    ['三、信息的共享', '只有在您主动询价、预约试驾或下单时，我们才会把您的姓名和手机号提供给您选择的商家。'],
    ['四、信息的保存', '信息保存在中国境内。注销账号后，我们会删除您的个人信息，法律另有规定的除外。'],
    ['五、联系我们', '对本政策有疑问，可在“我的-设置-意见反馈”中留言，我们会在十五个工作日内答复。'],
  ],
}

/**
 * `title` goes through `plain`, but `body` is put in as it stands, so callers must pass finished
 * markup and treat outside values themselves, as the player does.
 */
const html = (title: string, body: string): Response =>
  new Response(
    `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">` +
      `<title>${plain(title)}</title><style>body{margin:0;padding:20px;font:16px/1.8 system-ui,sans-serif;color:#333}` +
      `h1{font-size:20px;text-align:center}h2{font-size:17px;margin:20px 0 4px}p{margin:0;color:#555}</style>${body}`,
    { headers: { 'Content-Type': 'text/html; charset=utf-8' } },
  )

export default content(({ get }) => {
  get('/main_image/appConfig.json', () => appConfig)

  // Keyed by level id, which turns into a string as an object key.
  get('/main_image/app-data.json', () => ({
    car_series_type: Object.fromEntries(levels.map(level => [level.id, level.name])),
  }))

  // The markup is built once, when the routes are set up. The Response is made anew for each
  // request, because its body can be read just once.
  for (const [name, [title, ...sections]] of Object.entries(policies)) {
    const body = sections.map(([heading, text]) => `<h2>${heading}</h2><p>${text}</p>`).join('')
    get(`/main_image/policy/${name}.html`, () => html(title, `<h1>${title}</h1>${body}`))
  }

  /** the page that an article's video plays in */
  get('/main_image/player.html', ({ query }) =>
    html(
      '视频',
      `<style>body{padding:0;background:#000}video{display:block;width:100vw;height:100vh}</style>` +
        `<video src="${(query.video ?? '').startsWith('/uploads/') ? plain(query.video ?? '') : ''}" controls playsinline loop></video>`,
    ),
  )
})
