import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import { Modal, type ModalProps } from 'react-native';

import { createFilledIn, FilledInContext } from './useFilledIn';

type Props = ModalProps & {
  /** What a screen reader calls the window. */
  'aria-label': string | undefined;
};

/**
 * The system's modal over the whole window, also below its bars, and free to turn with the phone. Every
 * dialog, sheet and viewer opens in it. It would lie over a page that a notification or a link opens
 * meanwhile, so it makes way and stands again when the person comes back: `useFilledIn` keeps what they typed.
 */
export default function AdaptiveModal({ visible = true, ...props }: Props) {
  const isPageShown = useIsFocused();
  const [opening, setOpening] = useState(() => ({ visible, filledIn: createFilledIn() }));
  if (opening.visible !== visible) setOpening({ visible, filledIn: createFilledIn() });

  return (
    <FilledInContext value={opening.filledIn}>
      <Modal
        statusBarTranslucent
        navigationBarTranslucent
        supportedOrientations={orientations}
        visible={visible && isPageShown}
        {...props}
      />
    </FilledInContext>
  );
}

const orientations: ModalProps['supportedOrientations'] = [
  'portrait',
  'portrait-upside-down',
  'landscape-left',
  'landscape-right',
];
