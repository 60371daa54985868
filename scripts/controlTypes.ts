/** Writes src/components.d.ts, from which the editor and vue-tsc know the kit's controls. */
import { existsSync, readFileSync, renameSync, rmSync } from 'node:fs'
import { resolveConfig } from 'vite'
import { controls } from '../vite.config'

const file = 'src/components.d.ts'
/** Replaces the file when it is complete, so that a failure leaves the former one. */
const draft = 'src/.components.d.ts'

// The plugin writes a file at its start only if there is none.
rmSync(draft, { force: true })
await resolveConfig({ configFile: false, plugins: [controls(draft)] }, 'serve')

// The draft is complete when nothing is left to do.
process.on('exit', () => {
  const isOutdated = !existsSync(file) || !readFileSync(draft).equals(readFileSync(file))
  renameSync(draft, file)
  if (!process.env.CI || !isOutdated) return
  console.error(`${file} was out of date. Commit it as "npm run lint" writes it.`)
  process.exitCode = 1
})
