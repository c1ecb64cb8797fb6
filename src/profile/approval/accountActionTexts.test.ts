/*
 * Pins down how a server's message becomes a text: known phrases give a key, others pass through.
 */
import type { Translate } from '@/i18n';

import { mapAccountActionErrorMessage } from './accountActionTexts';

/**
 * Gives back the key itself, so the expectations don't depend on a language.
 */
const t = ((key: string) => key) as Translate;

// The second message also says "Expired", so it fixes which phrase wins. Case is ignored, blanks
// count as no message, and unknown ones are trimmed.
test.each([
  ['This session has EXPIRED', 'accountAction.errorExpired'],
  ['Expired, or scanned by another account', 'accountAction.errorScannedByOther'],
  ['Only the account owner can approve this', 'accountAction.passwordOwnerRequired'],
  ['  ', 'accountAction.errorGeneric'],
  [' Something else ', 'Something else'],
])('"%s" is said as %s', (message, text) =>
  expect(mapAccountActionErrorMessage(t, message)).toBe(text),
);
