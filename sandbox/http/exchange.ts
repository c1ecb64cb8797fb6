/*
 * Turns a Node request into the Incoming that servers and switches read, and writes their Answer
 * back with the CORS headers. The body is collected whole first, then parsed as JSON or as a form,
 * depending on its content type.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { buffer } from 'node:stream/consumers';

import { readForm } from './form';
import type { Answer, Incoming } from './messages';

export const CORS_HEADERS = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, POST, PUT, PATCH, DELETE, OPTIONS',
  'Access-Control-Allow-Headers':
    'Authorization, Content-Type, X-Payment-Authorization, X-Tavrin-Context-Id',
  'Access-Control-Max-Age': '600',
};

function parsedJson(bytes: Buffer): unknown {
  if (bytes.length === 0) return undefined;
  try {
    return JSON.parse(bytes.toString());
  } catch {
    return undefined; // an upload, or a text that the endpoint will refuse as missing its fields
  }
}

/** `root` is the part of the address that names the server, not the endpoint. */
export async function readIncoming(
  request: IncomingMessage,
  response: ServerResponse,
  root: string,
): Promise<Incoming> {
  const url = new URL(request.url ?? '/', 'http://sandbox');
  const gone = new AbortController();
  // Listens before the body is awaited, so a caller who leaves during an upload still aborts the
  // signal.
  response.on('close', () => gone.abort());
  const bytes = await buffer(request);
  const type = request.headers['content-type'];
  return {
    method: request.method ?? 'GET',
    path: url.pathname.slice(root.length),
    query: Object.fromEntries(url.searchParams),
    headers: request.headers,
    bytes,
    json: type?.startsWith('application/json') ? parsedJson(bytes) : undefined,
    form: await readForm(type, bytes),
    signal: gone.signal,
  };
}

export function send(response: ServerResponse, answer: Answer) {
  // Given content wins over json; with neither, as in a bare 404, the body is empty.
  const { status, json, content = json === undefined ? '' : JSON.stringify(json) } = answer;
  const type = answer.type ?? 'application/json; charset=utf-8';
  // The answer's own headers come last and can replace the ones before them.
  response.writeHead(status, { ...CORS_HEADERS, 'Content-Type': type, ...answer.headers });
  response.end(content);
}
