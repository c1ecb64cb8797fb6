/*
 * Connects the actions on an entry with the loaded list. The menu starts an action, the action
 * goes through the shared `run`, and its result reaches the list through `update`, without loading
 * the pages again. The screen has to render what is returned: the dialog, the trace editor and the
 * toast.
 */
import { useCallback } from 'react';

import type { LoadedPages } from '@/loading/usePages';
import type { LedgerTimelineEntry, LedgerTrace } from '@/services/api/types';
import { useDialog } from '@/ui/useDialog';
import { useToast } from '@/ui/useToast';

import { useEntryChange } from '../actions/useEntryChange';
import { useFavoriteToggle } from '../actions/useFavoriteToggle';
import { usePostDeletion } from '../actions/usePostDeletion';
import { withoutPost, withoutTrace, withTrace } from './entryChanges';
import { useEntryMenu } from './useEntryMenu';
import { useTraceActions } from './useTraceActions';

type Options = {
  userId: string;
  entries: readonly LedgerTimelineEntry[];
  pages: Pick<LoadedPages<LedgerTimelineEntry>, 'update' | 'reload'>;
  hide: (keys: string[]) => void;
};

/** All that can be done with an entry, and the dialogs that it takes. */
export function useEntryActions({ userId, entries, pages, hide }: Options) {
  const { update, reload } = pages;
  const { show, dialogProps } = useDialog({ forgetsLate: true });
  const { toast, showToast } = useToast();
  // One runner serves posts, favorites and traces, with `reload` as its way to look again.
  const run = useEntryChange({ show, lookAgain: reload });

  // The edit is a function of the loaded entries, not of `entries` from this render, which may be
  // outdated when a deletion ends.
  const dropPost = useCallback(
    (postId: string) => update((loaded) => withoutPost(loaded, postId)),
    [update],
  );
  const dropTrace = useCallback(
    (traceId: string) => update((loaded) => withoutTrace(loaded, traceId)),
    [update],
  );
  const changeTrace = useCallback(
    (traceId: string, changes: Partial<LedgerTrace>) =>
      update((loaded) => withTrace(loaded, traceId, changes)),
    [update],
  );

  const deletePost = usePostDeletion({ run, show, onDeleted: dropPost });
  const favoriteButton = useFavoriteToggle(run, showToast);
  const traces = useTraceActions({
    entries,
    run,
    show,
    onChanged: changeTrace,
    onDeleted: dropTrace,
  });
  // Comes last because it needs the callbacks of the hooks above. Only `hide` comes from the
  // caller and bypasses `run`.
  const openMenu = useEntryMenu({
    userId,
    show,
    hide,
    deletePost,
    favoriteButton,
    editTrace: traces.edit,
    deleteTrace: traces.confirmDelete,
  });
  return { openMenu, traceEditor: traces.editor, dialogProps, toast };
}
