import { useEffect, useState } from 'react';
import { KeyboardAvoidingView } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import type { ChatGroup } from '@/services/api/types';
import AdaptiveModal from '@/ui/AdaptiveModal';
import AppDialog from '@/ui/AppDialog';
import { AppWindow } from '@/ui/AppWindow';
import NavBar from '@/ui/NavBar';

import { EditorForm } from './EditorForm';
import type { GroupChanges } from './useGroupChanges';

export type GroupEditorMode = 'create' | 'invite' | 'edit';

const titles: Record<GroupEditorMode, TextKey> = {
  create: 'groups.create',
  invite: 'groups.invite',
  edit: 'groups.settings',
};

type Props = {
  /** Null while it is closed. */
  mode: GroupEditorMode | null;
  /** Missing while there is none yet. */
  group?: ChatGroup;
  changes: GroupChanges;
  reload: () => Promise<void>;
  onClose: () => void;
};

/** Slides over the page, whose dialog it takes along: a dialog must stand above everything. */
export function GroupEditor({ mode, changes, onClose, ...form }: Props) {
  const { t } = useTranslation();
  const [shown, setShown] = useState<GroupEditorMode>('create'); // also while it slides away
  if (mode && mode !== shown) setShown(mode);

  const { forget } = changes;
  useEffect(() => {
    if (mode) forget(); // what is saved from here is a change of its own
  }, [mode, forget]);

  const dialog = <AppDialog {...changes.dialogProps} />;
  const close = () => {
    if (!changes.isBusy) onClose();
  };
  return (
    <>
      <AdaptiveModal
        animationType="slide"
        presentationStyle="pageSheet"
        visible={mode !== null}
        onRequestClose={close}
        aria-label={t(titles[shown])}
      >
        <AppWindow>
          <KeyboardAvoidingView behavior="padding" style={{ flex: 1 }}>
            <NavBar title={t(titles[shown])} onBack={close} />
            <EditorForm mode={shown} changes={changes} onClose={onClose} {...form} />
          </KeyboardAvoidingView>
        </AppWindow>
        {dialog}
      </AdaptiveModal>
      {mode === null && dialog}
    </>
  );
}
