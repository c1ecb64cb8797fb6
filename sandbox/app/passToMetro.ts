import { type IncomingMessage, request as ask, type ServerResponse } from 'node:http';
import { connect, type Socket } from 'node:net';
import { text } from 'node:stream/consumers';

import { without } from '../views/without';
import { withStagingHost } from './stagingPage';

/** The development server builds the app; its pages get the same script as a finished build. */
export function passToMetro(port: number, request: IncomingMessage, response: ServerResponse) {
  const headers = { ...request.headers, 'accept-encoding': 'identity' };
  const passed = ask(
    { port, path: request.url, method: request.method, headers },
    async (answer) => {
      const { statusCode = 502 } = answer;
      // How long a connection lives is between each pair of neighbours.
      const shared = without(answer.headers, 'connection', 'keep-alive');
      if (!answer.headers['content-type']?.startsWith('text/html')) {
        response.writeHead(statusCode, shared);
        answer.pipe(response);
        return;
      }
      response.writeHead(statusCode, without(shared, 'content-length'));
      response.end(withStagingHost(await text(answer)));
    },
  );
  passed.on('error', () => {
    if (!response.headersSent) response.writeHead(502, { 'Content-Type': 'text/plain' });
    response.end('The development server does not answer yet. Try again in a moment.');
  });
  request.pipe(passed);
}

/** Hot reload speaks through a websocket: after the greeting both sides talk directly. */
export function passSocketToMetro(
  port: number,
  request: IncomingMessage,
  socket: Socket,
  head: Buffer,
) {
  const metro = connect(port, 'localhost', () => {
    const headers = request.rawHeaders.flatMap((text, at, all) =>
      at % 2 === 0 ? `${text}: ${all[at + 1]}` : [],
    );
    metro.write(`${request.method} ${request.url} HTTP/1.1\r\n${headers.join('\r\n')}\r\n\r\n`);
    metro.write(head);
    metro.pipe(socket).pipe(metro);
  });
  metro.on('error', () => socket.destroy());
  socket.on('error', () => metro.destroy());
}
