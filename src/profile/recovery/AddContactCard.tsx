/*
 * Draws the form that adds a recovery contact from a wallet address and a nickname. The draft, the
 * feedback and the add action belong to the recovery object handed in, and the card itself keeps
 * just a ref for the focus. The submit button and the keyboard key of the nickname both call add.
 */
import { useRef } from 'react';
import type { TextInput } from 'react-native';

import { useTranslation } from '@/i18n';
import { FeedbackCard } from '@/ui/form/FeedbackCard';
import { FormField } from '@/ui/form/FormField';
import { SubmitButton } from '@/ui/form/SubmitButton';

import { RecoveryCard } from './RecoveryCard';
import type { SocialRecovery } from './useSocialRecovery';

/** Also says what came of every other change on the page. */
export function AddContactCard({ recovery }: { recovery: SocialRecovery }) {
  // Capitals and corrections are switched off for the address alone, as a keyboard that meddles
  // would change the characters of a wallet address.
  const { t } = useTranslation();
  const { draft, change, add, isAdding, feedback } = recovery;
  // Lets the address field pass the focus on to the nickname, which comes last and submits.
  const nicknameField = useRef<TextInput>(null);
  return (
    <RecoveryCard
      testID="consumer-recovery-add-card"
      title={t('recovery.addContact')}
      text={t('recovery.inputAddress')}
    >
      <FormField
        showsLabel
        next={nicknameField}
        label={t('recovery.walletAddress')}
        placeholder="0x..."
        autoCapitalize="none"
        autoCorrect={false}
        value={draft.address}
        onChangeText={(address) => change({ address })}
      />
      <FormField
        ref={nicknameField}
        showsLabel
        label={t('recovery.nickname')}
        placeholder={t('recovery.nicknamePlaceholder')}
        value={draft.nickname}
        onChangeText={(nickname) => change({ nickname })}
        onSubmitEditing={add}
      />
      <FeedbackCard testID="consumer-recovery-feedback-card" feedback={feedback} />
      <SubmitButton
        label={t(isAdding ? 'recovery.addingContact' : 'recovery.addContact')}
        isBusy={isAdding}
        onPress={add}
      />
    </RecoveryCard>
  );
}
