export { formatAddress, isWebAddress, parseAddress, type Query, type QueryValues } from './address'
export { useBroken } from './broken'
export * from './device'
export { dataUrl } from './dataUrl'
export { emitGlobal, onGlobal } from './events'
export {
  ask,
  showActionSheet,
  showMenu,
  showModal,
  toast,
  withLoading,
  type MenuItem,
  type ModalOptions,
  type SheetItem,
} from './feedback'
export * from './hooks'
export { onFrameMessage, useLeaveFrame } from './frame'
export { forgetFiles, loadFiles, saveFiles, type KeptFile } from './keptFiles'
export { isOnline, nextChance } from './network'
export type { BarButton, PageOptions, TitleBar } from './page'
export { isRoute, NavigationError, noSuchPage, preload } from './pageComponents'
export { rpx, rpxToPx } from './rpx'
export { routeBelow } from './livePages'
export {
  currentAddress,
  navigateBack,
  navigateTo,
  openedPages,
  redirectTo,
  reLaunch,
  reopen,
  setPrePage,
  stepBack,
  switchTab,
  type PageSketch,
} from './stack'
export { isTab } from './tabs'
export { getStorage, removeStorage, setStorage, storedKeys } from './storage'
export { addQuery, send, TransportError, type Answer, type Outgoing } from './transport'
export { calls, get, post, reading, uploadFile, type Backend, type CallOptions } from './calls'
export { hush, isRefusal, Refused, report, textOf } from './errors'
export { Failure } from './failure'
