import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { ConsumerMerchant } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { themedStyles } from '@/ui/theme';

import { businessStatusAt } from '../hours/businessStatusAt';
import { businessStatusText } from '../hours/businessStatusText';
import { useBusinessClock } from '../hours/useBusinessClock';

export function IssuerHeader({ merchant }: { merchant: ConsumerMerchant }) {
  const { t } = useTranslation();
  const styles = useStyles();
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
        <OpenNow merchant={merchant} />
      </View>
    </View>
  );
}

function OpenNow({ merchant }: { merchant: ConsumerMerchant }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const status = businessStatusAt(merchant.businessHours, useBusinessClock(), merchant.timeZone);
  if (!status) return null;
  return (
    <AppText
      testID="issuer-info-status"
      preset="subhead"
      style={status.open ? styles.open : styles.closed}
    >
      {businessStatusText(status, t)}
    </AppText>
  );
}

const useStyles = themedStyles(({ colors, spacing, tag }) => ({
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg, padding: spacing.xl },
  texts: { flex: 1, gap: spacing._2xs },
  name: { fontWeight: '600' },
  businessType: { color: colors.textMuted },
  open: { fontWeight: '600', color: tag.success.text },
  closed: { fontWeight: '600', color: tag.warning.text },
}));
