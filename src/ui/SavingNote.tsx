import { useTranslation } from '@/i18n';

import { AppText } from './AppText';
import { useTheme } from './theme';

/** Stands in the header of a group of settings while a change is on its way. */
export function SavingNote({ testID }: { testID: string }) {
  const { t } = useTranslation();
  const { colors, spacing } = useTheme();
  return (
    <AppText
      testID={testID}
      role="status"
      preset="caption"
      style={{ marginLeft: spacing.sm, color: colors.textMuted }}
    >
      {t('ledger.permSaving')}
    </AppText>
  );
}
