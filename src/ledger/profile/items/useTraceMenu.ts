/*
 * Builds the menu of one trace from its state at the moment of opening. Hiding and deleting both
 * run under the same key, `trace:` and the id, and both send the version that the list holds. What
 * the server answers to a change is written back into the list, so the next menu starts from the
 * new version.
 */
import { useCallback } from 'react';

import { useTranslation } from '@/i18n';
import { answered } from '@/services/api/answered';
import { deleteLedgerTrace, updateLedgerTrace } from '@/services/api/ledger';
import type { LedgerTrace } from '@/services/api/types';

import { deleteForGood } from '../../actions/deleteForGood';
import { withoutItem, withTrace } from './itemChanges';
import type { ItemActions } from './useItemMenu';

/** Opens the menu of a trace of one's own: to hide it, show it again, or delete it. */
export function useTraceMenu({ run, show, showToast, update }: ItemActions) {
  const { t } = useTranslation();

  return useCallback(
    (trace: LedgerTrace) => {
      const { id, note, version } = trace;
      const key = `trace:${id}`;
      const isHidden = trace.visibility === 'PRIVATE';
      const cancel = { text: t('common.cancel'), style: 'cancel' } as const;

      const toggleHidden = () =>
        run({
          key,
          send: () => {
            // Anything but PRIVATE counts as shown, so the first press sends PRIVATE and the next
            // one FRIENDS.
            const visibility = isHidden ? 'FRIENDS' : 'PRIVATE';
            // The note is sent along unchanged, with a missing one as empty text; a missing
            // version goes out as 0.
            const changes = { note: note ?? '', visibility, version: version ?? 0 } as const;
            return answered(updateLedgerTrace(id, changes));
          },
          onDone(changed) {
            // Both values come from the answer, not from what was sent. Keeping the old version
            // here would make the next change send an outdated number.
            const changes = { visibility: changed.visibility, version: changed.version };
            update((items) => withTrace(items, id, changes));
            showToast(t(isHidden ? 'ledger.unhideTraceDone' : 'ledger.hideTraceDone'));
          },
          isVersioned: true,
        });

      const remove = () =>
        run({
          key,
          send: () => deleteForGood(() => deleteLedgerTrace(id, version ?? 0)),
          onDone: () => update((items) => withoutItem(items, 'trace', id)),
          isVersioned: true,
        });

      // Deleting takes a second dialog; `remove` runs only from its confirming button.
      const confirmRemoval = () =>
        show(t('ledger.deletePost'), t('ledger.deleteTracePrompt'), [
          cancel,
          { text: t('ledger.confirmDelete'), style: 'destructive', onPress: remove },
        ]);

      show('', undefined, [
        {
          text: t(isHidden ? 'ledger.unhideTrace' : 'ledger.hideTrace'),
          onPress: toggleHidden,
        },
        { text: t('ledger.deletePost'), style: 'destructive', onPress: confirmRemoval },
        cancel,
      ]);
    },
    [run, show, showToast, update, t],
  );
}
