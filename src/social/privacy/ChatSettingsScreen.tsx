/*
 * Loads the user's chat settings, shows them as radio rows and a switch, and saves a choice as
 * soon as it is made. useSettings keeps the data and does the loading and saving, while change
 * hands it the new value and opens the dialog if that fails. Choices has no state of its own: it
 * draws the settings that it gets and reports presses upwards, so the marks follow what
 * useSettings holds. A further row leads to the list of blocked people.
 */
import { ScrollView } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { type TextKey, useTranslation } from '@/i18n';
import { useSettings } from '@/loading/useSettings';
import { openRoute } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { getChatSettings, updateChatSettings } from '@/services/api/chat';
import type { ChatSettings } from '@/services/api/types';
import AppDialog from '@/ui/AppDialog';
import { ListRow, ThemedListGroup } from '@/ui/ListGroup';
import { LoadingPage } from '@/ui/LoadingPage';
import { PressToRetry } from '@/ui/PressToRetry';
import { SavingNote } from '@/ui/SavingNote';
import { TitledPage } from '@/ui/TitledPage';
import { useDialog } from '@/ui/useDialog';

/**
 * The rows appear in this order, and each value is what gets saved. The texts are kept as keys and
 * translated while drawing, since t exists only inside a component.
 */
const permissions: { value: ChatSettings['friendPermission']; title: TextKey; hint: TextKey }[] = [
  {
    value: 'REQUIRE_APPROVAL',
    title: 'chatSettings.requireApproval',
    hint: 'chatSettings.requireApprovalDesc',
  },
  { value: 'OPEN', title: 'chatSettings.open', hint: 'chatSettings.openDesc' },
  { value: 'CLOSED', title: 'chatSettings.closed', hint: 'chatSettings.closedDesc' },
];

/** Who may ask the user to be friends, and who finds them. */
export function ChatSettingsScreen() {
  const { t } = useTranslation();
  // Both calls pass on the owner that useSettings gives them, so that loading and saving concern
  // the same account. The cast in save only satisfies the type: the object holds the changed
  // setting and not a full record.
  const settings = useSettings<ChatSettings>({
    load: (owner) => accepted(getChatSettings(owner)),
    // Each change below is of one setting, as the server wants it.
    save: (change, owner) => accepted(updateChatSettings(change as ChatSettings, owner)),
  });
  const { show, dialogProps } = useDialog();

  // Failure is read from the result, so the call has to be awaited and tested; otherwise a change
  // that wasn't saved would go unmentioned.
  async function change(changes: Partial<ChatSettings>) {
    if (!(await settings.change(changes))) show('', t('chatSettings.updateFailed'));
  }

  // A refresh that failed counts as not ready even though older settings are still at hand: the
  // phase is 'ready', but the retry takes the place of the choices, and nothing is changed on the
  // basis of old values. As a const, the test also lets TypeScript narrow settings where data is
  // read below.
  const isReady = settings.phase === 'ready' && settings.refreshError === undefined;
  return (
    <TitledPage material="chrome" title={t('chatSettings.title')}>
      {settings.phase === 'loading' && <LoadingPage />}
      {settings.phase !== 'loading' && !isReady && (
        <PressToRetry
          testID="chat-settings-retry"
          message={t('chatSettings.loadFailed')}
          onRetry={settings.refresh}
        />
      )}
      {isReady && <Choices shown={settings.data} isSaving={settings.isSaving} onChange={change} />}
      <AppDialog {...dialogProps} />
    </TitledPage>
  );
}

type Props = {
  shown: ChatSettings;
  isSaving: boolean;
  /**
   * Gets an object with just the setting that was touched, never the whole record.
   */
  onChange: (changes: Partial<ChatSettings>) => void;
};

function Choices({ shown: { friendPermission, chatSearchable }, isSaving, onChange }: Props) {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  // The 24 is added to the inset of the device: an inset of 34 gives a padding of 58, and without
  // an inset 24 remain.
  return (
    <ScrollView contentContainerStyle={{ paddingBottom: bottom + 24 }}>
      <ThemedListGroup
        testID="chat-settings-permission-group"
        header={t('chatSettings.friendPermissionTitle')}
        headerAction={isSaving && <SavingNote testID="chat-settings-saving" />}
      >
        {permissions.map(({ value, title, hint }) => (
          <ListRow
            key={value}
            testID={`chat-settings-option-${value}`}
            title={t(title)}
            subtitle={t(hint)}
            accessory={{
              kind: 'radio',
              selected: value === friendPermission,
              testID: `chat-settings-selected-${value}`,
            }}
            onPress={() => value !== friendPermission && onChange({ friendPermission: value })}
          />
        ))}
      </ThemedListGroup>
      <ThemedListGroup header={t('chatSettings.searchableTitle')}>
        <ListRow
          title={t('chatSettings.searchable')}
          subtitle={t('chatSettings.searchableDesc')}
          accessory={{
            kind: 'switch',
            testID: 'chat-settings-searchable',
            value: chatSearchable,
            // The switch hands over the new value itself; the radio rows instead compare first, so
            // that pressing the selected one saves nothing.
            onChange: (value) => onChange({ chatSearchable: value }),
          }}
        />
      </ThemedListGroup>
      <ThemedListGroup header={t('blockedList.sectionTitle')}>
        <ListRow
          testID="chat-settings-blocked-list"
          title={t('blockedList.title')}
          subtitle={t('blockedList.entryDesc')}
          onPress={() => openRoute('/blocked-list')}
        />
      </ThemedListGroup>
    </ScrollView>
  );
}
