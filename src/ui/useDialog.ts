import { useFocusEffect, useNavigation } from 'expo-router';
import { useCallback, useState } from 'react';

import type { AppDialogProps, DialogButton } from './AppDialog';

type Buttons = readonly DialogButton[];

type Options = {
  /** For screens that show by themselves what has become of everything: they say nothing late. */
  forgetsLate?: boolean;
};

/**
 * The state of a screen's one dialog:
 *
 *   const { show, dialogProps } = useDialog();
 *   show(t('cards.deleteTitle'), t('cards.deleteHint'), [{ text: t('common.ok'), onPress: remove }]);
 *   <AppDialog {...dialogProps} />
 *
 * `show` returns a function that replaces the buttons once, as long as this very dialog is open.
 *
 * It closes when another screen opens. What is to be said meanwhile waits until this one is back.
 */
export function useDialog({ forgetsLate = false }: Options = {}) {
  const navigation = useNavigation();
  const [dialog, setDialog] = useState<AppDialogProps>({ visible: false });

  const show = useCallback(
    (title: string, message?: string, buttons?: Buttons, extra?: Partial<AppDialogProps>) => {
      const shown: AppDialogProps = { visible: true, title, message, buttons, ...extra };
      if (!forgetsLate || navigation.isFocused()) setDialog(shown);
      return (laterButtons: Buttons) =>
        setDialog((current) => (current === shown ? { ...shown, buttons: laterButtons } : current));
    },
    [navigation, forgetsLate],
  );

  // The texts stay, so that the card doesn't empty while it fades.
  const hide = useCallback(
    () => setDialog((current) => (current.visible ? { ...current, visible: false } : current)),
    [],
  );

  useFocusEffect(useCallback(() => hide, [hide]));

  return { show, hide, dialogProps: { ...dialog, onRequestClose: hide } };
}
