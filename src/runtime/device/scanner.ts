import { Failure } from '../failure'
import { withLoading } from '../feedback'
import type { Device } from './types'

/** On the phone its scanner; in a browser, whose cameras are many and none, a photo of the code. */
export const scan = async (pickFiles: Device['pickFiles']): Promise<string | undefined> => {
  const { Capacitor } = await import('@capacitor/core')
  if (Capacitor.isNativePlatform()) return scanLive()
  const [photo] = await pickFiles({ kind: 'image' })
  return photo && withLoading(readCode(photo), { mask: true })
}

async function scanLive() {
  const { CapacitorBarcodeScanner, CapacitorBarcodeScannerTypeHint } = await import('@capacitor/barcode-scanner')
  try {
    const { ScanResult } = await CapacitorBarcodeScanner.scanBarcode({ hint: CapacitorBarcodeScannerTypeHint.ALL })
    return ScanResult
  } catch (error) {
    const { code = '' } = error as { code?: string }
    if (code.endsWith('0006')) return undefined // turned back
    throw new Failure(
      code.endsWith('0007') ? '没有相机权限，请在手机设置中开启，或手动输入' : '扫码没有成功，请重试或手动输入',
    )
  }
}

async function readCode(photo: File) {
  const [{ prepareZXingModule, readBarcodes }, { default: program }] = await Promise.all([
    import('zxing-wasm/reader'),
    import('zxing-wasm/reader/zxing_reader.wasm?url'),
  ])
  prepareZXingModule({ overrides: { locateFile: () => program } })
  const [found] = await readBarcodes(photo, { tryHarder: true, maxNumberOfSymbols: 1 }).catch(() => [])
  if (!found?.text) throw new Failure('没有识别到条码，请把条码拍清楚再试，或手动输入')
  return found.text
}
