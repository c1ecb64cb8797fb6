// The chat library's names for its events, written out: importing one of them would load the whole
// library before the first screen. Its types cost nothing.
import type { ClientEvent, EventType, HttpApiEvent, RoomEvent } from 'matrix-js-sdk';

/** After each answer of the server, and whenever the connection comes or goes. */
export const SYNC = 'sync' as ClientEvent.Sync;
export const ACCOUNT_DATA = 'accountData' as ClientEvent.AccountData;
/** The server no longer accepts the access token. */
export const LOGGED_OUT = 'Session.logged_out' as HttpApiEvent.SessionLoggedOut;
export const TIMELINE = 'Room.timeline' as RoomEvent.Timeline;
export const RECEIPT = 'Room.receipt' as RoomEvent.Receipt;
export const OWN_MEMBERSHIP = 'Room.myMembership' as RoomEvent.MyMembership;

export const MESSAGE = 'm.room.message' as EventType.RoomMessage;
