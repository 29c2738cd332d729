import atatus from 'atatus-spa'
import type { SendError } from '../platform'
import { fromAppFolder } from './appFolder'

interface Report {
  backTraces?: { f: string }[]
}

/** Reports errors and nothing else: no clicks, no requests, no visits. The content policy must name its host. */
export function start(apiKey: string, version: string): SendError {
  atatus
    .config(apiKey, {
      version,
      disableAjaxMonitoring: true,
      disableBreadcrumbs: true,
      disableRUM: true,
      disableSession: true,
      disableSPA: true,
      beforeErrorSend: withShortPaths,
    })
    .install()
  return (error, user) => {
    if (user) atatus.setUser(user, user, user)
    else atatus.resetUser()
    atatus.notify(error)
  }
}

function withShortPaths(report: Report): Report {
  for (const frame of report.backTraces ?? []) frame.f = fromAppFolder(frame.f)
  return report
}
