/*
 * Maps the Matrix requests of chat clients to the functions that do the work. `answerEndpoint`
 * finds the handler, then the user behind the token, and turns locked users away before the
 * handler runs. A handler returns a plain object, which `createHomeserver` sends as JSON with
 * status 200, or a `FileAnswer`, which goes out as it is. `refuse` throws, so a failed check ends
 * a handler on the spot, and the homeserver turns the refusal into a Matrix error.
 */
import type { Answer, Incoming } from '../http/messages';
import { refuse } from '../http/refuse';
import { createRouter } from '../http/router';
import { readAccountData, writeAccountData } from './accountData';
import type { Content } from './events';
import { findMedia, scaleDown, storeMedia } from './media';
import { joinByWish, spendJoin, writeOwnMember } from './members';
import { postMessage, readPage } from './messages';
import { pushRulesOf } from './pushRules';
import { setReadMarkers } from './receipts';
import { searchMessages } from './search';
import type { Media, ServerState } from './serverState';
import { answerSync } from './answerSync';
import { refuseLocked, requireUser, type User } from './users';

export type Call = { state: ServerState; user: User; request: Incoming };
/**
 * The ids arrive in the order of the `:` parts in the path. The type can't tell how many there
 * are, hence the `!` in the handlers.
 */
type Handler = (call: Call, ...ids: string[]) => object | Promise<object>;

/** An answer that isn't JSON. */
export class FileAnswer {
  constructor(readonly answer: Answer) {}
}

function bodyOf({ json }: Incoming): Content {
  // `typeof` says 'object' for null and for arrays as well, so both are ruled out by name.
  const isObject = typeof json === 'object' && json !== null && !Array.isArray(json);
  return isObject ? (json as Content) : refuse(400, 'The body must be an object', 'M_BAD_JSON');
}

function ownId({ user }: Call, userId: string) {
  // The path names a user, but the token decides who is asking; the two have to agree.
  if (userId !== user.id) refuse(403, 'That is somebody else', 'M_FORBIDDEN');
}

function fileAnswer({ type, bytes }: Media) {
  const headers = { 'Cross-Origin-Resource-Policy': 'cross-origin' };
  return new FileAnswer({ status: 200, type, content: bytes, headers });
}

async function sendThumbnail({ state, request: { query } }: Call, serverName: string, id: string) {
  const most = { width: Number(query.width), height: Number(query.height) };
  return fileAnswer(await scaleDown(findMedia(state, serverName, id), most));
}

function search({ user, request }: Call) {
  const { search_categories: categories } = bodyOf(request) as {
    search_categories?: {
      room_events?: { search_term?: string; filter?: { rooms?: string[]; limit?: number } };
    };
  };
  // A body without `room_events` isn't refused: it goes on with an empty term, no list of rooms
  // and a limit of 10.
  const { search_term: term = '', filter = {} } = categories?.room_events ?? {};
  const { rooms: roomIds, limit = 10 } = filter;
  return searchMessages(user, { term, roomIds, limit, nextBatch: request.query.next_batch });
}

function joinRoom({ state, user }: Call, roomId: string) {
  // Comes before the joining itself, so an attempt that `joinByWish` refuses has been counted too.
  spendJoin(user, state.now());
  joinByWish(state, roomId, user.id);
  return { room_id: roomId };
}

const CLIENT = '/_matrix/client/v3';

