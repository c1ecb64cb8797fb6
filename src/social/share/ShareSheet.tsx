/*
 * Lays out the share panel: the card, strips of groups and friends, tiles for the other ways to
 * share, and a cancel button below the scrolling part. The targets are loaded here and go both to
 * `useSharing`, which turns presses into actions, and to the strips and the picker, which draw
 * them. All of these get the same `sharing` object, so one running action disables every tile and
 * its failure is reported in one place. `isPicking` swaps the whole view for the friend picker
 * while the hooks above it keep their state.
 */
import { useRef, useState } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import Button from '@/ui/Button';
import { themedStyles, useTheme } from '@/ui/theme';

import type { ShareContent } from '../public/shareContent';
import { FadingScroll } from './FadingScroll';
import { SharePicker } from './SharePicker';
import { SharePreview } from './SharePreview';
import { FriendStrip, GroupStrip } from './ShareStrips';
import { ShareTile } from './ShareTile';
import { useShareTargets } from './useShareTargets';
import { useSharing } from './useSharing';

type Props = { content: ShareContent; isOpen: () => boolean; onClose: () => void };

/** What stands in the open share panel. */
export function ShareSheet({ content, isOpen, onClose }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const targets = useShareTargets();
  const sharing = useSharing({ content, targets, isOpen, onClose });
  const [isPicking, setPicking] = useState(false);
  // Starts with the same test as the card's own state. Content without a picture never reports
  // `onDrawn`, so starting at false would leave its poster tile disabled forever.
  const [isPosterReady, setPosterReady] = useState(!content.imageUrl);
  // Points at the card's inner view while the card is mounted. It is null while the picker is
  // shown, which `sharePoster` checks before it takes a picture.
  const preview = useRef<View>(null);

  // Built before the branch because both views show it: a send can fail from a strip here or from
  // the picker. A failed favorite can only start from the main view and has its own text there.
  const sendFailed = sharing.failed === 'sending' && (
    <AppText role="alert" preset="footnote" style={styles.error}>
      {t('chatx.sendFailed')}
    </AppText>
  );
  // This return has to stay below all hooks, since React needs them to run in the same order on
  // every render.
  if (isPicking) {
    return (
      <SharePicker
        targets={targets}
        sharing={sharing}
        alert={sendFailed}
        onBack={() => setPicking(false)}
      />
    );
  }
  const icon = { size: 26, color: colors.text };
  // Cancel isn't disabled while something runs. Closing makes `isOpen` false, and the running
  // action looks at that before its next step.
  return (
    <>
      <FadingScroll>
        <SharePreview
          card={preview}
          content={content}
          onDrawn={() => setPosterReady(true)}
          onPress={sharing.openContent}
        />
        {sharing.failed === 'favorite' && (
          <AppText role="alert" preset="footnote" style={styles.error}>
            {t('chatx.actionFailed')}
          </AppText>
        )}
        {sendFailed}
        <GroupStrip targets={targets} sharing={sharing} />
        <FriendStrip targets={targets} sharing={sharing} onMore={() => setPicking(true)} />
        <View style={styles.channels}>
          <ShareTile
            testID="share-ch-friend"
            label={t('share.toFriend')}
            picture={<AppIcon name="person-add" {...icon} />}
            disabled={sharing.isBusy}
            onPress={() => setPicking(true)}
          />
          <ShareTile
            testID="share-ch-ledger"
            label={t('share.toLedger')}
            picture={<AppIcon name="chat-square" {...icon} />}
            disabled={sharing.isBusy}
            onPress={sharing.postToLedger}
          />
          <ShareTile
            testID="share-ch-more"
            label={t('share.more')}
            picture={<AppIcon name="share" {...icon} />}
            disabled={sharing.isBusy}
            onPress={sharing.shareWithApps}
          />
          <ShareTile
            testID="share-ch-poster"
            label={t('share.poster')}
            picture={<AppIcon name="share" {...icon} />}
            disabled={sharing.isBusy || !isPosterReady}
            isBusy={sharing.way === 'poster'}
            onPress={() => sharing.sharePoster(preview)}
          />
          {content.kind !== 'profile' && (
            <ShareTile
              testID="share-ch-favorite"
              label={t('share.favorite')}
              picture={<AppText style={styles.star}>★</AppText>}
              disabled={sharing.isBusy}
              isBusy={sharing.way === 'favorite'}
              onPress={sharing.saveAsFavorite}
            />
          )}
        </View>
      </FadingScroll>
      <Button
        testID="share-cancel"
        variant="text"
        label={t('common.cancel')}
        onPress={onClose}
        style={styles.cancel}
      />
    </>
  );
}

/**
 * The 16 at each side of `channels` has to match `SIDE_PADDING` in ShareTile. With 24 here, four
 * tiles would need 16 more than the row offers, and the last one would wrap.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  error: { textAlign: 'center', padding: spacing.xs, color: colors.dangerText },
  channels: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 16 },
  star: { fontSize: 26, lineHeight: 32 },
  cancel: { height: 44, marginHorizontal: 16 },
}));
