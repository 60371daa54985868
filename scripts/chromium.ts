import { spawnSync } from 'node:child_process'
import { accessSync, constants, existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { chromium } from '@playwright/test'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

function onPath(): string | undefined {
  for (const folder of (process.env.PATH ?? '').split(delimiter))
    for (const name of names) {
      const file = join(folder, name)
      try {
        accessSync(file, constants.X_OK)
        return file
      } catch {
        // not there
      }
    }
}

const run = (command: string, ...args: string[]) =>
  spawnSync(command, args, { stdio: ['ignore', 'ignore', 'inherit'] }).status === 0

/** Returns the path of Chromium: from CHROMIUM_PATH, or on PATH, or else it is installed now. */
export function findChromium(): string {
  const set = process.env.CHROMIUM_PATH
  if (set && existsSync(set)) return set
  const found = onPath()
  if (found) return found
  if (process.getuid?.() === 0) {
    console.log('Installing Chromium from the system packages …')
    run('apt-get', 'update', '-qq')
    run('apt-get', 'install', '-y', '-qq', 'chromium', 'fonts-noto-cjk')
    const installed = onPath()
    if (installed) return installed
  }
  if (!existsSync(chromium.executablePath())) {
    console.log("Installing Chromium with Playwright's installer …")
    run('npx', 'playwright', 'install', 'chromium')
  }
  if (existsSync(chromium.executablePath())) return chromium.executablePath()
  throw new Error('Chromium is needed: install it, or set CHROMIUM_PATH to its program.')
}
