/*
 * Shows the installed app's version as a small centred line.
 */
import { useTranslation } from '@/i18n';
import { installedAppVersion } from '@/platform/appInfo/installedAppVersion';
import { AppText } from '@/ui/AppText';
import { useTheme } from '@/ui/theme';

export function AppVersionLine() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const version = installedAppVersion();
  // Without a known version the line is left out, instead of showing a label with a gap in it.
  if (!version) return null;
  return (
    <AppText preset="caption" style={{ color: colors.textTertiary, textAlign: 'center' }}>
      {t('common.appVersion', { version })}
    </AppText>
  );
}
