/*
 * Draws a held Token as a pressable row without pictures: name and balance on one line, then its
 * type, its interest if it bears any, and its validity. The row keeps no state; a press hands the
 * contract address to the caller.
 */
import { memo } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';
import { ValidUntil } from '@/ui/ValidUntil';

import { InterestFigures } from './InterestFigures';
import type { ListedToken } from './types';

/**
 * `onPress` gets the address as its argument, so one function can serve all rows. It should keep
 * its identity between renders, or `memo` cannot skip a row whose balance is the same.
 */
type Props = { balance: ListedToken; onPress: (contractAddress: string) => void };

/** A Token that the user holds, in words alone. */
export const OwnedTokenRow = memo(function OwnedTokenRow({ balance, onPress }: Props) {
  // A `tokenType` with no translation is shown as its raw value through `defaultValue`.
  const { t } = useTranslation();
  const styles = useStyles();
  // Earnings are asked for whenever the Token bears interest, with no `isHeld` check as in
  // `TokenBalanceCard`, since this row is meant for Tokens the user has.
  const { token } = balance;
  return (
    <Pressable
      testID="issuer-owned-token-row"
      role="button"
      onPress={() => onPress(token.contractAddress)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={styles.title}>
        <AppText preset="headline" style={styles.name}>
          {token.name}
        </AppText>
        <AppText testID="issuer-owned-token-balance" preset="headline" style={styles.balance}>
          {balance.balance}
        </AppText>
      </View>
      <AppText testID="issuer-owned-token-type" preset="footnote" style={styles.type}>
        {t(`cardType.${token.tokenType}`, { defaultValue: token.tokenType })}
      </AppText>
      {token.interestEnabled && <InterestFigures balance={balance} showEarnings />}
      <ValidUntil expiryTime={token.expiryTime} />
    </Pressable>
  );
});

/**
 * The balance may take up to half of the line and the name fills the rest. Digits of equal width
 * keep right-aligned amounts in line from row to row.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  row: { minHeight: minTouchTarget(), justifyContent: 'center', gap: spacing.xs },
  pressed: { opacity: 0.82 },
  title: { flexDirection: 'row', gap: spacing.md },
  name: { flex: 1, fontWeight: '700' },
  balance: { maxWidth: '50%', textAlign: 'right', fontVariant: ['tabular-nums'] },
  type: { color: colors.textMuted },
}));
