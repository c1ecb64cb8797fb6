/*
 * Shows the current language in a settings row and lets another be picked in a dialog. The same
 * dialog first lists the languages and then, once the change has succeeded, confirms it.
 */
import {
  changeLanguage,
  LANGUAGE_CODES,
  LANGUAGE_NAMES,
  type LanguageCode,
  useTranslation,
} from '@/i18n';
import { resolveSupportedLanguageCode } from '@/i18n/dates';
import AppDialog from '@/ui/AppDialog';
import { ListRow } from '@/ui/ListGroup';
import { useDialog } from '@/ui/useDialog';

import { RowIcon } from '../me/RowIcon';

export function LanguageRow() {
  const { t, i18n } = useTranslation();
  const { show, dialogProps } = useDialog();
  // What i18n reports is first resolved to a supported code, so that it can index the names and be
  // compared with the codes on offer.
  const current = resolveSupportedLanguageCode(i18n.resolvedLanguage ?? i18n.language);

  async function speak(code: LanguageCode) {
    if (code === current) return;
    try {
      await changeLanguage(code);
    } catch {
      return; // it could not be stored: the choice holds until the app is closed
    }
    // Names the language outright, because this t was taken in a render before the change.
    show(t('settings.langSwitched', { lng: code }), t('settings.langSwitchedTo', { lng: code }));
  }
  const choose = () =>
    show(t('settings.language'), undefined, [
      ...LANGUAGE_CODES.map((code) => ({
        text: code === current ? `${LANGUAGE_NAMES[code]} ✓` : LANGUAGE_NAMES[code],
        // The promise can be dropped here, as speak catches a failed change itself.
        onPress: () => void speak(code),
      })),
      { text: t('common.cancel'), style: 'cancel' },
    ]);

  return (
    <>
      <ListRow
        leadingIcon={<RowIcon name="language" />}
        title={t('profile.language')}
        subtitle={LANGUAGE_NAMES[current]}
        onPress={choose}
      />
      <AppDialog {...dialogProps} />
    </>
  );
}
