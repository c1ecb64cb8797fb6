import { useIsFocused } from 'expo-router';
import { useMemo, useState } from 'react';
import { KeyboardAvoidingView, StyleSheet } from 'react-native';

import { getServerEnvironmentSnapshot } from '@/environment';
import { useClock } from '@/loading/useClock';
import type { AccountOwner } from '@/session';
import AppDialog from '@/ui/AppDialog';
import { useSourceMediaPreview } from '@/ui/media';
import { PicturePreview } from '@/ui/media/PicturePreview';

import { InteractionsProvider } from '../interactions/InteractionsProvider';
import { ComposeButton } from './ComposeButton';
import { mediaSources } from '../entries/mediaSources';
import { TimelineEntry } from './TimelineEntry';
import { TimelineHeader } from './TimelineHeader';
import { TimelineList } from './TimelineList';
import { TimelineLoading } from './TimelineLoading';
import { TraceEditor } from './TraceEditor';
import { useEntryActions } from './useEntryActions';
import { useTimeline } from './useTimeline';
import type { TimelineSession } from './useTimelineSession';

const endOfToday = () => new Date().setHours(24, 0, 0, 0);

type Props = {
  session: TimelineSession;
  isCurrent: (owner: AccountOwner) => Promise<boolean>;
  isPostsOnly: boolean;
  onPostsOnly: (isPostsOnly: boolean) => void;
  postVisits: number;
};

/** All of the tab that belongs to one session; the next one starts with an empty list. */
export function Timeline({ session, isCurrent, isPostsOnly, onPostsOnly, postVisits }: Props) {
  const isFocused = useIsFocused();
  const now = useClock([endOfToday()]); // then "12:30" becomes "Yesterday"
  const timeline = useTimeline(session, isPostsOnly);
  const { pages, available, hide, readings } = timeline;
  const actions = useEntryActions({ session, isCurrent, pages, hide });

  const [environment] = useState(getServerEnvironmentSnapshot);
  const sources = useMemo(() => mediaSources(available), [available]);
  const media = useSourceMediaPreview({
    owner: session,
    environment,
    routeKey: 'timeline',
    sources,
  });

  return (
    <InteractionsProvider edition={readings + postVisits}>
      {pages.phase === 'loading' ? (
        <TimelineLoading />
      ) : (
        <KeyboardAvoidingView testID="ledger-timeline" behavior="padding" style={styles.screen}>
          <TimelineHeader isPostsOnly={isPostsOnly} onPostsOnly={onPostsOnly} />
          <TimelineList
            timeline={timeline}
            renderEntry={(entry) => (
              <TimelineEntry
                entry={entry}
                now={now}
                bindMedia={media.bind}
                onMenu={actions.openMenu}
              />
            )}
          />
          <ComposeButton />
          {actions.toast}
        </KeyboardAvoidingView>
      )}
      <PicturePreview
        preview={media.preview}
        onClose={media.close}
        testID="ledger-image-preview-backdrop"
      />
      <TraceEditor {...actions.traceEditor} isVisible={isFocused} />
      <AppDialog {...actions.dialogProps} />
    </InteractionsProvider>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
