import { Modal, type ModalProps } from 'react-native';

type Props = ModalProps & {
  /** What a screen reader calls the window. */
  'aria-label': string | undefined;
};

/**
 * The system's modal over the whole window, also below its bars, and free to turn with the phone. Every
 * dialog, sheet and viewer opens in it.
 */
export default function AdaptiveModal(props: Props) {
  return (
    <Modal
      statusBarTranslucent
      navigationBarTranslucent
      supportedOrientations={orientations}
      {...props}
    />
  );
}

const orientations: ModalProps['supportedOrientations'] = [
  'portrait',
  'portrait-upside-down',
  'landscape-left',
  'landscape-right',
];
