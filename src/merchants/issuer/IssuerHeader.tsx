/*
 * Introduces a merchant with their logo beside their name, kind of business and opening status,
 * the last of which OpenNow works out from the whole merchant.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { ConsumerMerchant } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { themedStyles } from '@/ui/theme';

import { OpenNow } from '../hours/OpenNow';

export function IssuerHeader({ merchant }: { merchant: ConsumerMerchant }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // The avatar gets an empty label when there is no name. A business type without a translation
  // appears as the server sent it, because the raw value is also the default text; an empty or
  // missing type leaves its line out.
  const { name, logoUrl, businessType } = merchant;
  return (
    <View testID="issuer-info-header" style={styles.header}>
      <Avatar testID="issuer-info-logo" label={name ?? ''} imageUrl={logoUrl} size={56} />
      <View style={styles.texts}>
        <AppText preset="title3" style={styles.name}>
          {name}
        </AppText>
        {businessType ? (
          <AppText preset="subhead" style={styles.businessType}>
            {t(`businessType.${businessType}`, { defaultValue: businessType })}
          </AppText>
        ) : null}
        <OpenNow merchant={merchant} testID="issuer-info-status" preset="subhead" />
      </View>
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg, padding: spacing.xl },
  texts: { flex: 1, gap: spacing._2xs },
  name: { fontWeight: '600' },
  businessType: { color: colors.textMuted },
}));
