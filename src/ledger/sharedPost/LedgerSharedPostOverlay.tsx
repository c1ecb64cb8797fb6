import { useEffect, useState } from 'react';
import { KeyboardAvoidingView, Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { foreground } from '@/platform/foreground';
import AdaptiveModal from '@/ui/AdaptiveModal';
import { AppText } from '@/ui/AppText';
import { AppWindow } from '@/ui/AppWindow';
import { SecondaryButton } from '@/ui/Button';
import NavBar from '@/ui/NavBar';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

import { SharedPostCard } from './SharedPostCard';
import { type SharedTarget, useSharedPost } from './useSharedPost';

type Props = {
  target: SharedTarget | null;
  visible: boolean;
  onClose: () => void;
  /** Shows the comments at once. */
  expandComments?: boolean;
};

/** One post over the whole screen, read anew each time it shows. */
export function LedgerSharedPostOverlay({ target, visible, onClose, expandComments }: Props) {
  const { t } = useTranslation();
  const returns = useReturns();
  const isVisible = visible && target !== null;
  return (
    <AdaptiveModal
      animationType="slide"
      visible={isVisible}
      onRequestClose={onClose}
      aria-label={t('ledger.sharedPost')}
    >
      {isVisible && (
        <AppWindow>
          <Page
            key={`${target.kind}:${target.id}:${returns}`}
            target={target}
            onClose={onClose}
            expandComments={expandComments}
          />
        </AppWindow>
      )}
    </AdaptiveModal>
  );
}

/** Counts how often the app came back: the post may be gone since, or be seen by less people. */
function useReturns() {
  const [returns, setReturns] = useState(0);
  useEffect(
    () =>
      foreground.subscribe((isForeground) => {
        if (isForeground) setReturns((count) => count + 1);
      }),
    [],
  );
  return returns;
}

type PageProps = Pick<Props, 'onClose' | 'expandComments'> & { target: SharedTarget };

function Page({ target, onClose, expandComments = false }: PageProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const shared = useSharedPost(target);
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
      {shared.phase === 'unavailable' && (
        <View style={styles.middle}>
          <AppText testID="shared-post-unavailable" role="alert" style={styles.message}>
            {t('ledger.postUnavailable')}
          </AppText>
        </View>
      )}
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
        <SharedPostCard post={shared.post} kind={target.kind} expandComments={expandComments} />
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
