/*
 * Shows one held Token with its pictures, issuer, details and airdrop, and a footer for what can
 * be done with it. The card comes loaded from the parent, while the airdrop is loaded here. What
 * is allowed is worked out once from the card, the way the page was opened and the present time,
 * and then handed to the parts. Pulling down renews the parent's data and the airdrop together.
 */
import { useState } from 'react';
import { ScrollView } from 'react-native';

import { useTranslation } from '@/i18n';
import { useClock } from '@/loading/useClock';
import { openRoute } from '@/platform/navigation';
import type { ConsumerAssetDetail } from '@/services/api/types';
import { SharePanel } from '@/social/public/SharePanel';
import { lockedUntil } from '@/tokens/lockedUntil';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { NavBarIconButton } from '@/ui/NavBar';
import { Pull } from '@/ui/Pull';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { AirdropSection } from './airdrop/AirdropSection';
import { useAirdrop } from './airdrop/useAirdrop';
import { useAirdropInSight } from './airdrop/useAirdropInSight';
import { IssuerRow } from './IssuerRow';
import { isAirdropMeant, type OpenedToken } from './openedToken';
import { TokenContentImageCarousel } from './pictures/TokenContentImageCarousel';
import { TokenDetails } from './TokenDetails';
import { TokenFooter } from './TokenFooter';
import { TokenHero } from './TokenHero';
import { allowedOn, expiresAtOf, picturesOf } from './tokenRules';
import { useFlyerRead } from './useFlyerRead';

export type HeldTokenPageProps = {
  card: ConsumerAssetDetail;
  /** The user's own wallet. */
  walletAddress: string;
  /**
   * How the page was reached. It decides about the airdrop that is sought and about a page that
   * serves one session only.
   */
  opened: OpenedToken;
  /** Somebody came for its airdrop, and hasn't scrolled yet. */
  isAirdropSought: boolean;
  /**
   * Lets the parent end the search, so that the page doesn't go back to the airdrop once somebody
   * has moved on.
   */
  onScrolled: () => void;
  /**
   * Tells of the card's own reload; the airdrop's is not part of it.
   */
  isRefreshing: boolean;
  onRefresh: () => void;
  /** The Token has moved into the wallet or out of it. */
  onBalanceMoved: () => void;
};

/**
 * `page` gathers the parent's flags and callbacks, which keeps `page.onRefresh` apart from the
 * local `refresh`.
 */
export function HeldTokenPage({ card, walletAddress, opened, ...page }: HeldTokenPageProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const [isSharing, setSharing] = useState(false);
  // Counts the pulls. Each one gives `useFlyerRead` a new number even if the card stays the same.
  const [pulls, setPulls] = useState(0);
  // Takes the parent's callback, because an airdrop can change the balance that the parent has
  // loaded.
  const airdrop = useAirdrop(card, opened.airdrop, page.onBalanceMoved);
  // Its result is spread on the scroll view, so the view must stay the one that contains the
  // airdrop section. Until the airdrop is there, `hasLoaded` is false and its place on the page is
  // not settled.
  const scrolling = useAirdropInSight({
    isSought: page.isAirdropSought,
    hasLoaded: airdrop.airdrop !== null,
    onScrolled: page.onScrolled,
  });
  // Given the two moments at which the card changes by itself, its expiry and the end of its lock.
  // The hero, the details, the footer and `allowedOn` share this one time, so they can't disagree
  // about whether the Token has expired.
  const now = useClock([expiresAtOf(card), lockedUntil(card)]);
  useFlyerRead(card, pulls);

  const isForOneSession = opened.personalTarget !== undefined;
  // Each right steers one part: `remove` the bin in the bar, `pay` the details, and `send` the
  // footer.
  const allowed = allowedOn(card, { isForOneSession, now });
  const { contractAddress, name, imageUrl, merchant, source } = card;
  const pictures = picturesOf(card);

  // Doesn't wait for the airdrop, so the pull indicator follows the parent's reload alone.
  function refresh() {
    page.onRefresh();
    void airdrop.refresh();
    setPulls(pulls + 1);
  }

  // The share panel is always mounted and only its visibility changes. A wallet label is shown
  // unless the source is `PERSONAL`, with the merchant's name in place of an empty one. Without
  // any picture the hero takes the place of the carousel.
  return (
    <TitledPage
      material="chrome"
      title={name}
      trailing={
        <>
          {allowed.remove && (
            <NavBarIconButton
              testID="card-discard-token"
              accessibilityLabel={t('discard.action')}
              onPress={() => openRoute('/discard', { tokenAddress: contractAddress })}
            >
              <AppIcon name="trash" size={20} color={colors.textMuted} />
            </NavBarIconButton>
          )}
          <NavBarIconButton
            testID="card-share"
            accessibilityLabel={t('chatx.shareToFriend')}
            onPress={() => setSharing(true)}
          >
            <AppIcon name="share" size={20} color={colors.text} />
          </NavBarIconButton>
        </>
      }
    >
      <SharePanel
        visible={isSharing}
        onClose={() => setSharing(false)}
        content={{
          kind: 'token',
          id: contractAddress,
          title: name,
          imageUrl: imageUrl || undefined,
          description: merchant.name,
        }}
      />
      <ScrollView
        {...scrolling}
        testID="consumer-card-detail-screen"
        refreshControl={<Pull of={{ isRefreshing: page.isRefreshing, refresh }} />}
        contentContainerStyle={styles.content}
      >
        {source.type !== 'PERSONAL' && (
          <AppText preset="footnote" style={styles.walletLabel}>
            {source.walletLabel || source.merchantName}
          </AppText>
        )}
        {pictures.length > 0 ? (
          <TokenContentImageCarousel images={pictures} />
        ) : (
          <TokenHero card={card} now={now} />
        )}
        <IssuerRow merchant={merchant} />
        <TokenDetails card={card} now={now} canPay={allowed.pay} />
        <AirdropSection
          {...airdrop}
          issuerName={merchant.name}
          isAwaited={isAirdropMeant(opened)}
        />
      </ScrollView>
      <TokenFooter card={card} walletAddress={walletAddress} now={now} canSend={allowed.send} />
    </TitledPage>
  );
}

/**
 * The larger padding at the bottom gives the last section room above the footer, which stands
 * outside the scroll view.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  content: { gap: spacing.lg, padding: spacing.lg, paddingBottom: spacing._4xl },
  walletLabel: { color: colors.textTertiary },
}));
