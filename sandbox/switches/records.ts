import { refuse } from '../http/refuse';
import type { World } from '../world/createWorld';
import { newSecret } from '../world/ids';
import { settle } from '../world/moveValue';
import { Table } from '../world/table';

type AnyRecord = { id: string; [field: string]: unknown };

function tableOf(world: World, store: string): Table<AnyRecord> {
  const table = (world as Record<string, unknown>)[store];
  return table instanceof Table ? table : refuse(404, `No such store: ${store}`);
}

export function readRecords(world: World, store: string, wanted: Record<string, string>) {
  const records =
    store === 'settings' ? [world.settings as AnyRecord] : tableOf(world, store).all();
  return records.filter((record) =>
    Object.entries(wanted).every(([field, value]) => String(record[field]) === value),
  );
}

/** Operations also answer to their idempotency key, and to "latest". */
function findOperation(world: World, id: string) {
  const { operations } = world;
  if (id === 'latest') return operations.all().at(-1);
  return operations.get(id) ?? operations.find(({ idempotencyKey }) => idempotencyKey === id);
}

function changeOperation(
  world: World,
  id: string,
  { status, ...changes }: Record<string, unknown>,
) {
  const operation = findOperation(world, id) ?? refuse(404, 'No such operation');
  Object.assign(operation, changes);
  if (typeof status === 'string') settle(world, operation, status as typeof operation.status);
  return operation;
}

/** The codes that the merchants' web console would show. */
function approvalWithCode(type: string, record: AnyRecord, world: World) {
  const { id, ...given } = record;
  Object.assign(record, {
    scanSecret: newSecret(),
    status: 'WAITING',
    ipHint: '203.0.113.7',
    expiresAt: world.clock.isoIn(5 * 60_000),
    ...given,
  });
  const qr = {
    type,
    version: 1,
    sessionId: id,
    scanSecret: record.scanSecret,
    protocol: 'tavrin',
    protocolVersion: 1,
  };
  return { ...record, qrText: JSON.stringify(qr) };
}

/** What follows when a record of one store is changed by hand; it may answer more than the record. */
const follow: Record<string, (world: World, record: AnyRecord) => unknown> = {
  webLogins: (world, record) =>
    approvalWithCode(
      'tavrin_web_login',
      Object.assign(record, {
        origin: 'https://shops.tavrin.example',
        deviceName: 'Office PC',
        ...record,
      }),
      world,
    ),
  accountActions: (world, record) =>
    approvalWithCode(
      'tavrin_merchant_action',
      Object.assign(record, { merchantName: '', summary: {}, ...record }),
      world,
    ),
};

/** Merges the changes into a record, or makes it when it is missing. */
export function changeRecord(
  world: World,
  store: string,
  id: string,
  changes: Record<string, unknown>,
) {
  if (store === 'settings') {
    Object.assign(world.settings, changes);
    world.clock.setOffset(world.settings.clockOffsetMs);
    return world.settings;
  }
  if (store === 'operations') return changeOperation(world, id, changes);
  const table = tableOf(world, store);
  const record = table.get(id) ?? table.put({ id });
  Object.assign(record, changes, { id });
  return follow[store]?.(world, record) ?? record;
}

export function removeRecord(world: World, store: string, id: string) {
  tableOf(world, store).remove(id);
}
