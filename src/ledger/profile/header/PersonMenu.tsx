/*
 * Offers the actions on another person behind one button on the cover. A first dialog leads to the
 * remark sheet or to a second dialog that confirms blocking or unblocking. Only that confirmation
 * sends a request, through the page's change runner; once it is accepted, the page is read again.
 * All dialogs use the page's single show function.
 */
import { useState } from 'react';

import { useTranslation } from '@/i18n';
import { goBackOr } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import type { LedgerUserProfile } from '@/services/api/types';
import { block, unblock } from '@/social/public/changePeople';
import { RemarkSheet } from '@/social/public/RemarkSheet';
import { AppText } from '@/ui/AppText';
import type { useDialog } from '@/ui/useDialog';

import type { RunChange } from '../../actions/useEntryChange';
import { CoverButton } from './ProfileCover';
import { profileTitle } from './profileNames';

type Props = {
  profile: LedgerUserProfile;
  run: RunChange;
  show: ReturnType<typeof useDialog>['show'];
  sayFailed: () => void;
  /** Reads the page again: the server has accepted a change. */
  onChanged: () => void;
};

/** What the viewer can do about somebody else: name them, block them, or let them in again. */
export function PersonMenu({ profile, run, show, sayFailed, onChanged }: Props) {
  const { t } = useTranslation();
  // The remark sheet stays mounted and is opened by this flag, which the menu entry sets and the
  // sheet's onClose clears.
  const [isNaming, setNaming] = useState(false);
  const { id, blockedByMe } = profile;
  // The const assertion keeps the style as the literal 'cancel'; widened to string it would not
  // fit the button type.
  const cancel = { text: t('common.cancel'), style: 'cancel' } as const;

  // Reading again starts before the dialog opens, so the page behind it already catches up with
  // the block. Pressing Done then leaves the page.
  function sayBlocked() {
    onChanged();
    const leave = () => goBackOr('/(tabs)/ledger');
    show('', t('chatx.blockedSuccess'), [{ text: t('common.done'), onPress: leave }]);
  }

  const confirmBlock = () =>
    show(t('chatx.blockConfirmTitle'), t('chatx.blockConfirmMessage'), [
      cancel,
      {
        text: t('chatx.blockConfirm'),
        style: 'destructive',
        // Nothing is sent until this button is pressed. sayBlocked runs as onDone, so the success
        // text isn't shown for a request that failed.
        onPress: () =>
          run({
            key: `block:${id}`,
            send: () => accepted(block(id)),
            onDone: sayBlocked,
          }),
      },
    ]);

  // Unlike blocking, this ends in onChanged alone: the viewer stays on the page, which is read
  // again.
  const confirmUnblock = () => {
    const name = profileTitle(profile);
    show(t('blockedList.unblockConfirmTitle'), t('blockedList.unblockConfirmMessage', { name }), [
      cancel,
      {
        text: t('blockedList.unblock'),
        // Uses the same key as blocking, because both change the same fact about the same person.
        onPress: () =>
          run({ key: `block:${id}`, send: () => accepted(unblock(id)), onDone: onChanged }),
      },
    ]);
  };

  // blockedByMe picks one of the two entries, so blocking and unblocking are never offered
  // together. After a change the right one appears once the profile has been read again.
  const open = () =>
    show('', undefined, [
      { text: t('chatx.profileEditRemark'), onPress: () => setNaming(true) },
      blockedByMe
        ? { text: t('chatx.profileUnblock'), onPress: confirmUnblock }
        : { text: t('chatx.msgMenuBlock'), style: 'destructive', onPress: confirmBlock },
      cancel,
    ]);

  return (
    <>
      <CoverButton testID="profile-more" label={t('chat.moreOptions')} onPress={open}>
        <AppText aria-hidden preset="title3" style={{ color: '#fff' }}>
          ⋯
        </AppText>
      </CoverButton>
      <RemarkSheet
        person={profile}
        visible={isNaming}
        onClose={() => setNaming(false)}
        onSaved={onChanged}
        onFailed={sayFailed}
      />
    </>
  );
}
