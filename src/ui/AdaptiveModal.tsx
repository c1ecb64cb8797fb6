import { useIsFocused } from 'expo-router';
import { useLayoutEffect, useState } from 'react';
import { Modal, type ModalProps, Platform } from 'react-native';

import { windowRest, WindowRestLayer } from '@/platform/windowRest';

import { createFilledIn, FilledInContext } from './useFilledIn';

type Props = ModalProps & {
  /** What a screen reader calls the window. */
  'aria-label': string | undefined;
  /** It is on its way out, and still to be seen. */
  isLeaving?: boolean;
};

/**
 * The system's modal over the whole window, also below its bars, and free to turn with the phone. Every
 * dialog, sheet and viewer opens in it. It would lie over a page that a notification or a link opens
 * meanwhile, so it makes way and stands again when the person comes back: `useFilledIn` keeps what they typed.
 */
export default function AdaptiveModal({
  visible = true,
  isLeaving = false,
  onShow,
  children,
  ...props
}: Props) {
  const isPageShown = useIsFocused();
  const isShown = visible && isPageShown;
  const [opening, setOpening] = useState(() => ({ visible, filledIn: createFilledIn() }));
  if (opening.visible !== visible) setOpening({ visible, filledIn: createFilledIn() });

  const isOpen = isShown && !isLeaving;
  useLayoutEffect(() => {
    if (!isOpen) return;
    windowRest.begin();
    return windowRest.begin;
  }, [isOpen]);

  return (
    <FilledInContext value={opening.filledIn}>
      <Modal
        statusBarTranslucent
        navigationBarTranslucent
        supportedOrientations={orientations}
        visible={isShown}
        onShow={(event) => {
          if (!isBrowser) windowRest.begin(); // the phone takes a while to open it
          onShow?.(event);
        }}
        {...props}
      >
        {children}
        <WindowRestLayer />
      </Modal>
    </FilledInContext>
  );
}

const isBrowser = Platform.OS === 'web';

const orientations: ModalProps['supportedOrientations'] = [
  'portrait',
  'portrait-upside-down',
  'landscape-left',
  'landscape-right',
];
