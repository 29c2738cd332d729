import type { Services } from './services'

/** Reports what people do, and what goes wrong for them, to the partner and to the logs backend. */
export class ActionService {
  private last: Promise<unknown> = Promise.resolve()

  constructor(private readonly use: Services) {}

  /** Resolves with the partner's answer. Whoever doesn't wait for it calls `record`. */
  recordAction(
    actionTitle: string,
    actionData: object = {},
    isFailure = false,
    isError = false,
  ): Promise<unknown> {
    const { build, http } = this.use
    const send = (base: string) =>
      http.post(`${base}/action/recordAction`, { actionTitle, actionData, isFailure, isError })
    const answer = send(build.getServerUrl())
    void send(build.getLogsServerUrl()).catch(() => {})
    return answer
  }

  /**
   * A lost record is nobody's problem, and none keeps the first screen waiting. They leave one after the other: while
   * answers are late, people need the few connections that there are.
   */
  record(actionTitle: string, actionData: object = {}, isFailure = false, isError = false): void {
    this.last = Promise.all([this.last, this.use.loading.reached('drawn')])
      .then(() => this.recordAction(actionTitle, actionData, isFailure, isError))
      .catch(() => {})
  }
}
