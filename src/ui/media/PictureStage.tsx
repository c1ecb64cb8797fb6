/*
 * Wraps its children in a transparent, fading modal with a nearly black ground that fills it.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import AdaptiveModal from '../AdaptiveModal';

type Props = {
  visible: boolean;
  /** What is shown, for screen readers. */
  label: string;
  /**
   * Handed to the modal as its request to close. No state is kept here, so the stage stays until
   * the owner turns `visible` off.
   */
  onClose: () => void;
  testID?: string;
  children: ReactNode;
};

/** The whole screen in the dark, for pictures. */
export function PictureStage({ visible, label, onClose, testID, children }: Props) {
  return (
    <AdaptiveModal
      transparent
      animationType="fade"
      visible={visible}
      onRequestClose={onClose}
      aria-label={label}
    >
      <View testID={testID} style={styles.stage}>
        {children}
      </View>
    </AdaptiveModal>
  );
}

const styles = StyleSheet.create({ stage: { flex: 1, backgroundColor: 'rgba(0,0,0,0.9)' } });
