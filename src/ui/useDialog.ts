import { useCallback, useState } from 'react';

import type { AppDialogProps, DialogButton } from './AppDialog';

type Buttons = readonly DialogButton[];

/**
 * The state of a screen's one dialog:
 *
 *   const { show, dialogProps } = useDialog();
 *   show(t('cards.deleteTitle'), t('cards.deleteHint'), [{ text: t('common.ok'), onPress: remove }]);
 *   <AppDialog {...dialogProps} />
 *
 * `show` returns a function that replaces the buttons once, as long as this very dialog is open.
 */
export function useDialog() {
  const [dialog, setDialog] = useState<AppDialogProps>({ visible: false });

  const show = useCallback(
    (title: string, message?: string, buttons?: Buttons, extra?: Partial<AppDialogProps>) => {
      const shown: AppDialogProps = { visible: true, title, message, buttons, ...extra };
      setDialog(shown);
      return (laterButtons: Buttons) =>
        setDialog((current) => (current === shown ? { ...shown, buttons: laterButtons } : current));
    },
    [],
  );

  // The texts stay, so that the card doesn't empty while it fades.
  const hide = useCallback(() => setDialog((current) => ({ ...current, visible: false })), []);

  return { show, hide, dialogProps: { ...dialog, onRequestClose: hide } };
}
