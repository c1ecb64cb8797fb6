import { readFile, stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';

import { sendBytes } from '../http/media';
import { withStagingHost } from './stagingPage';

const TYPES: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.mp4': 'video/mp4',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.wasm': 'application/wasm',
  '.webm': 'video/webm',
  '.woff2': 'font/woff2',
};
const COMPRESSED = new Set(['.css', '.html', '.js', '.json', '.svg', '.ttf', '.wasm']);

type AppFile = { bytes: Buffer; zipped?: Buffer };
const compress = promisify(gzip);

// Shared by all sandboxes of one process: tests start many of them over the same build.
const files = new Map<string, Promise<AppFile>>();

async function load(path: string): Promise<AppFile> {
  const extension = extname(path);
  const content = await readFile(path);
  const isPage = extension === '.html';
  const bytes = isPage ? Buffer.from(withStagingHost(content.toString())) : content;
  return { bytes, ...(COMPRESSED.has(extension) && { zipped: await compress(bytes) }) };
}

async function findFile(path: string): Promise<AppFile | undefined> {
  const found = await stat(path).catch(() => undefined);
  if (!found?.isFile()) return undefined;
  const key = `${path} ${found.mtimeMs}`; // a new build puts other content under the same name
  const file = files.get(key) ?? load(path);
  files.set(key, file);
  return file;
}

/** Serves an exported browser app; addresses that are no file belong to the app's own routes. */
export async function serveApp(appDir: string, request: IncomingMessage, response: ServerResponse) {
  const { pathname } = new URL(request.url ?? '/', 'http://sandbox');
  const path = normalize(decodeURIComponent(pathname)); // holds no way out of the folder
  const asked = path === '/' ? undefined : await findFile(join(appDir, path));
  const name = asked ? path : '/index.html';
  const file = asked ?? (await findFile(join(appDir, name)));
  if (!file) {
    response.writeHead(404, { 'Content-Type': 'text/plain' });
    response.end(`There is no built app in ${appDir}.`);
    return;
  }
  const acceptsZip = /\bgzip\b/.test(request.headers['accept-encoding']?.toString() ?? '');
  const zipped = acceptsZip && !request.headers.range ? file.zipped : undefined;
  sendBytes(request, response, {
    bytes: zipped ?? file.bytes,
    headers: {
      'Content-Type': TYPES[extname(name)] ?? 'application/octet-stream',
      // The build puts a fingerprint of the content into these names.
      'Cache-Control': path.startsWith('/_expo/')
        ? 'public, max-age=31536000, immutable'
        : 'no-cache',
      ...(zipped && { 'Content-Encoding': 'gzip' }),
    },
  });
}
