/** A way in which the line between the app and its backend fails. */
export type Fault =
  | { kind: 'silent' }
  | { kind: 'late'; milliseconds: number }
  /** The request is on its way until the fault is cleared. */
  | { kind: 'held' }
  /** The answer is on its way until the fault is cleared: by then, it may be out of date. */
  | { kind: 'answered' }
  | { kind: 'refused'; status: number; body?: unknown }
  | { kind: 'malformed'; body?: string }
  | { kind: 'offline' }
  /** The line breaks, and the request arrives all the same. */
  | { kind: 'cut'; milliseconds: number }

/** An answer that never comes. It ends when the app gives up. */
const silence = ({ signal }: Request) =>
  new Promise<never>((_resolve, reject) => {
    signal.addEventListener('abort', () => reject(signal.reason as Error))
  })

/** Faults by path, such as `/customer/retrieve`; `*` stands for every path that has none of its own. */
export class Faults {
  private readonly byPath = new Map<string, Fault>()
  private readonly held: (() => void)[] = []

  set(path: string, fault: Fault): void {
    this.byPath.set(path, fault)
  }

  /** Heals a path; without one, everything works again. */
  clear(path?: string): void {
    if (path === undefined) this.byPath.clear()
    else this.byPath.delete(path)
    for (const goOn of this.held.splice(0)) goOn()
  }

  /** Answers a request as the fault of its path demands. Rejects as `fetch` does when nobody can be reached. */
  async around(request: Request, answer: () => Promise<Response>): Promise<Response> {
    const { pathname } = new URL(request.url)
    const fault = this.byPath.get(pathname) ?? this.byPath.get('*')
    if (fault?.kind === 'offline') throw new TypeError('The backend is out of reach')
    if (fault?.kind === 'cut') {
      setTimeout(() => void answer(), fault.milliseconds)
      throw new TypeError('The line is cut')
    }
    if (fault?.kind === 'silent') return silence(request)
    if (fault?.kind === 'refused') return Response.json(fault.body ?? {}, { status: fault.status })
    if (fault?.kind === 'malformed') return new Response(fault.body ?? '{"half": [1, ')
    const cleared = () => new Promise<void>((resolve) => this.held.push(resolve))
    if (fault?.kind === 'answered') {
      const reply = await answer()
      await cleared()
      return reply
    }
    if (fault?.kind === 'held') {
      await cleared()
      return this.around(request, answer)
    }
    if (fault?.kind === 'late') await new Promise((resolve) => setTimeout(resolve, fault.milliseconds))
    return answer()
  }
}
