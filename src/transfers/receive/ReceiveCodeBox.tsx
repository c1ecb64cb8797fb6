/*
 * Draws one of three things in a box of fixed size: a spinner, a notice that there is no code, or
 * the QR code itself. The payload is turned into text only in the last case, and the retry button
 * appears only if the caller gave onRetry.
 */
import { stringifyTavrinQr } from '@tavrin/shared-domain';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { InlineButton } from '@/ui/form/InlineButton';
import { QrCode } from '@/ui/QrCode';
import { Spinner } from '@/ui/Spinner';
import { themedStyles } from '@/ui/theme';

import type { ReceiveCode } from './loadReceiveCode';

type Props = { code: ReceiveCode; isLoading: boolean; onRetry?: () => void };

/** White in every theme, as the code needs it. */
export function ReceiveCodeBox({ code: { payload, avatarUrl }, isLoading, onRetry }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();

  // Loading has to be tested before the payload. The caller passes a code without a payload while
  // it loads, so the other order would show the alert during each load.
  if (isLoading) {
    return (
      <View style={styles.box}>
        <Spinner color={INK} />
      </View>
    );
  }
  if (!payload) {
    return (
      <View style={styles.box}>
        <AppText role="alert" preset="subhead" style={styles.missing}>
          {t('scan.codeUnavailableTitle')}
        </AppText>
        {onRetry && (
          <InlineButton
            testID="receive-retry"
            label={t('common.retry')}
            textStyle={styles.retry}
            onPress={onRetry}
          />
        )}
      </View>
    );
  }
  // Level H is the strongest QR error correction, which lets the code be read although the logo
  // covers its middle. A code of 172 in a box of 200 leaves a white margin of 14 on each side.
  return (
    <View role="img" aria-label={t('receive.qrCaption')} style={styles.box}>
      <QrCode
        testID="receive-code"
        value={stringifyTavrinQr(payload)}
        size={172}
        level="H"
        logo={avatarUrl ? { url: avatarUrl, size: 32, radius: 8 } : undefined}
      />
    </View>
  );
}

const INK = '#333333';

const useStyles = themedStyles(({ radius, spacing }) => ({
  box: {
    width: 200,
    height: 200,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    borderRadius: radius.lg,
    backgroundColor: '#FFFFFF',
  },
  missing: { color: INK, textAlign: 'center' },
  retry: { color: INK, textDecorationLine: 'underline' },
}));
