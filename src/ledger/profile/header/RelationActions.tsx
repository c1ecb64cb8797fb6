/*
 * Chooses what stands beside a profile picture from the viewer's relation to the person. `self`
 * and `friend` each return early, so any other relation, known or not, ends at the button for
 * adding a friend. Presses open routes; the exception is a friend whose profile has no chat room,
 * where `show` puts up a dialog whose retry hands control back to the parent through `onChanged`.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { LedgerUserProfile } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { PrimaryButton, SecondaryButton } from '@/ui/Button';
import { useTheme } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';
import type { useDialog } from '@/ui/useDialog';

import { profileTitle } from './profileNames';

export type RelationActionsProps = {
  profile: LedgerUserProfile;
  /** Where the viewer came from; a group is told to whoever gets a friend request. */
  source?: string;
  show: ReturnType<typeof useDialog>['show'];
  /**
   * Runs when the viewer presses retry after a missing room. The chat itself opens on a later
   * press, once `profile` comes in with a `roomId`.
   */
  onChanged: () => void;
};

/** The buttons beside the picture: edit your own page, write to a friend, or become one. */
export function RelationActions({ profile, source, show, onChanged }: RelationActionsProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { id, relation, roomId } = profile;

  if (relation === 'self') {
    return (
      <View style={styles.row}>
        <Pressable
          testID="profile-qr"
          role="button"
          aria-label={t('chatx.myQrCardTitle')}
          onPress={() => openRoute('/my-qr-card')}
          style={({ pressed }) => [styles.icon, pressed && styles.pressed]}
        >
          <AppIcon name="qr-code" size={24} color={colors.text} />
        </Pressable>
        <SecondaryButton
          testID="profile-edit"
          label={t('ledger.editProfile')}
          fullWidth={false}
          style={styles.button}
          onPress={() => openRoute('/edit-profile', { edit: '1' })}
        />
      </View>
    );
  }

  if (relation === 'friend') {
    const openChat = () => {
      // An absent or empty `roomId` falls through to the dialog, so the chat route is never opened
      // without a room.
      if (roomId) return openRoute('/chatx', { roomId, title: profileTitle(profile) });
      show('', t('ledger.messageRoomUnavailable'), [
        { text: t('common.retry'), onPress: onChanged },
        { text: t('common.cancel'), style: 'cancel' },
      ]);
    };
    return (
      <PrimaryButton
        testID="profile-message"
        label={t('ledger.sendMessage')}
        fullWidth={false}
        style={styles.button}
        onPress={openChat}
      />
    );
  }

  // Any source but exactly GROUP goes out as LEDGER, so an absent or unknown one still gives the
  // route a value.
  const addFriend = () =>
    openRoute('/friend-add', {
      userId: id,
      nickname: profileTitle(profile),
      source: source === 'GROUP' ? 'GROUP' : 'LEDGER',
      auto: '1',
    });
  return (
    <PrimaryButton
      testID="profile-add-friend"
      label={t('ledger.addFriend')}
      fullWidth={false}
      style={styles.button}
      onPress={addFriend}
    />
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  icon: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  button: { height: 40, flexShrink: 1 },
});
