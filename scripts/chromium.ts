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
        // the next one
      }
    }
}

const run = (command: string, ...words: string[]) =>
  spawnSync(command, words, { stdio: ['ignore', 'ignore', 'inherit'] }).status === 0

/** Chromium for the journeys: the one of CHROMIUM_PATH, the one on PATH, or one that is fetched now. */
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
  throw new Error('The journeys need Chromium: install it, or name its program in CHROMIUM_PATH.')
}
