/*
 * Draws the pages that stand in for a Token while it loads and after loading has failed. Both give
 * their texts to one shared frame, which centres an icon, a heading, a line of text and the child
 * they pass in. They differ in what the user can do: the first only waits, the second can be
 * pulled to load again or left through its button.
 */
import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { replaceRoute } from '@/platform/navigation';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { PrimaryButton } from '@/ui/Button';
import { Pull } from '@/ui/Pull';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

/**
 * Passes no onPull, so a load under way can't be started a second time by pulling.
 */
export function TokenLoading() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <Placeholder
      testID="consumer-card-detail-loading-shell"
      title={t('card.loadingTitle')}
      text={t('card.loadingCopy')}
    >
      <Spinner size="small" color={colors.accent} />
    </Placeholder>
  );
}

/**
 * Trying again hangs on the pull alone; the button goes to the tabs and never calls onRetry.
 */
export function TokenUnavailable({ onRetry }: { onRetry: () => void }) {
  const { t } = useTranslation();
  return (
    <Placeholder
      testID="consumer-card-detail-empty-shell"
      onPull={onRetry}
      title={t('card.loadFailed')}
      text={t('card.loadFailedHint')}
    >
      <PrimaryButton
        testID="consumer-card-detail-empty-action"
        label={t('card.emptyAction')}
        fullWidth={false}
        onPress={() => replaceRoute('/(tabs)')}
      />
    </Placeholder>
  );
}

type Props = {
  testID: string;
  title: string;
  text: string;
  onPull?: () => void;
  children: ReactNode;
};

/**
 * Without onPull the refreshControl is undefined and the page can't be pulled. The polite live
 * region lets a screen reader speak changed texts without cutting off what it is saying.
 */
function Placeholder({ testID, title, text, onPull, children }: Props) {
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <TitledPage material="chrome">
      <ScrollView
        testID={testID}
        refreshControl={onPull && <Pull of={{ refresh: onPull }} />}
        contentContainerStyle={styles.panel}
      >
        <AppIcon name="card" size={40} color={colors.accentText} />
        <View aria-live="polite" style={styles.texts}>
          <AppText role="heading" preset="title3" style={styles.centred}>
            {title}
          </AppText>
          <AppText preset="subhead" style={[styles.centred, styles.muted]}>
            {text}
          </AppText>
        </View>
        {children}
      </ScrollView>
    </TitledPage>
  );
}

/**
 * flexGrow makes the content at least as high as the scroller, which the centring needs, and still
 * lets large text grow beyond it and scroll.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  panel: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing._2xl,
    padding: spacing._4xl,
  },
  texts: { gap: spacing.sm, maxWidth: 360 },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted },
}));
