import { Directory, Filesystem } from '@capacitor/filesystem'
import { Share } from '@capacitor/share'
import { dataUrlOf } from '../browser/pdf/dataUrl'
import type { DocumentsAbility } from '../platform'

/** Android's web view neither shares documents nor keeps them, and an iPhone's shares only right after a tap. */
export const phoneDocuments = (): DocumentsAbility => ({
  async sharePdf(html, name) {
    const [{ drawPages }, { pdfOf }] = await Promise.all([
      import('../browser/pdf/drawPages'),
      import('../browser/pdf/pdf'),
    ])
    const address = await dataUrlOf(pdfOf(await drawPages(html)))
    // The phone takes the data alone, without its type.
    const data = address.replace(/^.*,/, '')
    const { uri } = await Filesystem.writeFile({ path: name, data, directory: Directory.Cache })
    // People who close the sheet want nothing more.
    await Share.share({ files: [uri] }).catch((error: Error) => {
      if (!/cancel/i.test(error.message)) throw error
    })
  },
})
