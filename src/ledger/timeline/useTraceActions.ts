import { useCallback, useState } from 'react';

import { useTranslation } from '@/i18n';
import { deleteLedgerTrace, updateLedgerTrace } from '@/services/api';
import type { LedgerTimelineEntry, LedgerTrace } from '@/services/api/types';
import type { useDialog } from '@/ui/useDialog';

import { deleteForGood } from '../actions/deleteForGood';
import type { RunChange } from '../actions/useEntryChange';
import { answered } from '../records/succeeded';
import type { TraceChanges } from './TraceEditor';
import type { TimelineSession } from './useTimelineSession';

type Options = {
  session: TimelineSession;
  entries: readonly LedgerTimelineEntry[];
  run: RunChange;
  show: ReturnType<typeof useDialog>['show'];
  onChanged: (traceId: string, changes: Partial<LedgerTrace>) => void;
  onDeleted: (traceId: string) => void;
};

/** What the owner of a trace can do with it. */
export function useTraceActions(options: Options) {
  const { session, entries, run, show, onChanged, onDeleted } = options;
  const { t } = useTranslation();
  const [edited, setEdited] = useState<LedgerTrace | null>(null);
  const [isSaving, setSaving] = useState(false);

  async function save({ note, visibility }: TraceChanges) {
    if (!edited) return;
    const { id } = edited;
    setSaving(true);
    await run({
      key: `trace:${id}`,
      send: () => {
        // A former try whose answer got lost may have made a newer version.
        const { version = 0 } = entries.find(({ trace }) => trace?.id === id)?.trace ?? edited;
        return answered(updateLedgerTrace(id, { note, visibility, version }, session));
      },
      onDone(trace) {
        onChanged(id, trace);
        setEdited(null);
      },
    });
    setSaving(false);
  }

  const confirmDelete = useCallback(
    ({ id, version }: LedgerTrace) => {
      const remove = () =>
        run({
          key: `trace:${id}`,
          send: () => deleteForGood(() => deleteLedgerTrace(id, version ?? 0, session)),
          onDone: () => onDeleted(id),
          failedText: 'ledger.deleteFailed',
        });
      show(t('ledger.deletePost'), t('ledger.deleteTracePrompt'), [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('ledger.confirmDelete'), style: 'destructive', onPress: remove },
      ]);
    },
    [session, run, show, onDeleted, t],
  );

  return {
    edit: setEdited,
    confirmDelete,
    editor: { trace: edited, isSaving, onSave: save, onClose: () => setEdited(null) },
  };
}
