/*
 * Draws the frame of a list that is loaded in portions, while the rows themselves come as
 * children. The state decides what surrounds them: a spinner or a text while there are no items,
 * and below them at most one of a retry line, a line for more, or the closing notice. Both lines
 * call the same onMore, so telling a retry from a next portion is left to the owner of the state.
 */
import type { PropsWithChildren } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { Divided } from './Divided';
import type { FollowedItems } from './page/createFollowedList';

type Props = PropsWithChildren<{
  /**
   * Only the number of items is used here, so their type can stay unknown. It must belong to the
   * same list as the children, or the empty text could stand above rows.
   */
  state: FollowedItems<unknown>;
  onMore: () => void;
  empty: string;
  /** Of this list's parts: "issuer-feed" gives "issuer-feed-list", "issuer-feed-more" and so on. */
  testIDPrefix: string;
}>;

/** The rows of a list that grows at the press of its last line. */
export function GrowingList({ state, onMore, empty, testIDPrefix, children }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // A failure goes before the cursor: the retry line replaces the one for more. It also suppresses
  // the empty text, since a failed first load doesn't tell whether the list has items.
  const { items, nextCursor, isLoading, hasFailed } = state;
  const isEmpty = items.length === 0;
  return (
    <>
      <View testID={`${testIDPrefix}-list`}>
        {isEmpty && isLoading && <Spinner color={colors.accent} style={styles.waiting} />}
        {isEmpty && !isLoading && !hasFailed && (
          <AppText preset="subhead" style={styles.empty}>
            {empty}
          </AppText>
        )}
        <Divided testID={`${testIDPrefix}-separator`}>{children}</Divided>
      </View>
      {hasFailed && (
        <LastLine testID={`${testIDPrefix}-retry`} onPress={onMore} isFailure>
          {t('issuer.loadFailedRetry')}
        </LastLine>
      )}
      {!hasFailed && nextCursor && (
        <LastLine testID={`${testIDPrefix}-more`} onPress={onMore} disabled={isLoading}>
          {isLoading ? t('issuer.loading') : t('issuer.loadMore')}
        </LastLine>
      )}
      {!hasFailed && !nextCursor && !isLoading && (
        <AppText testID="issuer-no-more" preset="footnote" style={styles.end}>
          {t('txHistory.noMoreRecords')}
        </AppText>
      )}
    </>
  );
}

type LastLineProps = {
  testID: string;
  onPress: () => void;
  /**
   * Set while the next portion loads, so that a second press does nothing.
   */
  disabled?: boolean;
  isFailure?: boolean;
  children: string;
};

/**
 * The remaining props go to Pressable as they are; isFailure changes only the colour. The live
 * region lets a screen reader announce the text when it changes from "more" to "loading" in place.
 */
function LastLine({ isFailure, children, ...button }: LastLineProps) {
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      {...button}
      style={({ pressed }) => [styles.lastLine, pressed && styles.pressed]}
    >
      <AppText
        preset="subhead"
        aria-live="polite"
        style={[styles.lastLineText, isFailure && styles.failure]}
      >
        {children}
      </AppText>
    </Pressable>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  waiting: { minHeight: 96 },
  empty: {
    paddingHorizontal: spacing.xl,
    paddingTop: spacing._4xl,
    paddingBottom: spacing.lg,
    textAlign: 'center',
    color: colors.textMuted,
  },
  lastLine: { minHeight: minTouchTarget(), alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.7 },
  lastLineText: { fontWeight: '600', color: colors.accentText },
  failure: { color: colors.dangerText },
  end: { padding: spacing.lg, textAlign: 'center', color: colors.textTertiary },
}));
