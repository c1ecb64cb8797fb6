import type { Incoming } from '../http/messages';
import { refuse } from '../http/refuse';
import { type ActingFor, findContext } from '../world/contexts';
import type { World } from '../world/createWorld';
import type { Account } from '../world/records';
import { accountOfAccessToken } from '../world/sessions';
import { type Fields, fieldsOf } from './fields';

/** What a handler gets, beside the texts that its path names. */
export type OpenCall = {
  world: World;
  query: Record<string, string>;
  body: Fields;
  request: Incoming;
};

export type Call = OpenCall & {
  account: Account;
  /** The wallet that the request names in its header; reading it refuses a foreign one. */
  readonly actingFor: ActingFor;
};

/**
 * The answer's `data`: nothing means `{}`, because several callers demand a value, and null means that
 * nothing was found.
 */
type Handler<Kind> = (call: Kind, ...ids: string[]) => unknown;

type Endpoint = (world: World, request: Incoming, ids: string[]) => unknown;
type Endpoints = Record<string, Endpoint>;

function endpoints<Kind>(
  handlers: Record<string, Handler<Kind>>,
  prepare: (call: OpenCall) => Kind,
): Endpoints {
  const asEndpoint =
    (handler: Handler<Kind>): Endpoint =>
    (world, request, ids) =>
      handler(
        prepare({ world, request, query: request.query, body: fieldsOf(request.json) }),
        ...ids,
      );
  return Object.fromEntries(
    Object.entries(handlers).map(([pattern, handler]) => [pattern, asEndpoint(handler)]),
  );
}

export const bearerOf = ({ headers }: Incoming) =>
  /^Bearer (.+)$/.exec(headers.authorization ?? '')?.[1];

function signedIn(call: OpenCall): Call {
  const { world, request } = call;
  const account = accountOfAccessToken(world, bearerOf(request) ?? '');
  // With any other text the wallet home would show it instead of going to the sign-in.
  if (!account) return refuse(401, '');
  return {
    ...call,
    account,
    get actingFor() {
      const contextId = request.headers['x-tavrin-context-id'];
      return (
        findContext(world, account, contextId?.toString()) ?? refuse(403, 'CONTEXT_UNAVAILABLE')
      );
    },
  };
}

/** Endpoints that need an account, as "METHOD /path/:id". */
export const forAccounts = (handlers: Record<string, Handler<Call>>) =>
  endpoints(handlers, signedIn);

/** Endpoints that anybody may ask. */
export const forAnybody = (handlers: Record<string, Handler<OpenCall>>) =>
  endpoints(handlers, (call) => call);
