import type { World } from './createWorld';
import { newId } from './ids';
import type { MailCode } from './records';

const CODE_LIFETIME_MS = 10 * 60_000;

/** "Mails" a code. It is always the same one, and the switches show what was sent. */
export function mailCode(world: World, email: string, purpose: MailCode['purpose']) {
  world.mailCodes.put({
    id: newId(),
    email,
    purpose,
    code: '123456',
    createdAt: world.clock.isoNow(),
    expiresAt: world.clock.isoIn(CODE_LIFETIME_MS),
  });
}

/** The newest code for this address and purpose, if it is the one given and still good. */
export function findCode(world: World, given: Pick<MailCode, 'email' | 'purpose' | 'code'>) {
  const newest = world.mailCodes
    .filter(({ email, purpose }) => email === given.email && purpose === given.purpose)
    .at(-1);
  const isGood =
    newest?.code === given.code && !newest.usedAt && !world.clock.isPast(newest.expiresAt);
  return isGood ? newest : undefined;
}
