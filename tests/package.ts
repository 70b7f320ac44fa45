/*
 * Plays the native side of Capacitor for a page in a browser. The init script gives the page an
 * `androidBridge`, whose messages go through `phoneDoes` to the plug-in methods here, and the
 * answers return through `onmessage`. Key store, disk and listeners live in this process, so they
 * outlast a reload of the page. `asPackage` has to run before the app is loaded, since the bridge
 * is only put into documents opened afterwards.
 */
import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'

const bridge = readFileSync('node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js', 'utf8')

// oxlint-disable-next-line typescript/no-explicit-any -- what passes the bridge has no types
type Options = any
type Method = (options: Options) => unknown

/** The phone under a package of the app, as far as the journeys need it. */
export interface PackagePhone {
  /** what the phone's key store holds */
  keyStore: Map<string, string>
  /** the files that the app has written, by their path */
  disk: Map<string, Buffer>
  /** Something happens on the phone: `tell('App', 'appUrlOpen', { url })`. */
  tell(plugin: string, event: string, data: object): Promise<void>
  /** Another answer of a plug-in: `plugins.App.getLaunchUrl = () => …` */
  plugins: Record<string, Record<string, Method>>
}

/**
 * Lets the built app run as a package: Capacitor's own bridge in the page, and behind it this process in place of the
 * phone, which sends `also` with each request.
 */
export async function asPackage(
  page: Page,
  sessions: Record<string, unknown>,
  also: Record<string, string>,
): Promise<PackagePhone> {
  // Encoded twice: each value becomes a JSON string, then the whole object does. `{ user_info: {
  // id: 1 } }` is stored as `{"user_info":"{\"id\":1}"}`. Without sessions the key stays absent,
  // and reading it gives null.
  const held = Object.entries(sessions).map(([key, value]) => [key, JSON.stringify(value)])
  const keyStore = new Map<string, string>()
  if (held.length) keyStore.set('capacitor-storage_sessions', JSON.stringify(Object.fromEntries(held)))
  const disk = new Map<string, Buffer>()
  const listeners = new Map<string, string>()
  /** what happened before anybody listened; the phone keeps it for them */
  const early = new Map<string, object>()

  const plugins: PackagePhone['plugins'] = {
    SecureStorage: {
      setSynchronizeKeychain: () => {},
      internalGetItem: ({ prefixedKey }) => ({ data: keyStore.get(prefixedKey) ?? null }),
      internalSetItem: ({ prefixedKey, data }) => void keyStore.set(prefixedKey, data),
      internalRemoveItem: ({ prefixedKey }) => ({ success: keyStore.delete(prefixedKey) }),
    },
    CapacitorHttp: {
      async request({ url, method, headers, data, dataType, responseType }) {
        // Binary data can't cross the bridge as JSON, so a file arrives as base64 and is turned
        // back into bytes before it is sent.
        const body = dataType === 'file' ? Buffer.from(data, 'base64') : data
        const answer = await fetch(url, { method, headers: { ...headers, ...also }, body })
        const file = Buffer.from(await answer.arrayBuffer())
        const isJson = answer.headers.get('content-type')?.includes('application/json')
        // A blob goes back as base64, but only when the request succeeded; the body of a failed
        // one stays readable text. JSON is parsed in either case.
        const text = responseType === 'blob' && answer.ok ? 'base64' : 'utf8'
        return {
          status: answer.status,
          headers: Object.fromEntries(answer.headers),
          data: isJson ? JSON.parse(file.toString()) : file.toString(text),
        }
      },
    },
    Filesystem: {
      // `set` returns the map, which is truthy, so the expression yields the `uri`.
      writeFile: ({ path, data }) => disk.set(path, Buffer.from(data, 'base64')) && { uri: path },
      // Needs an earlier `writeFile` for the same path: without one `Buffer.concat` throws, and
      // the page gets a failed call.
      appendFile: ({ path, data }) =>
        void disk.set(path, Buffer.concat([disk.get(path)!, Buffer.from(data, 'base64')])),
      deleteFile: ({ path }) => void disk.delete(path),
    },
    FileTransfer: {
      addListener: () => {},
      removeListener: () => {},
      async uploadFile({ url, path, headers, fileKey, mimeType }) {
        const form = new FormData()
        form.append(fileKey, new Blob([new Uint8Array(disk.get(path)!)], { type: mimeType }), path)
        const answer = await fetch(url, { method: 'POST', headers: { ...headers, ...also }, body: form })
        return { responseCode: String(answer.status), response: await answer.text() }
      },
    },
    AppLauncher: { canOpenUrl: () => ({ value: true }) },
    CapacitorWechat: { initialize: () => {}, share: () => {} },
    Share: { share: () => {} },
    App: { addListener: () => {}, removeListener: () => {}, exitApp: () => {}, getLaunchUrl: () => undefined },
    SystemBars: { setStyle: () => {} },
  }

  await page.exposeFunction('phoneDoes', async (call: string) => {
    const { callbackId, pluginId, methodName, options } = JSON.parse(call)
    const answer = { callbackId, pluginId, methodName }
    // Answered here for every plug-in; the `addListener` entries above only make the method appear
    // in the headers. One callback is kept per event, so a later listener replaces the earlier
    // one. An empty string means that no message goes back to the page.
    if (methodName === 'addListener') {
      const event = `${pluginId} ${options.eventName}`
      listeners.set(event, callbackId)
      return early.has(event) ? JSON.stringify({ ...answer, success: true, save: true, data: early.get(event) }) : ''
    }
    try {
      // Looked up at each call, so a method that a test has replaced in `plugins` takes effect at
      // once. An unknown plug-in or method throws here too and becomes a failed answer.
      const data = await plugins[pluginId]![methodName]!(options)
      return JSON.stringify({ ...answer, success: true, data })
    } catch (error) {
      return JSON.stringify({ ...answer, success: false, error: { message: String(error) } })
    }
  })
  // Built once: a method added to `plugins` later isn't announced to the page.
  const headers = Object.entries(plugins).map(([name, methods]) => ({
    name,
    methods: Object.keys(methods).map(method => ({
      name: method,
      rtype: { addListener: 'callback', removeListener: 'none' }[method] ?? 'promise',
    })),
  }))
  // Runs ahead of the page's own scripts in each new document. `androidBridge` and the headers
  // come before the bridge's code, which looks for them as it starts.
  await page.addInitScript(`{
    const androidBridge = {
      postMessage: call => phoneDoes(call).then(data => data && androidBridge.onmessage({ data })),
    }
    window.androidBridge = androidBridge
    window.Capacitor = { PluginHeaders: ${JSON.stringify(headers)} }
    ${bridge}
  }`)

  return {
    keyStore,
    disk,
    plugins,
    async tell(plugin, event, data) {
      const callbackId = listeners.get(`${plugin} ${event}`)
      // Nobody listens yet, so the event waits for `addListener`; a second one of the same name
      // overwrites the first.
      if (!callbackId) return void early.set(`${plugin} ${event}`, data)
      // `save` keeps the callback registered in the page, so the same id serves for the next event
      // as well.
      const answer = { callbackId, success: true, save: true, data }
      await page.evaluate(
        text =>
          (window as unknown as { androidBridge: { onmessage(event: object): void } }).androidBridge.onmessage({
            data: text,
          }),
        JSON.stringify(answer),
      )
    },
  }
}
