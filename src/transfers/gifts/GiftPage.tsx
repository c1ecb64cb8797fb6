/*
 * Frames both steps of giving with a title, a keyboard-avoiding body and a footer. The step picks
 * the title and the test id of the recovery link, while the caller supplies the content and, if it
 * has one, the submit button.
 */
import type { ReactNode } from 'react';
import { KeyboardAvoidingView } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { SubmitButtonProps } from '@/ui/form/SubmitButton';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { PaymentFooter } from '../form/PaymentPage';

/**
 * The step prop takes its allowed values from these keys, so a new entry here is at once a valid
 * step. "as const" keeps the titles as literal translation keys instead of plain strings.
 */
const steps = {
  select: { title: 'giftCard.selectTitle', recoveryTestID: 'select-gift-card-recovery' },
  customize: { title: 'giftCard.customizeTitle', recoveryTestID: 'gift-card-recovery' },
} as const;

type Props = { step: keyof typeof steps; action?: SubmitButtonProps; children: ReactNode };

/** One step of giving. The payments of before are in reach even when nothing could be loaded. */
export function GiftPage({ step, action, children }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { title, recoveryTestID } = steps[step];
  const link = {
    testID: recoveryTestID,
    label: t('directTransferRecovery.open'),
    onPress: () => openRoute('/direct-transfer-recovery'),
  };
  return (
    <TitledPage material="chrome" title={t(title)}>
      <KeyboardAvoidingView behavior="padding" style={styles.page}>
        {children}
        <PaymentFooter link={link} action={action} />
      </KeyboardAvoidingView>
    </TitledPage>
  );
}

const useStyles = themedStyles(({ colors }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
}));
