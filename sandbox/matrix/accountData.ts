import { refuse } from '../http/refuse';
import type { Content } from './events';
import { pushRulesOf } from './pushRules';
import type { ServerState } from './serverState';
import type { User } from './users';

export const readAccountData = ({ accountData }: User, type: string) =>
  accountData.get(type)?.content ?? refuse(404, 'No such account data', 'M_NOT_FOUND');

/** Clients wait for the next sync to bring what they wrote, so writing the same again counts too. */
export function writeAccountData(
  state: ServerState,
  user: User,
  { type, content }: { type: string; content: Content },
) {
  user.accountData.set(type, { content, changedAt: state.advance([user.id]) });
}

/** Account data and push rules that changed after a position. The first sync brings them all. */
export function accountDataSince(user: User, since: number) {
  const events: { type: string; content: object }[] = [];
  if (since === 0 || user.pushRulesChangedAt > since) {
    events.push({ type: 'm.push_rules', content: pushRulesOf(user) });
  }
  for (const [type, { content, changedAt }] of user.accountData) {
    if (changedAt > since) events.push({ type, content });
  }
  return events;
}
