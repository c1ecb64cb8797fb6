/*
 * Shows one shared post or favourite in a modal and reads it again after an absence. The overlay
 * decides whether it is visible, and useAbsences counts the times it was hidden or the app
 * returned to the foreground. That count is both the key of Page and the edition given to
 * InteractionsProvider. Page is mounted only while visible, loads the target through useSharedPost
 * and draws whichever of four phases it reports.
 */
import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { KeyboardAvoidingView, Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { foreground } from '@/platform/foreground';
import AdaptiveModal from '@/ui/AdaptiveModal';
import { AppText } from '@/ui/AppText';
import { AppWindow } from '@/ui/AppWindow';
import { SecondaryButton } from '@/ui/Button';
import NavBar from '@/ui/NavBar';
import { RowWall } from '@/ui/RowWall';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

import { InteractionsProvider } from '../interactions/InteractionsProvider';
import { PostUnavailable } from './PostUnavailable';
import { SharedPostCard } from './SharedPostCard';
import { type SharedTarget, useSharedPost } from './useSharedPost';

type Props = {
  /**
   * null while there is nothing to show; the modal is then closed.
   */
  target: SharedTarget | null;
  onClose: () => void;
  /** Shows the comments at once. */
  expandComments?: boolean;
};

/** One post over the whole screen, read anew each time it shows. */
export function LedgerSharedPostOverlay({ target, onClose, expandComments }: Props) {
  const { t } = useTranslation();
  const isFocused = useIsFocused();
  // A target alone is not enough: without the focus test the modal would stay over a screen opened
  // from it, such as the author's profile. Being a const, the test also narrows target to non-null
  // for Page.
  const isVisible = isFocused && target !== null;
  // A new count replaces Page, so its load starts over, while the provider stays mounted because
  // its key is the target's id.
  const absences = useAbsences(isVisible);
  return (
    // A comment that somebody began is still there when they return.
    <InteractionsProvider key={target?.id} edition={absences}>
      <AdaptiveModal
        animationType="slide"
        visible={isVisible}
        onRequestClose={onClose}
        aria-label={t('ledger.sharedPost')}
      >
        {isVisible && (
          <AppWindow>
            <Page
              key={absences}
              target={target}
              onClose={onClose}
              expandComments={expandComments}
            />
          </AppWindow>
        )}
      </AdaptiveModal>
    </InteractionsProvider>
  );
}

/** Counts how often somebody looked elsewhere: the post may be gone since, or be seen by fewer people. */
function useAbsences(isVisible: boolean) {
  // For example, the count is 0 when the post first shows, a return to the foreground makes it 1
  // and hiding the post makes it 2, so the next visit mounts a Page with key 2.
  const [absences, setAbsences] = useState(0);
  useEffect(() => {
    if (!isVisible) return;
    const count = () => setAbsences((former) => former + 1);
    // Leaving for the background adds nothing, only the return does, so one trip away counts once.
    const unsubscribe = foreground.subscribe((isForeground) => isForeground && count());
    // Counting in the cleanup moves the key while the post is being hidden, so the new one is in
    // place before Page mounts again.
    return () => {
      unsubscribe();
      count();
    };
  }, [isVisible]);
  return absences;
}

/**
 * Here target cannot be null, as the overlay renders Page only while it is visible.
 */
type PageProps = Pick<Props, 'onClose' | 'expandComments'> & { target: SharedTarget };

function Page({ target, onClose, expandComments = false }: PageProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const shared = useSharedPost(target);
  // The kind picks the title here and also goes on to SharedPostCard, which needs it to attach the
  // interactions.
  const isFavorite = target.kind === 'FAVORITE';

  return (
    <KeyboardAvoidingView testID="shared-post-overlay" behavior="padding" style={styles.page}>
      <NavBar
        title={t(isFavorite ? 'ledger.favoriteActivityDetail' : 'ledger.sharedPost')}
        leading={
          <Pressable
            testID="shared-post-close"
            role="button"
            aria-label={t('common.back')}
            onPress={onClose}
            style={styles.close}
          >
            <AppText aria-hidden preset="title1">
              ‹
            </AppText>
          </Pressable>
        }
      />
      {shared.phase === 'loading' && (
        <View style={styles.middle}>
          <Spinner testID="shared-post-loading" color={colors.accent} />
        </View>
      )}
      {shared.phase === 'unavailable' && <PostUnavailable />}
      {shared.phase === 'failed' && (
        <View style={styles.middle}>
          <AppText role="alert" style={styles.message}>
            {t('ledger.postLoadFailed')}
          </AppText>
          <SecondaryButton
            testID="shared-post-retry"
            label={t('common.retry')}
            fullWidth={false}
            onPress={shared.retry}
          />
        </View>
      )}
      {shared.phase === 'ready' && (
        <RowWall of={shared.post}>
          <SharedPostCard post={shared.post} kind={target.kind} expandComments={expandComments} />
        </RowWall>
      )}
    </KeyboardAvoidingView>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
  close: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' },
  middle: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.xl,
    padding: spacing._4xl,
  },
  message: { textAlign: 'center', color: colors.textMuted },
}));
