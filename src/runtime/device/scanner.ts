/*
 * Reads the text of a code, either with the live scanner or from a photo decoded in the page.
 * Turning back gives undefined, while a failed reading throws a `Failure` with a text for the
 * user.
 */
import { Failure } from '../failure'
import { showActionSheet, withLoading } from '../feedback'
import type { Device, ScanWish } from './types'

/** On the phone its scanner or a photo; in a browser, whose cameras are many and none, always a photo of the code. */
export const scan = async (wish: ScanWish, pickFiles: Device['pickFiles']): Promise<string | undefined> => {
  const { Capacitor } = await import('@capacitor/core')
  const isPhone = Capacitor.isNativePlatform()
  // A browser skips the sheet and takes 1, the photo; a closed sheet is negative.
  const way = isPhone ? await showActionSheet(['扫一扫', '从相册选择']) : 1
  if (way < 0) return undefined
  if (way === 0) return scanLive(wish)
  const [photo] = await pickFiles({ kind: 'image', source: isPhone ? 'album' : undefined })
  return photo && withLoading(readCode(photo, wish), { mask: true })
}

/**
 * With `instead` as "手动输入", a failure ends in "，或手动输入".
 */
const orElse = ({ instead }: ScanWish) => (instead ? `，或${instead}` : '')

async function scanLive(wish: ScanWish) {
  const { CapacitorBarcodeScanner, CapacitorBarcodeScannerTypeHint } = await import('@capacitor/barcode-scanner')
  try {
    const { ScanResult } = await CapacitorBarcodeScanner.scanBarcode({
      hint: wish.qrOnly ? CapacitorBarcodeScannerTypeHint.QR_CODE : CapacitorBarcodeScannerTypeHint.ALL,
    })
    return ScanResult
  } catch (error) {
    // An error without a code becomes an empty string, which falls through to the general text.
    const { code = '' } = error as { code?: string }
    if (code.endsWith('0006')) return undefined // turned back
    throw new Failure(
      (code.endsWith('0007') ? '没有相机权限，请在手机设置中开启' : '扫码没有成功，请重试') + orElse(wish),
    )
  }
}

async function readCode(photo: File, wish: ScanWish) {
  const [{ prepareZXingModule, readBarcodes }, { default: program }] = await Promise.all([
    import('zxing-wasm/reader'),
    import('zxing-wasm/reader/zxing_reader.wasm?url'),
  ])
  // Must come before `readBarcodes`, which loads the program from wherever `locateFile` points.
  prepareZXingModule({ overrides: { locateFile: () => program } })
  // An unreadable photo becomes an empty list and so ends in the same message as one without a
  // code.
  const [found] = await readBarcodes(photo, {
    tryHarder: true,
    maxNumberOfSymbols: 1,
    formats: wish.qrOnly ? ['QRCode'] : [],
  }).catch(() => [])
  const kind = wish.qrOnly ? '二维码' : '条码'
  if (!found?.text) throw new Failure(`没有识别到${kind}，请把${kind}拍清楚再试${orElse(wish)}`)
  return found.text
}
