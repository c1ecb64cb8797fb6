import { LIST_METRICS, listStyles } from '@/ui/listStyles';
import { themedStyles } from '@/ui/theme';

/** A row with somebody in it, and room for buttons beside them. */
export const useRowStyles = themedStyles((theme) => {
  const { item, pressed } = listStyles(theme);
  return {
    row: {
      ...item,
      flexDirection: 'row',
      flexWrap: 'wrap', // buttons that would leave a name no room go below it
      alignItems: 'center',
      alignContent: 'center',
      justifyContent: 'flex-end',
      gap: LIST_METRICS.gap,
      minHeight: LIST_METRICS.minRowHeight,
      paddingVertical: theme.spacing.sm,
    },
    pressed,
  };
});
