import { BarcodeDetector, prepareZXingModule } from 'barcode-detector/ponyfill'
import wasm from 'zxing-wasm/reader/zxing_reader.wasm?url'

/** Milliseconds between two looks at the picture: the phone stays cool, and nobody notices. */
const PAUSE = 100

prepareZXingModule({ overrides: { locateFile: () => wasm } })

/** The kinds of codes on tills, shelves and doors. Rarer ones would be found in any striped pattern. */
const detector = new BarcodeDetector({
  formats: ['qr_code', 'ean_13', 'ean_8', 'upc_a', 'upc_e', 'code_128', 'code_39', 'data_matrix', 'itf'],
})

export function readCodes(view: HTMLVideoElement, tell: (code: string) => void): () => void {
  let timer = 0

  async function look(): Promise<void> {
    // Before its first picture the view can't be read.
    const found = await detector.detect(view).catch(() => [])
    if (timer < 0) return
    const code = found.find(({ rawValue }) => rawValue)?.rawValue
    if (code) tell(code)
    if (timer >= 0) timer = window.setTimeout(() => void look(), PAUSE)
  }

  void look()
  return () => {
    window.clearTimeout(timer)
    timer = -1
  }
}
