import type { IncomingHttpHeaders } from 'node:http';

import type { SentForm } from './form';

/** A request as every part of the sandbox reads it. */
export type Incoming = {
  method: string;
  /** Below the part's own root: "/chat/friends" for the API, "/_matrix/…" as it stands. */
  path: string;
  query: Record<string, string>;
  headers: IncomingHttpHeaders;
  /** The body as it came. */
  bytes: Buffer;
  /** The parsed body, if it is JSON. */
  json: unknown;
  /** The fields of the body, if it is a form. */
  form?: SentForm;
  /** Aborts when the caller has gone away; answers that wait for news end then. */
  signal: AbortSignal;
};

export type Answer = {
  status: number;
  json?: unknown;
  /** In place of `json`. */
  content?: string | Buffer;
  type?: string;
  headers?: Record<string, string>;
};

/** For endpoints whose answer isn't the usual envelope around some data. */
export class WholeAnswer {
  constructor(readonly answer: Answer) {}
}

export const htmlPage = (title: string, body: string) =>
  new WholeAnswer({
    status: 200,
    type: 'text/html; charset=utf-8',
    content: `<!doctype html><html lang="en"><meta charset="utf-8">
<meta name="viewport" content="width=device-width"><title>${title}</title>
<style>body{font:17px/1.5 system-ui;margin:2rem auto;max-width:22rem;padding:0 1rem}
a,button{display:block;margin:.5rem 0}</style>${body}</html>`,
  });

export const escapeHtml = (text: string) =>
  text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);
