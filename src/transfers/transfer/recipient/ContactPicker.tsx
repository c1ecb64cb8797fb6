/*
 * Lists the friends who have a wallet address and starts a payment to the one that is pressed.
 * Depending on the friend's room and the card in the form, the choice either fills in the
 * recipient and closes the sheet, or opens the transfer page for that chat. The second way first
 * asks who owns the address, and its answer counts just as long as the choice is still the latest
 * and the sheet is open. Refusals are shown inside the sheet, through the feedback of the payment.
 */
import { isWalletAddress } from '@tavrin/shared-domain';
import { useLayoutEffect, useRef } from 'react';
import { FlatList, Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { replaceRoute } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { getChatFriends } from '@/services/api/friends';
import { lookupAddressOwner } from '@/services/api/transactions';
import type { Address, ChatFriend } from '@/services/api/types';
import { chatDisplayName, namedFriend } from '@/services/friends';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { BottomSheet } from '@/ui/BottomSheet';
import { SecondaryButton } from '@/ui/Button';
import { FeedbackCard } from '@/ui/form/FeedbackCard';
import { RetryLine } from '@/ui/RetryLine';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { shortAddress } from '../../form/recipientRules';
import type { TransferPayment } from '../payment/useTransferPayment';
import { isWalletOf } from '../rules/chatFriend';
import type { TransferForm } from '../useTransferForm';

/**
 * Keeps the address beside the friend because it has passed isWalletAddress by then, which choose
 * relies on.
 */
type Payee = { friend: ChatFriend; name: string; walletAddress: Address };

async function listPayees(): Promise<Payee[]> {
  const friends = await accepted(getChatFriends());
  // Gives one entry or none for each friend: of three friends, one without a valid address, two
  // are listed. Nobody is told about the one left out.
  return friends.flatMap((friend) => {
    const { walletAddress } = friend.user;
    const name = chatDisplayName(namedFriend(friend));
    return isWalletAddress(walletAddress) ? [{ friend, name, walletAddress }] : [];
  });
}

type Props = {
  visible: boolean;
  form: TransferForm;
  payment: Pick<TransferPayment, 'feedback' | 'showFault' | 'clearFeedback'>;
  onClose: () => void;
};

/** Pays a friend: in the chat with them where that is possible, or else to their wallet. */
export function ContactPicker({ visible, form, payment, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const check = useAction();
  // Holds the object of the latest choice, or null when none is wanted. It is a ref because
  // callbacks that are already under way must see the present value, and changing it needs no
  // render.
  const latest = useRef<object>(null);
  // A layout effect runs within the commit that hides the sheet. An answer that comes later
  // therefore finds null and neither navigates nor shows a fault.
  useLayoutEffect(() => {
    if (!visible) latest.current = null; // whoever was chosen isn't wanted any more
  }, [visible]);

  function choose({ friend, name, walletAddress }: Payee) {
    const { roomId, user } = friend;
    const { card } = form;
    // Without a room, or with a card that isn't 'personal', the friend is paid like any other
    // address. This also holds when there is no card at all, since undefined differs from
    // 'personal'. No owner is looked up here.
    if (!roomId || card?.contextId !== 'personal') {
      payment.clearFeedback();
      form.setRecipient(walletAddress);
      return onClose();
    }
    const refuse = (message: 'send.recipientLookupFailed' | 'directTransfer.recipientMismatch') =>
      payment.showFault('scan.payFailed', t(message));
    // An empty object serves as a mark, compared by reference. Choosing the same friend twice
    // makes two marks, so the answer to the first can't pass for the second.
    const choice = {};
    latest.current = choice;
    const isWanted = () => latest.current === choice;
    void check.run(
      () => accepted(lookupAddressOwner(walletAddress)),
      ({ owner }) => {
        if (!isWanted()) return;
        // The address came with the friend list, but the chat page is opened only if the lookup
        // names this friend as its owner.
        const isTheirs = isWalletOf(owner, { userId: user.id, walletAddress });
        if (!isTheirs) return refuse('directTransfer.recipientMismatch');
        // The room and the friend go along with the address and the token, so that the next page
        // knows which chat it pays in. The sheet isn't closed here, as the page is replaced.
        replaceRoute('/transfer', {
          recipient: walletAddress,
          contractAddress: card.contractAddress,
          fromChatRoomId: roomId,
          peerUserId: user.id,
          fromChatTitle: name,
        });
      },
      () => isWanted() && refuse('send.recipientLookupFailed'),
    );
  }

  return (
    <BottomSheet visible={visible} onClose={onClose} title={t('chatx.contacts')} hasOwnScroll>
      {payment.feedback && (
        <View style={styles.feedback}>
          <FeedbackCard testID="wallet-contacts-feedback" feedback={payment.feedback} />
        </View>
      )}
      <Payees isBusy={check.isBusy} onChoose={choose} />
      <View style={styles.footer}>
        <SecondaryButton
          testID="wallet-contacts-cancel"
          label={t('common.cancel')}
          onPress={onClose}
        />
      </View>
    </BottomSheet>
  );
}

/** Asks for the friends each time the window opens. */
function Payees({ isBusy, onChoose }: { isBusy: boolean; onChoose: (payee: Payee) => void }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const payees = useLoaded(listPayees, []);

  // Loading and failure return early, so the list below can count on having its data.
  if (payees.phase === 'loading') {
    return (
      <View style={styles.note}>
        <Spinner aria-hidden color={colors.accent} />
        <AppText preset="subhead" style={styles.muted}>
          {t('common.loading')}
        </AppText>
      </View>
    );
  }
  if (payees.phase === 'failed') {
    return (
      <RetryLine
        testID="wallet-contacts-retry"
        message={t('chatx.contactsLoadError')}
        onRetry={payees.refresh}
      />
    );
  }
  // While an owner is being looked up, all rows are disabled, not just the pressed one. A friend
  // without a picture still has the name as the label of the avatar.
  return (
    <FlatList
      data={payees.data}
      keyExtractor={({ friend }) => friend.friendshipId}
      style={styles.list}
      ListEmptyComponent={
        <AppText preset="subhead" style={[styles.note, styles.muted]}>
          {t('chatx.contactsEmptyHint')}
        </AppText>
      }
      renderItem={({ item }) => (
        <Pressable
          testID={`wallet-contact-${item.friend.friendshipId}`}
          role="button"
          disabled={isBusy}
          onPress={() => onChoose(item)}
          style={({ pressed }) => [styles.row, pressed && styles.pressed]}
        >
          <Avatar label={item.name} imageUrl={item.friend.user.avatarUrl} size={44} circle />
          <View style={styles.texts}>
            <AppText preset="headline" numberOfLines={1}>
              {item.name}
            </AppText>
            <AppText preset="footnote" style={styles.muted}>
              {shortAddress(item.walletAddress)}
            </AppText>
          </View>
        </Pressable>
      )}
    />
  );
}

/**
 * The list doesn't grow but may shrink, so a few friends leave no gap and many scroll while the
 * cancel button stays in view. In texts, minWidth 0 lets a long name be cut to its one line
 * instead of pushing the row wider. The note style serves both a View and a text, which is why it
 * has alignItems as well as textAlign.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  feedback: { paddingHorizontal: spacing.xl, paddingBottom: spacing.md },
  note: { alignItems: 'center', gap: spacing.sm, padding: spacing._2xl, textAlign: 'center' },
  muted: { color: colors.textMuted },
  list: { flexGrow: 0, flexShrink: 1 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: minTouchTarget(),
    gap: spacing.md,
    paddingVertical: spacing.sm,
    paddingHorizontal: spacing.xl,
  },
  pressed: { backgroundColor: colors.surfaceMuted },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  footer: { paddingTop: spacing.md, paddingHorizontal: spacing.xl },
}));
