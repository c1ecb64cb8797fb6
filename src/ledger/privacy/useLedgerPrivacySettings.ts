import { useReloads } from '@/loading/useReloads';
import { useSettings } from '@/loading/useSettings';
import { accepted } from '@/services/api/accepted';
import { getLedgerSettings, updateLedgerSettings } from '@/services/api/ledger';
import type { LedgerSettings } from '@/services/api/types';

/** Who may see the signed-in person's Ledger, and who may find and add them. */
export function useLedgerPrivacySettings() {
  const settings = useSettings<LedgerSettings>({
    load: (owner) => accepted(getLedgerSettings(owner)),
    save: (changes, owner) => accepted(updateLedgerSettings(changes, owner)),
  });
  const hasFailedToSave = settings.phase === 'ready' && settings.hasFailedToSave;
  // Without an answer the change may have been stored: the page mustn't promise a privacy that is gone.
  useReloads(settings.reload, hasFailedToSave ? { everyMs: 15_000 } : {});
  return settings;
}
