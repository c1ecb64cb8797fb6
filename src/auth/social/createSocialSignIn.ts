/*
 * Runs a provider sign-in in two halves that meet in one secure-store record. `startSocial` makes
 * a verifier, sends its digest, goes through Google's native sign-in or a browser page, stores the
 * record and returns a state with a ticket. `finishSocial` matches that state against the record,
 * exchanges ticket and verifier for a login, asks for the account's lock and hands the result to
 * the session. Each half binds itself to the session revision, server and person it began with,
 * and stops with SOCIAL_EXPIRED when one of them moves.
 */
import type { ServerEnvironment, ServerEnvironmentSnapshot } from '@/environment';
import { toBase64Url } from '@/platform/base64Url';
import type { BrowserSession } from '@/platform/browserSession/types';
import type { Random } from '@/platform/random/types';
import type { SecureStore } from '@/platform/secureStore/types';
import { accepted } from '@/services/api/accepted';
import type { ApiRequest } from '@/services/api/createApiClient';
import type { AuthUser, LoginResult } from '@/services/api/types';
import type { AuthStore, SessionSnapshot } from '@/session';

import type { SocialProvider } from './capabilities';

/** What a provider's sign-in ends with: to be exchanged for a session, once. */
type SocialTicket = { state: string; socialTicket: string };
export type AccountLink = { email: string; password: string };

/**
 * What `startSocial` leaves for `finish`, kept as JSON. All sign-ins share one key, so a newer one
 * replaces an older one, whose `finish` then fails on `state`. `ownerId` is null when nobody was
 * signed in at the start.
 */
type PendingSocialLogin = {
  verifier: string;
  state: string;
  baseUrl: string;
  createdAt: number;
  ownerId: string | null;
  expectedAccountId?: string;
};

const PENDING_KEY = 'tavrin_social_login_pending';
const PENDING_MS = 600_000;
const RETURN_URL = 'pexor://social-login';
const BROWSER_PATH = '/api/v1/auth/social/browser';

type SocialSignInDependencies = {
  apiRequest: ApiRequest;
  environment: ServerEnvironment;
  secureStore: SecureStore;
  session: Pick<AuthStore, 'getAccessToken' | 'getAuthUser' | 'loginWithContexts'>;
  getSessionSnapshot: () => SessionSnapshot;
  /** Whether the person at the device passes the lock of an account, if it has one. */
  passLock(account: AuthUser): Promise<boolean>;
  random: Pick<Random, 'bytes' | 'sha256Base64Url'>;
  browserSession: Pick<BrowserSession, 'open'>;
  signInWithGoogle: (clientId: string, nonce: string) => Promise<string | null | undefined>;
  now?: () => number;
};

const expired = () => new Error('SOCIAL_EXPIRED');

function cancelled() {
  return Object.assign(new Error('SOCIAL_CANCELLED'), { code: 'ERR_REQUEST_CANCELED' });
}

/** Reads the address that the provider's last page led to. */
function readReturn(url: string, state: string): SocialTicket {
  const { protocol, host, pathname, searchParams } = new URL(url);
  const isOurs = protocol === 'pexor:' && host === 'social-login' && /^\/?$/.test(pathname);
  // The state is compared before anything else is believed: a link from another sign-in counts as
  // expired even if it carries an error or a ticket. After that, an error outranks a ticket in the
  // same link.
  if (!isOurs || searchParams.get('state') !== state) throw expired();
  if (searchParams.get('socialError')) throw new Error('SOCIAL_PROVIDER_FAILED');
  const socialTicket = searchParams.get('socialTicket');
  if (!socialTicket) throw new Error('SOCIAL_INVALID_IDENTITY');
  return { state, socialTicket };
}

