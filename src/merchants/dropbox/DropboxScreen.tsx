/*
 * Puts the airdrop page together from hooks that share their data: the loaded pages feed the list,
 * the claim works on the same source, and the focused id decides which card is marked and scrolled
 * to. A card only asks for a claim; the modal at the end shows the question, and the claimed id
 * then comes back to the card as its success notice.
 */
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { DropboxItem } from '@/services/api/types';
import { InlineButton } from '@/ui/form/InlineButton';
import { PagedList } from '@/ui/PagedList';
import { MovingRows } from '@/ui/rest/MovingRows';
import { useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { ClaimConfirmModal } from './ClaimConfirmModal';
import { DropboxItemCard } from './DropboxItemCard';
import { useDropboxClaim } from './useDropboxClaim';
import { useDropboxItems } from './useDropboxItems';
import { useFocusItemId } from './useFocusItemId';
import { useScrollToItem } from '@/ui/useScrollToItem';

/**
 * One array for all renders, so whatever compares the items by identity sees no change while
 * nothing is loaded.
 */
const noItems: readonly DropboxItem[] = [];

/** The airdrops that merchants have sent to the user, each to be claimed by itself. */
export function DropboxScreen() {
  const { t } = useTranslation();
  const { spacing } = useTheme();
  const insets = useSafeAreaInsets();
  const dropbox = useDropboxItems();
  const { pages } = dropbox;
  const claim = useDropboxClaim(dropbox);
  const focusItemId = useFocusItemId();
  const items = pages.phase === 'ready' ? pages.items : noItems;
  // Needs the items as well as the id, as the focused one can't be found before the pages are
  // ready. What it returns is spread into the list.
  const scrolling = useScrollToItem(items, focusItemId);

  return (
    <TitledPage
      material="chrome"
      title={t('dropbox.title')}
      trailing={
        <InlineButton label={t('eventTickets.title')} onPress={() => openRoute('/event-tickets')} />
      }
    >
      <MovingRows ids={items.map(pages.idOf)}>
        <PagedList
          {...scrolling}
          pages={pages}
          renderItem={(item) => (
            <DropboxItemCard
              item={item}
              isFocused={item.id === focusItemId}
              showSuccess={item.id === claim.claimedId}
              onClaim={claim.ask}
              onDismissSuccess={claim.dismissSuccess}
            />
          )}
          empty={t('dropbox.empty')}
          retryInvitation={t('issuer.loadFailedRetry')}
          onEndReachedThreshold={0.5}
          contentContainerStyle={{ paddingBottom: insets.bottom + spacing.lg }}
        />
      </MovingRows>
      <ClaimConfirmModal {...claim.question} />
    </TitledPage>
  );
}
