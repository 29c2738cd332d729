import { execFileSync, spawn, spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { delimiter, join } from 'node:path'

export const home = join(import.meta.dirname, '..')

const lockedPackages = join(home, 'package-lock.json')
const installedPackages = join(home, 'node_modules', '.package-lock.json')

/** Installs the packages when they are missing or older than the lock file. */
export function installPackages() {
  if (
    existsSync(installedPackages) &&
    statSync(installedPackages).mtimeMs >= statSync(lockedPackages).mtimeMs
  )
    return
  console.log('Installing packages …')
  execFileSync('npm', ['ci', '--no-audit', '--no-fund'], { cwd: home, stdio: 'inherit' })
}

function find(program) {
  return process.env.PATH?.split(delimiter)
    .map((folder) => join(folder, program))
    .find((path) => existsSync(path))
}

/** Installs what is missing from Debian's packages, where that is allowed and they can be had. */
export function installPrograms(...packages) {
  if (process.getuid?.() !== 0 || !find('apt-get')) return
  console.log(`Installing ${packages.join(' and ')} …`)
  const quiet = { stdio: 'ignore', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } }
  spawnSync('apt-get', ['update'], quiet)
  spawnSync('apt-get', ['install', '-y', '--no-install-recommends', ...packages], quiet)
}

/** Where browsers are: by name in the path, and on Macs, which don't have them there. */
const browsers = ['chromium', 'chromium-browser', 'google-chrome']
const chromeOnMacs = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome'

/** The browser for the walks: the one that the setting CHROMIUM names, else one that is installed. */
export function findBrowser() {
  const found = process.env.CHROMIUM ?? browsers.map(find).find(Boolean) ?? [chromeOnMacs].find(existsSync)
  if (!found) installPrograms('chromium')
  return found ?? find('chromium')
}

/** Whether a walk can lead through WebKit, the engine of iPhones, on a screen that nobody sees. */
export const hasWebKit = () => !!find('WebKitWebDriver') && !!find('Xvfb')

const running = new Set()
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
  process.once(signal, () => {
    for (const child of running) child.kill()
    process.kill(process.pid, signal)
  })
}

/**
 * Runs a program of the project's packages, which ends with this one. Resolves with whether it succeeded, and what it
 * printed.
 */
export function run(program, args, env = {}) {
  return new Promise((resolve) => {
    const child = spawn(join(home, 'node_modules', '.bin', program), args, {
      cwd: home,
      env: { ...process.env, ...(process.stdout.isTTY ? { FORCE_COLOR: '1' } : { NO_COLOR: '1' }), ...env },
    })
    running.add(child)
    let output = ''
    child.stdout.on('data', (text) => (output += text))
    child.stderr.on('data', (text) => (output += text))
    child.on('error', (error) => resolve({ ok: false, output: String(error) }))
    child.on('close', (code) => {
      running.delete(child)
      resolve({ ok: code === 0, output })
    })
  })
}
