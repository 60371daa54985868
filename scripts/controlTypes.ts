/** Writes src/components.d.ts, from which the editor and vue-tsc know the kit's controls. */
import { existsSync, readFileSync, rmSync } from 'node:fs'
import { resolveConfig } from 'vite'
import { controls } from '../vite.config'

const file = 'src/components.d.ts'
const former = existsSync(file) ? readFileSync(file, 'utf8') : ''

// The plugin writes the file at its start only if there is none.
rmSync(file, { force: true })
await resolveConfig({ configFile: false, plugins: [controls(file)] }, 'serve')

// The file is complete when nothing is left to do.
process.on('exit', () => {
  if (!process.env.CI || readFileSync(file, 'utf8') === former) return
  console.error(`${file} was out of date. Commit it as "npm run lint" writes it.`)
  process.exitCode = 1
})
