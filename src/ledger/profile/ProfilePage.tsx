/*
 * Puts together a person's page: a list whose header is the profile and whose rows are the items
 * of the chosen tab. The tab is held by the parent, so a change of tab gives this component new
 * props and keeps it mounted, with its scroll value, dialog and toast. Changes made from the
 * header or from a row's menu go through one runner, and the profile and the items are then read
 * again as needed. Failures are told in a shared dialog, and all post pictures open in one
 * preview.
 */
import { useCallback, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { Animated, type FlatList, KeyboardAvoidingView, Platform, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { useDayClock } from '@/loading/useDayClock';
import type { LedgerUserProfile } from '@/services/api/types';
import AppDialog from '@/ui/AppDialog';
import { useSourceMediaPreview } from '@/ui/media';
import { PicturePreview } from '@/ui/media/PicturePreview';
import { RowWall } from '@/ui/RowWall';
import { themedStyles } from '@/ui/theme';
import { useDialog } from '@/ui/useDialog';
import { useReadOn } from '@/ui/useReadOn';
import { useToast } from '@/ui/useToast';

import { useEntryChange } from '../actions/useEntryChange';
import { ComposeButton } from '../entries/ComposeButton';
import { CARD_PADDING } from '../entries/EntryCard';
import { postMedia } from '../entries/postMedia';
import { InteractionsProvider } from '../interactions/InteractionsProvider';
import { ProfileHeader } from './header/ProfileHeader';
import { ProfileItemCard } from './items/ProfileItemCard';
import type { ProfileRow } from './items/profileRows';
import { postOf, profileItemKey } from './items/readProfileItem';
import { useItemMenu } from './items/useItemMenu';
import { ProfileMissing } from './ProfileMissing';
import { ProfileEmpty, ProfileFooter } from './ProfileListEnds';
import type { ProfileTab } from './profileTabs';
import { useProfileItems } from './useProfileItems';

/**
 * Rows carry their own key, and the function stands outside the component so that the list gets
 * the same one on each render.
 */
const rowKey = ({ key }: ProfileRow) => key;

type Props = {
  profile: LedgerUserProfile;
  /** The kind of page that led here. */
  source?: string;
  tab: ProfileTab;
  onSelectTab: (tab: ProfileTab) => void;
  reloadProfile: () => Promise<void>;
  /**
   * Mounts the whole page afresh: the parent counts it into the key, while the tab survives
   * because it is held above that key.
   */
  onStartOver: () => void;
};

/** Somebody's page, once it is known whose it is. */
export function ProfilePage(props: Props) {
  const { profile, source, tab, onSelectTab, reloadProfile } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const now = useDayClock();
  const list = useProfileItems(profile, tab);
  const { pages, items, rows } = list;
  // Counts rows, not items, since an item may be loaded without getting a row.
  const readOn = useReadOn(pages, rows.length);

  const { show, dialogProps } = useDialog({ forgetsLate: true });
  // Kept stable with useCallback, as it is handed down to the header's parts.
  const sayFailed = useCallback(() => show('', t('chatx.actionFailed')), [show, t]);
  // The toast keeps clear of the bottom inset, with at least 16 for it: an inset of 0 gives 24 +
  // 16 = 40, one of 34 gives 58.
  const { toast, showToast } = useToast(24 + Math.max(bottom, 16));

  // Its lookAgain reads only the items again; the profile is read again by reload below or by the
  // item menu.
  const run = useEntryChange({ show, lookAgain: pages.reload });
  const { update } = pages;
  const openMenu = useItemMenu(profile.relation === 'self', {
    run,
    show,
    showToast,
    update,
    reloadProfile,
  });
  // Header changes such as blocking can alter both the profile and what its items show, so both
  // are read again. Neither is awaited, and the two may finish in either order.
  const reload = () => {
    void reloadProfile();
    void pages.reload();
  };

  // An effect event sees the current tab without making it a dependency; otherwise switching tabs
  // during a failure would run the effect again. Only the favourites tab gets the dialog here.
  const tellFailure = useEffectEvent(() => {
    if (tab === 'favorite') sayFailed();
  });
  // Reduced to a boolean so that the effect runs when a failure begins or ends. A second error
  // object that replaces the first doesn't open the dialog again.
  const hasFailed = Boolean(list.error);
  useEffect(() => {
    if (hasFailed) tellFailure();
  }, [hasFailed]);

  // Built from items, so pictures of items left out of the rows are included too. Items without a
  // post add nothing, and the item's key ties each picture to its source.
  const sources = useMemo(
    () =>
      items.flatMap((item) => {
        const post = postOf(item);
        return post ? postMedia(profileItemKey(item), post) : [];
      }),
    [items],
  );
  // The key changes with the person and with the tab, since each tab brings its own set of
  // pictures.
  const media = useSourceMediaPreview({ routeKey: `${profile.id} ${tab}`, sources });

  const listRef = useRef<FlatList<ProfileRow>>(null);
  // Made once by the lazy initialiser and never set again: the list's scroll event writes into it,
  // and the cover reads it without a render for each scroll step.
  const [scrollY] = useState(() => new Animated.Value(0));
  // The native driver moves the value off the JavaScript thread, but has no counterpart on the
  // web, so there the event runs in JavaScript.
  const onScroll = useMemo(
    () =>
      Animated.event([{ nativeEvent: { contentOffset: { y: scrollY } } }], {
        useNativeDriver: Platform.OS !== 'web',
      }),
    [scrollY],
  );
  // Pressing the current tab does nothing. Otherwise the list jumps to its top first, without
  // animation, so that the new tab doesn't open at the old one's offset.
  const selectTab = (next: ProfileTab) => {
    if (next === tab) return;
    listRef.current?.scrollToOffset({ offset: 0, animated: false });
    onSelectTab(next);
  };

  // Must stay below the hooks: leaving earlier would change how many of them run from one render
  // to the next.
  if (list.isGone) return <ProfileMissing onRetry={props.onStartOver} />;
  return (
    <InteractionsProvider edition={list.readings}>
      <KeyboardAvoidingView testID="ledger-profile" behavior="padding" style={styles.page}>
        <Animated.FlatList
          ref={listRef}
          testID="ledger-profile-list"
          data={rows}
          keyExtractor={rowKey}
          renderItem={({ item: { item } }) => (
            <RowWall of={item}>
              <ProfileItemCard
                item={item}
                profile={profile}
                now={now}
                bindMedia={media.bind}
                onMenu={openMenu}
              />
            </RowWall>
          )}
          ItemSeparatorComponent={Separator}
          keyboardShouldPersistTaps="handled"
          windowSize={9} // rows ask for their likes as they come
          onScroll={onScroll}
          scrollEventThrottle={16}
          onEndReachedThreshold={0.4}
          onEndReached={pages.loadNextPage}
          {...readOn}
          contentContainerStyle={styles.content}
          ListHeaderComponent={
            <ProfileHeader
              profile={profile}
              source={source}
              scrollY={scrollY}
              run={run}
              show={show}
              sayFailed={sayFailed}
              onChanged={reload}
              tab={tab}
              isTabLocked={list.isLocked}
              onSelectTab={selectTab}
            />
          }
          ListEmptyComponent={<ProfileEmpty profile={profile} tab={tab} list={list} />}
          ListFooterComponent={<ProfileFooter tab={tab} list={list} />}
        />
        {(profile.relation === 'self' || profile.relation === 'friend') && (
          <ComposeButton testID="profile-compose-fab" right={24} bottom={28 + bottom} />
        )}
        {toast}
      </KeyboardAvoidingView>
      <PicturePreview
        preview={media.preview}
        onClose={media.close}
        testID="ledger-image-preview-backdrop"
      />
      <AppDialog {...dialogProps} />
    </InteractionsProvider>
  );
}

const Separator = () => <View testID="profile-item-separator" style={useStyles().separator} />;

/**
 * The bottom padding of 80 gives the last row room to scroll clear of the compose button that
 * floats over the list.
 */
const useStyles = themedStyles(({ colors }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
  content: { paddingBottom: 80 },
  separator: { height: 1, marginHorizontal: CARD_PADDING, backgroundColor: colors.border },
}));
