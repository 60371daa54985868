import { readdirSync } from 'node:fs'
import { basename, join } from 'node:path'
import type { Group } from './router'

const files = readdirSync(join(import.meta.dirname, 'answers'), { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.ts') && !file.endsWith('.test.ts'))
  .sort()

async function groupOf(file: string): Promise<Group[]> {
  const address = `./answers/${file.replaceAll('\\', '/')}`
  const module = (await import(/* @vite-ignore */ address)) as Record<string, Group | undefined>
  const group = module[basename(file, '.ts')]
  return group ? [group] : []
}

/** The groups of answers/: each file that exports a `Group` under its own file name. The others are helpers. */
export const groups: Group[] = []
for (const file of files) groups.push(...(await groupOf(file)))
