import { memo } from 'react';

import { useTranslation } from '@/i18n';
import type { ConsumerMerchant } from '@/services/api/types';
import { AppText, type AppTextProps } from '@/ui/AppText';
import { useTheme } from '@/ui/theme';

import { businessStatusAt } from './businessStatusAt';
import { businessStatusText } from './businessStatusText';
import { useBusinessClock } from './useBusinessClock';

type Props = Pick<AppTextProps, 'testID' | 'preset'> & { merchant: ConsumerMerchant };

/** Whether the merchant is open, and until when; nothing where that isn't known. */
export const OpenNow = memo(function OpenNow({ merchant, ...text }: Props) {
  const { t } = useTranslation();
  const { tag } = useTheme();
  const status = businessStatusAt(merchant.businessHours, useBusinessClock(), merchant.timeZone);
  if (!status) return null;
  const { text: color } = status.open ? tag.success : tag.warning;
  return (
    <AppText {...text} style={{ fontWeight: '600', color }}>
      {businessStatusText(status, t)}
    </AppText>
  );
});
