/*
 * Draws a list of three notices, a payment, a campaign and an expiry, each as a card with a round
 * badge and two lines of text. The notices are a constant of the module, with merchant names from
 * the shared samples put into their summaries. They are shown in the order of the array; nothing
 * sorts them.
 */
import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import { ConsumerBottomTabs } from './ConsumerBottomTabs';
import { DeviceShell } from './DeviceShell';
import { MockPage } from './MockPage';
import { MutedCard } from './mockParts';
import { COUPON_MERCHANT, CREDIT_MERCHANT, PACKAGE_MERCHANT } from './sampleMerchants';

/**
 * `key` only identifies the row for React, while `icon` is a short word that has to fit a badge 40
 * wide. The summaries are put together once, when the module loads.
 */
const notices = [
  {
    key: 'payment',
    icon: 'PAY',
    title: '消费成功',
    summary: `${CREDIT_MERCHANT} 扣款 $28.50`,
  },
  {
    key: 'campaign',
    icon: 'AD',
    title: '限时活动',
    summary: `${COUPON_MERCHANT}: 周末鸡蛋限量免费领`,
  },
  {
    key: 'expiry',
    icon: 'EXP',
    title: '即将过期',
    summary: `${PACKAGE_MERCHANT} 套餐卡还剩 7 天到期`,
  },
];

export function ConsumerPptV2MessagesScreen() {
  const styles = useStyles();
  return (
    <MockPage testID="consumer-ppt-v2-messages-screen">
      <DeviceShell title="消息" footer={<ConsumerBottomTabs />}>
        <AppText testID="consumer-ppt-v2-messages-title" preset="title2">
          notification timeline
        </AppText>
        <View testID="consumer-ppt-v2-messages-timeline" style={styles.timeline}>
          {notices.map(({ key, icon, title, summary }) => (
            <MutedCard key={key} style={styles.notice}>
              <View style={styles.badge}>
                <AppText preset="meta" style={styles.icon}>
                  {icon}
                </AppText>
              </View>
              <View style={styles.words}>
                <AppText preset="callout" style={styles.title}>
                  {title}
                </AppText>
                <AppText preset="footnote" style={styles.summary}>
                  {summary}
                </AppText>
              </View>
            </MutedCard>
          ))}
        </View>
      </DeviceShell>
    </MockPage>
  );
}

/**
 * `words` needs `flex: 1` to take the width that the badge leaves; without it a long summary could
 * run out of the row instead of wrapping. The gap in `notice` replaces the smaller one of
 * `MutedCard`, which applies the given style last.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  timeline: { gap: spacing.md },
  notice: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  badge: {
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accentSoft,
  },
  icon: { fontWeight: '700', color: colors.accent },
  words: { flex: 1 },
  title: { fontWeight: '600' },
  summary: { color: colors.textMuted },
}));
