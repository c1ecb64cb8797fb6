import { useMemo, useState } from 'react';
import { KeyboardAvoidingView, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { getServerEnvironmentSnapshot } from '@/environment';
import { useDayClock } from '@/loading/useDayClock';
import type { AccountOwner } from '@/session';
import AppDialog from '@/ui/AppDialog';
import { dockClearance } from '@/ui/dock/dockConfig';
import { useSourceMediaPreview } from '@/ui/media';
import { PicturePreview } from '@/ui/media/PicturePreview';

import { InteractionsProvider } from '../interactions/InteractionsProvider';
import { ComposeButton } from '../entries/ComposeButton';
import { mediaSources } from './mediaSources';
import { TimelineEntry } from './TimelineEntry';
import { TimelineHeader } from './TimelineHeader';
import { TimelineList } from './TimelineList';
import { TimelineLoading } from './TimelineLoading';
import { TraceEditor } from './TraceEditor';
import { useEntryActions } from './useEntryActions';
import { useTimeline } from './useTimeline';
import type { TimelineSession } from './useTimelineSession';

type Props = {
  session: TimelineSession;
  isCurrent: (owner: AccountOwner) => Promise<boolean>;
  isPostsOnly: boolean;
  onPostsOnly: (isPostsOnly: boolean) => void;
  postVisits: number;
};

/** All of the tab that belongs to one session; the next one starts with an empty list. */
export function Timeline({ session, isCurrent, isPostsOnly, onPostsOnly, postVisits }: Props) {
  const { bottom } = useSafeAreaInsets();
  const now = useDayClock();
  const timeline = useTimeline(session, isPostsOnly);
  const { pages, available, hide, readings } = timeline;
  const actions = useEntryActions({ session, isCurrent, entries: available, pages, hide });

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
          <ComposeButton
            testID="ledger-compose-fab"
            right={20}
            bottom={dockClearance(bottom) + 16}
          />
          {actions.toast}
        </KeyboardAvoidingView>
      )}
      <PicturePreview
        preview={media.preview}
        onClose={media.close}
        testID="ledger-image-preview-backdrop"
      />
      <TraceEditor {...actions.traceEditor} />
      <AppDialog {...actions.dialogProps} />
    </InteractionsProvider>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
