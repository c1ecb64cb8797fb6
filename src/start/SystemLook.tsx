import { StatusBar } from 'expo-status-bar';
import { useEffect } from 'react';

import { useTranslation } from '@/i18n';
import { describePage } from '@/platform/describePage';
import { useTheme } from '@/ui/theme';

/** Fits what stands around the app to it: the phone's status bar, or the browser's page. */
export function SystemLook() {
  const { mode } = useTheme();
  const { language } = useTranslation().i18n;
  useEffect(() => describePage({ language, mode }), [language, mode]);
  return <StatusBar style={mode === 'dark' ? 'light' : 'dark'} />;
}
