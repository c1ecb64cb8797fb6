import { useNavigation } from 'expo-router';
import { useCallback } from 'react';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import { useDialog } from '@/ui/useDialog';

/** The one dialog of a page about people, with what most of these pages have to say. */
export function usePeopleDialog() {
  const { t } = useTranslation();
  const { show, dialogProps } = useDialog({ forgetsLate: true });
  const navigation = useNavigation();

  const sayFailed = useCallback(() => show('', t('chatx.actionFailed')), [show, t]);

  /**
   * Opens the chat with a friend, or says that the server hasn't made its room yet. Whoever has opened
   * another page meanwhile stays there.
   */
  const openChat = useCallback(
    (roomId: string | undefined, title: string) => {
      if (!navigation.isFocused()) return;
      if (roomId) openRoute('/chatx', { roomId, title });
      else show('', t('chatx.roomNotReady'));
    },
    [navigation, show, t],
  );

  /** Says that somebody is a friend now, and offers to write to them. */
  const offerChat = useCallback(
    (roomId: string, title: string) =>
      show(t('chatx.requestAccepted'), undefined, [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('chatx.statusMessage'), onPress: () => openChat(roomId, title) },
      ]),
    [show, openChat, t],
  );
  return { show, dialogProps, sayFailed, openChat, offerChat };
}
