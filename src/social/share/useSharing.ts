/*
 * Turns each button of the share panel into an action: sending to a room, sharing with other apps,
 * making a poster, saving a favorite or opening a page. Most of them go through `share`, which
 * records the chosen way, runs the work through `useAction` and closes the panel on success before
 * going on to the next page. Work with several steps asks `isWanted` between them, so that closing
 * the panel stops what hasn't happened yet. Opening the composer or the content has nothing to
 * wait for and leaves at once.
 */
import { type RefObject, useState } from 'react';
import type { View } from 'react-native';

import { getApiBaseUrl } from '@/environment';
import { useAction } from '@/loading/useAction';
import { openAddress, openRoute } from '@/platform/navigation';
import { fileSharing, shareText } from '@/platform/shareFile';
import { temporaryFiles } from '@/platform/temporaryFiles';
import { takeViewPicture } from '@/platform/viewPicture';
import { accepted } from '@/services/api/accepted';
import { groupApi } from '@/services/api/groups';
import { saveFavorite } from '@/services/api/ledgerReactions';
import { chatDisplayName, namedFriend } from '@/services/friends';
import { getMatrixClient } from '@/services/matrix';

import { deepLinkFor, type ShareContent } from '../public/shareContent';
import { sharePicture } from '../sharePicture';
import type { ReachableFriend } from './orderFriends';
import { pushRecent } from './recentRooms';
import { sendShared } from './sendShared';
import { sharedText } from './sharedText';
import type { OpenGroup, ShareTargets } from './useShareTargets';

const POSTER_WIDTH_PX = 1080;

/**
 * `openComposer` returns early for posts, so the `post` entry serves `saveAsFavorite` alone.
 */
const ledgerKinds = {
  merchant: 'MERCHANT',
  token: 'TOKEN',
  profile: 'PROFILE',
  post: 'POST',
} as const;

/** Everything the Ledger's composer needs to show the content in a post. */
function openComposer(content: ShareContent) {
  const { kind, id, title, imageUrl, description, stats } = content;
  if (kind === 'post') return openRoute('/ledger-compose', { prefill: deepLinkFor(content) });
  openRoute('/ledger-compose', {
    entityKind: ledgerKinds[kind],
    entityId: id,
    entityTitle: title,
    entityImageUrl: imageUrl || undefined,
    entityDescription: description || undefined,
    entityStats: stats && JSON.stringify(stats),
  });
}

type Options = {
  content: ShareContent;
  targets: ShareTargets;
  /** Whether this very panel is still open: whoever closes it wants nothing more of it. */
  isOpen: () => boolean;
  onClose: () => void;
};

/** Either a room, or one of the ways that lead out of the chat. */
type Way = { roomId: string } | 'more' | 'poster' | 'favorite';

/** What the buttons of the share panel do, one at a time. What has worked closes the panel. */
export function useSharing({ content, targets, isOpen, onClose }: Options) {
  const { isBusy, error, run } = useAction();
  // Keeps its last value after an action ends, because `failed` needs it to tell a favorite from a
  // sending. The returned `way` and `sendingRoomId` are therefore tied to `isBusy`: while sending
  // to "!a" the first is undefined and the second is "!a".
  const [way, setWay] = useState<Way>();

  /** `act` says whether it is done; where it isn't, the panel stays as it was. */
  function share(
    on: Way,
    act: (isWanted: () => Promise<boolean>) => Promise<boolean>,
    onDone?: () => void,
    onFailed?: () => void,
  ) {
    void run(
      ({ isWanted }) => {
        setWay(on);
        // The panel may close while `isWanted` is pending, hence the second look at `isOpen` after
        // it.
        return act(async () => isOpen() && (await isWanted()) && isOpen());
      },
      (isDone) => {
        // A result of false leaves the panel open without an error. If the user closed it in the
        // meantime, no page is opened over what they are doing now.
        if (isDone && isOpen()) leave(onDone);
      },
      onFailed,
    );
  }

  function leave(goOn?: () => void) {
    onClose();
    goOn?.();
  }

  async function sendTo(roomId: string, toGroup: boolean, isWanted: () => Promise<boolean>) {
    const client = await getMatrixClient();
    // Getting the client can take a while, and this is the last point at which nothing has been
    // sent.
    if (!(await isWanted())) return false;
    await sendShared(roomId, content, { toGroup, binding: { client, isCurrent: isOpen } });
    return true;
  }

  return {
    isBusy,
    /** What is being done, as far as it leads out of the chat. */
    way: isBusy && typeof way === 'string' ? way : undefined,
    sendingRoomId: isBusy && typeof way === 'object' ? way.roomId : undefined,
    failed: error === undefined ? undefined : way === 'favorite' ? 'favorite' : 'sending',

    sendToFriend(friend: ReachableFriend) {
      const { roomId } = friend;
      const send = async (isWanted: () => Promise<boolean>) => {
        const isSent = await sendTo(roomId, false, isWanted);
        // Only a completed send counts as recent. `pushRecent` handles its own storage errors, so
        // a message that arrived isn't reported as failed.
        if (isSent && targets.recentsKey) await pushRecent(targets.recentsKey, roomId);
        return isSent;
      };
      const title = chatDisplayName(namedFriend(friend));
      share({ roomId }, send, () => openRoute('/chatx', { roomId, title }));
    },

    sendToGroup({ id: groupId, roomId, name: title }: OpenGroup) {
      const send = async (isWanted: () => Promise<boolean>) => {
        const group = await accepted(groupApi.detail(groupId));
        // The loaded list may be out of date. If it says "!a" but the server now says "!b",
        // sending would reach the old room, so the action fails and the lists are loaded again.
        if (group.roomId !== roomId) throw new Error('The group has moved to another room.');
        return sendTo(roomId, true, isWanted);
      };
      const openChat = () => openRoute('/chatx', { roomId, groupId, title });
      // The next press then finds the group where it is now, or no longer there.
      share({ roomId }, send, openChat, () => void targets.reload());
    },

    postToLedger() {
      // This one bypasses `share`, so it has to check `isBusy` itself.
      if (!isBusy) leave(() => openComposer(content));
    },

    shareWithApps() {
      share('more', async () => {
        const { message, title } = sharedText(content, getApiBaseUrl());
        return shareText(message, title);
      });
    },

    sharePoster(preview: RefObject<View | null>) {
      share('poster', async (isWanted) => {
        if (!(await fileSharing.isAvailable())) throw new Error('Sharing unavailable');
        if (!preview.current || !(await isWanted())) return false;
        const picture = await takeViewPicture(preview.current, { widthPx: POSTER_WIDTH_PX });
        // Until `sharePicture` takes over, the file belongs to this function, which has to delete
        // it when the panel was closed during the capture. Afterwards it must stay, as the
        // receiving app may still be reading it.
        if (!(await isWanted())) {
          temporaryFiles.deleteFile(picture);
          return false;
        }
        await sharePicture(picture, 'tavrin-share.png', content.title);
        return true;
      });
    },

    saveAsFavorite() {
      share('favorite', async () => {
        await accepted(saveFavorite(ledgerKinds[content.kind], content.id));
        return true;
      });
    },

    openContent: () => leave(() => openAddress(deepLinkFor(content).replace('pexor://', '/'))),
  };
}

export type Sharing = ReturnType<typeof useSharing>;
