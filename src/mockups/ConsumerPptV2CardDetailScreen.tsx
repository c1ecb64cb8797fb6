/*
 * Draws one stored-value card in detail: its balance, the area of the payment code, a row of round
 * actions and the merchant's data, all inside a drawn phone. Everything is fixed sample data, and
 * the actions are plain views without a press handler. The merchant's name comes from one shared
 * constant and appears twice, as the title of the phone and in the merchant card.
 */
import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';

import { ConsumerBottomTabs } from './ConsumerBottomTabs';
import { DeviceShell } from './DeviceShell';
import { MockPage } from './MockPage';
import { BigAmount, ColoredCard, MutedCard } from './mockParts';
import { CREDIT_MERCHANT, SAMPLE_ADDRESS, SAMPLE_PHONE } from './sampleMerchants';

/**
 * Each label is also the React key of its action, so two entries must not share one. The sign is
 * drawn as text inside a circle 52 wide, which leaves room for little more than one character.
 */
const actions = [
  { sign: '$', label: '充值' },
  { sign: '礼', label: '转赠' },
  { sign: '记', label: '记录' },
];

/**
 * The merchant card uses each of its three text lines as the key of that line, so address, opening
 * hours and phone number have to differ from one another.
 */
export function ConsumerPptV2CardDetailScreen() {
  // `BigAmount` takes its colour as a prop, not from a style, hence the direct read of the theme.
  const { buttons } = useTheme();
  const styles = useStyles();
  return (
    <MockPage testID="consumer-ppt-v2-card-detail-screen">
      <DeviceShell title={CREDIT_MERCHANT} footer={<ConsumerBottomTabs />}>
        <ColoredCard testID="consumer-ppt-v2-card-detail-balance-card" style={styles.balance}>
          <AppText preset="subhead" style={styles.kind}>
            Credit — 储值卡
          </AppText>
          <BigAmount text="$86.50" color={buttons.primary.label.color} />
          <AppText preset="footnote" style={styles.faint}>
            有效期至 2027/03/25
          </AppText>
        </ColoredCard>
        <MutedCard testID="consumer-ppt-v2-card-detail-qr-card" style={styles.code}>
          <AppText preset="callout" style={styles.codeLabel}>
            通用付款码
          </AppText>
        </MutedCard>
        <View style={styles.actions}>
          {actions.map(({ sign, label }) => (
            <View key={label} style={styles.action}>
              <View style={styles.circle}>
                <AppText preset="headline" style={styles.sign}>
                  {sign}
                </AppText>
              </View>
              <AppText preset="footnote" style={styles.actionLabel}>
                {label}
              </AppText>
            </View>
          ))}
        </View>
        <MutedCard testID="consumer-ppt-v2-card-detail-merchant-card">
          <AppText preset="headline">商家信息</AppText>
          <AppText
            testID="consumer-ppt-v2-card-detail-merchant-name"
            preset="subhead"
            style={styles.muted}
          >
            {CREDIT_MERCHANT}
          </AppText>
          {[SAMPLE_ADDRESS, 'Mon–Sat 10am–9pm', SAMPLE_PHONE].map((line) => (
            <AppText key={line} preset="subhead" style={styles.muted}>
              {line}
            </AppText>
          ))}
        </MutedCard>
      </DeviceShell>
    </MockPage>
  );
}

/**
 * The radius of 26 is half of the 52 of width and height, which makes `circle` round; change the
 * three together. `flex: 1` gives each of the three actions a third of the row, whatever the
 * length of its label.
 */
const useStyles = themedStyles(({ buttons, colors, shadow }) => ({
  balance: { backgroundColor: colors.accent, ...shadow.soft },
  kind: { fontWeight: '600', color: buttons.primary.label.color },
  faint: { color: buttons.primary.label.color, opacity: 0.82 },
  code: { height: 160, alignItems: 'center', justifyContent: 'center' },
  codeLabel: { fontWeight: '600', color: colors.textMuted },
  actions: { flexDirection: 'row' },
  action: { flex: 1, alignItems: 'center', gap: 6 },
  circle: {
    width: 52,
    height: 52,
    borderRadius: 26,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accentSoft,
  },
  sign: { color: colors.accent },
  actionLabel: { fontWeight: '600', color: colors.textMuted },
  muted: { color: colors.textMuted },
}));
