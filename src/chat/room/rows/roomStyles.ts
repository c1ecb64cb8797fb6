import { themedStyles } from '@/ui/theme';

/** The look that the rows of a room share. */
export const useRoomStyles = themedStyles(({ colors, palette, radius, spacing }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.xs,
  },
  rowMe: { justifyContent: 'flex-end' },
  column: { maxWidth: '78%', alignItems: 'flex-start', gap: spacing._2xs },
  columnMe: { alignItems: 'flex-end' },
  press: { maxWidth: '100%' },
  still: { cursor: 'auto' },

  bubble: {
    maxWidth: '100%',
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.xl,
    borderWidth: 1,
  },
  bubbleMe: {
    backgroundColor: palette.graphite,
    borderColor: palette.graphite,
    borderBottomRightRadius: radius.xs,
  },
  bubbleOther: {
    backgroundColor: colors.surface,
    borderColor: colors.border,
    borderBottomLeftRadius: radius.xs,
  },
  bubbleSending: { opacity: 0.55 },
  bubbleImage: {
    overflow: 'hidden',
    paddingHorizontal: 0,
    paddingVertical: 0,
    borderWidth: 0,
    backgroundColor: colors.surfaceMuted,
  },
  textMe: { color: colors.onDark },
  custom: { fontStyle: 'italic', color: colors.textMuted },
  customMe: { color: colors.onDark, opacity: 0.8 },
  link: { textDecorationLine: 'underline' },

  quote: {
    borderLeftWidth: 2,
    borderLeftColor: colors.borderStrong,
    paddingLeft: spacing.sm,
    marginBottom: spacing.xs,
    opacity: 0.8,
  },
  quoteMe: { borderLeftColor: colors.onDark },

  sender: { color: colors.textMuted, marginLeft: spacing.xs },
  time: { color: colors.textTertiary, fontVariant: ['tabular-nums'], marginHorizontal: spacing.xs },
  failed: { color: colors.dangerText, marginHorizontal: spacing.xs },
  day: { textAlign: 'center', color: colors.textMuted, paddingVertical: spacing.md },

  pendingOverlay: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.xs,
    backgroundColor: 'rgba(0,0,0,0.35)',
  },
  pendingText: { color: '#FFFFFF', fontSize: 13, fontVariant: ['tabular-nums'] },
}));
