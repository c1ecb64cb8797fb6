import type { ReactElement } from 'react';
import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { LIST_METRICS } from '@/ui/listStyles';
import { themedStyles } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

type NamesProps = {
  name: string;
  /** The second line; none when there is nothing to add. */
  handle?: string | null;
  handleTestID?: string;
  /** What they wrote themselves. */
  message?: string;
};

type Props = NamesProps & {
  imageUrl?: string | null;
  avatarSize?: number;
  avatarTestID?: string;
  /** Stands in place of the picture, for example a button around it. */
  avatar?: ReactElement;
};

/** Picture and names, as every list of people shows them. Fills the width that a row leaves it. */
export function Person({
  imageUrl,
  avatarSize = LIST_METRICS.avatarSize,
  avatarTestID,
  avatar,
  ...names
}: Props) {
  const styles = useStyles();
  return (
    <View style={styles.person}>
      {avatar ?? (
        <Avatar testID={avatarTestID} size={avatarSize} label={names.name} imageUrl={imageUrl} />
      )}
      <Names {...names} />
    </View>
  );
}

function Names({ name, handle, handleTestID, message }: NamesProps) {
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  return (
    <View style={styles.names}>
      <AppText preset="headline" numberOfLines={1}>
        {name}
      </AppText>
      {handle ? (
        <AppText
          testID={handleTestID}
          preset="footnote"
          numberOfLines={isCrowded ? 2 : 1}
          style={styles.handle}
        >
          {handle}
        </AppText>
      ) : null}
      {message ? (
        <AppText preset="footnote" style={styles.handle}>
          {message}
        </AppText>
      ) : null}
    </View>
  );
}

const useStyles = themedStyles(({ colors, typography }) => ({
  person: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: LIST_METRICS.gap,
    minWidth: 9 * typography.headline.fontSize,
  },
  names: { flex: 1, minWidth: 0, gap: 2 },
  handle: { color: colors.textMuted },
}));
