import { useCallback } from 'react';

import type { LoadedPages } from '@/loading/usePages';
import type { LedgerTimelineEntry, LedgerTrace } from '@/services/api/types';
import type { AccountOwner } from '@/session';
import { useDialog } from '@/ui/useDialog';
import { useToast } from '@/ui/useToast';

import { useEntryChange } from '../actions/useEntryChange';
import { useFavoriteToggle } from '../actions/useFavoriteToggle';
import { usePostDeletion } from '../actions/usePostDeletion';
import { useStay } from '../actions/useStay';
import { withoutPost, withoutTrace, withTrace } from './entryChanges';
import { useEntryMenu } from './useEntryMenu';
import type { TimelineSession } from './useTimelineSession';
import { useTraceActions } from './useTraceActions';

type Options = {
  session: TimelineSession;
  isCurrent: (owner: AccountOwner) => Promise<boolean>;
  entries: readonly LedgerTimelineEntry[];
  pages: Pick<LoadedPages<LedgerTimelineEntry>, 'update' | 'reload'>;
  hide: (key: string) => void;
};

/** All that can be done with an entry, and the dialogs that it takes. */
export function useEntryActions({ session, isCurrent, entries, pages, hide }: Options) {
  const { update, reload } = pages;
  const beginStay = useStay(session, isCurrent);
  const { show, dialogProps } = useDialog();
  const { toast, showToast } = useToast();
  const run = useEntryChange({ beginStay, show, lookAgain: reload });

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

  const viewer = session;
  const deletePost = usePostDeletion({ viewer, beginStay, run, show, onDeleted: dropPost });
  const favoriteButton = useFavoriteToggle({ viewer, beginStay, run, showToast });
  const traces = useTraceActions({
    session,
    entries,
    run,
    show,
    onChanged: changeTrace,
    onDeleted: dropTrace,
  });
  const openMenu = useEntryMenu({
    session,
    beginStay,
    show,
    hide,
    deletePost,
    favoriteButton,
    editTrace: traces.edit,
    deleteTrace: traces.confirmDelete,
  });
  return { openMenu, traceEditor: traces.editor, dialogProps, toast };
}
