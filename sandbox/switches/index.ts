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
import { inviteToChat, sayAsBot } from './chat';
import { fillWorld } from './fillWorld';
import { changeRecord, readRecords, removeRecord } from './records';

export type Switches = {
  world: World;
  rules: Rules;
  log: Log;
  network: Network;
  reset(seed: 'full' | 'empty'): void;
};

const PUSH_WAIT_MS = 25_000;

const findAccount = (world: World, body: Fields) =>
  accountByReference(world, text(body, 'account')) ?? refuse(404, 'No such account');

function deliverPush(world: World, body: Fields) {
  const message = body as unknown as PushMessage;
  const push = { data: message.data, notification: message.notification, tapped: message.tapped };
  if (typeof body.fcmToken === 'string') world.pushes.deliver(body.fcmToken, push);
  else sendPush(world, findAccount(world, body).id, push);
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

  'POST /push': ({ world }, { json }) => deliverPush(world, fieldsOf(json)),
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

/** What tests and curious people change from outside. Nothing here is signed or delayed. */
export const findSwitch = createRouter(table);
