/*
 * Opens a room from the parameters of the address and lays out its page by the phase of loading.
 * `useChatRoom` supplies the state: the shared part goes down through `RoomContext`, and the menu,
 * the picture and the dialog get the rest as props. The composer's provider surrounds the whole
 * page and not just the field, so the panels and the messages can reach the same draft.
 */
import { StyleSheet, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { goBackOr, openRoute } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import AppDialog from '@/ui/AppDialog';
import { AppText } from '@/ui/AppText';
import { LoadingPage } from '@/ui/LoadingPage';
import NavBar, { NavBarIconButton } from '@/ui/NavBar';
import { useTheme } from '@/ui/theme';

import { Composer } from './composer/Composer';
import { ComposerProvider } from './composer/ComposerContext';
import { PanelOverlay } from './composer/PanelOverlay';
import { MessageMenu } from './menu/MessageMenu';
import { PictureViewer } from './PictureViewer';
import { RoomContext, roomTitle, useRoom } from './RoomContext';
import { MessageList } from './rows/MessageList';
import { type ChatRoomOptions, useChatRoom } from './useChatRoom';
import { useKeyboardOverlap } from './useKeyboardOverlap';

type Props = Pick<ChatRoomOptions, 'bubbles' | 'directTransferIntents'>;

/** One room of the chat: with a friend, a merchant or a group, or the one where the notice bot writes. */
export function ChatRoomScreen(props: Props) {
  const { roomId = '', title = '', groupId, notice } = useTextParameters<'/chatx'>();
  // The key turns another room into a new component: its state starts afresh, and a draft can't
  // slip from one room into the next. An empty `groupId` becomes undefined, so that it doesn't
  // pass for a group.
  return (
    <ChatRoom
      key={roomId}
      {...props}
      {...{ roomId, title }}
      groupId={groupId || undefined}
      isNotice={notice === '1'}
    />
  );
}

function ChatRoom(options: ChatRoomOptions) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  // `overlap` serves twice: as the bottom margin it lifts the page above the keyboard, and above
  // zero it tells the composer that the keyboard is open.
  const { overlap, onLayout } = useKeyboardOverlap();
  const { room, phase, pendingImage, dialogProps, ...state } = useChatRoom(options);

  // The context has to be outermost, because `ComposerProvider` reads the room and `useRoom`
  // throws without one. A failed load keeps the header, and with it the way back, but gets neither
  // composer nor menu; a read-only room lacks just the composer.
  return (
    <RoomContext value={room}>
      <ComposerProvider>
        {phase === 'loading' ? (
          <LoadingPage />
        ) : (
          <View
            onLayout={onLayout}
            style={[styles.page, { backgroundColor: colors.bg, marginBottom: overlap }]}
          >
            <View style={styles.page}>
              <Header />
              {phase === 'failed' ? (
                <View style={styles.failed}>
                  <AppText role="alert" style={{ color: colors.textMuted, textAlign: 'center' }}>
                    {t('chatx.loadError')}
                  </AppText>
                </View>
              ) : (
                <MessageList pendingImage={pendingImage} />
              )}
              <PanelOverlay />
            </View>
            {phase === 'ready' && !room.isReadOnly && <Composer isKeyboardOpen={overlap > 0} />}
          </View>
        )}
        {phase === 'ready' && <MessageMenu message={state.menuFor} onClose={state.closeMenu} />}
        <PictureViewer url={state.pictureUrl} onClose={state.closePicture} />
        <AppDialog {...dialogProps} />
      </ComposerProvider>
    </RoomContext>
  );
}

/**
 * The settings button depends on the id and not on the loaded `group`, which is null until it
 * arrives.
 */
function Header() {
  const { t } = useTranslation();
  const room = useRoom();
  const { groupId } = room;
  return (
    <NavBar
      material="chrome"
      title={roomTitle(room)}
      onBack={() => goBackOr('/(tabs)/messages')}
      trailing={
        groupId && (
          <NavBarIconButton
            accessibilityLabel={t('groups.settings')}
            onPress={() => openRoute('/chat-groups', { id: groupId })}
          >
            <AppText preset="headline">···</AppText>
          </NavBarIconButton>
        )
      }
    />
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  failed: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32 },
});
