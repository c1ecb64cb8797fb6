/*
 * Lets a claim link be taken from the clipboard with one button, whose label also tells the
 * result. A press reads and trims the text, parses it and hands a valid target on to be
 * remembered.
 */
import { useState } from 'react';

import { parsePublicClaimLink } from '@/environment/claimLinks';
import { useTranslation } from '@/i18n';
import { rememberPublicClaim } from '@/merchants/public/pendingClaims';
import { clipboard } from '@/platform/clipboard';
import { TextButton } from '@/ui/Button';
import { minTouchTarget } from '@/ui/touchTarget';

async function saveCopiedLink() {
  const target = parsePublicClaimLink((await clipboard.readText()).trim());
  return target !== null && rememberPublicClaim(target);
}

/** Keeps a copied claim link for after the sign-in: not everybody comes by opening it. */
export function PasteClaimLink() {
  const { t } = useTranslation();
  const [result, setResult] = useState<'saved' | 'invalid'>();
  const [isBusy, setBusy] = useState(false);

  // A clipboard or storage that fails counts as an invalid link, so the button is freed again and
  // can be pressed once more.
  async function paste() {
    setBusy(true);
    const isSaved = await saveCopiedLink().catch(() => false);
    setBusy(false);
    setResult(isSaved ? 'saved' : 'invalid');
  }

  return (
    <TextButton
      aria-live="polite"
      label={t(`claimResume.${result ?? 'paste'}`)}
      disabled={isBusy}
      onPress={paste}
      style={{ minHeight: minTouchTarget() }}
    />
  );
}
