// The switches: what tests and curious people change from outside, as JSON below /__sandbox/. In browser
// tests `bend('PUT', 'state/accounts/bob', { … })` calls them.
//
//   POST   rules                   bends the answers of any endpoint (`Rule` in http/rules.ts): refuse, drop,
//                                  delay, hold, patch. DELETE rules/<id> ends one and lets go what it holds
//   GET    rules                   every rule, and how many requests it has seen
//   PUT    network                 { away: true } takes all servers away, also from requests under way
//   GET    state/<store>?field=…   records of the world (the stores stand in world/createWorld.ts)
//   PUT    state/<store>/<id>      changes a record or makes a whole one; effects follow (a claimed gift
//                                  arrives). People may be named by handle. `settings/settings` is the world's
//   POST   fill                    { tokens: 500, merchants: 2000, contacts: 1000, messages: 5000, posts: 1000,
//                                  campaigns: 30, dropboxItems: 30 }: many records at once
//   POST   reset                   the seed world again, without rules and log
//   POST   session                 { account }: tokens to act as somebody else, chat included
//   POST   session/end             { account, forGood? }: access tokens run out; for good, refresh tokens too
//   POST   chat/bot-message        { account, body, … }: any message from the notice bot
//   POST   chat/invitation         { account, from?, name? }: into a new room, by a stranger unless `from`
//   POST   chat/take-back          { roomId, eventId }: the message no longer says anything
//   POST   push                    { account, data, notification?, tapped? }
//   GET    log?path=&method=…      all requests in order; `status` is null while one waits
//   GET    mail?email=             the codes that were mailed

import type { Log } from '../http/log';
import type { Incoming } from '../http/messages';
import type { Network } from '../http/network';
import { refuse } from '../http/refuse';
import { createRouter } from '../http/router';
import type { Rule, Rules } from '../http/rules';
import { type Fields, fieldsOf, flag, text } from '../api/fields';
import { signInAs } from '../views/identity';
import { without } from '../views/without';
import type { World } from '../world/createWorld';
import { accountByReference } from '../world/people';
import type { PushMessage } from '../world/pushBox';
import { matrixUserOf } from '../world/rooms';
import { publicOrigin } from '../world/publicOrigin';
import { sendPush } from '../world/sendPush';
import { endSessions } from '../world/sessions';
import { inviteToChat, sayAsBot, takeMessageBack } from './chat';
import { fillWorld } from './fillWorld';
import { changeRecord, readRecords, removeRecord } from './records';

type Switches = {
  world: World;
  rules: Rules;
  log: Log;
  network: Network;
  reset(seed: 'full' | 'empty'): void;
};

const PUSH_WAIT_MS = 25_000;

const findAccount = (world: World, body: Fields) =>
  accountByReference(world, text(body, 'account')) ?? refuse(404, 'No such account');

const TAP_WAIT_MS = 15_000;

/** A page that has just been opened registers a moment later, and nobody can tap what it hasn't got. */
async function someDeviceListens(world: World, accountId: string) {
  const end = Date.now() + TAP_WAIT_MS;
  const isThere = () =>
    world.pushDevices
      .all()
      .some((one) => one.accountId === accountId && world.pushes.isWaiting(one.id));
  while (!isThere() && Date.now() < end) await new Promise((resolve) => setTimeout(resolve, 50));
}

async function deliverPush(world: World, body: Fields) {
  const message = body as unknown as PushMessage;
  const push = { data: message.data, notification: message.notification, tapped: message.tapped };
  if (typeof body.fcmToken === 'string') world.pushes.deliver(body.fcmToken, push);
  else {
    const { id } = findAccount(world, body);
    if (push.tapped) await someDeviceListens(world, id);
    sendPush(world, id, push);
  }
}

type Handler = (switches: Switches, request: Incoming, ids: string[]) => unknown;

const table: Record<string, Handler> = {
  'POST /rules': ({ rules }, { json }) => ({ id: rules.add(json as Rule) }),
  'GET /rules': ({ rules }) => rules.all(),
  'DELETE /rules': ({ rules }) => rules.clear(),
  'DELETE /rules/:id': ({ rules }, _, [id = '']) => rules.remove(id),
  'PUT /network': ({ network }, { json }) => network.setAway(flag(fieldsOf(json), 'away')),

  'GET /state/:store': ({ world }, { query }, [store = '']) => readRecords(world, store, query),
  'PUT /state/:store/:id': ({ world }, { json }, [store = '', id = '']) =>
    changeRecord(world, store, id, fieldsOf(json)),
  'DELETE /state/:store/:id': ({ world }, _, [store = '', id = '']) =>
    removeRecord(world, store, id),
  'POST /reset': ({ reset }, { json }) => reset(fieldsOf(json).seed === 'empty' ? 'empty' : 'full'),

  'POST /session': ({ world }, { json }) => {
    const account = findAccount(world, fieldsOf(json));
    const matrix = {
      homeserverUrl: publicOrigin,
      matrixUserId: matrixUserOf(account),
      ...world.rooms.sessionOf(account),
    };
    return { ...signInAs(world, account), matrix };
  },

  'POST /session/end': ({ world }, { json }) => {
    const body = fieldsOf(json);
    endSessions(world, findAccount(world, body), body.forGood === true);
  },

  'POST /fill': ({ world }, { json }) => fillWorld(world, fieldsOf(json)),
  'POST /chat/bot-message': ({ world }, { json }) => {
    const body = fieldsOf(json);
    return sayAsBot(world, findAccount(world, body), without(body, 'account'));
  },
  'POST /chat/invitation': ({ world }, { json }) => {
    const body = fieldsOf(json);
    return inviteToChat(world, findAccount(world, body), body);
  },

  'POST /chat/take-back': ({ world }, { json }) => takeMessageBack(world, fieldsOf(json)),

  'POST /push': ({ world }, { json }) => deliverPush(world, fieldsOf(json)),
  // The push service drops a device's token, and the app server hears of it at its next push.
  'DELETE /push': ({ world, network }, { query }) => {
    if (network.isAway()) refuse(503, 'No network');
    world.pushDevices.remove(query.fcmToken ?? '');
  },
  'GET /push': ({ world }, { query, signal }) =>
    world.pushes.waitFor(query.fcmToken, Number(query.since ?? 0), PUSH_WAIT_MS, signal),

  'GET /log': ({ log }, { query }) =>
    log
      .entries()
      .filter(
        ({ n, path, method, account }) =>
          n > Number(query.since ?? 0) &&
          (!query.path || query.path === path) &&
          (!query.method || query.method === method) &&
          (!query.account || query.account === account),
      ),
  'GET /mail': ({ world }, { query }) =>
    world.mailCodes.filter(({ email }) => !query.email || query.email === email),
};

/** Nothing here is signed or delayed. */
export const findSwitch = createRouter(table);
