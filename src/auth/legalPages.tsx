/*
 * Turns two fixed translation keys into links to web pages and sets both into a centred line that
 * wraps. LegalLink finds the file name by the same key that gives its label and opens it below the
 * website address from the app's settings. TermsLine puts the caller's opening words before the
 * first link and a joining text between the two.
 */
import { View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { appInfo } from '@/platform/appInfo';
import { externalLinks } from '@/platform/externalLinks';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import { InlineButton } from '@/ui/form/InlineButton';

/**
 * The key serves as label and as lookup, so a new entry also needs a translation under that key.
 * 'auth.privacyPolicy', for example, opens `<websiteUrl>/privacy-policy.html`.
 */
const pages = {
  'auth.termsOfService': 'terms-of-service.html',
  'auth.privacyPolicy': 'privacy-policy.html',
} as const;

export function LegalLink({ page }: { page: keyof typeof pages }) {
  const { t } = useTranslation();
  return (
    <InlineButton
      role="link"
      preset="footnote"
      label={t(page)}
      onPress={() =>
        void externalLinks.openWebPage(`${appInfo.settings.websiteUrl}/${pages[page]}`)
      }
    />
  );
}

/** The sentence under a form, with the two pages in it. */
export function TermsLine({ start }: { start: TextKey }) {
  const styles = useStyles();
  const { t } = useTranslation();
  return (
    <View style={styles.line}>
      <AppText preset="footnote" style={styles.text}>
        {t(start)}
      </AppText>
      <View style={styles.link}>
        <LegalLink page="auth.termsOfService" />
      </View>
      <AppText preset="footnote" style={styles.text}>
        {t('auth.termsAnd')}
      </AppText>
      <View style={styles.link}>
        <LegalLink page="auth.privacyPolicy" />
      </View>
    </View>
  );
}

const useStyles = themedStyles(({ colors }) => ({
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
  },
  link: { marginVertical: -8 }, // large for the finger, but no gap between the lines for the eye
  text: { color: colors.textMuted, textAlign: 'center' },
}));
