/** The built app with the stand-in platform server, on one port. `--host [address]` lets other machines in. */
import { serveApp } from './serve'

const words = process.argv.slice(2).flatMap((word) => word.split('='))
const hostname = words.includes('--host') ? (words[words.indexOf('--host') + 1] ?? '0.0.0.0') : '127.0.0.1'

serveApp(Number(process.env.PORT) || 4173, undefined, hostname).then(
  ({ port }) => console.log(`http://${hostname}:${port}`),
  (fault: Error) => {
    console.error(fault.message)
    process.exit(1)
  },
)
