import { useTranslation } from '@/i18n';

import { FormField } from './FormField';

type Props = {
  value: string;
  isBusy: boolean;
  onChangeText: (code: string) => void;
  onFocus?: () => void;
  onSubmitEditing?: () => void;
  showsLabel?: boolean;
};

/** For the six digits that came by e-mail. Whoever gets here has nothing else to type. */
export function CodeField(props: Props) {
  const { t } = useTranslation();
  return (
    <FormField
      autoFocus
      {...props}
      label={t('auth.verificationCode')}
      placeholder={t('auth.codePlaceholder')}
      inputMode="numeric"
      autoComplete="one-time-code"
      maxLength={6}
    />
  );
}
