import type { Translate } from '@/i18n';

import type { BusinessStatus } from './businessStatusAt';

export function businessStatusText(status: BusinessStatus, t: Translate): string {
  if (status.open) {
    return status.until ? t('issuer.openUntil', { time: status.until }) : t('issuer.openNow');
  }
  if (status.nextOpen === null) return t('issuer.closedNow');
  const time = status.nextOpen;
  return status.nextOpenDay === 0
    ? t('issuer.opensToday', { time })
    : t('issuer.opensLater', { day: t(`issuer.day_${status.nextOpenDayKey}`), time });
}
