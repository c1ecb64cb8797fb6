/*
 * Shows the Discover page as a single vertical list of merchants, with the hero, the search and
 * the campaigns in the header of that list. One loader fetches campaigns and merchants together,
 * and its state decides between the waiting notice, the content and the signs of failure. The
 * search text is separate state that goes to DirectorySearch and never filters the merchants
 * listed below it. Pulling down works on the same loaded state that the page is drawn from.
 */
import { useState } from 'react';
import { FlatList, KeyboardAvoidingView, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { replaceRoute } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { getActiveCampaigns } from '@/services/api/campaigns';
import { itemsOf } from '@/services/api/itemsOf';
import { discoverMerchants } from '@/services/api/merchants';
import type { DiscoverMerchant } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { SecondaryButton } from '@/ui/Button';
import { useDockScroll } from '@/ui/dock/useDockScroll';
import { Pull } from '@/ui/Pull';
import { SearchField } from '@/ui/SearchField';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import { CampaignCard } from './CampaignCard';
import { DirectoryMerchantRow } from './DirectoryRows';
import { DirectorySearch } from './DirectorySearch';
import { DiscoverHero } from './DiscoverHero';
import { DiscoverNotice } from './DiscoverNotice';

/**
 * Both requests run at once and stand or fall together: if either rejects, Promise.all rejects too
 * and neither list is returned, even when the other one arrived.
 */
async function loadDiscoverData() {
  const [campaigns, merchants] = await Promise.all([
    accepted(getActiveCampaigns(1, 10)),
    accepted(discoverMerchants(1, 20)),
  ]);
  return { campaigns: itemsOf(campaigns), merchants: itemsOf(merchants) };
}

/**
 * Takes the place of the data after a failed load, so the page below needs no branch of its own
 * for that. The type follows the loader: a list added there must be added here as well.
 */
const nothing: Awaited<ReturnType<typeof loadDiscoverData>> = { campaigns: [], merchants: [] };
const idOf = ({ id }: DiscoverMerchant) => id;

/** Merchants near you and what they offer. */
export function DiscoverScreen() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { top } = useSafeAreaInsets();
  // The inset is taken out because it is no FlatList property; the rest is spread onto the list.
  // It returns in the height of the footer, where an inset of 80 makes 120, so that the last row
  // can be scrolled clear of the bottom.
  const { bottomInset, ...dockScroll } = useDockScroll();
  // Keeps the text as typed, spaces included, so the field shows what was entered; DirectorySearch
  // gets a trimmed copy.
  const [query, setQuery] = useState('');
  const loaded = useLoaded(loadDiscoverData, []);

  // This early return must stay below the hook calls, since React needs the same hooks in the same
  // order on every render.
  if (loaded.phase === 'loading') {
    return (
      <View style={[styles.page, styles.waiting]}>
        <DiscoverNotice
          testID="consumer-discover-loading-shell"
          title={t('discover.loadingTitle')}
          text={t('discover.loadingCopy')}
        >
          <Spinner color={colors.accent} />
        </DiscoverNotice>
      </View>
    );
  }

  const { campaigns, merchants } = loaded.phase === 'ready' ? loaded.data : nothing;
  // True as well when a refresh failed over data that had loaded before. The former lists then
  // stay on the page while the hero is told of the failure, and an empty merchant list shows no
  // "no merchants" notice.
  const hasFailed = loaded.phase === 'failed' || loaded.refreshError !== undefined;
  // The header is passed as an element, not as a component defined inline. An inline component
  // would be a new type on each render, so every keystroke would mount the search field afresh and
  // lose its focus.
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.page}>
      <FlatList
        testID="consumer-discover-screen"
        {...dockScroll}
        data={merchants}
        keyExtractor={idOf}
        renderItem={({ item }) => <DirectoryMerchantRow withTier merchant={item} />}
        keyboardShouldPersistTaps="handled"
        refreshControl={<Pull of={loaded} />}
        style={styles.page}
        contentContainerStyle={[styles.content, { paddingTop: top + 16 }]}
        ListHeaderComponent={
          <View style={styles.header}>
            <DiscoverHero campaigns={campaigns} merchants={merchants} hasFailed={hasFailed} />
            <View testID="consumer-discover-search-shell">
              <SearchField
                value={query}
                onChangeText={setQuery}
                placeholder={t('discover.searchPlaceholder')}
              />
            </View>
            <DirectorySearch query={query.trim()} onClear={() => setQuery('')} />
            {campaigns.length > 0 && (
              <>
                <AppText role="heading" preset="section">
                  {t('discover.hotCampaigns')}
                </AppText>
                <ScrollView
                  horizontal
                  showsHorizontalScrollIndicator={false}
                  contentContainerStyle={styles.campaigns}
                >
                  {campaigns.map((campaign) => (
                    <CampaignCard key={campaign.id} campaign={campaign} />
                  ))}
                </ScrollView>
              </>
            )}
            <AppText role="heading" preset="section">
              {t('discover.nearbyMerchants')}
            </AppText>
          </View>
        }
        ListEmptyComponent={
          hasFailed ? null : ( // the card above says that nothing came, not that nothing is there
            <DiscoverNotice title={t('discover.noMerchants')} text={t('discover.noMerchantsHint')}>
              <SecondaryButton
                testID="consumer-discover-empty-merchants-action"
                fullWidth={false}
                label={t('discover.emptyMerchantsAction')}
                onPress={() => replaceRoute('/(tabs)/messages')}
                style={styles.action}
              />
            </DiscoverNotice>
          )
        }
        ListFooterComponent={<View style={{ height: bottomInset + 40 }} />}
      />
    </KeyboardAvoidingView>
  );
}

/**
 * The content has flexGrow so that it fills the height of the list even when there are few rows or
 * none.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
  waiting: { justifyContent: 'center' },
  content: { flexGrow: 1 },
  header: { gap: spacing.lg, paddingHorizontal: spacing.lg, paddingBottom: spacing.sm },
  campaigns: { gap: spacing.md },
  action: { minWidth: 144 },
}));
