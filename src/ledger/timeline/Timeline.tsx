/*
 * Puts the timeline of one viewer together. useTimeline supplies the pages and the available
 * entries, and those entries feed both the menu's actions and the media preview. Their handlers go
 * down to each TimelineEntry, so a tap in an entry comes back up here, where a single preview,
 * trace editor and dialog serve the whole list.
 */
import { useMemo, useState } from 'react';
import { KeyboardAvoidingView, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useDayClock } from '@/loading/useDayClock';
import AppDialog from '@/ui/AppDialog';
import { dockClearance } from '@/ui/dock/dockConfig';
import { useSourceMediaPreview } from '@/ui/media';
import { PicturePreview } from '@/ui/media/PicturePreview';
import { RowWall } from '@/ui/RowWall';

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
import type { Viewer } from './useViewer';

type Props = { viewer: Viewer; postVisits: number };

export function Timeline({ viewer, postVisits }: Props) {
  const { bottom } = useSafeAreaInsets();
  const now = useDayClock();
  // Kept here and not in the header, because the header is unmounted while the pages load and
  // would forget the choice.
  const [isPostsOnly, setPostsOnly] = useState(false);
  const { pages, available, hide, readings } = useTimeline(viewer, isPostsOnly);
  const actions = useEntryActions({ userId: viewer.userId, entries: available, pages, hide });

  // Memoised so that sources keeps its identity until available changes; otherwise each render
  // would hand the preview a new value.
  const sources = useMemo(() => mediaSources(available), [available]);
  const media = useSourceMediaPreview({ routeKey: 'timeline', sources });

  // The edition has to change when either count moves: 3 + 1 becomes 3 + 2 after a post was
  // visited. This relies on neither count falling, as 2 + 2 would look the same as 3 + 1. The
  // preview, editor and dialog stand outside the loading test, so they stay mounted when the pages
  // load again.
  return (
    <InteractionsProvider edition={readings + postVisits}>
      {pages.phase === 'loading' ? (
        <TimelineLoading />
      ) : (
        <KeyboardAvoidingView testID="ledger-timeline" behavior="padding" style={styles.screen}>
          <TimelineHeader isPostsOnly={isPostsOnly} onPostsOnly={setPostsOnly} />
          <TimelineList
            pages={pages}
            renderEntry={(entry) => (
              <RowWall of={entry}>
                <TimelineEntry
                  entry={entry}
                  now={now}
                  bindMedia={media.bind}
                  onMenu={actions.openMenu}
                />
              </RowWall>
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
