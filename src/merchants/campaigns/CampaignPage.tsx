/*
 * Shows one campaign on a scrolling page: its type, state and texts, then its dates and token,
 * then the buttons for joining and claiming with a card for feedback below them. The page keeps no
 * state of its own. What is known of the campaign and of the user's part in it comes in as props,
 * and useCampaignActions adds the two actions, their busy flags and the feedback. That hook and
 * pull-to-refresh get the same `loaded`, so both work on one loaded thing.
 */
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { formatLocalizedDate } from '@/i18n/dates';
import type { LoadedThing } from '@/loading/useLoaded';
import type { Campaign } from '@/services/api/types';
import AppIcon, { type AppIconName } from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import Button from '@/ui/Button';
import { DetailRow } from '@/ui/DetailRow';
import { FeedbackCard } from '@/ui/form/FeedbackCard';
import { Pull } from '@/ui/Pull';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import { CampaignTypePill, Pill } from './Pill';
import type { KnownCampaign } from './useCampaign';
import { useCampaignActions } from './useCampaignActions';

/**
 * `id` is the campaign that was asked for, while `known` is what was loaded last and may still
 * belong to the one before. Both are passed so that the page can tell these cases apart.
 */
type Props = {
  id: string;
  known: KnownCampaign;
  campaign: Campaign;
  loaded: LoadedThing<KnownCampaign>;
};

export function CampaignPage({ id, known, campaign, loaded }: Props) {
  const { t } = useTranslation();
  const { spacing } = useTheme();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const actions = useCampaignActions(id, campaign, loaded);
  // Every status but ACTIVE counts as closed here: a PAUSED campaign gets the grey pill with the
  // word for ended, and can't be joined.
  const isOpen = campaign.status === 'ACTIVE';
  const hasJoined = known.participation !== null;
  // Without a participation the chain gives undefined, and the comparison turns that into false,
  // so whoever hasn't joined hasn't claimed either.
  const hasClaimed = known.participation?.claimed === true;
  // The actions already work with the new `id` while the texts still show the former campaign.
  // Both buttons stay off meanwhile, or a press would join a campaign other than the one on the
  // screen.
  const isFormer = known.id !== id; // still here until the campaign that was asked for has come

  // The two buttons follow different rules. Joining needs an open campaign, but claiming needs
  // only a participation without a claim, so someone who joined in time can still claim after the
  // campaign has closed.
  return (
    <ScrollView
      testID="consumer-campaign-detail-screen"
      refreshControl={<Pull of={loaded} />}
      contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + spacing._2xl }]}
    >
      <View testID="consumer-campaign-detail-hero" style={styles.card}>
        <View style={styles.pills}>
          <CampaignTypePill type={campaign.type} />
          <Pill
            hasDot
            tag={isOpen ? 'success' : undefined}
            label={t(isOpen ? 'myCampaigns.active' : 'myCampaigns.ended')}
          />
        </View>
        <AppText role="heading" preset="title2">
          {campaign.name}
        </AppText>
        <AppText preset="callout" style={styles.merchant}>
          {campaign.merchant.name}
        </AppText>
        <AppText preset="callout" style={styles.muted}>
          {campaign.description}
        </AppText>
      </View>

      <Details campaign={campaign} />

      <View testID="consumer-campaign-detail-actions" style={styles.actions}>
        <ActionButton
          icon="gift"
          label={t(hasJoined ? 'campaignDetail.joined' : 'campaignDetail.joinBtn')}
          busyLabel={t('campaignDetail.joiningCampaign')}
          isBusy={actions.isJoining}
          disabled={isFormer || !isOpen || hasJoined}
          onPress={actions.join}
        />
        <ActionButton
          isOutlined
          icon="tag"
          label={t(hasClaimed ? 'myCampaigns.claimed' : 'campaignDetail.claimBtn')}
          busyLabel={t('campaignDetail.claimingReward')}
          isBusy={actions.isClaiming}
          disabled={isFormer || !hasJoined || hasClaimed}
          onPress={actions.claim}
        />
      </View>
      <FeedbackCard testID="consumer-campaign-detail-feedback-card" feedback={actions.feedback} />
    </ScrollView>
  );
}

/**
 * Fixed parts for a day with its time; their order and separators are left to the language in
 * which Details formats them.
 */
const MOMENT = {
  year: 'numeric',
  month: '2-digit',
  day: '2-digit',
  hour: '2-digit',
  minute: '2-digit',
} as const;

/**
 * A falsy amount leaves its row out instead of showing a bare symbol; the other rows are always
 * there.
 */
function Details({ campaign }: { campaign: Campaign }) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const { startTime, endTime, amountPerUser, token } = campaign;
  const moment = (time: string) => formatLocalizedDate(time, i18n.language, MOMENT);
  return (
    <View style={styles.card}>
      <AppText role="heading" preset="headline">
        {t('campaignDetail.detail')}
      </AppText>
      <DetailRow label={t('campaignDetail.startTime')} value={moment(startTime)} />
      <DetailRow label={t('campaignDetail.endTime')} value={moment(endTime)} />
      {amountPerUser ? (
        <DetailRow
          valueStyle={styles.strong}
          label={t('campaignDetail.amountPerUser')}
          value={`${amountPerUser} ${token.symbol}`}
        />
      ) : null}
      <DetailRow label={t('campaignDetail.token')} value={`${token.name} (${token.symbol})`} />
    </View>
  );
}

type ActionButtonProps = {
  icon: AppIconName;
  label: string;
  busyLabel: string;
  isBusy: boolean;
  disabled: boolean;
  isOutlined?: boolean;
  onPress: () => void;
};

/**
 * While busy, the button swaps its label and icon for the busy ones and is disabled whatever
 * `disabled` says, so a second press can't start the same request again.
 */
function ActionButton({
  icon,
  label,
  busyLabel,
  isBusy,
  disabled,
  isOutlined,
  onPress,
}: ActionButtonProps) {
  const { buttons } = useTheme();
  const styles = useStyles();
  const variant = isOutlined ? 'ghost' : 'primary';
  // Icon and spinner take their colour as a prop, so it is read from the theme's label colour for
  // the same variant and matches the text.
  const { color } = buttons[variant].label;
  return (
    <Button
      isFinal
      variant={variant}
      label={isBusy ? busyLabel : label}
      aria-busy={isBusy}
      disabled={isBusy || disabled}
      leadingIcon={
        isBusy ? (
          <Spinner aria-hidden size="small" color={color} />
        ) : (
          <AppIcon name={icon} size={18} color={color} />
        )
      }
      onPress={onPress}
      style={isBusy && styles.busy}
    />
  );
}

/**
 * The theme's card comes first in the spread, so the gap and padding after it win over its own.
 */
const useStyles = themedStyles(({ card, colors, spacing }) => ({
  content: { gap: spacing.lg, padding: spacing.lg },
  card: { ...card, gap: spacing.md, padding: spacing.lg },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  merchant: { fontWeight: '600' },
  muted: { color: colors.textMuted },
  strong: { fontWeight: '700', color: colors.accentText },
  actions: { gap: spacing.md },
  busy: { opacity: 1 }, // it can't be pressed, and tells of the request
}));
