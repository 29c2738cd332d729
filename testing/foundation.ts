import type { Services } from '../src/foundation/services'
import type { Platform } from '../src/platform/platform'
import type { Fetch } from '../src/platform/browser/http'
import { scriptedDevice } from '../src/platform/scripted/device'
import { scriptedHttp } from '../src/platform/scripted/http'
import { scriptedNetwork } from '../src/platform/scripted/network'
import { scriptedLifecycle } from '../src/platform/scripted/lifecycle'
import { scriptedDisk } from '../src/platform/scripted/disk'
import { createServices } from '../src/shell/services'

/** The real services on a phone that can do nothing but keep things and ask. `answer` stands for every server. */
export function startFoundation(answer: Fetch, device = scriptedDevice()) {
  const phone = {
    http: scriptedHttp(answer),
    disk: scriptedDisk(),
    network: scriptedNetwork(),
    lifecycle: scriptedLifecycle(),
    device,
  }
  const services = createServices({ platform: phone as unknown as Platform } as Services)
  return { ...phone, services }
}

/** A server that gives these replies in turn, the last one again and again. */
export function replies(...texts: (string | Response)[]): Fetch {
  let next = 0
  return async () => {
    const reply = texts[Math.min(next++, texts.length - 1)]!
    return typeof reply === 'string' ? new Response(reply) : reply.clone()
  }
}
