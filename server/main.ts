/** Serves the built app and the stand-in platform server on one port. `--host [address]` lets other machines in. */
import { serveApp } from './serve'

const args = process.argv.slice(2).flatMap((arg) => arg.split('='))
const hostname = args.includes('--host') ? (args[args.indexOf('--host') + 1] ?? '0.0.0.0') : '127.0.0.1'

serveApp(Number(process.env.PORT) || 4173, undefined, hostname).then(
  ({ port }) => console.log(`http://${hostname}:${port}`),
  (error: Error) => {
    console.error(error.message)
    process.exit(1)
  },
)
