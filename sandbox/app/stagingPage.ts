import { publicOrigin } from '../world/publicOrigin';
import { WEBSITE_PREFIX, websiteOrigin } from './website';

// The browser app asks the staging host, as a phone would. Its page sends those requests to the address
// that served it, and a service worker does so for pictures and videos. So the product holds no line
// about the sandbox.

export const WORKER_PATH = '/sandbox-worker.js';

export const workerScript = `
const staging = ${JSON.stringify(publicOrigin)};
self.addEventListener('install', () => self.skipWaiting());
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));
self.addEventListener('message', (event) => event.waitUntil(self.clients.claim()));
self.addEventListener('fetch', (event) => {
  const { request } = event;
  if (!request.url.startsWith(staging + '/')) return;
  const { headers } = request; // a video asks for a range
  event.respondWith(fetch(location.origin + request.url.slice(staging.length), { headers }));
});
`;

// A worker isn't told when a page gives a request up. The long waits of the chat would stay open, and a
// browser has six connections for one address.
const pageScript = (bundles: string[]) => `
const staging = ${JSON.stringify(publicOrigin)};
const here = (url) => String(url).startsWith(staging + '/') ? location.origin + String(url).slice(staging.length) : url;
const ask = window.fetch;
window.fetch = (address, options) => {
  const target = here(address);
  if (target === address) return ask(address, options);
  // The browser's cache would make a second request wait for the answer to the first one, even when
  // another account asks.
  return ask(target, { ...options, cache: 'no-store' });
};
const openRequest = XMLHttpRequest.prototype.open;
XMLHttpRequest.prototype.open = function (method, url, ...rest) {
  return openRequest.call(this, method, here(url), ...rest);
};
const openWindow = window.open;
const website = ${JSON.stringify(`${websiteOrigin}/`)};
window.open = (url, ...rest) =>
  openWindow.call(window, here(String(url).replace(website, location.origin + ${JSON.stringify(WEBSITE_PREFIX)})), ...rest);

const worker = navigator.serviceWorker;
const registered = worker.register(${JSON.stringify(WORKER_PATH)});
if (worker.controller) registered.catch(() => {}); // only looks for a newer worker, maybe for long
else {
  const controlled = new Promise((resolve) => {
    worker.addEventListener('controllerchange', resolve, { once: true });
  });
  const { active } = await registered;
  active?.postMessage('claim'); // after a hard reload
  await controlled;
}
for (const src of ${JSON.stringify(bundles)}) {
  document.body.append(Object.assign(document.createElement('script'), { src, async: false })); // run in order
}
`;

const SCRIPT_TAG = /<script\b[^>]*\bsrc="([^"]+)"[^>]*><\/script>/g;

/** The app's page, with its scripts held back until its requests reach the sandbox. */
export function withStagingHost(html: string): string {
  const bundles = [...html.matchAll(SCRIPT_TAG)].map(([, src = '']) =>
    src.replaceAll('&amp;', '&'),
  );
  if (bundles.length === 0) return html;
  const preloads = bundles.map((src) => `<link rel="preload" as="script" href="${src}">`).join('');
  return html
    .replace(SCRIPT_TAG, '')
    .replace('</head>', () => `${preloads}</head>`)
    .replace('</body>', () => `<script type="module">${pageScript(bundles)}</script></body>`);
}
