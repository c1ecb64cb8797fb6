/*
 * Draws a still picture of the sign-up page for the mockups: a status bar, the logo, a card with a
 * form, and a row of languages. The fields and languages are plain text drawn from fixed lists, so
 * nothing can be typed or chosen, and the screen keeps no state.
 */
import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { TavrinLogo } from '@/ui/TavrinLogo';
import { themedStyles, useTheme } from '@/ui/theme';

import { MockStatusBar } from './DeviceShell';
import { MockPage } from './MockPage';
import { MockButton, MutedCard } from './mockParts';
import { SAMPLE_PHONE } from './sampleMerchants';

/**
 * The values are what the boxes show, a sample or a hint alike, all in the same text style. Labels
 * serve as React keys and must differ from each other.
 */
const fields = [
  { label: '手机号 / 邮箱', value: SAMPLE_PHONE },
  { label: '验证码', value: '输入 6 位验证码' },
  { label: '设置密码', value: '••••••••' },
];

/**
 * Takes no props; colours and spacing come from the theme, and the texts are written here in place
 * of translation keys.
 */
export function ConsumerPptV2AuthScreen() {
  // `MockButton` is given its colours by the caller, so the label colour of the theme's primary
  // button is read here to go with the accent fill.
  const { buttons, colors } = useTheme();
  const styles = useStyles();
  return (
    <MockPage testID="consumer-ppt-v2-auth-screen" style={styles.page}>
      <View style={styles.phone}>
        <MockStatusBar title="创建账户" />
        <View testID="consumer-ppt-v2-auth-title" style={styles.logo}>
          <TavrinLogo width={180} height={60} />
        </View>
        <AppText preset="callout" style={styles.claim}>
          数字卡包
        </AppText>
        <MutedCard testID="consumer-ppt-v2-auth-form-card" style={styles.form}>
          {fields.map(({ label, value }) => (
            <View key={label} style={styles.field}>
              <AppText preset="footnote" style={styles.label}>
                {label}
              </AppText>
              <View style={styles.box}>
                <AppText preset="callout">{value}</AppText>
              </View>
            </View>
          ))}
          <MockButton label="创建账户" fill={colors.accent} ink={buttons.primary.label.color} />
        </MutedCard>
        <View testID="consumer-ppt-v2-auth-language-row" style={styles.languages}>
          {['中文', 'EN', 'FR'].map((language, index) => (
            <AppText
              key={language}
              preset="subhead"
              style={[styles.language, index === 0 && styles.chosen]}
            >
              {language}
            </AppText>
          ))}
        </View>
      </View>
    </MockPage>
  );
}

/**
 * `flexGrow` lets the page fill a tall screen, where the phone is centred, and still grow with its
 * content. `chosen` only changes the colour and must come after `language` in the style list to
 * win; the first language gets it.
 */
const useStyles = themedStyles(({ colors, curve, radius, shadow, spacing }) => ({
  page: { flexGrow: 1, justifyContent: 'center' },
  phone: {
    padding: spacing.lg,
    gap: spacing.lg,
    borderRadius: 30,
    borderCurve: curve.continuous,
    backgroundColor: colors.surface,
    ...shadow.md,
  },
  logo: { alignItems: 'center' },
  claim: { textAlign: 'center', color: colors.textMuted },
  form: { gap: spacing.lg },
  field: { gap: 6 },
  label: { fontWeight: '600', color: colors.textMuted },
  box: {
    padding: spacing.md,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  languages: { flexDirection: 'row', justifyContent: 'center', gap: spacing.xl },
  language: { fontWeight: '600', color: colors.textMuted },
  chosen: { color: colors.text },
}));
