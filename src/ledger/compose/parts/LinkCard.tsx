/*
 * Shows the link attached to a draft as a card with its picture, title and address. It only reads
 * the preview; removing goes through the composer, which changes the draft the card is drawn from.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { Image } from '@/ui/Image';

import { type LinkCard as Link, withoutLink } from '../draft/draft';
import type { AttachmentProps } from './Attachments';
import { useCardStyles } from './cardStyles';
import { RemoveButton } from './RemoveButton';

/**
 * The link comes apart from the draft, so it can't be null here.
 */
type Props = AttachmentProps & { link: Link };

export function LinkCard({ composer, isEditable, link }: Props) {
  const { t } = useTranslation();
  const styles = useCardStyles();
  // Without a title the address takes its place and shows twice; without a picture the texts use
  // the whole width.
  const { url, title, imageUrl } = link.preview;
  return (
    <View testID="compose-link-card" style={styles.card}>
      {imageUrl ? (
        <Image source={{ uri: imageUrl }} contentFit="cover" style={styles.image} />
      ) : null}
      <View style={styles.texts}>
        <AppText preset="subhead" numberOfLines={2}>
          {title || url}
        </AppText>
        <AppText preset="caption" numberOfLines={1} style={styles.url}>
          {url}
        </AppText>
      </View>
      <RemoveButton
        testID="compose-link-remove"
        aria-label={t('ledger.composeLinkRemove')}
        disabled={!isEditable}
        onPress={() => composer.change(withoutLink)}
      />
    </View>
  );
}
