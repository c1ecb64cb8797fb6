/*
 * Lays out a title with an optional time beside it and one line of subtitle below. The caller
 * supplies the current time, so the component reads no clock. When useIsCrowded says so, the first
 * line changes from cutting the title short to wrapping.
 */
import { type ColorValue, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatConversationTime } from '@/i18n/dates';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

type Props = {
  title: string;
  /** For screen readers, where the title alone doesn't say what its colour does. */
  titleLabel?: string;
  /**
   * Both colours are optional and come last in their style lists, so they win over the defaults.
   */
  titleColor?: ColorValue;
  subtitle: string;
  subtitleColor?: ColorValue;
  /**
   * The time is drawn only above 0. A missing value becomes 0 and an unreadable date is NaN; both
   * fail that comparison, so callers need no check of their own.
   */
  at?: number;
  now: number;
};

/** What every row of the tab says: who, when, and the last words. */
export function RowTexts(props: Props) {
  const { title, titleLabel, titleColor, subtitle, subtitleColor, at = 0, now } = props;
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  // Normally the title takes the free width with flex and is cut after one line, which keeps the
  // time at the end. When crowded it gives up flex and may use two lines, and the time can wrap
  // below it instead of squeezing it.
  const isCrowded = useIsCrowded();
  return (
    <View style={styles.texts}>
      <View style={[styles.line, isCrowded && styles.wrapped]}>
        <AppText
          aria-label={titleLabel}
          preset="headline"
          numberOfLines={isCrowded ? 2 : 1}
          style={[!isCrowded && styles.title, titleColor && { color: titleColor }]}
        >
          {title}
        </AppText>
        {at > 0 && (
          <AppText preset="caption" style={styles.time}>
            {formatConversationTime(at, now, i18n.language, t)}
          </AppText>
        )}
      </View>
      <AppText
        preset="subhead"
        numberOfLines={1}
        style={[styles.subtitle, subtitleColor && { color: subtitleColor }]}
      >
        {subtitle}
      </AppText>
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  texts: { flex: 1, gap: spacing.xs },
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  wrapped: { flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 0 },
  title: { flex: 1 },
  time: { color: colors.textTertiary },
  subtitle: { color: colors.textMuted },
}));
