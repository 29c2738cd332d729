import { generateUUID } from '../../foundation/values/ids'
import { aText, each, recordOf } from '../../foundation/values/reader'
import { isJsonString } from '../../foundation/values/text'

const ANSWER_LIMIT = 2_000

type Reason = 'manual_check' | 'close_button'

/** The survey platform's answer, or a type of our own that says why there is none. */
export interface ShapeInbound {
  type:
    | 'SURVEY_STATUS'
    | 'SURVEY_STATUS_ERROR'
    | 'SURVEY_STATUS_TIMEOUT'
    | 'REQUEST_NOT_SENT'
    | 'REQUEST_SEND_FAILED'
  /** The platform's data. The app only passes them on. */
  payload: unknown
  receivedAt: number
  requestId: string | null
}

interface Message {
  type?: string
  messageType?: string
  source?: string
  requestId?: string
  payload?: unknown
  data?: unknown
}

const messageReader = recordOf<Message>(each(aText, 'type?', 'messageType?', 'source?', 'requestId?'))

/** Asks the page in a frame how far its survey is. */
export class ShapeFrame {
  /** The page that messages are sent to. */
  private page: Pick<Window, 'postMessage'> | null = null
  private waiting: {
    id: string
    end: (outcome: ShapeInbound) => void
    answer: Promise<ShapeInbound>
  } | null = null

  constructor(private readonly origin: string) {}

  attachToIframe(page: Pick<Window, 'postMessage'> | null): void {
    this.page = page
  }

  /** One question at a time. Calls made meanwhile get the same answer. */
  sendRequestSurveyStatus(reason: Reason): Promise<ShapeInbound> {
    if (!this.page) return Promise.resolve(unanswered('REQUEST_NOT_SENT', { reason: 'no_iframe_target' }))
    if (this.waiting) return this.waiting.answer
    const id = generateUUID()
    try {
      this.page.postMessage(
        {
          source: 'larkspur-parent',
          type: 'REQUEST_SURVEY_STATUS',
          requestId: id,
          timestamp: Date.now(),
          payload: { reason },
        },
        this.origin,
      )
    } catch {
      return Promise.resolve(unanswered('REQUEST_SEND_FAILED'))
    }
    let end = (_outcome: ShapeInbound) => {}
    const answer = new Promise<ShapeInbound>((resolve) => (end = resolve))
    const timer = setTimeout(() => end(unanswered('SURVEY_STATUS_TIMEOUT')), ANSWER_LIMIT)
    this.waiting = { id, end, answer }
    return answer.finally(() => {
      clearTimeout(timer)
      this.waiting = null
    })
  }

  /** Any page can send messages. Only this one's answer to the present question counts. */
  hear({ data, origin, source }: Pick<MessageEvent, 'data' | 'origin' | 'source'>): void {
    if (origin !== this.origin || source !== this.page || !this.waiting) return
    const sent: unknown = typeof data === 'string' && isJsonString(data) ? JSON.parse(data) : data
    const message = messageReader.read(sent)
    const type = message?.type ?? message?.messageType
    if (type !== 'SURVEY_STATUS' && type !== 'SURVEY_STATUS_ERROR') return
    if (message?.source !== 'shape-iframe' || message.requestId !== this.waiting.id) return
    const payload = message.payload ?? message.data
    this.waiting.end({ type, payload, receivedAt: Date.now(), requestId: this.waiting.id })
  }
}

const unanswered = (type: ShapeInbound['type'], payload: object = {}): ShapeInbound => ({
  type,
  payload,
  receivedAt: Date.now(),
  requestId: null,
})
