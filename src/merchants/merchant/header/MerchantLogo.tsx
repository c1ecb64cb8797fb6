/*
 * Draws a merchant's picture at size 64 and, where there is one to enlarge, lets a tap show it at
 * 160 in a stage. One local flag drives this: the small picture sets it, and both the stage's own
 * close request and a tap on the large picture clear it.
 */
import { useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';

import { useTranslation } from '@/i18n';
import Avatar from '@/ui/Avatar';
import { PictureStage } from '@/ui/media/PictureStage';
import { useNameLetters } from '@/ui/nameLetters';

type Props = { name: string; logoUrl?: string | null };

/** The logo of a merchant; a tap shows it large. */
export function MerchantLogo({ name, logoUrl }: Props) {
  const { t } = useTranslation();
  const { initialsFor } = useNameLetters();
  const [isLarge, setLarge] = useState(false);
  const close = () => setLarge(false);
  const look = { label: name, initials: initialsFor(name), imageUrl: logoUrl };

  // Null, undefined and an empty string all end here, without a button. The hooks stand above
  // because React needs the same ones on each render.
  if (!logoUrl) return <Avatar {...look} size={64} bordered />;
  return (
    <>
      <Pressable role="button" aria-label={name} onPress={() => setLarge(true)}>
        <Avatar {...look} size={64} bordered />
      </Pressable>
      <PictureStage visible={isLarge} label={name} onClose={close}>
        <Pressable
          role="button"
          aria-label={t('common.close')}
          onPress={close}
          style={styles.viewer}
        >
          <Avatar {...look} size={160} />
        </Pressable>
      </PictureStage>
    </>
  );
}

const styles = StyleSheet.create({
  viewer: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
