/*
 * Draws an avatar as a button. `SIZE` sets both the picture and the extra touch area around it, so
 * the two change together.
 */
import { Pressable } from 'react-native';

import Avatar from '@/ui/Avatar';
import { touchTargetSlop } from '@/ui/touchTarget';

type Props = { label: string; imageUrl?: string | null; onPress: () => void; testID: string };

const SIZE = 32;

export const RowAvatar = ({ label, imageUrl, onPress, testID }: Props) => (
  <Pressable
    testID={testID}
    role="button"
    aria-label={label}
    hitSlop={touchTargetSlop(SIZE)}
    onPress={onPress}
  >
    <Avatar circle size={SIZE} label={label} imageUrl={imageUrl} />
  </Pressable>
);
