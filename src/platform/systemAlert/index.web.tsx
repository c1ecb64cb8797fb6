/*
 * Draws alerts in the browser with a modal of its own. `systemAlert` appends each request to the
 * `waiting` queue, the host shows the head of that queue, and closing a dialog removes the head,
 * which brings up the next. The queue is module state, so an alert can be raised from outside
 * React, and one raised before the host mounts waits there until it does. Pressing a button and
 * pressing Escape both end in `close`.
 */
import { useEffect, useRef, useSyncExternalStore } from 'react';
import { Modal, Pressable, StyleSheet, Text, useColorScheme, View } from 'react-native';

import { createStore } from '@/store/createStore';

import type { AlertButton, SystemAlert } from './types';

export type { AlertButton, SystemAlert } from './types';

type Shown = { title: string; message?: string; buttons: AlertButton[] };

/**
 * Oldest first; the head is the one on the screen.
 */
const waiting = createStore<readonly Shown[]>([]);

export const systemAlert: SystemAlert = (title, message, buttons) => {
  // An empty list counts like none: both give a single "OK" without a handler, so the dialog has
  // at least one button to close it.
  const shown = { title, message, buttons: buttons?.length ? buttons : [{ text: 'OK' }] };
  // A new array, not a push: `useSyncExternalStore` compares snapshots by identity and would miss
  // a change inside the same one.
  waiting.set([...waiting.getSnapshot(), shown]);
};

/** Draws the alerts that a phone's system would draw, one after the other. */
export function SystemAlertHost() {
  const [shown] = useSyncExternalStore(waiting.subscribe, waiting.getSnapshot);
  return shown ? <AlertDialog key={shown.title + shown.message} {...shown} /> : null;
}

function AlertDialog({ title, message, buttons }: Shown) {
  const colors = useColorScheme() === 'dark' ? dark : light;
  const firstButton = useRef<View>(null);
  // Runs once per mounted dialog; the host's key mounts a fresh one when the next alert has
  // another title or message.
  useEffect(() => firstButton.current?.focus(), []);

  // The alert leaves the queue before its handler runs, so a handler that throws cannot keep it
  // open, and an alert raised by the handler queues behind those already waiting.
  const close = (button: AlertButton | undefined) => {
    waiting.set(waiting.getSnapshot().slice(1));
    button?.onPress?.();
  };
  // Escape does what the phone's back key does: it takes the way out, if the alert offers one.
  const wayOut =
    buttons.find(({ style }) => style === 'cancel') ?? (buttons[1] ? null : buttons[0]);

  // With "Pay" and a cancel-styled "Cancel", Escape presses "Cancel"; with a lone "OK" it presses
  // that; with two buttons and no cancel style it does nothing.
  return (
    <Modal transparent animationType="fade" onRequestClose={() => wayOut && close(wayOut)}>
      <View style={styles.backdrop}>
        <View
          role="alertdialog"
          aria-label={title}
          style={[styles.box, { backgroundColor: colors.surface }]}
        >
          <Text style={[styles.title, { color: colors.text }]}>{title}</Text>
          {message ? (
            <Text style={[styles.message, { color: colors.muted }]}>{message}</Text>
          ) : null}
          <View style={styles.buttons}>
            {buttons.map((button, index) => (
              <Pressable
                key={button.text}
                ref={index === 0 ? firstButton : undefined}
                role="button"
                onPress={() => close(button)}
                style={styles.button}
              >
                <Text
                  style={[
                    styles.label,
                    { color: button.style === 'destructive' ? colors.danger : colors.accent },
                  ]}
                >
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
  text: '#14171A',
  muted: '#4A5259',
  accent: '#0B5FCC',
  danger: '#B42318',
};
const dark = {
  surface: '#24282D',
  text: '#F4F6F8',
  muted: '#BAC2CA',
  accent: '#8AB8FF',
  danger: '#FF9C92',
};

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 24,
    backgroundColor: 'rgba(0, 0, 0, 0.45)',
  },
  box: { width: '100%', maxWidth: 360, borderRadius: 20, padding: 24, gap: 8 },
  title: { fontSize: 18, lineHeight: 24, fontWeight: '600' },
  message: { fontSize: 15, lineHeight: 22 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', marginTop: 12 },
  button: { minHeight: 48, minWidth: 64, paddingHorizontal: 12, justifyContent: 'center' },
  label: { fontSize: 15, fontWeight: '600', textAlign: 'center' },
});
