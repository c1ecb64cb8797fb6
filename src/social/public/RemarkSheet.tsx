import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { accepted } from '@/services/api/accepted';
import { setChatFriendRemark, setUserRemark } from '@/services/api/friends';
import type { ChatUserProfile } from '@/services/api/types';
import { clearPeerRoomCache } from '@/services/friends';
import { accountWrites } from '@/session/accountWrites';
import { BottomSheet } from '@/ui/BottomSheet';
import { PrimaryButton } from '@/ui/Button';
import { FormField } from '@/ui/form/FormField';
import { themedStyles } from '@/ui/theme';
import { useFilledIn } from '@/ui/useFilledIn';
import { useOpeningFocus } from '@/ui/useOpeningFocus';

import { REMARK_LENGTH } from '../remarks';

type Person = Pick<ChatUserProfile, 'id' | 'friendshipId' | 'friendshipStatus'>;

/** The remark on a friend belongs to the friendship, that on anybody else to the person. */
const saveRemark = ({ id, friendshipStatus, friendshipId }: Person, remark: string | null) =>
  (friendshipStatus === 'ACCEPTED' && friendshipId
    ? setChatFriendRemark(friendshipId, remark)
    : setUserRemark(id, remark)
  ).finally(clearPeerRoomCache);

type Props = {
  person: Person & { remark?: string | null };
  visible: boolean;
  onClose: () => void;
  /** Told when the server has the new remark. */
  onSaved: () => unknown;
  onFailed: () => void;
};

/** Asks for the viewer's own name for somebody; an empty one takes it away. */
export function RemarkSheet({ person, visible, onClose, onSaved, onFailed }: Props) {
  const { t } = useTranslation();

  async function save(draft: string) {
    onClose();
    const remark = draft.trim() || null;
    try {
      // Behind an earlier one that is still on its way: the last remark is the one that stays.
      await accountWrites.enqueue(() => accepted(saveRemark(person, remark)));
    } catch {
      return onFailed();
    }
    onSaved();
  }

  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title={t('chatx.profileRemarkTitle')}
      backdropTestID="profile-remark-overlay"
    >
      <RemarkForm first={person.remark ?? ''} onSubmit={save} />
    </BottomSheet>
  );
}

function RemarkForm({ first, onSubmit }: { first: string; onSubmit: (draft: string) => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const field = useOpeningFocus();
  const [draft, setDraft] = useFilledIn('remark', first);
  return (
    <View style={styles.form}>
      <FormField
        ref={field}
        testID="profile-remark-input"
        label={t('chatx.profileRemarkTitle')}
        maxLength={REMARK_LENGTH}
        value={draft}
        onChangeText={setDraft}
        onSubmitEditing={() => onSubmit(draft)}
      />
      <PrimaryButton
        testID="profile-remark-submit"
        label={t('common.done')}
        onPress={() => onSubmit(draft)}
      />
    </View>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  form: { gap: spacing.lg, paddingHorizontal: spacing.xl, paddingTop: spacing.sm },
}));
