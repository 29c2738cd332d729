import { Directory, Filesystem } from '@capacitor/filesystem'
import { Share } from '@capacitor/share'
import type { DocumentsAbility } from '../platform'

/** Android's web view neither shares documents nor keeps them, and an iPhone's shares only right after a tap. */
export const phoneDocuments = (): DocumentsAbility => ({
  async sharePdf(html, name) {
    const [{ drawPages }, { pdfOf }] = await Promise.all([
      import('../browser/pdf/drawPages'),
      import('../browser/pdf/pdf'),
    ])
    const data = await base64Of(pdfOf(await drawPages(html)))
    const { uri } = await Filesystem.writeFile({ path: name, data, directory: Directory.Cache })
    // Whoever closes the sheet wants nothing more.
    await Share.share({ files: [uri] }).catch((error: Error) => {
      if (!/cancel/i.test(error.message)) throw error
    })
  },
})

const base64Of = (document: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.addEventListener('load', () => resolve((reader.result as string).replace(/^.*,/, '')))
    reader.addEventListener('error', () => reject(reader.error!))
    reader.readAsDataURL(document)
  })
