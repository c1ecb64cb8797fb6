/*
 * Answers with the whole content as 200, with one range of it as 206, or with 416 when the range
 * starts behind its end.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';

import { CORS_HEADERS } from './exchange';

/** Sends bytes, or the range of them that a video player asks for. */
export function sendBytes(
  request: IncomingMessage,
  response: ServerResponse,
  { bytes, headers }: { bytes: Buffer; headers: Record<string, string> },
) {
  const common = {
    ...CORS_HEADERS,
    'Cross-Origin-Resource-Policy': 'cross-origin',
    'Accept-Ranges': 'bytes',
    ...headers,
  };
  // Several ranges or another unit don't match, and the whole content goes out.
  const [, from = '', to = ''] = /^bytes=(\d*)-(\d*)$/.exec(request.headers.range ?? '') ?? [];
  if (!from && !to) {
    response.writeHead(200, { ...common, 'Content-Length': bytes.length });
    response.end(request.method === 'HEAD' ? undefined : bytes);
    return;
  }
  const last = bytes.length - 1;
  // Without a start, the number counts from the end: "bytes=-500" of 2000 bytes gives 1500 to
  // 1999.
  const start = from ? Number(from) : Math.max(0, bytes.length - Number(to));
  const end = from && to ? Math.min(Number(to), last) : last;
  if (start > end) {
    response.writeHead(416, { ...common, 'Content-Range': `bytes */${bytes.length}` });
    response.end();
    return;
  }
  response.writeHead(206, {
    ...common,
    'Content-Range': `bytes ${start}-${end}/${bytes.length}`,
    'Content-Length': end - start + 1,
  });
  // `end` is the last byte sent, but subarray stops before its second argument.
  response.end(bytes.subarray(start, end + 1));
}
