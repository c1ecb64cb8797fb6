/*
 * Fills a sandbox with a large world, signs alice in and times the first chat sync and several API
 * pages. Each address is asked `RUNS` times, one request after the other, and the median becomes a
 * row. The world is filled before the session is asked for, so all timed answers come from the
 * full one.
 */
import { createSandbox } from '../sandbox/createSandbox';
import { fillWorld } from '../sandbox/switches/fillWorld';
import { median } from './median';
import type { Row } from './row';

const CROWD = { merchants: 2000, tokens: 4000, contacts: 1000, messages: 10_000, posts: 5000 };
const RUNS = 25;

/** What people wait for, by the name of the page that shows it. */
const PAGES = {
  'a page of the ledger': '/ledger/timeline',
  'the wallet': '/consumer/assets',
  recommendations: '/consumer/wallet/recommendations',
  'a page of merchants': '/consumer/merchants',
  friends: '/chat/friends',
};

async function medianMs(url: string, token: string) {
  const times: number[] = [];
  for (let run = 0; run < RUNS; run += 1) {
    const startedAt = performance.now();
    const answer = await fetch(url, { headers: { Authorization: `Bearer ${token}` } });
    // `fetch` resolves once the headers are there; reading the body puts the whole answer into the
    // time.
    await answer.text();
    // A quick error would otherwise pass for a quick answer.
    if (!answer.ok) throw new Error(`${url} answered ${answer.status}`);
    times.push(performance.now() - startedAt);
  }
  return median(times);
}

/** How long people wait for the sandbox when its world is large. */
export async function sandboxAnswers(): Promise<Row[]> {
  const sandbox = await createSandbox();
  fillWorld(sandbox.world, CROWD);
  const { url } = sandbox;
  const session = await fetch(`${url}/__sandbox/session`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ account: 'alice' }),
  });
  // The chat takes a token of its own, the API pages the other one.
  const { accessToken, matrix } = await session.json();
  const note = `median, ${Object.entries(CROWD).map(([kind, count]) => ` ${count} ${kind}`)}`;
  // Without a `since` this is a full first sync, and `timeout=0` keeps the server from holding the
  // answer back.
  const sync = await medianMs(`${url}/_matrix/client/v3/sync?timeout=0`, matrix.accessToken);
  const rows = [{ title: 'Sandbox: first chat sync', value: `${sync.toFixed(1)} ms`, note }];
  for (const [name, path] of Object.entries(PAGES)) {
    const answer = await medianMs(`${url}/api/v1${path}`, accessToken);
    rows.push({ title: `Sandbox: ${name}`, value: `${answer.toFixed(1)} ms`, note: '' });
  }
  await sandbox.close();
  return rows;
}
