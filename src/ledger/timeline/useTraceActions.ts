import { useCallback, useState } from 'react';

import { useTranslation } from '@/i18n';
import { deleteLedgerTrace, updateLedgerTrace } from '@/services/api';
import { isOutcomeUnknown } from '@/services/api/apiError';
import type { LedgerTimelineEntry, LedgerTrace } from '@/services/api/types';
import type { useDialog } from '@/ui/useDialog';

import { changeFailedText } from '../actions/changeFailedText';
import { deleteForGood } from '../actions/deleteForGood';
import type { BeginStay } from '../actions/useStay';
import { answered } from '../records/succeeded';
import type { TraceChanges } from './TraceEditor';
import type { TimelineSession } from './useTimelineSession';

type Options = {
  session: TimelineSession;
  entries: readonly LedgerTimelineEntry[];
  beginStay: BeginStay;
  show: ReturnType<typeof useDialog>['show'];
  onChanged: (traceId: string, changes: Partial<LedgerTrace>) => void;
  onDeleted: (traceId: string) => void;
  /** Reads the traces anew: one may have changed without an answer that says so. */
  lookAgain: () => void;
};

/** What the owner of a trace can do with it. */
export function useTraceActions(options: Options) {
  const { session, entries, beginStay, show, onChanged, onDeleted, lookAgain } = options;
  const { t } = useTranslation();
  const [edited, setEdited] = useState<LedgerTrace | null>(null);
  const [isSaving, setSaving] = useState(false);

  async function save({ note, visibility }: TraceChanges) {
    if (!edited || isSaving) return;
    const isStaying = beginStay();
    setSaving(true);
    try {
      if (await isStaying()) {
        // A former try whose answer got lost may have made a newer version.
        const { version = 0 } =
          entries.find(({ trace }) => trace?.id === edited.id)?.trace ?? edited;
        const changes = { note, visibility, version };
        onChanged(edited.id, await answered(updateLedgerTrace(edited.id, changes, session)));
      }
      setEdited(null);
    } catch (error) {
      if (await isStaying()) {
        show('', t(changeFailedText(error, 'chatx.actionFailed')));
        if (isOutcomeUnknown(error)) lookAgain();
      }
    }
    setSaving(false);
  }

  const confirmDelete = useCallback(
    ({ id, version }: LedgerTrace) => {
      const isStaying = beginStay();
      async function remove() {
        if (!(await isStaying())) return;
        try {
          await deleteForGood(() => deleteLedgerTrace(id, version ?? 0, session));
          onDeleted(id);
        } catch (error) {
          if (await isStaying()) show('', t(changeFailedText(error, 'ledger.deleteFailed')));
        }
      }
      show(t('ledger.deletePost'), t('ledger.deleteTracePrompt'), [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('ledger.confirmDelete'), style: 'destructive', onPress: () => void remove() },
      ]);
    },
    [session, beginStay, show, onDeleted, t],
  );

  return {
    edit: setEdited,
    confirmDelete,
    editor: { trace: edited, isSaving, onSave: save, onClose: () => setEdited(null) },
  };
}
