/** Everything an operator sets: addresses, keys, hosts. `.env` holds the values for the local backend. */
const env = import.meta.env as unknown as Record<string, string | undefined>
function text(name: string): string {
  const value = env[`VITE_${name}`] ?? ''
  // A path follows most addresses. All else is kept as typed: keys, and the link that WeChat compares letter for letter.
  return name.endsWith('_URL') ? value.replace(/\/$/, '') : value
}

export const settings = {
  /** content backend */
  apiUrl: text('API_URL'),
  /** host of the content pictures and of the remote configuration */
  imgUrl: text('IMG_URL'),
  /** host of the pictures of members who comment on news */
  forumUrl: text('FORUM_URL'),
  /** host of the pictures in the profiles of drivers' groups */
  groupTextUrl: text('GROUP_TEXT_URL') || text('IMG_URL'),
  /** host of the pictures in the texts of promotions */
  promotionTextUrl: text('PROMOTION_TEXT_URL') || text('IMG_URL'),
  /** the video service that plays films of past driver activities, at "/iframe/player.html" */
  videoSiteUrl: text('VIDEO_SITE_URL'),
  /** fleet backend, also the prefix of the files stored there */
  qmApiUrl: text('QM_API_URL'),
  /** workshop backend */
  wxApiUrl: text('WX_API_URL'),
  wxImgUrl: text('WX_IMG_URL') || text('WX_API_URL'),
  /** lease-store backend */
  zlApiUrl: text('ZL_API_URL'),
  zlImgUrl: text('ZL_IMG_URL'),
  /** web calls of the map service; its key comes with the remote configuration */
  mapApiUrl: text('MAP_API_URL'),
  /** web pages of the map service that show a place, and open its app where there is one */
  mapPageUrl: text('MAP_PAGE_URL'),
  /** tiles of the maps, plain and from above, in GCJ-02: "…/{z}/{x}/{y}…" */
  mapTileUrl: text('MAP_TILE_URL'),
  mapSatelliteUrl: text('MAP_SATELLITE_URL'),
  /** how a device is fitted, a PDF */
  deviceGuideUrl: text('DEVICE_GUIDE_URL'),
  /**
   * The page that carries voice between the phone and a vehicle, in a frame; takes the device's number as `imei`. It must
   * lie on another origin than the app, or it gets no microphone: it could reach into ours. It tells how the call stands by
   * `parent.postMessage({ status, loading, msg }, '*')`: status 1 while there is one, with the msg "正在通话中..." once both
   * sides hear each other, 0 when it has ended, and why. Without it there are no calls.
   */
  intercomUrl: text('INTERCOM_URL'),
  /** payment service: makes a WeChat payment of what members recharge */
  payUrl: text('PAY_URL'),
  /** the app's merchant at WeChat Pay */
  wxPayMerchant: text('WX_PAY_MERCHANT'),
  /** what leads 小桔's users to recharging, and to a gift of coupons: two pictures */
  chargeBannerUrl: text('CHARGE_BANNER_URL'),
  chargeGiftUrl: text('CHARGE_GIFT_URL'),
  /** field cipher */
  desKey: text('DES_KEY'),
  desIv: { qm: text('DES_IV_QM'), tv: text('DES_IV_TV'), yzm: text('DES_IV_YZM') },
  /** header `auth` of the older requests */
  httpauth: text('HTTP_AUTH'),
  /** mobile web sites that shared links open */
  mobileSiteUrl: text('MOBILE_SITE_URL'),
  /** where friends get the app */
  downloadUrl: text('DOWNLOAD_URL'),
  /** picture of what is shared without one of its own */
  shareImageUrl: text('SHARE_IMAGE_URL'),
  /** what lies below the pen where customers sign, as it is read from the side of the phone; may be none */
  signBoardUrl: text('SIGN_BOARD_URL'),
  /** pictures over the community's home: for the guides, and for the complaint platform */
  circleGuideUrl: text('CIRCLE_GUIDE_URL'),
  circleComplaintUrl: text('CIRCLE_COMPLAINT_URL'),
  carSiteUrl: text('CAR_SITE_URL'),
  /** a vehicle series' page there, and a model's; its id follows */
  seriesPageUrl: text('SERIES_PAGE_URL'),
  modelPageUrl: text('MODEL_PAGE_URL'),
  /** picture that leads from the rentals to the lease store */
  leaseEntryUrl: text('LEASE_ENTRY_URL'),
  /** where dealers register, and stations that want to join; users read it */
  dealerRegisterUrl: text('DEALER_REGISTER_URL'),
  /** shows a model from all sides; takes `vehicleid` */
  vrPageUrl: text('VR_PAGE_URL'),
  serviceAgreementUrl: text('SERVICE_AGREEMENT_URL'),
  privacyPolicyUrl: text('PRIVACY_POLICY_URL'),
  /** who is behind the app: its hotline, its entry in the public register of sites, its name and since when */
  hotline: text('HOTLINE'),
  icpNumber: text('ICP_NUMBER'),
  icpUrl: text('ICP_URL'),
  company: text('COMPANY'),
  copyright: text('COPYRIGHT'),
  /** whoever invites friends: the picture behind the page, that of the card which friends get, and the poster's code, which
   *  leads to the app */
  inviteBackUrl: text('INVITE_BACK_URL'),
  inviteCardUrl: text('INVITE_CARD_URL'),
  downloadCodeUrl: text('DOWNLOAD_CODE_URL'),
  /**
   * Partners who hire drivers, and are asked directly. Who supplies restaurants: the address of its calls, where and as whom
   * sign-ups come in, and the picture over the form.
   */
  deliveryPartner: {
    apiUrl: text('DELIVERY_API_URL'),
    channel: text('DELIVERY_CHANNEL'),
    uuid: text('DELIVERY_UUID'),
    bannerUrl: text('DELIVERY_BANNER_URL'),
  },
  /** Who has cars for freight drivers: the addresses of its cars, cities and pictures, and who it says it is. */
  freightPartner: {
    carUrl: text('FREIGHT_CAR_URL'),
    joinUrl: text('FREIGHT_JOIN_URL'),
    staticUrl: text('FREIGHT_STATIC_URL'),
    company: text('FREIGHT_COMPANY'),
    records: text('FREIGHT_RECORDS'),
    hotline: text('FREIGHT_HOTLINE'),
  },
  /** who answers repair shops that want to be listed, and the picture over the repair shops */
  repairHotline: text('REPAIR_HOTLINE'),
  repairBannerUrl: text('REPAIR_BANNER_URL'),
  /** where members fetch a sticker for their car */
  stickerAddress: text('STICKER_ADDRESS'),
  /** whom drivers call about a job whose employer has left no number */
  recruitmentContactPhone: text('RECRUITMENT_PHONE'),
  /** fleet accounts that anybody may try: the administrator's, the vehicle manager's, finance's and sales' */
  demoAccounts: text('DEMO_ACCOUNTS').split(',').filter(Boolean),
  /** what a company that has just registered signs in with first */
  registerDefaultPassword: text('REGISTER_PASSWORD'),
  /** the phone number with which developers try electronic signatures */
  signTestAccount: text('SIGN_TEST_ACCOUNT'),
  /** the app at Alipay's open platform */
  alipayAppId: text('ALIPAY_APP_ID'),
  /** the app at WeChat's open platform, the link by which an iPhone finds it, and our mini program ("gh_…") */
  wechatAppId: text('WECHAT_APP_ID'),
  wechatUniversalLink: text('WECHAT_UNIVERSAL_LINK'),
  miniProgramId: text('MINI_PROGRAM_ID'),
  /** whether this build can receive push messages: it holds the keys of Google's and Apple's services */
  push: !!text('PUSH'),
  /** where a browser signs what the Alipay app signs on a phone; the parameters follow */
  alipaySignUrl: text('ALIPAY_SIGN_URL'),
  /** hosts whose pages may use the web view's bridge */
  bridgeHosts: text('BRIDGE_HOSTS').split(',').filter(Boolean),
} as const
