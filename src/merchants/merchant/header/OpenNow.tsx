/*
 * Shows a merchant's opening status as one line of text. The hours, the time zone and a clock
 * hook's value give the status, which then decides both the colour and the wording.
 */
import { memo } from 'react';

import { useTranslation } from '@/i18n';
import type { ConsumerMerchant } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { useTheme } from '@/ui/theme';

import { businessStatusAt } from '../../hours/businessStatusAt';
import { businessStatusText } from '../../hours/businessStatusText';
import { useBusinessClock } from '../../hours/useBusinessClock';

type Props = Pick<ConsumerMerchant, 'businessHours' | 'timeZone'>;

/** Whether the merchant is open, and until when; nothing where that isn't known. */
export const OpenNow = memo(function OpenNow({ businessHours, timeZone }: Props) {
  const { t } = useTranslation();
  const { tag } = useTheme();
  // The clock hook is called here, before the early return, so it runs on each render whatever the
  // status is.
  const status = businessStatusAt(businessHours, useBusinessClock(), timeZone);
  if (!status) return null;
  return (
    <AppText
      testID="issuer-business-status"
      preset="footnote"
      style={{ fontWeight: '600', color: status.open ? tag.success.text : tag.warning.text }}
    >
      {businessStatusText(status, t)}
    </AppText>
  );
});
