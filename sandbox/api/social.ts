/*
 * Signs people in through an outside provider by means of a flow stored in world.socialFlows.
 * Starting a flow records a challenge and an expiry time; the browser page or the native Google
 * call then attaches an identity and a ticket to it. The exchange takes the ticket and the
 * verifier, finds, links or creates the account, and removes the flow. In the browser path a page
 * listing known identities stands in for the provider's own.
 */
import { createHash } from 'node:crypto';

import { escapeHtml, htmlPage } from '../http/messages';
import { refuse } from '../http/refuse';
import { signInAs } from '../views/identity';
import type { World } from '../world/createWorld';
import { newId, newSecret } from '../world/ids';
import { accountByEmail, addAccount, freeHandle } from '../world/people';
import { publicOrigin } from '../world/publicOrigin';
import type { SocialFlow, SocialIdentity } from '../world/records';
import { forAnybody } from './call';
import { choice, type Fields, fieldsOf, flag, text } from './fields';
import { accountByPassword, readEmail } from './signIn';

const LIFETIME_MS = 10 * 60_000;

function beginFlow(world: World, provider: string, body: Fields) {
  if (!flag(body, 'acceptedTerms')) refuse(400, 'Accept the terms first');
  // The flow's id doubles as the state that the client carries between calls. The ten minutes run
  // from here, and later steps do not extend them.
  return world.socialFlows.put({
    id: newSecret(),
    provider,
    challenge: text(body, 'challenge'),
    expiresAt: world.clock.isoIn(LIFETIME_MS),
  });
}

function findFlow(world: World, flow: SocialFlow | undefined) {
  // A missing flow and an expired one get the same answer.
  return flow && !world.clock.isPast(flow.expiresAt)
    ? flow
    : refuse(410, 'This sign-in has expired');
}

/** Only the device that began the sign-in knows the text behind the challenge. */
function checkVerifier({ challenge }: SocialFlow, verifier: string) {
  // The challenge must be the unpadded base64url SHA-256 of the verifier, as in PKCE. A verifier
  // of 42 characters fails the length test even if its hash matches.
  const proof = createHash('sha256').update(verifier).digest('base64url');
  const isProof = /^[\w.~-]{43,128}$/.test(verifier) && proof === challenge;
  if (!isProof) refuse(400, 'This sign-in was started on another device');
}

function issueTicket(flow: SocialFlow, identityId: string) {
  // The ticket is kept on the flow itself, so issuing another replaces the earlier one, which then
  // finds no flow.
  flow.identityId = identityId;
  flow.ticket = newSecret();
  return flow.ticket;
}

/** Hands the app's own address to the window that opened this one; a phone follows it itself. */
const returnToApp = (result: Record<string, string>) => {
  // URLSearchParams percent-encodes quotes and angle brackets, and JSON.stringify adds the quotes,
  // so the values cannot end the script's string early.
  const url = JSON.stringify(`pexor://social-login?${new URLSearchParams(result)}`);
  return htmlPage(
    'Back to tavrin',
    `<p>You can close this page.</p><script>
if (opener) { opener.postMessage({ url: ${url} }, '*'); close(); } else location.href = ${url};
</script>`,
  );
};

function choicePage(world: World, state: string) {
  // The link is a bare query string, so following it calls the same route again, now with an
  // identity.
  const link = (identity: string, label: string) =>
    `<a href="?${escapeHtml(new URLSearchParams({ state, identity }).toString())}">${escapeHtml(label)}</a>`;
  const people = world.socialIdentities.all().map(({ id, name }) => link(id, `${name} (${id})`));
  // A newcomer gets a fresh id, for which the exchange creates the identity. Refusing sends an
  // empty identity, which the route tells apart from a missing one.
  const others = link(newId(), 'Somebody new') + link('', 'Refuse');
  return htmlPage('Sign in', `<h1>Who is signing in?</h1>${people.join('')}${others}`);
}

function createAccountFor(world: World, { name, email }: SocialIdentity) {
  return addAccount(world, {
    handle: freeHandle(world, email ?? name),
    nickname: name,
    ...(email && { email }),
  });
}

export const social = forAnybody({
  'GET /auth/social/capabilities': () => ({
    providers: ['google', 'facebook', 'apple'],
    nativeProviders: ['google'],
    nativeIosProviders: ['apple'],
  }),

  'POST /auth/social/start': ({ world, body }) => {
    const flow = beginFlow(world, choice(body, 'provider', ['facebook', 'apple']), body);
    const page = `${publicOrigin}/api/v1/auth/social/browser`;
    return { authorizationUrl: `${page}?state=${flow.id}`, state: flow.id };
  },

  'GET /auth/social/browser': ({ world, query }) => {
    const { state = '', identity } = query;
    const flow = findFlow(world, world.socialFlows.get(state));
    // The first visit has no identity and gets the choice page; the links on that page lead to one
    // of the two outcomes below.
    if (identity === undefined) return choicePage(world, state);
    if (identity === '' || identity === 'cancel') {
      return returnToApp({ state, socialError: 'access_denied' });
    }
    return returnToApp({ state, socialTicket: issueTicket(flow, identity) });
  },

  'POST /auth/social/google/native/start': ({ world, body }) => ({
    state: beginFlow(world, 'google', body).id,
    nonce: newSecret(),
    clientId: 'sandbox.apps.tavrin.example',
  }),

  'POST /auth/social/google/native/complete': ({ world, body }) => {
    const flow = findFlow(world, world.socialFlows.get(text(body, 'state')));
    checkVerifier(flow, text(body, 'verifier'));
    const identityToken = text(body, 'identityToken');
    const identity =
      world.socialIdentities.find(({ id }) => identityToken.includes(id)) ??
      refuse(400, 'Unknown identity');
    return { ticket: issueTicket(flow, identity.id) };
  },

  'POST /auth/social/exchange': ({ world, body }) => {
    const ticket = text(body, 'ticket');
    // Flows that have no ticket yet hold undefined there and cannot match the text sent.
    const flow = findFlow(
      world,
      world.socialFlows.find((one) => one.ticket === ticket),
    );
    checkVerifier(flow, text(body, 'verifier'));
    // A person the provider knows and we don't gets an identity with the first sign-in.
    const { identityId = '' } = flow;
    const identity =
      world.socialIdentities.get(identityId) ??
      world.socialIdentities.put({ id: identityId, name: 'Newcomer' });

    const known = identity.accountId ? world.accounts.get(identity.accountId) : undefined;
    // A closed account counts as no account, so the identity can be linked to another or get a new
    // one.
    let account = known?.closed ? undefined : known;
    // The refusals from here on leave the flow in place, so the client can send the same ticket
    // again with a link or with createAccount until the flow expires.
    if (!account && body.link) {
      const link = fieldsOf(body.link);
      account = accountByPassword(world, readEmail(link), text(link, 'password'));
    }
    // This comes before the createAccount test: an email that already has an account must be
    // linked by password, even if a new account was asked for.
    if (!account && identity.email && accountByEmail(world, identity.email)) {
      refuse(409, 'SOCIAL_LINK_REQUIRED');
    }
    if (!account && body.createAccount !== true) refuse(409, 'SOCIAL_CHOOSE_ACCOUNT');
    account ??= createAccountFor(world, identity);

    identity.accountId = account.id;
    // Removing the flow makes the ticket good for one sign-in, so it has to follow the last
    // possible refusal.
    world.socialFlows.remove(flow.id);
    return signInAs(world, account);
  },
});
