import { themedStyles } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

/** One line that stands for something attached. */
export const useCardStyles = themedStyles(({ colors, radius, spacing }) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: minTouchTarget() + 8,
    gap: spacing.md,
    paddingVertical: spacing.xs,
    paddingLeft: spacing.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  texts: { flex: 1, minWidth: 0 },
  image: { width: 40, height: 40, borderRadius: radius.sm },
  url: { color: colors.textMuted },
}));
