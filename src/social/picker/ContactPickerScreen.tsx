/*
 * Loads the user's friends and the merchants, shows one of the two lists under a pair of tabs, and
 * sends the pressed row as a card. The screen holds both loads itself, so changing tabs swaps only
 * what is drawn. Choice handles the loading, failed, empty and filled states for either list, and
 * ChoiceRow draws a line of it. A press goes through send, which closes the screen on success and
 * opens the dialog on failure.
 */
import { type ReactElement, useState } from 'react';
import { FlatList, Pressable, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { type LoadedThing, useLoaded } from '@/loading/useLoaded';
import { useWayOut } from '@/loading/useWayOut';
import { useTextParameters } from '@/platform/useTextParameters';
import { accepted } from '@/services/api/accepted';
import { getChatFriends } from '@/services/api/friends';
import { listOf } from '@/services/api/listOf';
import { getConsumerMerchants } from '@/services/api/merchants';
import type { ChatFriend, ConsumerMerchant } from '@/services/api/types';
import { chatDisplayName, namedFriend } from '@/services/friends';
import { sendContactCard, sendMerchantIdentityCard } from '@/services/matrix';
import AppDialog from '@/ui/AppDialog';
import { Chip } from '@/ui/Chip';
import { LoadingPage } from '@/ui/LoadingPage';
import { FailureCard, NoteCard } from '@/ui/NoteCard';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { Person } from '../Person';
import { useRowStyles } from '../rowStyles';
import { usePeopleDialog } from '../usePeopleDialog';

/**
 * The card carries the username as its userId; the id steps in only where the username is null or
 * undefined.
 */
const sendFriend = (roomId: string, { user }: ChatFriend) =>
  sendContactCard(roomId, {
    userId: user.username ?? user.id,
    nickname: chatDisplayName({ ...user, remark: null }), // the user's remark is nobody else's business
    avatarUrl: user.avatarUrl,
  });

const sendMerchant = (roomId: string, { id, name, address, logoUrl }: ConsumerMerchant) =>
  sendMerchantIdentityCard(roomId, { merchantId: id, name, address, logoUrl });

/** Everybody except the person in the room, who needs no card of themselves. */
async function loadFriendsFor(roomId: string) {
  const friends = await listOf(getChatFriends());
  // The person is recognised by the room they share with the user. With roomId 'r1', a friend in
  // 'r1' is dropped, while one in 'r2' and one who has no room yet both stay. Without a room to
  // compare with, nobody is left out.
  return roomId ? friends.filter((friend) => friend.roomId !== roomId) : friends;
}

const loadMerchants = async () => (await accepted(getConsumerMerchants())).items;

/** Sends the card of a friend or a merchant into the chat room that it was opened from. */
export function ContactPickerScreen() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // The default keeps roomId a string for the calls below when the route brings none.
  const { roomId = '' } = useTextParameters<'/contact-picker'>();
  // The room is a dependency because it decides who is left out; the merchants are the same for
  // every room, hence their empty list.
  const friends = useLoaded(() => loadFriendsFor(roomId), [roomId]);
  const merchants = useLoaded(loadMerchants, []);
  const [tab, setTab] = useState<'friends' | 'merchants'>('friends');
  const { dialogProps, sayFailed } = usePeopleDialog();
  // One action serves the rows of both tabs, so the spinner and aria-busy still tell of a card on
  // its way after the tab has been changed.
  const sending = useAction();
  const close = useWayOut();

  // Takes a function and not a promise, so that nothing is sent before the room has been checked
  // and the action starts it. A promise made by the row would already be under way.
  function send(sendCard: () => Promise<unknown>) {
    if (roomId) void sending.run(sendCard, close, sayFailed);
  }

  return (
    <TitledPage aria-busy={sending.isBusy} title={t('chatx.selectCardTitle')}>
      <View style={styles.top}>
        <View role="tablist" style={styles.tabs}>
          <Chip
            testID="picker-tab-friends"
            role="tab"
            label={t('chatx.pickerFriends')}
            isSelected={tab === 'friends'}
            onPress={() => setTab('friends')}
          />
          <Chip
            testID="picker-tab-merchants"
            role="tab"
            label={t('chatx.pickerMerchants')}
            isSelected={tab === 'merchants'}
            onPress={() => setTab('merchants')}
          />
        </View>
        {sending.isBusy && (
          <Spinner
            testID="picker-sending-indicator"
            aria-label={t('chatx.sendingCard')}
            color={colors.accent}
          />
        )}
      </View>
      {tab === 'friends' ? (
        <Choice
          items={friends}
          empty={t('chatx.noFriendsYet')}
          renderItem={(friend) => (
            <ChoiceRow
              testID={`picker-friend-${friend.user.id}`}
              name={chatDisplayName(namedFriend(friend))}
              imageUrl={friend.user.avatarUrl}
              onPress={() => send(() => sendFriend(roomId, friend))}
            />
          )}
        />
      ) : (
        <Choice
          items={merchants}
          empty={t('chatx.allMerchants')}
          renderItem={(merchant) => (
            <ChoiceRow
              testID={`picker-merchant-${merchant.id}`}
              name={merchant.name}
              address={merchant.address}
              imageUrl={merchant.logoUrl}
              onPress={() => send(() => sendMerchant(roomId, merchant))}
            />
          )}
        />
      )}
      <AppDialog {...dialogProps} />
    </TitledPage>
  );
}

/**
 * Item is a friend in one tab and a merchant in the other; the type parameter makes sure that
 * renderItem fits the list it is given with.
 */
type ChoiceProps<Item> = {
  items: LoadedThing<Item[]>;
  empty: string;
  renderItem: (item: Item) => ReactElement;
};

/**
 * The hook stands above the early returns, because React needs the same hooks in the same order on
 * each render. The returns also narrow the phase, so that data is read only from a load that is
 * ready.
 */
function Choice<Item>({ items, empty, renderItem }: ChoiceProps<Item>) {
  const { bottom } = useSafeAreaInsets();
  if (items.phase === 'loading') return <LoadingPage />;
  // Trying again reloads this list alone; the one in the other tab keeps its state.
  if (items.phase === 'failed') return <FailureCard onRetry={items.reload} />;
  return (
    <FlatList
      data={items.data}
      renderItem={({ item }) => renderItem(item)}
      ListEmptyComponent={<NoteCard title={empty} />}
      contentContainerStyle={{ paddingBottom: bottom }}
    />
  );
}

type RowProps = {
  testID: string;
  name: string;
  /**
   * Shown where Person otherwise has a handle. Friends pass none, so their rows carry just the
   * name.
   */
  address?: string;
  imageUrl?: string | null;
  onPress: () => void;
};

function ChoiceRow({ testID, name, address, imageUrl, onPress }: RowProps) {
  const styles = useRowStyles();
  return (
    <Pressable
      testID={testID}
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Person name={name} handle={address} imageUrl={imageUrl} avatarSize={44} />
    </Pressable>
  );
}

/**
 * The spinner sits in the same row as the tabs, and space-between pushes it to the far edge, so
 * the tabs don't move when it comes and goes.
 */
const useStyles = themedStyles(({ spacing }) => ({
  top: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: spacing.xl,
  },
  tabs: { flexDirection: 'row', gap: spacing.sm },
}));
