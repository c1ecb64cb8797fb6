import { Pressable, StyleSheet } from 'react-native';

import { useBackKey } from '@/platform/useBackKey';

import { useComposer } from './ComposerContext';

/** Lies over the messages while a panel of the composer is open: a tap on them closes it, as does "back". */
export function PanelOverlay() {
  const { panel, closePanels } = useComposer();
  return panel && <Overlay onClose={closePanels} />;
}

function Overlay({ onClose }: { onClose: () => void }) {
  useBackKey(onClose);
  return (
    <Pressable
      testID="chatx-menu-overlay"
      accessible={false}
      aria-hidden
      tabIndex={-1}
      onPress={onClose}
      style={StyleSheet.absoluteFill}
    />
  );
}
