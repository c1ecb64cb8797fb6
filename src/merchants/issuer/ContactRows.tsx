/*
 * Lists the ways to reach a merchant: web site, phone and address, each only when there is one.
 * ContactRows picks the rows and gives the first two an action; ContactRow draws a row as a link
 * or as plain text, depending on whether it got one. The actions run through externalLinks, and a
 * rejected one ends in `ignore`, so a press never leaves an unhandled rejection.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { externalLinks } from '@/platform/externalLinks';
import type { ConsumerMerchant } from '@/services/api/types';
import AppIcon, { type AppIconName } from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { ThemedListGroup } from '@/ui/ListGroup';
import { themedStyles, useTheme } from '@/ui/theme';

import { websiteUrl } from './websiteUrl';

// A phone without a browser or a dialler does nothing; the address and the number stay readable.
const ignore = () => {};
const openWebsite = (website: string) =>
  externalLinks.openWebPage(websiteUrl(website)).catch(ignore);
const dial = (phoneNumber: string) => externalLinks.dialNumber(phoneNumber).catch(ignore);

export function ContactRows({ merchant }: { merchant: ConsumerMerchant }) {
  const { t } = useTranslation();
  const { website, contactPhone, address } = merchant;
  // Empty strings count as missing here and in the conditions below. Without this return, a
  // merchant with no contacts would get a group without rows.
  if (!website && !contactPhone && !address) return null;
  return (
    <ThemedListGroup>
      {website ? (
        <ContactRow
          testID="issuer-info-website"
          icon="discover"
          label={t('issuer.website')}
          value={website}
          onPress={() => openWebsite(website)}
        />
      ) : null}
      {contactPhone ? (
        <ContactRow
          testID="issuer-info-phone"
          icon="phone"
          label={t('issuer.phone')}
          value={contactPhone}
          onPress={() => dial(contactPhone)}
        />
      ) : null}
      {address ? (
        <ContactRow
          testID="issuer-info-address"
          icon="location"
          label={t('issuer.address')}
          value={address}
        />
      ) : null}
    </ThemedListGroup>
  );
}

type RowProps = {
  testID: string;
  icon: AppIconName;
  label: string;
  value: string;
  /**
   * Left out for a row that leads nowhere, such as the address. Its presence decides both the link
   * colour and the element.
   */
  onPress?: () => void;
};

function ContactRow({ testID, icon, label, value, onPress }: RowProps) {
  const { colors } = useTheme();
  const styles = useStyles();
  const content = (
    <>
      <AppIcon name={icon} size={20} color={colors.textMuted} />
      <View style={styles.texts}>
        <AppText preset="caption" style={styles.label}>
          {label}
        </AppText>
        <AppText preset="callout" style={onPress && styles.link}>
          {value}
        </AppText>
      </View>
    </>
  );
  // A plain View keeps the row from being announced as a link that does nothing.
  if (!onPress) {
    return (
      <View testID={testID} style={styles.row}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      testID={testID}
      role="link"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      {content}
    </Pressable>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.lg,
    minHeight: 64,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
  },
  pressed: { backgroundColor: colors.surfaceMuted },
  texts: { flex: 1, gap: spacing._2xs },
  label: { color: colors.textMuted },
  link: { color: colors.accentText },
}));
