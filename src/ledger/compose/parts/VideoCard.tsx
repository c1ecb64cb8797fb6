/*
 * Shows the video of a draft as a card with a name and a remove button. Removing sets the draft's
 * video to null through the composer.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { useTheme } from '@/ui/theme';

import type { DraftVideo } from '../draft/draft';
import type { AttachmentProps } from './Attachments';
import { useCardStyles } from './cardStyles';
import { RemoveButton } from './RemoveButton';

/**
 * The video is passed apart from the draft, so it can't be null here.
 */
type Props = AttachmentProps & { video: DraftVideo };

/**
 * A video that is already posted gets a general label; one picked just now shows its file name,
 * cut to one line.
 */
export function VideoCard({ composer, isEditable, video }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useCardStyles();
  return (
    <View testID="compose-video-card" style={styles.card}>
      <AppIcon name="camera" size={22} color={colors.accent} />
      <AppText preset="subhead" numberOfLines={1} style={styles.texts}>
        {video.isPosted ? t('ledger.composeExistingVideo') : video.fileName}
      </AppText>
      <RemoveButton
        testID="compose-video-remove"
        aria-label={t('common.delete')}
        disabled={!isEditable}
        onPress={() => composer.change((now) => ({ ...now, video: null }))}
      />
    </View>
  );
}
