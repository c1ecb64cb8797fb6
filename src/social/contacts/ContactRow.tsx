/*
 * Draws one friend in the contact list; a tap opens that person's profile by userId.
 */
import { memo } from 'react';
import { Pressable } from 'react-native';

import { openRoute } from '@/platform/navigation';

import { Person } from '../Person';
import { useRowStyles } from '../rowStyles';
import type { Contact } from './contacts';

/**
 * memo compares the contact by reference, so a new render of the list draws this row again only if
 * it is given another contact object.
 */
export const ContactRow = memo(function ContactRow({ contact }: { contact: Contact }) {
  const styles = useRowStyles();
  const { userId, name, handle, avatarUrl } = contact;
  return (
    <Pressable
      testID={`contact-row-${userId}`}
      role="button"
      onPress={() => openRoute('/ledger-profile', { userId })}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Person
        name={name}
        handle={handle}
        handleTestID={`contact-handle-${userId}`}
        imageUrl={avatarUrl}
      />
    </Pressable>
  );
});
