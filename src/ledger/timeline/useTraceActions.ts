/*
 * Lets the owner of a trace edit or delete it. `edit` puts a trace into the editor, `save` sends
 * the changes with the version they build on, and `onChanged` hands the answer to the list.
 * Deletion goes through a dialog first. Both pass through `run` under the same key for one trace.
 */
import { useCallback, useRef, useState } from 'react';

import { useTranslation } from '@/i18n';
import { answered } from '@/services/api/answered';
import { deleteLedgerTrace, updateLedgerTrace } from '@/services/api/ledger';
import type { LedgerTimelineEntry, LedgerTrace } from '@/services/api/types';
import type { useDialog } from '@/ui/useDialog';

import { deleteForGood } from '../actions/deleteForGood';
import type { RunChange } from '../actions/useEntryChange';
import type { TraceChanges } from './TraceEditor';

type Options = {
  entries: readonly LedgerTimelineEntry[];
  run: RunChange;
  show: ReturnType<typeof useDialog>['show'];
  onChanged: (traceId: string, changes: Partial<LedgerTrace>) => void;
  onDeleted: (traceId: string) => void;
};

/** All that its owner can change of a trace. */
const contentOf = ({ id, note, visibility }: Pick<LedgerTrace, 'id' | 'note' | 'visibility'>) =>
  JSON.stringify([id, note, visibility]);

/** What the owner of a trace can do with it. */
export function useTraceActions(options: Options) {
  const { entries, run, show, onChanged, onDeleted } = options;
  const { t } = useTranslation();
  const [edited, setEdited] = useState<LedgerTrace | null>(null);
  const [isSaving, setSaving] = useState(false);
  // Content of the last try, kept across renders. It is a ref because nothing drawn depends on it.
  const sent = useRef<string>(undefined);

  async function save(changes: TraceChanges) {
    if (!edited) return;
    const { id } = edited;
    // A newer version may come from a former try whose answer got lost. Any other was made elsewhere,
    // and whoever writes here hasn't seen it.
    const isOwnTry = ({ trace }: LedgerTimelineEntry) => trace && contentOf(trace) === sent.current;
    // Say version 3 was sent and the answer got lost: if the list now holds version 4 with the
    // content that was sent, the next try builds on 4. If version 4 reads otherwise, the try stays
    // with 3. Before the first try nothing matches, as `sent` is undefined.
    const known = entries.find(isOwnTry)?.trace ?? edited;
    // Must follow the search above, which compares with the former try, and precede the request,
    // so that a lost answer still leaves its content here.
    sent.current = contentOf({ id, ...changes });
    setEdited(known);
    setSaving(true);
    await run({
      key: `trace:${id}`,
      // A trace without a version is sent as version 0.
      send: () => answered(updateLedgerTrace(id, { ...changes, version: known.version ?? 0 })),
      onDone(trace) {
        onChanged(id, trace);
        // Closes the editor only once the change is done; until then the text stays for another
        // try.
        setEdited(null);
      },
      isVersioned: true,
    });
    setSaving(false);
  }

  const confirmDelete = useCallback(
    ({ id, version }: LedgerTrace) => {
      const remove = () =>
        run({
          key: `trace:${id}`,
          // The version is that of the trace the dialog was opened for, not of one that arrived
          // while it was open.
          send: () => deleteForGood(() => deleteLedgerTrace(id, version ?? 0)),
          onDone: () => onDeleted(id),
          failedText: 'ledger.deleteFailed',
          isVersioned: true,
        });
      show(t('ledger.deletePost'), t('ledger.deleteTracePrompt'), [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('ledger.confirmDelete'), style: 'destructive', onPress: remove },
      ]);
    },
    [run, show, onDeleted, t],
  );

  return {
    edit: setEdited,
    confirmDelete,
    editor: { trace: edited, isSaving, onSave: save, onClose: () => setEdited(null) },
  };
}
