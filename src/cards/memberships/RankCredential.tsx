/*
 * Shows a card's credential: its status in words, then those chain fields that have a value, each
 * as selectable text that can be copied. Labels and status are looked up in the translations.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { MembershipCard } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

/**
 * The order here is the order on the page. "as const" keeps the names literal, so they can index
 * the credential.
 */
const CHAIN_FIELDS = ['chainId', 'contract', 'tokenId', 'txHash'] as const;

type Props = { credential: NonNullable<MembershipCard['credential']> };

/** The proof of the level that lies on the chain. */
export function RankCredential({ credential }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { status } = credential;
  // A status without a translation appears as the server wrote it.
  return (
    <View style={styles.credential}>
      <AppText preset="subhead">
        {t(`membershipOps.nft_${status}`, { defaultValue: status })}
      </AppText>
      {CHAIN_FIELDS.map((field) =>
        credential[field] ? (
          <AppText key={field} selectable preset="footnote">
            <AppText
              preset="footnote"
              style={styles.label}
            >{`${t(`membershipOps.${field}`)}  `}</AppText>
            {String(credential[field])}
          </AppText>
        ) : null,
      )}
    </View>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  credential: {
    gap: spacing.xs,
    padding: spacing.md,
    borderRadius: radius.lg,
    backgroundColor: colors.surfaceMuted,
  },
  label: { color: colors.textMuted },
}));
