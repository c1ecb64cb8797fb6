/*
 * Shows the user's own QR card and offers to save or share it as a picture. The profile comes from
 * useOwnCard and is undefined until it is loaded; until then the card shows "--" and a spinner,
 * and both buttons are disabled. One ref joins the screen to the picture: it sits on the card's
 * View, and useCardPicture captures just that view, so the title and the buttons stay out of the
 * image.
 */
import { useRef } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { GhostButton, PrimaryButton } from '@/ui/Button';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { Person } from '../Person';
import { FriendQrCode } from './FriendQrCode';
import { useCardPicture } from './useCardPicture';
import { useOwnCard } from './useOwnCard';

/** The card that makes friends: others scan it, from this screen or from a picture of it. */
export function MyQrCardScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const profile = useOwnCard();
  // Has to stay on the card's own View: useCardPicture throws if it is empty when the picture is
  // taken. That View is not collapsable because Android may otherwise flatten a plain layout view
  // away and leave nothing to capture.
  const card = useRef<View>(null);
  const picture = useCardPicture(card);

  return (
    <TitledPage title={t('chatx.myQrCardTitle')}>
      <ScrollView contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}>
        {/* Without a shadow, which browsers would draw into the picture as a grey bar. */}
        <View ref={card} collapsable={false} style={styles.card}>
          <View style={styles.identity}>
            <Person
              avatarSize={52}
              name={profile?.nickname || '--'}
              handle={profile?.bio}
              imageUrl={profile?.avatarUrl}
            />
          </View>
          <FriendQrCode testID="my-qr-card-box" profile={profile} size={188} boxSize={220} />
          <AppText preset="footnote" style={styles.hint}>
            {t('chatx.myQrCardHint')}
          </AppText>
        </View>
        <PrimaryButton
          testID="my-qr-card-save"
          label={t('chatx.saveAsImage')}
          disabled={!profile}
          loading={picture.isSaving}
          onPress={picture.save}
        />
        <GhostButton
          testID="my-qr-card-share"
          label={t('chatx.shareMyQrCard')}
          disabled={!profile}
          loading={picture.isSharing}
          onPress={picture.share}
        />
      </ScrollView>
    </TitledPage>
  );
}

/**
 * The theme's card style is spread first, so that the alignment, gap, padding and margin given
 * after it win.
 */
const useStyles = themedStyles(({ card, colors, spacing }) => ({
  content: {
    alignSelf: 'center',
    width: '100%',
    maxWidth: 440,
    gap: spacing.md,
    padding: spacing.xl,
  },
  card: {
    ...card,
    alignItems: 'center',
    gap: spacing.xl,
    padding: spacing._2xl,
    marginBottom: spacing.md,
  },
  identity: { flexDirection: 'row', alignSelf: 'stretch' },
  hint: { textAlign: 'center', color: colors.textMuted },
}));
