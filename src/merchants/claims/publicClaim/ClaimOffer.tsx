/*
 * Shows a campaign's artwork, title, merchant, amount, remaining count and end date from the one
 * object passed in. It reads and changes nothing else, so whether the offer can still be claimed
 * isn't decided here. Optional parts drop out when their value is empty.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatStoredCentsAmount } from '@/i18n/amounts';
import { formatLocalizedDateTime } from '@/i18n/dates';
import type { PublicClaimCampaign } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { DetailRow } from '@/ui/DetailRow';
import { Image } from '@/ui/Image';
import { themedStyles } from '@/ui/theme';

/** What is given away, by whom and until when. */
export function ClaimOffer({ campaign }: { campaign: PublicClaimCampaign }) {
  // The date is formatted by a function outside the translations, so it needs the language handed
  // over explicitly.
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  // Without a required level its line is left out. A level that has no translation is shown as it
  // came, so a new one from the server still reads as something.
  const { merchantName, tokenName, requiredMembership: level } = campaign;
  // The amount is followed by the symbol, or by the token's name when the symbol is missing or
  // empty; `||` covers the empty text, which `??` would let through.
  return (
    <>
      {campaign.artworkUrl && (
        <Image
          testID="public-claim-artwork"
          source={campaign.artworkUrl}
          contentFit="contain"
          style={styles.artwork}
        />
      )}
      <View style={styles.heading}>
        <AppText role="heading" preset="title2">
          {campaign.title}
        </AppText>
        <View style={styles.merchant}>
          <Avatar
            testID="public-claim-merchant-avatar"
            label={merchantName}
            imageUrl={campaign.merchantLogoUrl}
            size={32}
            circle
          />
          <AppText numberOfLines={1} style={styles.merchantName}>
            {merchantName}
          </AppText>
        </View>
      </View>
      <View style={styles.card}>
        <View>
          <AppText preset="footnote" style={styles.label}>
            {t('publicClaim.amountPerClaim')}
          </AppText>
          <AppText preset="title1">
            {`${formatStoredCentsAmount(campaign.amountPerClaim)} ${campaign.tokenSymbol || tokenName}`}
          </AppText>
        </View>
        {level && (
          <AppText style={styles.level}>
            {t('eventTickets.membershipRequired', {
              level: t(`membershipOps.${level}`, { defaultValue: level }),
            })}
          </AppText>
        )}
        <DetailRow label={t('publicClaim.cardName')} value={tokenName} />
        <AppText>{t('publicClaim.remaining', { count: campaign.remaining })}</AppText>
        <DetailRow
          label={t('publicClaim.claimUntil')}
          value={formatLocalizedDateTime(campaign.expiresAt, i18n.language)}
        />
      </View>
    </>
  );
}

/**
 * The artwork's box keeps its shape whatever the picture: 320 wide makes it 180 high, and
 * `contain` fits the picture in uncropped. The merchant's name has to be allowed to shrink,
 * because React Native doesn't shrink items in a row by default and a long name would run past the
 * edge instead of being cut.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  artwork: { width: '100%', aspectRatio: 16 / 9, borderRadius: radius.lg },
  heading: { gap: spacing.md },
  merchant: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  merchantName: { flexShrink: 1, color: colors.textMuted },
  card: {
    gap: spacing.lg,
    padding: spacing.xl,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
  },
  level: { color: colors.accentText, fontWeight: '600' },
  label: { color: colors.textMuted },
}));
