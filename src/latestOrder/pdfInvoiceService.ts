/*
 * Fetches an order's receipt from the account backend by invoice number, and adds itself to the
 * shared `Services` type as `pdfInvoice`.
 */
import type { Services } from '../foundation/services'

type Uses = Pick<Services, 'accountBackend'>

export class PdfInvoiceService {
  constructor(private readonly use: Uses) {}

  /** The receipt of an order as an HTML document. */
  downloadPdf(invoiceNumber: number): Promise<{ htmlString?: string } | null> {
    return this.use.accountBackend.get(`/reports/htmlString?invoiceNumber=${invoiceNumber}`)
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly pdfInvoice: PdfInvoiceService
  }
}
