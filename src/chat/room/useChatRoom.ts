/*
 * Gathers the state of an open room from its timeline, its people and the user's own profile. The
 * hooks build on each other: the notice channel makes the room read-only and goes into the
 * timeline, the timeline's facts confirm the group, and the group tells `useOtherSide` what kind
 * of room it is. The open menu and picture stay outside `room`, which holds just their setters, so
 * opening one doesn't remake it.
 */
import { useIsFocused } from 'expo-router';
import { useCallback, useMemo, useState } from 'react';

import { useTranslation } from '@/i18n';
import { useRemade } from '@/loading/useRemade';
import { useRowActions } from '@/loading/useRowActions';
import { type ChatMessage, getMatrixClientIfReady, resendFailedEvent } from '@/services/matrix';
import { useFriendRemarks } from '@/services/friends/useFriendRemarks';
import { createFinancialRuns } from '@/session';
import { useDialog } from '@/ui/useDialog';

import type { ChatBubbles } from './ChatBubbles';
import { createResending, type DirectTransferIntents } from './resendMessage';
import type { ChatRoom } from './RoomContext';
import { useImageAttachment } from './useImageAttachment';
import { useMyChatProfile } from './useMyChatProfile';
import { useGroupDetail, useOtherSide } from './useRoomPeople';
import { useRoomTimeline, useTimelineFact } from './useRoomTimeline';
import { useTrustedPersonalChannel } from './useTrustedPersonalChannel';

export type ChatRoomOptions = {
  roomId: string;
  title: string;
  groupId: string | undefined;
  /** The notice room, as far as whoever opened it knows. */
  isNotice: boolean;
  bubbles: Partial<ChatBubbles>;
  directTransferIntents?: DirectTransferIntents;
};

/** The whole state of an open room. What rows, composer and menu share of it is `room`. */
export function useChatRoom(options: ChatRoomOptions) {
  const { roomId, title, isNotice, bubbles, directTransferIntents } = options;
  const { t } = useTranslation();
  const isFocused = useIsFocused();
  const { show: showDialog, dialogProps } = useDialog();
  const [menuFor, setMenuFor] = useState<ChatMessage | null>(null);
  const [pictureUrl, setPictureUrl] = useState<string | null>(null);

  const noticeChannel = useTrustedPersonalChannel(roomId);
  // Either one forbids writing, but `isNotice` alone doesn't let rows follow references:
  // `isTrusted` asks for `noticeChannel`.
  const isReadOnly = isNotice || noticeChannel !== null;

  const timeline = useRoomTimeline(roomId, { isFocused, channel: noticeChannel });
  const phase = useTimelineFact(timeline, 'phase');
  const myMatrixUserId = useTimelineFact(timeline, 'myUserId');
  const accessToken = useTimelineFact(timeline, 'accessToken');
  const roomName = useTimelineFact(timeline, 'name');
  const markedGroupId = useTimelineFact(timeline, 'groupId');
  // While loading, the group id given by the opener is taken as it is. Later it must equal the
  // room's own: 'g1' against 'g2' makes `isOfRoom` false, while two undefined ids agree.
  const { groupId, group } = useGroupDetail(options.groupId, {
    roomId,
    isOfRoom: phase === 'loading' || options.groupId === markedGroupId,
  });
  const { peer, merchant } = useOtherSide(roomId, groupId !== undefined);
  const remarks = useFriendRemarks();
  const me = useMyChatProfile();
  const { pendingImage, handlePickImage } = useImageAttachment({
    ...{ roomId, isReadOnly, showDialog },
    onSettled: timeline.refresh,
  });

  // Other errors pass without a dialog here. Anything can be thrown, null included, hence the
  // careful reading of `errcode`.
  const reportSendError = useCallback(
    (error: unknown) => {
      const isForbidden = (error as { errcode?: string } | null)?.errcode === 'M_FORBIDDEN';
      // In a group nobody can block anybody from writing.
      if (isForbidden && groupId === undefined) showDialog('', t('chatx.blockedBySender'));
    },
    [groupId, showDialog, t],
  );

  // The id instead of the whole peer, so a reloaded peer with the same id doesn't make a new
  // `resend`.
  const peerUserId = peer?.userId;
  const { run } = useRowActions();
  const resend = useMemo(() => {
    const resendMessage = createResending({
      getFinancialSession: async () => (await createFinancialRuns().begin()).owner,
      resendFailedEvent,
      directTransferIntents,
    });
    return (message: ChatMessage) => {
      // Holds on to the visit in which the user tapped; everything below is measured against it.
      const visit = timeline.getVisit();
      if (!visit || isReadOnly) return;
      // Compared by identity: another visit or another client since the tap makes it false.
      const isCurrent = () =>
        timeline.getVisit() === visit && getMatrixClientIfReady() === visit.client;
      void run(
        message.eventId,
        (account) => {
          // Asked before and after the wait, because the user may leave the room while the account
          // is being checked.
          const isWanted = async () => isCurrent() && (await account.isWanted()) && isCurrent();
          return resendMessage(message, { visit, peerUserId, isCurrent, isWanted });
        },
        timeline.refresh,
        (error) => {
          // An error from a visit that is over mustn't open a dialog, but the timeline is
          // refreshed either way.
          if (isCurrent()) reportSendError(error);
          timeline.refresh();
        },
      );
    };
  }, [timeline, isReadOnly, peerUserId, directTransferIntents, reportSendError, run]);

  // These values decide when `room` is remade, so functions in here must be stable: one written
  // inline would give a new room at every render.
  const shared: ChatRoom = {
    roomId,
    groupId,
    // The list calls friends as the viewer does, and the room by the name that they chose.
    openedAs: (peer === undefined && title) || (roomName ?? title),
    group,
    peer,
    merchant,
    remarks,
    me,
    myMatrixUserId,
    accessToken,
    noticeChannel,
    isReadOnly,
    timeline,
    bubbles,
    showDialog,
    reportSendError,
    resend,
    sendPicture: handlePickImage,
    openMenu: setMenuFor,
    openPicture: setPictureUrl,
  };
  // The same object until something in it changes, since every row is drawn from it.
  const room = useRemade(() => shared, Object.values(shared));

  return {
    ...{ room, phase, pendingImage, dialogProps },
    ...{ menuFor, closeMenu: () => setMenuFor(null) },
    ...{ pictureUrl, closePicture: () => setPictureUrl(null) },
  };
}
