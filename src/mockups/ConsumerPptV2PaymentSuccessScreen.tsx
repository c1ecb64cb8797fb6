/*
 * Draws the receipt of a payment: a round check mark, a title, four rows of label and value, and a
 * button at the foot of one tall card. The figures are literals that agree with the $86.50 shown
 * on the wallet pages: 86.50 less 28.50 leaves the 58.00 of the balance row.
 */
import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';

import { ConsumerBottomTabs } from './ConsumerBottomTabs';
import { DeviceShell } from './DeviceShell';
import { MockPage } from './MockPage';
import { LabelValueRow, MockButton, MutedCard } from './mockParts';
import { CREDIT_MERCHANT } from './sampleMerchants';

export function ConsumerPptV2PaymentSuccessScreen() {
  // Fill and ink of the button are props, so both colours are read here.
  const { buttons, colors } = useTheme();
  const styles = useStyles();
  return (
    <MockPage testID="consumer-ppt-v2-payment-success-screen">
      <DeviceShell title="付款回执" footer={<ConsumerBottomTabs />}>
        <MutedCard testID="consumer-ppt-v2-payment-success-card" style={styles.card}>
          <View style={styles.circle}>
            <AppText style={styles.check}>✓</AppText>
          </View>
          <AppText preset="title1" style={styles.title}>
            付款成功
          </AppText>
          <LabelValueRow label="商家" value={CREDIT_MERCHANT} />
          <LabelValueRow label="扣款金额" value="-$28.50" />
          <LabelValueRow label="剩余余额" value="$58.00" />
          <LabelValueRow label="Token类型" value="Credit 储值卡" />
          <View style={styles.action}>
            <MockButton
              testID="consumer-ppt-v2-payment-success-primary-action"
              label="返回卡包"
              fill={colors.accent}
              ink={buttons.primary.label.color}
            />
          </View>
        </MutedCard>
      </DeviceShell>
    </MockPage>
  );
}

/**
 * `marginTop: 'auto'` in `action` takes up the free height of the card, which pushes the button to
 * the bottom; it shows only while the content is shorter than the `minHeight` of 470. `check` is
 * used without a preset, so it names its own size, line height and font family.
 */
const useStyles = themedStyles(({ colors, spacing, typography }) => ({
  card: { minHeight: 470, gap: spacing.lg },
  circle: {
    width: 74,
    height: 74,
    borderRadius: 37,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.success,
  },
  check: {
    fontSize: 36,
    lineHeight: 42,
    fontWeight: '700',
    fontFamily: typography.largeTitle.fontFamily,
    color: '#FFFFFF',
  },
  title: { textAlign: 'center' },
  action: { marginTop: 'auto' },
}));
