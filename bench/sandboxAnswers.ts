import { createSandbox, type Sandbox } from '../sandbox/createSandbox';
import { accountId } from '../sandbox/seed/people';
import { newId } from '../sandbox/world/ids';
import { directRoomOf, matrixUserOf } from '../sandbox/world/rooms';
import type { Row } from './row';

const MESSAGES = 10_000;
const LEDGER_ENTRIES = 5_000;
const RUNS = 25;

function fill({ world }: Sandbox) {
  const [alice, bob] = [accountId('alice'), accountId('bob')];
  const roomId = directRoomOf(alice, bob);
  const sender = matrixUserOf({ id: bob });
  for (let count = 0; count < MESSAGES; count += 1) {
    world.rooms.postRoomMessage(roomId, sender, { msgtype: 'm.text', body: `Message ${count}` });
  }
  for (let count = 0; count < LEDGER_ENTRIES; count += 1) {
    world.posts.put({
      id: newId(),
      userId: count % 2 === 0 ? alice : bob,
      createdAt: world.clock.isoIn(-count * 60_000),
      text: `Post ${count}`,
      images: [],
      visibility: 'PUBLIC',
      version: 1,
    });
  }
}

async function medianMs(url: string, token: string) {
  const times: number[] = [];
  for (let run = 0; run < RUNS; run += 1) {
    const startedAt = performance.now();
    const answer = await fetch(url, { headers: { Authorization: `Bearer ${token}` } });
    await answer.text();
    if (!answer.ok) throw new Error(`${url} answered ${answer.status}`);
    times.push(performance.now() - startedAt);
  }
  return times.sort((a, b) => a - b)[Math.floor(RUNS / 2)]!;
}

/** How long people wait for the sandbox when its world is large. */
export async function sandboxAnswers(): Promise<Row[]> {
  const sandbox = await createSandbox();
  fill(sandbox);
  const { url } = sandbox;
  const session = await fetch(`${url}/__sandbox/session`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ account: 'alice' }),
  });
  const { accessToken, matrix } = await session.json();
  const timeline = await medianMs(`${url}/api/v1/ledger/timeline`, accessToken);
  const sync = await medianMs(`${url}/_matrix/client/v3/sync?timeout=0`, matrix.accessToken);
  await sandbox.close();
  const size = `median, ${MESSAGES} messages and ${LEDGER_ENTRIES} ledger entries`;
  return [
    { title: 'Sandbox: first chat sync', value: `${sync.toFixed(1)} ms`, note: size },
    { title: 'Sandbox: a page of the ledger', value: `${timeline.toFixed(1)} ms`, note: size },
  ];
}
