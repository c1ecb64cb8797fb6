import { ActivityIndicator, type ActivityIndicatorProps } from 'react-native';

import { useTranslation } from '@/i18n';

/** Says "Loading" by itself; beside words that say so already it is `aria-hidden`. */
export function Spinner({
  'aria-label': label,
  'aria-hidden': isHidden,
  ...props
}: ActivityIndicatorProps) {
  const { t } = useTranslation();
  return (
    <ActivityIndicator
      {...props}
      aria-hidden={isHidden}
      // The phone's own wheel would miss an `aria-label`.
      accessibilityLabel={isHidden ? undefined : (label ?? t('common.loading'))}
    />
  );
}
