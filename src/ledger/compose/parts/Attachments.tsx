/*
 * Shows what a draft carries besides its text and lets the user take the shared card away. The
 * parts get the draft as a prop and the composer to change it with, so what is shown follows from
 * the draft alone.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import { LedgerEntityCard } from '../../posts/LedgerEntityCard';
import type { Composer } from '../createComposer';
import type { Draft } from '../draft/draft';
import { LinkCard } from './LinkCard';
import { LinkField } from './LinkField';
import { MediaGrid } from './MediaGrid';
import { RemoveButton } from './RemoveButton';
import { VideoCard } from './VideoCard';

export type AttachmentProps = { composer: Composer; draft: Draft; isEditable: boolean };

/** What goes with the text: a shared card alone, or pictures or a video, and a link. */
export function Attachments(props: AttachmentProps) {
  // Both hooks stand before the early return, since React needs the same hooks in each render.
  const { t } = useTranslation();
  const styles = useStyles();
  const { composer, draft, isEditable } = props;
  // A shared card hides everything else, even pictures or a link that the draft may hold.
  if (draft.entity) {
    // Removing it changes the draft as it is at the press, not the one drawn here, so newer text
    // isn't lost. After that the other parts appear.
    return (
      <View style={styles.entity}>
        <AppText preset="subhead" style={styles.label}>
          {t('ledger.composeCardLabel')}
        </AppText>
        <LedgerEntityCard
          testID="compose-entity-card"
          entity={draft.entity}
          removeButton={
            <RemoveButton
              testID="compose-entity-card-remove"
              aria-label={t('ledger.composeLinkRemove')}
              disabled={!isEditable}
              onPress={() => composer.change((now) => ({ ...now, entity: null }))}
            />
          }
        />
      </View>
    );
  }
  // The field for a link gives way as soon as a link is there, whether it was typed or found in
  // the text.
  return (
    <>
      <MediaGrid {...props} />
      {draft.linkField.isOpen && !draft.link && <LinkField {...props} />}
      {draft.video && <VideoCard {...props} video={draft.video} />}
      {draft.link && <LinkCard {...props} link={draft.link} />}
    </>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  entity: { gap: spacing.sm },
  label: { color: colors.textMuted },
}));
