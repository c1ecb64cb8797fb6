/*
 * Draws a reminder that a package card is about to expire: a headline with the days left, the card
 * itself, a summary and two buttons. The days, the uses left and the date are separate literals,
 * with no calculation between them. The three uses appear both on the ticket and in the summary,
 * so those two have to be changed together.
 */
import { TouchableOpacity } from 'react-native';

import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';

import { ConsumerBottomTabs } from './ConsumerBottomTabs';
import { DeviceShell } from './DeviceShell';
import { MockPage } from './MockPage';
import { ColoredCard, LabelValueRow, MockButton, MutedCard } from './mockParts';
import { PACKAGE_MERCHANT } from './sampleMerchants';

export function ConsumerPptV2ExpiryReminderScreen() {
  // Only the fill of the main button needs the colour as a value; the headline and the ticket take
  // the same violet from `useStyles`.
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <MockPage testID="consumer-ppt-v2-expiry-screen">
      <DeviceShell title="过期提醒" footer={<ConsumerBottomTabs />}>
        <ColoredCard testID="consumer-ppt-v2-expiry-hero-card" style={styles.hero}>
          <AppText preset="title2" style={styles.violet}>
            您的套餐卡即将过期
          </AppText>
          <AppText preset="subhead" style={styles.violet}>
            还剩 7 天
          </AppText>
        </ColoredCard>
        <ColoredCard testID="consumer-ppt-v2-expiry-ticket-card" style={styles.ticket}>
          <AppText preset="caption" style={styles.merchant}>
            {PACKAGE_MERCHANT}
          </AppText>
          <AppText preset="body2" style={styles.uses}>
            {'套餐卡 3/10  剩 3 次'}
          </AppText>
        </ColoredCard>
        <MutedCard testID="consumer-ppt-v2-expiry-summary-card">
          <LabelValueRow isHalved label="到期时间" value="2026/04/09" />
          <LabelValueRow isHalved label="未使用次数" value="3 次" />
        </MutedCard>
        <MockButton
          testID="consumer-ppt-v2-expiry-primary-action"
          label="立即预约使用"
          fill={colors.violet}
          ink="#FFFFFF"
        />
        <TouchableOpacity role="button" activeOpacity={0.9} style={styles.give}>
          <AppText preset="callout" style={styles.giveLabel}>
            转赠给好友
          </AppText>
        </TouchableOpacity>
      </DeviceShell>
    </MockPage>
  );
}

/**
 * `give` sets its own height, padding and radius to the same values as the button in `mockParts`,
 * so that the two stacked buttons match; `MockButton` accepts no style and so could not be given
 * this border. The two cards reverse their colours: violet words on soft violet in `hero`, white
 * words on full violet in `ticket`.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  hero: { backgroundColor: colors.violetSoft },
  violet: { color: colors.violet },
  ticket: { backgroundColor: colors.violet },
  merchant: { color: 'rgba(255,255,255,0.82)' },
  uses: { fontWeight: '600', color: '#FFFFFF' },
  give: {
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    padding: spacing.md,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  giveLabel: { fontWeight: '600', color: colors.textMuted },
}));
