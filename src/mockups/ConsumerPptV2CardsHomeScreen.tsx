/*
 * Draws the wallet as a list of cards: a quick-pay card on top, then a stack with one coloured
 * card for each entry of `cards`. The quick-pay card repeats the merchant and the balance of the
 * first entry, but the amount is typed in both places, so a change to one has to be made in the
 * other as well. Nothing here responds to a press.
 */
import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';

import { ConsumerBottomTabs } from './ConsumerBottomTabs';
import { DeviceShell } from './DeviceShell';
import { MockPage } from './MockPage';
import { BigAmount, ColoredCard } from './mockParts';
import { COUPON_MERCHANT, CREDIT_MERCHANT, PACKAGE_MERCHANT } from './sampleMerchants';

/**
 * `as const` keeps each `color` as a literal type instead of `string`, which lets `colors[color]`
 * be checked against the names in the theme. The colour also serves as the React key, so a fourth
 * card needs a colour that no other card has.
 */
const cards = [
  { color: 'info', merchant: CREDIT_MERCHANT, value: 'Credit 储值卡  $86.50' },
  { color: 'violet', merchant: PACKAGE_MERCHANT, value: '套餐 3/10  剩 3 次' },
  { color: 'success', merchant: COUPON_MERCHANT, value: 'Coupon 满减  ×2' },
] as const;

export function ConsumerPptV2CardsHomeScreen() {
  // Both are needed as values during the render: the label colour goes to `BigAmount` as a prop,
  // and the background of each stacked card is looked up by the name in its entry.
  const { buttons, colors } = useTheme();
  const styles = useStyles();
  return (
    <MockPage testID="consumer-ppt-v2-cards-home-screen">
      <DeviceShell title="我的卡包" footer={<ConsumerBottomTabs />}>
        <AppText testID="consumer-ppt-v2-cards-home-title" preset="title2">
          Cards-first wallet
        </AppText>
        <ColoredCard testID="consumer-ppt-v2-cards-home-quick-pay" style={styles.quickPay}>
          <AppText preset="footnote" style={styles.faintOnAccent}>
            快捷付款
          </AppText>
          <AppText preset="title2" style={styles.onAccent}>
            {CREDIT_MERCHANT}
          </AppText>
          <BigAmount text="$86.50" color={buttons.primary.label.color} />
          <View style={styles.code}>
            <AppText preset="subhead" style={styles.onAccent}>
              付款码（出示给收银员）
            </AppText>
          </View>
        </ColoredCard>
        <View testID="consumer-ppt-v2-cards-home-stack" style={styles.stack}>
          {cards.map(({ color, merchant, value }) => (
            <ColoredCard key={color} style={{ backgroundColor: colors[color] }}>
              <AppText preset="caption" style={styles.merchant}>
                {merchant}
              </AppText>
              <AppText preset="headline" style={styles.white}>
                {value}
              </AppText>
            </ColoredCard>
          ))}
        </View>
      </DeviceShell>
    </MockPage>
  );
}

/**
 * `code` lays white at 16% over the accent of the quick-pay card, so its shade follows the theme
 * although the white is fixed.
 */
const useStyles = themedStyles(({ buttons, colors, radius, shadow, spacing }) => ({
  quickPay: { backgroundColor: colors.accent, ...shadow.soft },
  onAccent: { color: buttons.primary.label.color },
  faintOnAccent: { color: buttons.primary.label.color, opacity: 0.82 },
  code: {
    alignItems: 'center',
    padding: spacing.lg,
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.35)',
    borderRadius: radius.lg,
    backgroundColor: 'rgba(255,255,255,0.16)',
  },
  stack: { gap: spacing.sm },
  merchant: { color: 'rgba(255,255,255,0.82)' },
  white: { color: '#FFFFFF' },
}));
