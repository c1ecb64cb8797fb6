/*
 * Shows the account's picture in a ring, or a drawn icon whenever there is no picture to show. The
 * hook loads the address again when the account revision changes, a switch ends or the profile
 * reports a change. It stamps the result with its revision, and rendering compares that stamp with
 * the current one.
 */
import { useEffect, useState, useSyncExternalStore } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { accountScreenStore, authStore } from '@/session';

import AppIcon from '../AppIcon';

type Props = { color: string; size?: number; focused: boolean };

/** The signed-in person's picture, never the previous one's. */
function useOwnAvatar() {
  const { revision, switching } = useSyncExternalStore(
    accountScreenStore.subscribe,
    accountScreenStore.getSnapshot,
  );
  const [avatar, setAvatar] = useState({ revision: -1, url: '', hasFailed: false });

  useEffect(() => {
    // Counts the requests of this effect run, so that an answer overtaken by a newer request is
    // dropped.
    let latest = 0;
    const refresh = async () => {
      latest += 1;
      const mine = latest;
      const user = await authStore.getAuthUser().catch(() => null);
      if (mine !== latest) return;
      setAvatar({ revision, url: user?.avatarUrl?.trim() ?? '', hasFailed: false });
    };
    const unsubscribe = authStore.subscribeProfile(refresh);
    if (!switching) void refresh();
    return () => {
      // Requests count from 1, so none still pending can match -1 after the cleanup.
      latest = -1;
      unsubscribe();
    };
  }, [revision, switching]);

  // State from the former revision survives until the next load ends; this check hides it at once.
  const isOwn = !switching && avatar.revision === revision && !avatar.hasFailed;
  return {
    url: isOwn ? avatar.url : '',
    // After a loading error the icon stands in until the next refresh clears the flag.
    giveUp: () => setAvatar((current) => ({ ...current, hasFailed: true })),
  };
}

export function DockProfileIcon({ color, size = 24, focused }: Props) {
  const { url, giveUp } = useOwnAvatar();
  if (!url) return <AppIcon name="dgq-user-business" color={color} size={size} filled={focused} />;

  // At size 24 the ring is 28 wide; border and padding take 3 on each side, leaving 22 for the
  // picture.
  const diameter = size + 4;
  return (
    <View
      testID="dock-profile-avatar"
      aria-hidden
      style={[
        styles.ring,
        {
          width: diameter,
          height: diameter,
          borderRadius: diameter / 2,
          borderColor: focused ? color : 'transparent',
        },
      ]}
    >
      <Image
        key={url}
        source={{ uri: url }}
        onError={giveUp}
        style={[styles.picture, { borderRadius: diameter / 2 }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { borderWidth: 1.5, padding: 1.5 },
  picture: { flex: 1, resizeMode: 'cover' },
});
