import type { Services } from '../foundation/services'
import { aText, recordOf } from '../foundation/values/reader'

const reader = recordOf<{ htmlString?: string }>({ 'htmlString?': aText })

export class PdfInvoiceService {
  constructor(private readonly use: Services) {}

  /** The receipt of an order as an HTML document. */
  downloadPdf(invoiceNumber: number): Promise<{ htmlString?: string } | null> {
    return this.use.accountBackend.get(`/reports/htmlString?invoiceNumber=${invoiceNumber}`, reader)
  }

  /** Hands the receipt to whatever the person keeps such things in. */
  async share(orderId: number): Promise<void> {
    const { notices, platform } = this.use
    try {
      const receipt = await this.downloadPdf(orderId)
      if (!receipt?.htmlString) throw new Error('The backend sent no receipt')
      await platform.documents.sharePdf(receipt.htmlString, `receipt_${orderId}.pdf`)
    } catch {
      await notices.tellProblem('ERROR', 'PLEASE_TRY_AGAIN')
    }
  }
}
