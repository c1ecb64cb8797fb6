import { useIsFocused } from 'expo-router';
import { useEffect, useRef } from 'react';
import type { Text } from 'react-native';

import { useTranslation } from '@/i18n';
import { leadReaderTo } from '@/platform/readerFocus';

import { useDockController } from './dock/DockProvider';
import { RetryPage } from './RetryPage';
import { TitledPage } from './TitledPage';

/** Stands in for a screen that can't even draw its bar: with a way back, or the tabs that are there. */
export function BrokenScreen({ onRetry }: { onRetry: () => void }) {
  const { t } = useTranslation();
  const isTab = useDockController().present;
  const isShown = useIsFocused();
  const message = useRef<Text>(null);
  useEffect(() => {
    if (isShown && message.current) leadReaderTo(message.current);
  }, [isShown]);

  const page = (
    <RetryPage messageRef={message} message={t('ledger.cardLoadFailed')} onRetry={onRetry} />
  );
  return isTab ? page : <TitledPage>{page}</TitledPage>;
}
