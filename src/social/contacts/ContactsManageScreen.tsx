import { useState } from 'react';

import { useTranslation } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { useWayOut } from '@/loading/useWayOut';
import { goBack } from '@/platform/navigation';
import { useBackKey } from '@/platform/useBackKey';
import { accepted } from '@/services/api/accepted';
import type { ApiEnvelope, ChatFriend } from '@/services/api/types';
import { accountWrites } from '@/session/accountWrites';
import { createStore } from '@/store/createStore';
import AppDialog from '@/ui/AppDialog';
import { TitledPage } from '@/ui/TitledPage';

import { usePeopleDialog } from '../usePeopleDialog';
import { FriendPicker } from './FriendPicker';
import { LoadedFriends } from './LoadedFriends';
import { firstDrafts, type RemarkDrafts, RemarkForm } from './RemarkForm';
import { useFriends } from './useFriends';

/** The ids of the friendships that were picked, in the order of picking. */
export type Selection = ReadonlySet<string>;

/** What is done to all picked friends together. */
export type Batch = {
  isSaving: boolean;
  save: (request: () => Promise<ApiEnvelope<unknown>>) => void;
};

/** Picks friends, to give them remarks or to part from them in one go. */
export function ContactsManageScreen() {
  const { t } = useTranslation();
  const friends = useFriends();
  const dialog = usePeopleDialog();
  // There while the remarks are written.
  const [drafts, setDrafts] = useState<RemarkDrafts | null>(null);
  // Beside the screen, so that a tap draws one row again and not all of them.
  const [selection] = useState(() => createStore<Selection>(new Set()));
  // Here and not in the lists, which may go while the server still works.
  const saving = useAction();
  const close = useWayOut();

  /** Leaves the page once it is done. The contacts wait for it, also if somebody has left before. */
  const save = (request: () => Promise<ApiEnvelope<unknown>>) =>
    void saving.run(
      () => accountWrites.enqueue(() => accepted(request())),
      close,
      () => {
        dialog.sayFailed();
        void friends.reload(); // the server may have done it all the same
      },
    );
  const batch: Batch = { isSaving: saving.isBusy, save };

  const leave = () => (drafts ? setDrafts(null) : goBack());
  useBackKey(leave);

  const pickedOf = (all: ChatFriend[]) =>
    all.filter(({ friendshipId }) => selection.getSnapshot().has(friendshipId));

  return (
    <TitledPage title={t(drafts ? 'chatx.manageRemarkTitle' : 'chatx.manageTitle')} onBack={leave}>
      <LoadedFriends friends={friends} retryTestID="manage-retry">
        {(data) =>
          drafts ? (
            <RemarkForm friends={pickedOf(data)} drafts={drafts} onWrite={setDrafts} {...batch} />
          ) : (
            <FriendPicker
              friends={data}
              selection={selection}
              show={dialog.show}
              {...batch}
              onRemark={() => setDrafts(firstDrafts(pickedOf(data)))}
            />
          )
        }
      </LoadedFriends>
      <AppDialog {...dialog.dialogProps} />
    </TitledPage>
  );
}
