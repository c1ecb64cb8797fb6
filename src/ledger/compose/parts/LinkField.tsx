/*
 * Lets the author type an address and turns it into a link card. The typed text lives in the
 * draft, where publishing reads it too, while the busy state belongs to this field. Submitting
 * reads the address, asks the composer for a preview and puts that into the draft.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { failedLoadText } from '@/i18n/apiErrors';
import { isOutcomeUnknown } from '@/services/api/apiError';
import { FormField } from '@/ui/form/FormField';
import { InlineButton } from '@/ui/form/InlineButton';

import { withTypedLink } from '../draft/draft';
import { readTypedLink } from '../draft/links';
import type { AttachmentProps } from './Attachments';

/** Attaches a link that the text doesn't name. */
export function LinkField({ composer, draft, isEditable }: AttachmentProps) {
  const { t } = useTranslation();
  const { text } = draft.linkField;
  const [isBusy, setBusy] = useState(false);

  // The enter key gets here without passing the disabled state of the button, so the same
  // conditions are checked again. Text that gives no address ends quietly.
  async function submit() {
    const url = readTypedLink(text);
    if (!url || isBusy || !isEditable) return;
    setBusy(true);
    try {
      const preview = await composer.previewLink(url);
      // Works on the draft as it is when the preview arrives, so edits made during the wait are
      // kept.
      composer.change((now) => withTypedLink(now, preview));
    } catch (error) {
      // Publishing asks for the same link, and tells by itself.
      if (!composer.isIdle()) return;
      // An unknown outcome says nothing about the link, so it is told as a failed load and not as
      // an invalid link.
      if (isOutcomeUnknown(error)) composer.showToast(failedLoadText(t, error));
      else composer.showFailure(t('ledger.composeLinkInvalid'), error);
    }
    setBusy(false);
  }

  return (
    <View testID="compose-link-input-row">
      <FormField
        testID="compose-link-input"
        label={t('ledger.composeLinkPlaceholder')}
        placeholder={t('ledger.composeLinkPlaceholder')}
        autoFocus
        inputMode="url"
        autoCapitalize="none"
        autoCorrect={false}
        enterKeyHint="done"
        submitBehavior="submit"
        isBusy={!isEditable}
        value={text}
        onChangeText={(typed) =>
          composer.change((now) => ({ ...now, linkField: { isOpen: true, text: typed } }))
        }
        onSubmitEditing={submit}
        trailing={
          <InlineButton
            testID="compose-link-input-confirm"
            label={t('ledger.composeLinkConfirm')}
            aria-busy={isBusy}
            disabled={text.trim() === '' || isBusy || !isEditable}
            onPress={submit}
          />
        }
      />
    </View>
  );
}
