/*
 * Starts the sandbox from the command line: the options go to `createSandbox`, and once it answers
 * with its address, the terminal shows where to go and which accounts can sign in.
 */
import { parseArgs } from 'node:util';

import { createSandbox } from './createSandbox';
import { introductions, PASSWORD } from './seed/people';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '4400' },
    app: { type: 'string', default: 'dist-web' },
    metro: { type: 'string' },
  },
});

async function start() {
  const { port, app, metro } = values;
  const { url } = await createSandbox({
    port: Number(port),
    appDir: app,
    metroPort: metro === undefined ? undefined : Number(metro),
  });
  const accounts = Object.entries(introductions).map(
    ([handle, about]) => `  ${`${handle}@example.test`.padEnd(20)} ${about}`,
  );
  console.log(
    `\ntavrin runs at ${url}\n\nSign in with the password ${PASSWORD} as:\n${accounts.join('\n')}`,
  );
  console.log('\nEvery mailed code is 123456, and so is Alice’s payment PIN. Ctrl+C ends.\n');
}

start().catch((error: NodeJS.ErrnoException) => {
  const reasons: Record<string, string> = {
    EADDRINUSE: `Port ${values.port} is in use. Choose another one with PORT=…`,
    ERR_SOCKET_BAD_PORT: `${values.port} is no port.`,
  };
  // An error with another code, or with none, is printed whole. `process.exitCode` marks the
  // failure and still lets pending output finish, which `process.exit` might cut off.
  console.error(reasons[error.code ?? ''] ?? error);
  process.exitCode = 1;
});
