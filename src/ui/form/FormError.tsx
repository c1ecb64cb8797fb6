import { AppText } from '../AppText';
import { useTheme } from '../theme';

/** What went wrong, read out as soon as it appears. */
export function FormError({ text }: { text: string }) {
  const { colors } = useTheme();
  return (
    <AppText
      role="alert"
      aria-live="polite"
      style={{ color: colors.dangerText, textAlign: 'center' }}
    >
      {text}
    </AppText>
  );
}
