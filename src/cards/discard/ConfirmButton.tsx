import { useEffect, useState } from 'react';

import { useTranslation } from '@/i18n';
import Button from '@/ui/Button';

type Props = { isBusy: boolean; onPress: () => void };

/** Appears where "Review removal" was, and lets the second tap of an impatient finger pass. */
export function ConfirmButton({ isBusy, onPress }: Props) {
  const { t } = useTranslation();
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setReady(true), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    <Button
      testID="discard-confirm"
      variant="danger"
      label={t('discard.confirm')}
      loading={isBusy}
      disabled={!isReady}
      onPress={onPress}
    />
  );
}

const DOUBLE_TAP_MS = 400;
