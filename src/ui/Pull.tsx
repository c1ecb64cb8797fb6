import type { PropsWithChildren } from 'react';

import { useTranslation } from '@/i18n';
import { PullToRefresh } from '@/platform/refresh';

import { retryPictures } from './pictureRetries';
import { useTheme } from './theme';

/** What a pull starts; everything that `src/loading/` gives has it. */
export type Refreshable = {
  isRefreshing?: boolean;
  refreshError?: unknown;
  refresh: () => unknown;
};

/** The `refreshControl` of a list, which hands over its style and itself. */
export function Pull({ of, ...fromList }: PropsWithChildren<{ of: Refreshable; offset?: number }>) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <PullToRefresh
      {...fromList}
      isRefreshing={of.isRefreshing ?? false}
      onRefresh={() => {
        retryPictures();
        void of.refresh();
      }}
      label={t('qr.refresh')}
      color={colors.accent}
    />
  );
}
