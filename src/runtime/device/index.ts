export { alipayLogin, oneClickNumber, wechatLogin } from './accounts'
export { wechatPay } from './pay'
export { captureCard, capturePage } from './capture'
export { device } from './device'
export { drawJpeg } from './jpeg'
export { requestPermissions } from './permissions'
export { chooseImage, chooseVideo, compressImage, type PickedFile } from './pictures'
export { openMiniProgram, share, shareServices } from './share'
export { copyText, launchApp, makePhoneCall, openFile, openMap, scanCode, type MapPlace } from './system'
export type {
  Aside,
  Alipay,
  Device,
  FileWish,
  NamedPage,
  PaymentOutcome,
  PermissionKind,
  ScanWish,
  ShareMessage,
  WeChat,
  WeChatPayment,
} from './types'
export { previewImage, saveImage } from './viewer'
