/*
 * Lays out a requested account change for the person who has to answer it: a heading named after
 * the action, then a card with the merchant, the values concerned and the IP hint. The session is
 * passed down whole, and the card picks its rows from the summary. Apart from the heading, only
 * the password notice goes by the action; the other optional rows go by which values are there.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { AccountActionSession } from '@/services/api/approvals';
import { AppText } from '@/ui/AppText';
import { MaterialIcons } from '@/ui/iconGlyphs';
import { themedStyles, useTheme } from '@/ui/theme';

import { actionTitle } from './accountActionTexts';

/** What would change, and for whom. */
export function AccountActionRequest(session: AccountActionSession) {
  const { t } = useTranslation();
  return (
    <>
      <AppText role="heading" preset="title3">
        {actionTitle(t, session.action)}
      </AppText>
      <Changes {...session} />
    </>
  );
}

function Changes({ action, merchantName, ipHint, summary }: AccountActionSession) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // The replacement is nested under the original account, so without an original neither of them
  // appears, nor does the binding notice. With an original alone, its row and the notice are
  // shown.
  const { originalAccount, replacementAccount, replacementWallet } = summary;
  // No new password is shown for these actions, only a notice that one is set. CHANGE_PASSWORD
  // with just an accountEmail in the summary thus gives the merchant, the login email, the notice
  // and the IP hint.
  const isPassword = action === 'CHANGE_PASSWORD' || action === 'SET_PASSWORD';
  // The replacement's account and wallet share one value on two lines. filter(Boolean) drops a
  // missing wallet before the join, so that no empty second line is left.
  return (
    <View style={styles.card}>
      <Detail label={t('accountAction.merchant')} value={merchantName} />
      {originalAccount && (
        <>
          <Detail label={t('accountAction.originalAccount')} value={originalAccount} />
          {replacementAccount && (
            <Detail
              label={t('accountAction.replacementAccount')}
              value={[replacementAccount, replacementWallet].filter(Boolean).join('\n')}
            />
          )}
          <Notice text={t('accountAction.bindingNotice')} />
        </>
      )}
      {summary.accountEmail && (
        <Detail label={t('accountAction.loginEmail')} value={summary.accountEmail} />
      )}
      {summary.newEmail && (
        <Detail
          icon={
            <MaterialIcons aria-hidden name="mail-outline" size={18} color={colors.textMuted} />
          }
          label={t('accountAction.newEmailLabel')}
          value={summary.newEmail}
        />
      )}
      {summary.newPhone && (
        <Detail label={t('accountAction.newPhoneLabel')} value={summary.newPhone} />
      )}
      {isPassword && <Notice text={t('accountAction.newPasswordNotice')} />}
      <Detail label={t('accountAction.ipHint')} value={ipHint} />
    </View>
  );
}

/**
 * The icon is optional and simply takes the first place in the row; without one the label begins
 * at the edge.
 */
function Detail({ icon, label, value }: { icon?: ReactNode; label: string; value: string }) {
  const styles = useStyles();
  return (
    <View style={styles.detail}>
      {icon}
      <AppText preset="subhead" style={styles.label}>
        {label}
      </AppText>
      <AppText preset="subhead" style={styles.value}>
        {value}
      </AppText>
    </View>
  );
}

function Notice({ text }: { text: string }) {
  const styles = useStyles();
  return (
    <AppText preset="footnote" style={styles.notice}>
      {text}
    </AppText>
  );
}

/**
 * A label stops at half the row, so that a long translation can't push the value out. The notice
 * is a text with a background of its own, and iOS rounds its corners only together with overflow
 * 'hidden'.
 */
const useStyles = themedStyles(({ card, colors, radius, spacing }) => ({
  card: { ...card, padding: spacing.lg, gap: spacing.lg },
  detail: { flexDirection: 'row', gap: spacing.sm },
  label: { maxWidth: '50%', color: colors.textMuted },
  value: { flex: 1, minWidth: 0, textAlign: 'right' }, // else a long address is cut off in browsers
  notice: {
    padding: spacing.md,
    borderRadius: radius.md,
    overflow: 'hidden',
    backgroundColor: colors.highlightSoft,
  },
}));
