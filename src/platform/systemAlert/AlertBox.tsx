import { useId } from 'react';
import { Modal, Pressable, ScrollView, StyleSheet, Text, useColorScheme, View } from 'react-native';

import type { AlertButton } from './types';
import { wayOut } from './wayOut';

export type ShownAlert = {
  id: number;
  title: string;
  message?: string;
  buttons: readonly AlertButton[];
};

type Props = { alert: ShownAlert; onPress: (button: AlertButton) => void };

/** Plain as a system's alert is, so it takes no colours from the app's theme. */
export function AlertBox({ alert, onPress }: Props) {
  const colors = useColorScheme() === 'dark' ? dark : light;
  const messageId = useId();
  const dismissing = wayOut(alert.buttons);

  return (
    <Modal transparent onRequestClose={() => dismissing && onPress(dismissing)}>
      <View style={styles.backdrop}>
        <View
          role="alertdialog"
          aria-label={alert.title || alert.message}
          {...{ 'aria-describedby': messageId }}
          style={[styles.box, { backgroundColor: colors.surface }]}
        >
          <ScrollView style={styles.texts} contentContainerStyle={styles.textsContent}>
            {alert.title ? (
              <Text role="heading" style={[styles.title, { color: colors.text }]}>
                {alert.title}
              </Text>
            ) : null}
            {alert.message ? (
              <Text id={messageId} style={[styles.message, { color: colors.text }]}>
                {alert.message}
              </Text>
            ) : null}
          </ScrollView>
          <View style={styles.buttons}>
            {alert.buttons.map((button, index) => (
              <Pressable
                key={index}
                role="button"
                onPress={() => onPress(button)}
                style={styles.button}
              >
                <Text style={[styles.label, { color: colors[button.style ?? 'default'] }]}>
                  {button.text}
                </Text>
              </Pressable>
            ))}
          </View>
        </View>
      </View>
    </Modal>
  );
}

const light = {
  surface: '#FFFFFF',
  text: '#1B1F23',
  default: '#0B5FCC',
  cancel: '#4A5259',
  destructive: '#B42318',
};
const dark = {
  surface: '#24282D',
  text: '#F4F6F8',
  default: '#8AB8FF',
  cancel: '#BAC2CA',
  destructive: '#FF9C92',
};

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 24,
    backgroundColor: 'rgba(0, 0, 0, 0.45)',
  },
  box: { width: '100%', maxWidth: 360, maxHeight: '100%', borderRadius: 20, padding: 24, gap: 8 },
  texts: { flexGrow: 0, flexShrink: 1 },
  textsContent: { gap: 8 },
  title: { fontSize: 18, lineHeight: 24, fontWeight: '600' },
  message: { fontSize: 15, lineHeight: 22 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', marginTop: 8 },
  button: { minHeight: 48, minWidth: 64, paddingHorizontal: 12, justifyContent: 'center' },
  label: { fontSize: 15, fontWeight: '600', textAlign: 'center' },
});
