/** The built app with the stand-in platform server, on one port. */
import { serveApp } from './serve'

serveApp(Number(process.env.PORT) || 4173).then(
  ({ port }) => console.log(`http://localhost:${port}`),
  (fault: Error) => {
    console.error(fault.message)
    process.exit(1)
  },
)
