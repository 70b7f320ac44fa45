export type PermissionKind = 'location' | 'camera' | 'photoLibrary' | 'call'

export interface FileWish {
  kind: 'image' | 'video'
  /** only the camera, or only what the phone holds already; left out, the user chooses */
  source?: 'camera' | 'album'
  multiple?: boolean
  /** longest recording, for cameras that can be told */
  maxSeconds?: number
}

export interface ScanWish {
  /** bar codes don't count */
  qrOnly?: boolean
  /** what the user can do instead of scanning, for texts: "手动输入" */
  instead?: string
}

export interface ShareMessage {
  kind: 'link' | 'image' | 'applet'
  /** to a chat, or to the user's moments */
  scene: 'session' | 'timeline'
  title?: string
  /** stands below the title of a link's card */
  summary?: string
  href?: string
  imageUrl?: string
  /** page of our mini program that the card opens */
  path?: string
  /** 0 released, 1 test, 2 preview */
  miniProgramType?: 0 | 1 | 2
}

/** What WeChat is asked to collect, named as its payment names it. */
export interface WeChatPayment {
  appid: string
  noncestr: string
  package: string
  partnerid: string
  prepayid: string
  timestamp: string
  sign: string
}
/** `unknown`: the user has come back without an answer, and may have paid. Only the backend can tell. */
export type PaymentOutcome = 'paid' | 'cancelled' | 'failed' | 'unknown'

/** What the WeChat app does for us. */
export interface WeChat {
  /** Links and cards. False when the user has turned back. */
  share(message: ShareMessage): Promise<boolean>
  openMiniProgram(id: string, path: string): Promise<void>
  /** a code that the backend turns into the account */
  signIn(): Promise<string | undefined>
  pay(order: WeChatPayment): Promise<PaymentOutcome>
}

/** What the Alipay app does for us. */
export interface Alipay {
  /** A code that the backend turns into the account; rejects with the reason when there is none. */
  signIn(app: { appid: string; urlscheme: string }): Promise<string | undefined>
}

/** Moves a page that lies over the app out of its way, while the app asks the user something. */
export type Aside = <T>(ask: () => Promise<T>) => Promise<T>

/** A web page that knows the user by its browser's name. */
export interface NamedPage {
  address: string
  /** stands after a blank at the end of the view's user agent; the app's own stays as it is */
  agent: string
  /** what the page asks of the app, and where it comes from; nothing when it isn't to be answered */
  hear(origin: string, message: unknown, aside: Aside): Promise<unknown>
}

/** The phone behind the app. The browser's way stands in `browser.ts`; the phone build and the tests assign their own. */
export interface Device {
  /** asks for a right, where there is anything to ask */
  permission(kind: PermissionKind): Promise<boolean>
  /** WGS-84 */
  position(): Promise<{ latitude: number; longitude: number }>
  /** nothing when the user has turned back */
  pickFiles(wish: FileWish): Promise<File[]>
  /** the text of a QR or bar code; undefined when the user has turned back */
  scan(wish?: ScanWish): Promise<string | undefined>
  /** shows such a page over the app, until the user closes it; missing in a browser, whose name is one for all pages */
  showPage?: (page: NamedPage) => Promise<void>
  /** hands an address to the system: a call, a map, a document */
  open(address: string): void
  /** opens another app with a link that is its own; false when no app takes it */
  launch(link: string): Promise<boolean>
  copy(text: string): Promise<void>
  /** keeps a picture in the album, any other file among the downloads */
  save(file: File): Promise<void>
  /** offers a picture or a link to all apps that take it, WeChat among them; false when the user has turned back */
  offer?: (message: ShareMessage) => Promise<boolean>
  /** missing where there is no WeChat app, as in a browser */
  wechat?: WeChat
  /** missing where there is no Alipay app */
  alipay?: Alipay
  /** a token that stands for the number of this phone's card; missing where nothing can tell */
  numberToken?: () => Promise<string | undefined>
}