const findHandler = createRouter<Handler>({
  [`GET ${CLIENT}/capabilities`]: () => ({ capabilities: {} }),
  [`GET ${CLIENT}/voip/turnServer`]: () => ({}),
  [`GET ${CLIENT}/sync`]: answerSync,
  [`GET ${CLIENT}/pushrules/`]: ({ user }) => pushRulesOf(user),

  [`POST ${CLIENT}/user/:userId/filter`]: (call, userId) => {
    ownId(call, userId!);
    // `push` returns the new length, so the first filter gets the id "1" and lies at index 0.
    // Readers of the id, here and in answerSync.ts, therefore subtract 1, and stored filters must
    // not be removed or reordered.
    return { filter_id: String(call.user.filters.push(bodyOf(call.request))) };
  },
  [`GET ${CLIENT}/user/:userId/filter/:filterId`]: (call, userId, filterId) => {
    ownId(call, userId!);
    // An id that is no number gives the index NaN, finds nothing and ends in the 404 as well.
    const filter = call.user.filters[Number(filterId) - 1];
    return filter ?? refuse(404, 'No such filter', 'M_NOT_FOUND');
  },
  [`GET ${CLIENT}/user/:userId/account_data/:type`]: (call, userId, type) => {
    ownId(call, userId!);
    return readAccountData(call.user, type!);
  },
  [`PUT ${CLIENT}/user/:userId/account_data/:type`]: (call, userId, type) => {
    ownId(call, userId!);
    writeAccountData(call.state, call.user, { type: type!, content: bodyOf(call.request) });
    return {};
  },

  [`POST ${CLIENT}/join/:roomId`]: (call, roomId) => joinRoom(call, roomId!),
  [`POST ${CLIENT}/rooms/:roomId/join`]: (call, roomId) => joinRoom(call, roomId!),
  [`PUT ${CLIENT}/rooms/:roomId/send/m.room.message/:transactionId`]: (
    { state, user, request },
    roomId,
    transactionId,
  ) => {
    const content = bodyOf(request);
    // Asked again for each message, after the body was read: a body that is no object is answered
    // with 400 even for somebody who is blocked.
    if (!state.mayPost(user.id, roomId!)) refuse(403, 'You are blocked here', 'M_FORBIDDEN');
    const message = { roomId: roomId!, sender: user.id, content, transactionId };
    return { event_id: postMessage(state, message) };
  },
  [`PUT ${CLIENT}/rooms/:roomId/state/m.room.member/:userId`]: (call, roomId, userId) => {
    ownId(call, userId!);
    const { state, request } = call;
    return { event_id: writeOwnMember(state, roomId!, userId!, bodyOf(request)) };
  },
  [`GET ${CLIENT}/rooms/:roomId/messages`]: ({ state, user, request: { query } }, roomId) => {
    // A request without `dir` is refused too.
    if (query.dir !== 'b') refuse(400, 'Pages lead back only', 'M_INVALID_PARAM');
    // A missing limit, 0 and text that is no number all become 10.
    const limit = Number(query.limit) || 10;
    const filter = query.filter ? JSON.parse(query.filter) : undefined;
    return readPage(state, roomId!, { userId: user.id, from: query.from, limit, filter });
  },
  [`POST ${CLIENT}/rooms/:roomId/receipt/m.read/:eventId`]: ({ state, user }, roomId, eventId) => {
    // A single receipt is passed on as a set of markers with one entry, so it takes the same way
    // as `read_markers` below.
    setReadMarkers(state, roomId!, { userId: user.id, markers: { 'm.read': eventId } });
    return {};
  },
  [`POST ${CLIENT}/rooms/:roomId/read_markers`]: ({ state, user, request }, roomId) => {
    setReadMarkers(state, roomId!, { userId: user.id, markers: bodyOf(request) });
    return {};
  },
  [`POST ${CLIENT}/search`]: search,

  'POST /_matrix/media/v3/upload': ({ state, request: { bytes, headers } }) => {
    const type = headers['content-type'] ?? 'application/octet-stream';
    return { content_uri: storeMedia(state, { type, bytes }) };
  },
  'GET /_matrix/client/v1/media/download/:serverName/:mediaId': ({ state }, serverName, mediaId) =>
    fileAnswer(findMedia(state, serverName!, mediaId!)),
  'GET /_matrix/client/v1/media/thumbnail/:serverName/:mediaId': (call, serverName, mediaId) =>
    sendThumbnail(call, serverName!, mediaId!),
});

/** Leaving out some versions keeps threads and recursive relations off in clients. */
const VERSIONS = { versions: ['v1.1', 'v1.11'], unstable_features: {} };

export async function answerEndpoint(state: ServerState, request: Incoming): Promise<object> {
  const { method, path } = request;
  // Answered before the token is looked at, since clients ask for the versions before they have
  // signed in.
  if (method === 'GET' && path === '/_matrix/client/versions') return VERSIONS;
  const found = findHandler(method, path);
  // An unknown path gets its 404 even without a valid token, because the user is looked up
  // afterwards.
  if (!found) refuse(404, 'Unrecognized request', 'M_UNRECOGNIZED');
  const user = requireUser(state, request);
  refuseLocked(user);
  return found.handler({ state, user, request }, ...found.ids);
}
