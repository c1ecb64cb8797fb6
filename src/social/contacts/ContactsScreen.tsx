/*
 * Shows the user's friends by name under a header with a search field. Data runs from useFriends
 * through LoadedFriends, which lets the list draw only when there are friends data to show, into
 * Contacts, which orders and filters them. The search text is kept in the screen, above that
 * switch, so it outlasts a loading page or a failure card. An empty result has two different
 * notes, depending on whether something was searched for.
 */
import { useMemo, useState } from 'react';
import { Pressable } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { ChatFriend } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import Button from '@/ui/Button';
import { LetterList } from '@/ui/LetterList';
import { LIST_METRICS } from '@/ui/listStyles';
import { NoteCard } from '@/ui/NoteCard';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';
import { minTouchTarget } from '@/ui/touchTarget';

import { ContactRow } from './ContactRow';
import { type Contact, contactsByName, findContacts } from './contacts';
import { ContactsHeader } from './ContactsHeader';
import { LoadedFriends } from './LoadedFriends';
import { useFriends } from './useFriends';

/**
 * Shared by the button in the title bar and the one on the empty page.
 */
const openAddFriend = () => openRoute('/friend-add');

export function ContactsScreen() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const friends = useFriends();
  const [search, setSearch] = useState('');

  return (
    <TitledPage
      title={t('chatx.contacts')}
      trailing={
        <Pressable
          testID="contacts-add-friend"
          role="button"
          aria-label={t('chatx.addFriend')}
          onPress={openAddFriend}
          style={({ pressed }) => [styles.addButton, pressed && styles.pressed]}
        >
          <AppIcon name="person-add" color={colors.text} />
        </Pressable>
      }
    >
      <ContactsHeader search={search} onSearch={setSearch} />
      <LoadedFriends friends={friends} retryTestID="contacts-retry">
        {(data) => <Contacts friends={data} search={search} />}
      </LoadedFriends>
    </TitledPage>
  );
}

/**
 * These three stand outside the component so that LetterList gets the same functions at every
 * render.
 */
const idOf = ({ friendshipId }: Contact) => friendshipId;
const nameOf = ({ name }: Contact) => name;
const renderContact = (contact: Contact) => <ContactRow contact={contact} />;

/**
 * A component of its own because its hooks need loaded friends, and LoadedFriends calls its
 * children only when it has them.
 */
function Contacts({ friends, search }: { friends: ChatFriend[]; search: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Two steps, so that typing only filters: the contacts are built again when the friends change,
  // not at each letter.
  const contacts = useMemo(() => contactsByName(friends), [friends]);
  const found = useMemo(() => findContacts(contacts, search), [contacts, search]);

  // Trimmed, because blanks are no search: with no friends and "  " in the field the page still
  // says that there are no friends yet, while "ann" without a match says that nothing was found.
  if (found.length === 0 && search.trim()) return <NoteCard title={t('chatx.searchEmpty')} />;
  if (found.length === 0) {
    return (
      <NoteCard title={t('chatx.noFriendsYet')} hint={t('chatx.contactsEmptyHint')}>
        <Button
          testID="contacts-empty-add"
          fullWidth={false}
          label={t('chatx.addFriend')}
          onPress={openAddFriend}
        />
      </NoteCard>
    );
  }
  // The title is passed in as the list's header and not placed above it, so it scrolls away with
  // the rows.
  return (
    <LetterList
      items={found}
      idOf={idOf}
      nameOf={nameOf}
      renderItem={renderContact}
      search={search}
      barTestID="contacts-alpha"
      headingTestID="contacts-section"
      ListHeaderComponent={
        <AppText
          testID="contacts-personal-list-title"
          role="heading"
          preset="section"
          style={styles.listTitle}
        >
          {t('chatx.personalListTitle')}
        </AppText>
      }
    />
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  addButton: {
    width: minTouchTarget(),
    height: minTouchTarget(),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: minTouchTarget() / 2,
    backgroundColor: colors.surfaceMuted,
  },
  pressed: { opacity: 0.6 },
  listTitle: { paddingHorizontal: LIST_METRICS.horizontalPadding, paddingTop: spacing.lg },
}));
