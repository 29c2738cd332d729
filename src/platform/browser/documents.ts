import type { DocumentsAbility } from '../platform'

/** Documents go through the phone's share sheet, or to the downloads where browsers have none. */
export const browserDocuments = (): DocumentsAbility => ({
  async sharePdf(html, name) {
    const { drawPages } = await import('./pdf/drawPages')
    const { pdfOf } = await import('./pdf/pdf')
    await hand(new File([pdfOf(await drawPages(html))], name, { type: 'application/pdf' }))
  },
})

async function hand(file: File): Promise<void> {
  const shared = { files: [file] }
  if (!navigator.canShare?.(shared)) download(file)
  else
    await navigator.share(shared).catch((error: DOMException) => {
      // People who close the sheet want nothing more. Browsers also refuse to open it, when the tap was too long ago.
      if (error.name !== 'AbortError') download(file)
    })
}

function download(file: File): void {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = file.name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}
