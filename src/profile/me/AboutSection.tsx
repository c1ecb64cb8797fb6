/*
 * Offers information about the app and the contact details for help, both in one dialog whose
 * content is set by the row that was pressed.
 */
import { useTranslation } from '@/i18n';
import { labelled } from '@/i18n/labelled';
import { installedAppVersion } from '@/platform/appInfo/installedAppVersion';
import AppDialog from '@/ui/AppDialog';
import { ListRow, ThemedListGroup } from '@/ui/ListGroup';
import { useDialog } from '@/ui/useDialog';

import { RowIcon } from './RowIcon';

export function AboutSection() {
  const { t } = useTranslation();
  const { show, dialogProps } = useDialog();
  // No onPress: the button has nothing to do beyond answering the dialog.
  const ok = [{ text: t('profile.dialogOk') }];

  function showAbout() {
    // Asked for at the press, not at each render. If it comes back empty, the filter below drops
    // that paragraph, so no blank lines trail after the text.
    const version = installedAppVersion();
    const paragraphs = [t('profile.aboutInfo'), version && t('common.appVersion', { version })];
    show(t('profile.aboutTitle'), paragraphs.filter(Boolean).join('\n\n'), ok);
  }
  // Each line pairs a label with its value through labelled, and a blank line separates the two.
  function showHelp() {
    const paragraphs = [
      labelled(t('profile.helpEmailLabel'), t('profile.helpEmailValue')),
      labelled(t('profile.helpHoursLabel'), t('profile.helpHoursValue')),
    ];
    show(t('profile.help'), paragraphs.join('\n\n'), ok);
  }

  return (
    <>
      <ThemedListGroup header={t('profile.sectionAbout')}>
        <ListRow
          leadingIcon={<RowIcon name="info" />}
          title={t('profile.aboutPexor')}
          onPress={showAbout}
        />
        <ListRow
          leadingIcon={<RowIcon name="help" />}
          title={t('profile.helpCenter')}
          onPress={showHelp}
        />
      </ThemedListGroup>
      <AppDialog {...dialogProps} />
    </>
  );
}
