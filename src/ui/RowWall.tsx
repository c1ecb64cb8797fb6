import type { PropsWithChildren } from 'react';

import { useTranslation } from '@/i18n';

import { AppText } from './AppText';
import { ErrorWall } from './ErrorWall';
import { themedStyles } from './theme';

type Props = PropsWithChildren<{
  /** The record that the row shows: the same object for as long as nothing in it has changed. */
  of: unknown;
}>;

/**
 * Around a row whose contents other people decide: one that can't be drawn takes neither the list nor
 * the page with it. It never offers another try, which could make a payment twice.
 */
export const RowWall = ({ of, children }: Props) => (
  <ErrorWall of={of} name="RowWall" fallback={<Unavailable />}>
    {children}
  </ErrorWall>
);

function Unavailable() {
  const { t } = useTranslation();
  return (
    <AppText preset="footnote" style={useStyles().line}>
      {t('ledger.favoriteUnavailable')}
    </AppText>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  line: { padding: spacing.lg, textAlign: 'center', color: colors.textMuted },
}));
