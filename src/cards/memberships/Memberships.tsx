/*
 * Shows the page of all membership cards, with pull to refresh, a retry line and a text for an
 * empty list. The hook supplies the cards and the means to load older history; a clock then
 * decides which state each card is shown in. Cards that are already loaded stay on the page when a
 * refresh fails, with the retry line above them.
 */
import { ScrollView } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { useClock } from '@/loading/useClock';
import type { MembershipCard } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { LoadedPage } from '@/ui/LoadedPage';
import { Pull } from '@/ui/Pull';
import { RetryLine } from '@/ui/RetryLine';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { MembershipPanel } from './MembershipPanel';
import { expiryOf, shownState } from './membershipRules';
import { useMemberships } from './useMemberships';

/** The user's membership cards with merchants. */
export function Memberships() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const { cards, ...history } = useMemberships();
  return (
    <TitledPage title={t('membershipOps.title')}>
      <LoadedPage loaded={cards}>
        {(shown) => (
          <ScrollView
            refreshControl={<Pull of={cards} />}
            contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}
          >
            {cards.phase === 'ready' && cards.refreshError !== undefined && (
              <RetryLine error={cards.refreshError} onRetry={cards.refresh} />
            )}
            {shown.length === 0 && (
              <AppText style={styles.empty}>{t('membershipOps.empty')}</AppText>
            )}
            <Panels cards={shown} {...history} />
          </ScrollView>
        )}
      </LoadedPage>
    </TitledPage>
  );
}

/**
 * Whatever the hook returns besides the cards is passed through, so a new field there reaches the
 * panels without a change to the page.
 */
type Props = { cards: MembershipCard[] } & Omit<ReturnType<typeof useMemberships>, 'cards'>;

/**
 * A component of its own, because useClock needs the loaded cards and a hook can't be called
 * inside the render function above.
 */
function Panels({ cards, loadHistory, isLoadingHistory, failedCard }: Props) {
  // Cards that aren't active, or were revoked, contribute undefined instead of a time.
  const now = useClock(cards.map(expiryOf));
  return cards.map((card) => (
    <MembershipPanel
      key={card.id}
      card={card}
      state={shownState(card, now)}
      history={{
        // The failure is matched by object identity, so a card object that has been replaced no
        // longer shows it.
        load: () => loadHistory(card),
        isLoading: isLoadingHistory,
        hasFailed: card === failedCard,
      }}
    />
  ));
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  content: { padding: spacing.lg, gap: spacing.lg },
  empty: { textAlign: 'center', color: colors.textMuted },
}));
