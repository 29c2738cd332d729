import type { CameraAbility, PermissionStatus } from '../platform'

/** A camera whose person a test decides by writing the fields. What it reads comes with the window's answer. */
export class ScriptedCamera implements CameraAbility {
  available = true
  status: PermissionStatus = 'GRANTED'
  /** What the person answers to each question for permission, then always the last. An error breaks the question. */
  willAnswer: (PermissionStatus | Error)[] = ['GRANTED']
  questions = 0

  isAvailable = async () => this.available
  permission = async () => this.status

  async requestPermission(): Promise<PermissionStatus> {
    const answer = this.willAnswer[Math.min(this.questions++, this.willAnswer.length - 1)]!
    if (answer instanceof Error) throw answer
    return (this.status = answer)
  }

  readCodes = () => () => {}
}
