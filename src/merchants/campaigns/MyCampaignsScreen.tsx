/*
 * Lists the campaigns that the user has joined, read page by page, with a summary above the rows
 * and a footer below them. The first load shows a card alone; after that usePages feeds a
 * PagedList, and asShown decides whether there are items for the summary and the footer's count. A
 * claim made on a campaign's page reaches this screen through the onRewardClaimed signal, which
 * makes it load again. So the row shows the claim without this screen and that page knowing each
 * other.
 */
import { useEffect } from 'react';
import { View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { asShown } from '@/loading/asShown';
import { numberedPages } from '@/loading/numberedPages';
import { usePages } from '@/loading/usePages';
import { replaceRoute } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { getUserCampaigns } from '@/services/api/campaigns';
import type { CampaignParticipation } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import Button from '@/ui/Button';
import { NoteCard } from '@/ui/NoteCard';
import { PagedList } from '@/ui/PagedList';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { CampaignsSummary } from './CampaignsSummary';
import { JoinedCampaignRow } from './JoinedCampaignRow';
import { LoadingCard } from './LoadingCard';
import { Pill } from './Pill';
import { onRewardClaimed } from './rewardClaims';

/**
 * The same size goes to the page counter and to the request. They must agree, or the counter would
 * misjudge where the next page starts or whether there is one.
 */
const PAGE_SIZE = 20;

const readPage = numberedPages(PAGE_SIZE, (page) => accepted(getUserCampaigns(page, PAGE_SIZE)));
/**
 * Takes the id of the participation and not that of the campaign inside it, which is a separate
 * field.
 */
const idOf = ({ id }: CampaignParticipation) => id;

/** The campaigns that the user has joined, and which of their rewards are still to be claimed. */
export function MyCampaignsScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const pages = usePages((cursor) => readPage(cursor), [], { idOf });
  const { reload } = pages;
  // What the subscription returns is handed to React as the effect's cleanup, so the listener goes
  // when the screen does or when `reload` changes. `void` drops the promise, as the signal has no
  // use for it.
  useEffect(() => onRewardClaimed(() => void reload()), [reload]);

  // This return must stay below all the hooks above, since React needs them called in the same
  // order at every render.
  if (pages.phase === 'loading') {
    return (
      <TitledPage title={t('screens.myCampaigns')}>
        <LoadingCard
          testID="consumer-my-campaigns-loading-shell"
          title={t('myCampaigns.loadingTitle')}
          hint={t('myCampaigns.loadingCopy')}
        />
      </TitledPage>
    );
  }

  const shown = asShown(pages);
  // In every phase but ready there are no items to count, so the list is empty here and the
  // summary is left out altogether; otherwise it would claim that nothing was joined while that
  // isn't known.
  const joined = shown.phase === 'ready' ? shown.items : [];
  return (
    <TitledPage testID="consumer-mailbox-screen" title={t('screens.myCampaigns')}>
      <Heading />
      <View testID="consumer-mailbox-list" style={styles.list}>
        <PagedList
          testID="consumer-my-campaigns-list"
          pages={pages}
          renderItem={(participation) => <JoinedCampaignRow participation={participation} />}
          ListHeaderComponent={
            shown.phase === 'ready' ? <CampaignsSummary joined={joined} /> : null
          }
          empty={<NoCampaigns />}
          growing={<Footer isGrowing count={joined.length} />}
          end={<Footer count={joined.length} />}
          retryInvitation={t('issuer.loadFailedRetry')}
          onEndReachedThreshold={0.3}
        />
      </View>
    </TitledPage>
  );
}

/**
 * These are keys and not words, so Heading translates them at each render and they follow the
 * language. Each also serves as its element's React key, so none may stand here twice.
 */
const KINDS: readonly TextKey[] = [
  'myCampaigns.filterAll',
  'myCampaigns.filterOpen',
  'myCampaigns.filterClaimed',
  'myCampaigns.filterExpired',
];

function Heading() {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.heading}>
      <AppText role="heading" preset="title2">
        {t('myCampaigns.mailboxTitle')}
      </AppText>
      <AppText preset="subhead" style={styles.muted}>
        {t('myCampaigns.mailboxSubtitle')}
      </AppText>
      <View testID="consumer-mailbox-filter-row" style={styles.kinds}>
        {KINDS.map((kind) => (
          <AppText key={kind} preset="footnote" style={styles.muted}>
            {t(kind)}
          </AppText>
        ))}
      </View>
    </View>
  );
}

/**
 * Takes the place of the rows once the list is known to be empty, and offers a way on to the
 * messages tab.
 */
function NoCampaigns() {
  const { t } = useTranslation();
  return (
    <NoteCard
      testID="consumer-my-campaigns-empty-shell"
      icon="gift"
      title={t('myCampaigns.noCampaigns')}
      hint={t('myCampaigns.noCampaignsHint')}
    >
      <Button
        testID="consumer-my-campaigns-empty-action"
        variant="secondary"
        label={t('myCampaigns.emptyAction')}
        onPress={() => replaceRoute('/(tabs)/messages')}
      />
    </NoteCard>
  );
}

/**
 * Serves both ends of the list: with `isGrowing` a spinner says that more is coming, without it an
 * icon says that there is no more. The count is that of the items at hand, turned into a string
 * because Pill takes only text.
 */
function Footer({ isGrowing = false, count }: { isGrowing?: boolean; count: number }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View testID="consumer-my-campaigns-footer" style={styles.footer}>
      {isGrowing ? (
        <Spinner size="small" color={colors.accent} />
      ) : (
        <AppIcon name="gift" size={16} color={colors.textMuted} />
      )}
      <AppText preset="footnote" style={styles.muted}>
        {t(isGrowing ? 'myCampaigns.loadingMore' : 'myCampaigns.noMore')}
      </AppText>
      <Pill label={String(count)} />
    </View>
  );
}

/**
 * `flex: 1` gives the list the height that the heading leaves, so that it scrolls within the page.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  list: { flex: 1 },
  muted: { color: colors.textMuted },
  heading: { gap: spacing.xs, paddingHorizontal: spacing.xl, paddingVertical: spacing.md },
  kinds: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.lg, marginTop: spacing.xs },
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    padding: spacing.xl,
  },
}));
