/*
 * Serves scan, approve and reject for two kinds of session: web logins and account actions. Each
 * request first passes checkApproval, so a session that is answered, expired or scanned by another
 * account is refused before anything changes. The steps share state by writing to the session
 * record itself: scanning sets who scanned it, and answering sets a final status. Approving a
 * login only records the chosen context, while approving an account action also changes staff or
 * account records through carryOut.
 */
import { refuse } from '../http/refuse';
import { authContextsOf, findContext, merchantContextsOf } from '../world/contexts';
import type { World } from '../world/createWorld';
import type { AccountAction, WebLogin } from '../world/records';
import { type Call, forAccounts } from './call';
import { text } from './fields';

// What somebody started on the merchants' web console is approved here, by scanning its code.

const WRONG_LOGIN_SECRET = 'Invalid web login credential';
const WRONG_ACTION_SECRET = 'Invalid account action credential';

/** Checks the scanned secret and that the session still waits for this account. */
function checkApproval<Session extends WebLogin | AccountAction>(
  { world, account, body }: Call,
  session: Session | undefined,
  wrongSecret: string,
): Session {
  // An unknown session and a wrong secret get the same answer, so the caller does not learn which
  // of the two it was.
  if (!session || session.scanSecret !== text(body, 'scanSecret')) return refuse(403, wrongSecret);
  // Status comes before expiry, so an answered session is reported as no longer available even
  // once its time has also run out.
  if (session.status === 'APPROVED' || session.status === 'REJECTED') {
    refuse(410, 'This session is no longer available');
  }
  if (world.clock.isPast(session.expiresAt)) refuse(410, 'This session has expired');
  // Before the first scan scannedBy is empty and any account passes; afterwards the same account
  // may scan again.
  if (session.scannedBy && session.scannedBy !== account.id) {
    refuse(409, 'This code was scanned by another account');
  }
  return session;
}

function scannedWebLogin(call: Call, sessionId: string) {
  const session = checkApproval(call, call.world.webLogins.get(sessionId), WRONG_LOGIN_SECRET);
  return session.scannedBy ? session : refuse(409, 'Scan the code first');
}

function findAccountAction(call: Call, sessionId: string) {
  const session = checkApproval(
    call,
    call.world.accountActions.get(sessionId),
    WRONG_ACTION_SECRET,
  );
  // The context comes from the session, not from the request, so the action can only be seen or
  // answered by an account for which findContext yields it.
  const context = findContext(call.world, call.account, session.contextId);
  if (!context) refuse(403, 'Only the account owner can approve this');
  return session;
}

/** Does what the web console asked for. */
function carryOut(world: World, action: AccountAction) {
  // Staff id `s1` matches the context `merchant:s1`. A context of any other form finds no staff,
  // and nothing is changed.
  const staff = world.staff.find(({ id }) => action.contextId === `merchant:${id}`);
  const account = staff && world.accounts.get(staff.accountId);
  if (!staff || !account) return;
  const { newEmail, replacementAccount } = action.summary;
  // A new password is applied whatever the action is called; the steps below depend on the
  // action's name.
  if (action.newPassword) account.password = action.newPassword;
  if (action.action === 'CHANGE_EMAIL' && newEmail) account.email = newEmail;
  if (action.action === 'UNBIND_WALLET') world.staff.remove(staff.id);
  if (action.action === 'TRANSFER_WALLET_BINDING') {
    const successor = world.accounts.find(
      ({ email, handle }) => replacementAccount === email || replacementAccount === handle,
    );
    // Only the owner of the staff record changes. Its id stays, so `merchant:<id>` still leads to
    // the same record.
    if (successor) staff.accountId = successor.id;
  }
}

export const approvals = forAccounts({
  'POST /auth/web-login/sessions/:sessionId/scan': (call, sessionId) => {
    const { world, account } = call;
    const session = checkApproval(call, world.webLogins.get(sessionId), WRONG_LOGIN_SECRET);
    // This ties the session to one account: checkApproval now refuses others, and scannedWebLogin
    // lets approve and reject go on.
    session.scannedBy = account.id;
    session.status = 'SCANNED';
    // Personal contexts are not offered, because the approve step accepts merchant contexts only.
    const contexts = authContextsOf(world, account).filter(({ type }) => type !== 'PERSONAL');
    return {
      origin: session.origin,
      deviceName: session.deviceName,
      ipHint: session.ipHint,
      contexts: contexts.map(({ contextId, label, walletLabel, staffRole }) => ({
        contextId,
        label,
        walletLabel,
        staffRole,
      })),
    };
  },

  'POST /auth/web-login/sessions/:sessionId/approve': (call, sessionId) => {
    const session = scannedWebLogin(call, sessionId);
    const contextId = text(call.body, 'contextId');
    const contexts = merchantContextsOf(call.world, call.account);
    if (contexts.length === 0) refuse(403, 'Merchant access is required');
    if (!contexts.some((context) => context.contextId === contextId)) {
      refuse(403, 'User context unavailable');
    }
    Object.assign(session, { status: 'APPROVED', contextId });
  },

  'POST /auth/web-login/sessions/:sessionId/reject': (call, sessionId) => {
    scannedWebLogin(call, sessionId).status = 'REJECTED';
  },

  'POST /auth/account-action/sessions/:sessionId/scan': (call, sessionId) => {
    const session = findAccountAction(call, sessionId);
    session.scannedBy = call.account.id;
    session.status = 'SCANNED';
    // Fields are picked by name so that scanSecret and newPassword stay out of the answer.
    const { status, contextId, action, merchantName, ipHint, summary } = session;
    return { status, contextId, action, merchantName, ipHint, summary };
  },

  'POST /auth/account-action/sessions/:sessionId/approve': (call, sessionId) => {
    const session = findAccountAction(call, sessionId);
    if (text(call.body, 'contextId') !== session.contextId) refuse(403, 'User context unavailable');
    // The final status makes checkApproval refuse a second approval, so carryOut runs at most once
    // for a session.
    session.status = 'APPROVED';
    carryOut(call.world, session);
    return { status: session.status };
  },

  'POST /auth/account-action/sessions/:sessionId/reject': (call, sessionId) => {
    findAccountAction(call, sessionId).status = 'REJECTED';
  },
});
