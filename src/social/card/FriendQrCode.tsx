import { StyleSheet, View } from 'react-native';

import type { ConsumerProfile } from '@/services/api/types';
import { QrCode } from '@/ui/QrCode';
import { Spinner } from '@/ui/Spinner';
import { useTheme } from '@/ui/theme';

import { friendCode } from './friendCode';

const LOGO_SHARE = 0.22; // the code can be read with so much of it covered

type Props = {
  profile: ConsumerProfile | undefined;
  size: number;
  /** Of the white square around the code. */
  boxSize: number;
  testID: string;
};

/** The user's own code on white; a spinner until it is known whose it is. */
export function FriendQrCode({ profile, size, boxSize, testID }: Props) {
  const { colors } = useTheme();
  const logoSize = Math.round(LOGO_SHARE * size);
  return (
    <View testID={testID} style={[styles.box, { width: boxSize, height: boxSize }]}>
      {profile ? (
        <QrCode
          value={friendCode(profile)}
          size={size}
          level="H"
          logo={
            profile.avatarUrl
              ? { url: profile.avatarUrl, size: logoSize, radius: logoSize / 2 }
              : undefined
          }
        />
      ) : (
        <Spinner color={colors.accent} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 16,
    backgroundColor: '#FFFFFF',
  },
});
