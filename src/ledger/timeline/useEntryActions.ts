import { useCallback } from 'react';

import type { LoadedPages } from '@/loading/usePages';
import type { LedgerTimelineEntry, LedgerTrace } from '@/services/api/types';
import type { AccountOwner } from '@/session';
import { useDialog } from '@/ui/useDialog';
import { useToast } from '@/ui/useToast';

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

  const dropPost = useCallback(
    (postId: string) => update((entries) => withoutPost(entries, postId)),
    [update],
  );
  const dropTrace = useCallback(
    (traceId: string) => update((entries) => withoutTrace(entries, traceId)),
    [update],
  );
  const changeTrace = useCallback(
    (traceId: string, changes: Partial<LedgerTrace>) =>
      update((entries) => withTrace(entries, traceId, changes)),
    [update],
  );

  const viewer = session;
  const deletePost = usePostDeletion({ viewer, beginStay, show, onDeleted: dropPost });
  const favoriteButton = useFavoriteToggle({ viewer, beginStay, show, showToast });
  const traces = useTraceActions({
    session,
    entries,
    beginStay,
    show,
    onChanged: changeTrace,
    onDeleted: dropTrace,
    lookAgain: reload,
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
