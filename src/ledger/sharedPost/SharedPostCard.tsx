/*
 * Lays out a loaded post as one scrolling card: the author and time, then the content, then the
 * interactions. A post and a favourite arrive in the same shape, and kind tells them apart for the
 * favourite's label and for the interactions. The only state set here is which picture is open:
 * PostContent sets it through onOpenImage, and PicturePreview shows it and clears it on close.
 */
import { useState } from 'react';
import { Pressable, ScrollView, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatConversationTime } from '@/i18n/dates';
import { labelled } from '@/i18n/labelled';
import { useClock } from '@/loading/useClock';
import { openRoute } from '@/platform/navigation';
import type { LedgerTargetKind } from '@/services/api/ledgerReactions';
import { useAppViewport } from '@/ui/AppWindow';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { PicturePreview } from '@/ui/media/PicturePreview';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { LedgerPostInteractions } from '../interactions/LedgerPostInteractions';
import { PostContent } from '../posts/PostContent';
import type { ShownPost } from '../records/favoriteActivityPost';
import { publicName } from '../records/names';

/**
 * post and kind have to belong together: post.id goes to the interactions along with kind, so a
 * favourite's id sent with the kind of a post would name another target.
 */
type Props = { post: ShownPost; kind: LedgerTargetKind; expandComments: boolean };

export function SharedPostCard({ post, kind, expandComments }: Props) {
  const { t, i18n } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // The content gets the viewport's width less 64, so 390 gives 326. The lower bound of 1 keeps a
  // narrow viewport from giving a negative width: 50 gives 1, not -14.
  const viewport = useAppViewport();
  const now = useClock([]);
  // null means that no picture is open. The preview below compares with null rather than testing
  // for truth, because 0 is the first picture.
  const [openedIndex, setOpenedIndex] = useState<number | null>(null);
  // The user, createdAt and images may be missing. Without a user id the author row is disabled;
  // without createdAt, Date.parse returns NaN, and formatConversationTime receives that; without
  // images the preview gets an empty list.
  const { id, user, createdAt, images, sourceAuthor } = post;
  // Goes from nickname to username to a general label, so the headline and the avatar have a text
  // even for a post without a user.
  const name = publicName(user, t('ledger.postLabel'));

  return (
    <ScrollView
      testID="shared-post-scroll"
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.content}
    >
      <View testID="shared-post-card" style={styles.card}>
        <Pressable
          testID="shared-post-author"
          role="button"
          disabled={!user?.id}
          onPress={() => openRoute('/ledger-profile', { userId: user?.id })}
          style={({ pressed }) => [styles.author, pressed && styles.pressed]}
        >
          <Avatar circle size={36} label={name} imageUrl={user?.avatarUrl} />
          <View style={styles.texts}>
            <AppText preset="headline" numberOfLines={1}>
              {name}
            </AppText>
            <AppText preset="caption" style={styles.muted}>
              {formatConversationTime(Date.parse(createdAt ?? ''), now, i18n.language, t)}
            </AppText>
          </View>
        </Pressable>
        {kind === 'FAVORITE' && (
          <AppText preset="footnote" style={styles.muted}>
            {t('ledger.favoriteActivity')}
          </AppText>
        )}
        {sourceAuthor ? (
          <AppText preset="footnote" style={styles.muted}>
            {labelled(t('ledger.favoriteOriginalAuthor'), sourceAuthor)}
          </AppText>
        ) : null}
        <PostContent
          post={post}
          testIDs={{
            imagePrefix: 'shared-post-image',
            videoPrefix: 'shared-post-video',
            link: 'shared-post-link',
            entity: 'shared-post-entity',
          }}
          width={Math.max(1, viewport.width - 64)}
          linkBackground={colors.bg}
          onOpenImage={setOpenedIndex}
        />
        <LedgerPostInteractions postId={id} targetKind={kind} initiallyOpen={expandComments} />
      </View>
      <PicturePreview
        preview={openedIndex === null ? null : { images: images ?? [], index: openedIndex }}
        onClose={() => setOpenedIndex(null)}
        testID="ledger-image-preview-backdrop"
      />
    </ScrollView>
  );
}

/**
 * texts takes the rest of the row beside the avatar, so a long name is cut to its one line instead
 * of running out of the card.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  content: { padding: spacing.lg, paddingBottom: spacing._4xl },
  card: {
    gap: spacing.md,
    padding: spacing.lg,
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
  },
  author: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: minTouchTarget(),
    gap: spacing.md,
  },
  texts: { flex: 1 },
  muted: { color: colors.textMuted },
  pressed: { opacity: 0.6 },
}));