/** Signing in through a provider: proof of origin by PKCE, and nothing survives a change of account. */
export function createSocialSignIn(dependencies: SocialSignInDependencies) {
  const { environment, secureStore, session, random, now = Date.now } = dependencies;

  const ask = <T>(path: string, server: ServerEnvironmentSnapshot, body: object) =>
    accepted(dependencies.apiRequest<T>(path, { method: 'POST', environment: server, body }));

  const ownerId = async () => (await session.getAuthUser())?.id ?? null;

  /** Fails with "SOCIAL_EXPIRED" once the session, the server or the person is another one. */
  async function bind(isActive: () => boolean) {
    // Taken before the first wait, so a revision that moves while the owner is being read is
    // caught by the next `check`.
    const entry = dependencies.getSessionSnapshot();
    const isCurrent = () => {
      const { revision, pending, poisoned } = dependencies.getSessionSnapshot();
      return isActive() && !pending && !poisoned && revision === entry.revision;
    };
    if (!isCurrent()) throw expired();
    const server = environment.getServerEnvironmentSnapshot();
    const check = () => {
      if (!isCurrent() || !environment.isCurrentServerEnvironment(server)) throw expired();
    };
    const owner = await ownerId();
    return {
      revision: entry.revision,
      server,
      owner,
      check,
      /** The result of a step, unless something moved meanwhile. */
      async step<T>(work: Promise<T>): Promise<T> {
        // The work has already begun when it is passed in. A failed check therefore drops its
        // result but does not undo what it did.
        const result = await work;
        check();
        // Reading the owner is a wait of its own, so `check` runs on both sides of it; a switch
        // during the read would otherwise go unseen.
        if ((await ownerId()) !== owner) throw expired();
        check();
        return result;
      },
    };
  }

  async function startSocial(
    provider: SocialProvider,
    expectedAccountId?: string,
    isActive: () => boolean = () => true,
  ): Promise<SocialTicket> {
    const { server, owner, step } = await bind(isActive);
    // 32 bytes become 43 characters of unpadded Base64Url, the shortest verifier that PKCE allows.
    const verifier = toBase64Url(random.bytes(32));
    const challenge = await step(random.sha256Base64Url(verifier));
    const remember = (state: string) => {
      const pending: PendingSocialLogin = {
        verifier,
        state,
        baseUrl: server.baseUrl,
        createdAt: now(),
        ownerId: owner,
        expectedAccountId,
      };
      return step(secureStore.setItem(PENDING_KEY, JSON.stringify(pending)));
    };

    if (provider === 'google') {
      const start = await step(
        ask<{ state: string; nonce: string; clientId: string }>(
          '/auth/social/google/native/start',
          server,
          { challenge, acceptedTerms: true, platform: 'android' },
        ),
      );
      const identityToken = await step(dependencies.signInWithGoogle(start.clientId, start.nonce));
      if (!identityToken) throw new Error('SOCIAL_INVALID_IDENTITY');
      const { ticket } = await step(
        ask<{ ticket: string }>('/auth/social/google/native/complete', server, {
          state: start.state,
          verifier,
          identityToken,
        }),
      );
      // Only now, with a ticket in hand, does this sign-in replace the pending record: a Google
      // sign-in that gave no token leaves an earlier one as it was.
      await remember(start.state);
      return { state: start.state, socialTicket: ticket };
    }

    const { authorizationUrl, state } = await step(
      ask<{ authorizationUrl: string; state: string }>('/auth/social/start', server, {
        provider,
        platform: 'native',
        challenge,
        acceptedTerms: true,
      }),
    );
    const page = new URL(authorizationUrl);
    // The browser gets a person's trust: it opens nothing but the sign-in page of our own server.
    if (page.origin !== new URL(server.baseUrl).origin || page.pathname !== BROWSER_PATH) {
      throw expired();
    }
    // Stored before the browser opens, because the return link may reach `finishSocial` through
    // the router while `open` is still waiting. It comes after the address check, so a refused
    // page leaves no record.
    await remember(state);
    const result = await step(dependencies.browserSession.open(authorizationUrl, RETURN_URL));
    if (result.type !== 'returned') throw cancelled();
    return readReturn(result.url, state);
  }

  // Turns a ticket into a session. The record outlives a failed exchange and an account mismatch,
  // so the person can try again with another choice; it goes once the exchange has named an
  // acceptable account.
  async function finish(
    state: string,
    ticket: string,
    choice: { link?: AccountLink; createAccount: boolean },
    isActive: () => boolean,
  ): Promise<LoginResult> {
    const bound = await bind(isActive);
    const { server, owner, revision, check } = bound;
    // Read before the exchange and passed on with `revision`, so that `loginWithContexts` is told
    // which session this login set out from.
    const token = await session.getAccessToken();
    const stored = await secureStore.getItem(PENDING_KEY);
    if (stored === null) throw expired();
    const pending: PendingSocialLogin = JSON.parse(stored);
    // The reads above ran outside `step`, so this check covers all of them before the record is
    // used.
    check();
    // All four must hold. A record created at 1,000,000 is good up to and including 1,600,000 and
    // expired at 1,600,001. An owner of null matches only null, so signing in as somebody
    // meanwhile ends the attempt.
    const isThisSignIn =
      pending.state === state &&
      pending.baseUrl === server.baseUrl &&
      now() - pending.createdAt <= PENDING_MS &&
      pending.ownerId === owner;
    if (!isThisSignIn) throw expired();

    const result = await bound.step(
      ask<LoginResult>('/auth/social/exchange', server, {
        ticket,
        verifier: pending.verifier,
        createAccount: choice.createAccount,
        link: choice.link,
      }),
    );
    if (pending.expectedAccountId && result?.user?.id !== pending.expectedAccountId) {
      throw new Error('SOCIAL_ACCOUNT_MISMATCH');
    }
    // From here on the attempt can't be repeated: after a refused lock or login the person has to
    // begin again with `startSocial`.
    await secureStore.removeItem(PENDING_KEY);
    check();
    // Many phones are signed in to a provider for good, and let in whoever holds them.
    if (!(await bound.step(dependencies.passLock(result.user)))) throw cancelled();
    // A false answer means that the session did not take the login, which callers see as an
    // expired sign-in.
    if (!(await session.loginWithContexts(result, { token, revision }))) throw expired();
    return result;
  }

  // On a phone the return link can reach the waiting browser session and the router alike, so two
  // screens may finish one sign-in. The ticket works once: they share its exchange.
  const sharedFinishes = new Map<
    string,
    { callers: Set<() => boolean>; result: Promise<LoginResult> }
  >();

  async function finishSocial(
    state: string,
    ticket: string,
    {
      link,
      createAccount = false,
      isActive = () => true,
    }: { link?: AccountLink; createAccount?: boolean; isActive?: () => boolean } = {},
  ): Promise<LoginResult> {
    // A call that brings a choice of account must send that choice, so it gets an exchange of its
    // own and never joins a shared one.
    if (link || createAccount) return finish(state, ticket, { link, createAccount }, isActive);
    const key = `${state}\n${ticket}`;
    const known = sharedFinishes.get(key);
    if (known) {
      // Joining also keeps the exchange alive. If the first screen closes while the second waits,
      // `isAnyActive` is still true and the sign-in goes on.
      known.callers.add(isActive);
      return known.result;
    }
    const callers = new Set([isActive]);
    const isAnyActive = () => [...callers].some((isCallerActive) => isCallerActive());
    const result = finish(state, ticket, { createAccount: false }, isAnyActive);
    // Set without a wait after `finish` is called, so a second caller can't slip in between. The
    // entry stays after the end: the same state and ticket later get the same result, or the same
    // rejection, without a new request.
    sharedFinishes.set(key, { callers, result });
    return result;
  }

  return { startSocial, finishSocial };
}
