/*
 * Lays out a loaded merchant as one scrolling page, with the navigation bar, a second copy of the
 * tabs and the share panel as its siblings. useScrollChrome takes the scroll events and the
 * measured place of the tabs, and answers when the bar turns solid and when the copy of the tabs
 * appears. It also offers the subscription to the near end of the page that the assets tab
 * receives. The chosen tab belongs to the parent, so both copies of the tabs read and change the
 * same value.
 */
import { useRef, useState } from 'react';
import { Animated, type ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import type { ConsumerMerchant } from '@/services/api/types';
import { SharePanel } from '@/social/public/SharePanel';
import { Pull } from '@/ui/Pull';
import { themedStyles } from '@/ui/theme';

import { AssetsTab } from './assets/AssetsTab';
import { FeedList } from './feed/FeedList';
import { HoldingsSummary } from './header/HoldingsSummary';
import { MerchantHeader } from './header/MerchantHeader';
import { useMerchantChat } from './header/useMerchantChat';
import { MainTabs } from './MainTabs';
import type { MerchantPage } from './page/createMerchantPage';
import type { MerchantTokens } from './page/listTokens';
import { PageBar } from './PageBar';
import { useRefreshAll } from './useRefreshAll';
import { useScrollChrome } from './useScrollChrome';
import type { Tabs } from './useTabs';

/** Of the navigation bar, without the phone's own bar above it. */
const BAR_HEIGHT = 52;

type Props = {
  page: MerchantPage;
  /**
   * The tokens are required along with the merchant, because the summary and both tabs draw from
   * them at once.
   */
  merchant: ConsumerMerchant & { tokens: MerchantTokens };
  isRefreshing: boolean;
  tabs: Tabs;
};

export function MerchantContent({ page, merchant, isRefreshing, tabs }: Props) {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  // The bar covers the top of the scroll view, so the scroll hook, the pull indicator and the
  // sticky tabs all need its full height: with an inset of 47 it is 99.
  const barHeight = insets.top + BAR_HEIGHT;
  const scroll = useRef<ScrollView>(null);
  const { scrollY, onScroll, onTabsLayout, isSolid, hasStickyTabs, subscribeToNearEnd } =
    useScrollChrome(barHeight);
  // The ref is still null during the first render, so it is read only when the callback runs.
  const refreshAll = useRefreshAll(page, () => scroll.current?.scrollTo({ y: 0, animated: true }));
  // The header and the bar share this one object, so both see the same isOpening. The bar gets it
  // only when messageEntryVisible is set.
  const chat = useMerchantChat(merchant);
  const [isSharing, setSharing] = useState(false);
  const { id, name, tokens } = merchant;
  const { mainTab, setMainTab } = tabs;

  return (
    <View style={styles.page}>
      <Animated.ScrollView
        ref={scroll}
        testID="merchant-detail-scroll"
        onScroll={onScroll}
        scrollEventThrottle={16}
        contentContainerStyle={{ paddingBottom: insets.bottom }}
        refreshControl={<Pull of={{ isRefreshing, refresh: page.refresh }} offset={barHeight} />}
      >
        <MerchantHeader merchant={merchant} chat={chat} scrollY={scrollY} />
        <HoldingsSummary merchantName={name} held={tokens.held} />
        <View testID="issuer-main-tabs" onLayout={onTabsLayout}>
          <MainTabs tab={mainTab} onChange={setMainTab} />
        </View>
        {mainTab === 'feed' ? (
          <FeedList page={page} merchantId={id} tokens={tokens} />
        ) : (
          <AssetsTab
            page={page}
            merchantId={id}
            tokens={tokens}
            tabs={tabs}
            refreshAll={refreshAll}
            subscribeToNearEnd={subscribeToNearEnd}
          />
        )}
      </Animated.ScrollView>
      {hasStickyTabs && (
        <View testID="issuer-main-tabs-sticky" style={[styles.stickyTabs, { top: barHeight }]}>
          <MainTabs tab={mainTab} onChange={setMainTab} testIDSuffix="-sticky" />
        </View>
      )}
      <PageBar
        title={name}
        isSolid={isSolid}
        chat={merchant.messageEntryVisible ? chat : undefined}
        onShare={() => setSharing(true)}
      />
      <ShareMerchant merchant={merchant} visible={isSharing} onClose={() => setSharing(false)} />
    </View>
  );
}

type ShareProps = { merchant: ConsumerMerchant; visible: boolean; onClose: () => void };

function ShareMerchant({ merchant, visible, onClose }: ShareProps) {
  const { t } = useTranslation();
  const { id, name, logoUrl, businessType } = merchant;
  // A business type without a translation is described by its raw value. Below, an empty logo or
  // description becomes undefined, so the panel is never handed an empty string for either.
  const description =
    businessType && t(`businessType.${businessType}`, { defaultValue: businessType });
  return (
    <SharePanel
      visible={visible}
      onClose={onClose}
      content={{
        kind: 'merchant',
        id,
        title: name,
        imageUrl: logoUrl || undefined,
        description: description || undefined,
      }}
    />
  );
}

/**
 * The sticky tabs lie above the page with a zIndex of 1 and below the navigation bar, which has 2.
 */
const useStyles = themedStyles(({ colors }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
  stickyTabs: { position: 'absolute', left: 0, right: 0, zIndex: 1 },
}));
