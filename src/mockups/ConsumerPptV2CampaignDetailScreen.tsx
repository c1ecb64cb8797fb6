/*
 * Draws a static campaign page: a highlighted headline card, a card of facts about the offer and
 * one button, inside a drawn phone with the tab bar as its footer. The words and dates stand in
 * the JSX and only the merchant's name is imported, so nothing is loaded and no state is kept.
 */
import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';

import { ConsumerBottomTabs } from './ConsumerBottomTabs';
import { DeviceShell } from './DeviceShell';
import { MockPage } from './MockPage';
import { ColoredCard, LabelValueRow, MockButton, MutedCard } from './mockParts';
import { COUPON_MERCHANT } from './sampleMerchants';

export function ConsumerPptV2CampaignDetailScreen() {
  // `MockButton` takes its fill as a prop, so this colour is read straight from the theme, while
  // the cards get theirs through `useStyles`.
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <MockPage testID="consumer-ppt-v2-campaign-detail-screen">
      <DeviceShell title="活动详情" footer={<ConsumerBottomTabs />}>
        <ColoredCard
          testID="consumer-ppt-v2-campaign-detail-highlight-card"
          style={styles.highlight}
        >
          <AppText preset="title2" style={styles.highlightText}>
            周末鸡蛋限量免费领!
          </AppText>
          <AppText preset="subhead" style={styles.highlightText}>
            {`${COUPON_MERCHANT} · 仅限本周六日`}
          </AppText>
        </ColoredCard>
        <MutedCard testID="consumer-ppt-v2-campaign-detail-summary-card">
          <LabelValueRow isHalved label="活动时间" value="4月5日 – 4月6日" />
          <LabelValueRow isHalved label="限量" value="50 份，先到先得" />
          <LabelValueRow isHalved label="领取方式" value="到店出示此券核销" />
        </MutedCard>
        <MockButton
          testID="consumer-ppt-v2-campaign-detail-primary-action"
          label="立即领取"
          fill={colors.highlight}
          ink="#5d3c00"
        />
      </DeviceShell>
    </MockPage>
  );
}

/**
 * `ColoredCard` sets no background itself, so `highlight` has to bring one.
 */
const useStyles = themedStyles(({ colors }) => ({
  highlight: {
    borderWidth: 1,
    borderColor: colors.highlightBorder,
    backgroundColor: colors.highlightSoft,
  },
  highlightText: { color: colors.highlight },
}));
