/*
 * Draws one alert as a modal dialog with a title, a message and its buttons. It doesn't close
 * itself: a press, or a request to close, goes to `onPress` with a button, and the owner then
 * takes the alert away.
 */
import { useId } from 'react';
import { Modal, Pressable, ScrollView, StyleSheet, Text, useColorScheme, View } from 'react-native';

import { WindowRestLayer } from '../windowRest';
import type { AlertButton } from './types';
import { wayOut } from './wayOut';

export type ShownAlert = {
  /**
   * Tells alerts with the same text apart: the owner removes an alert by it and uses it as the
   * React key.
   */
  id: number;
  title: string;
  message?: string;
  buttons: readonly AlertButton[];
};

type Props = { alert: ShownAlert; onPress: (button: AlertButton) => void };

/** Looks like the app's own dialogs, in the system's light or dark: the theme is out of reach here. */
export function AlertBox({ alert, onPress }: Props) {
  // Whatever isn't "dark", also no answer from the system, gets the light colors.
  const colors = useColorScheme() === 'dark' ? dark : light;
  const messageId = useId();
  // Without such a button a request to close, as by the Escape or back key, does nothing. With one
  // it counts as a press, so that the button's own action runs too.
  const dismissing = wayOut(alert.buttons);

  // The buttons scroll together with the text, so that a long message can't push them out of
  // reach.
  return (
    <Modal transparent onRequestClose={() => dismissing && onPress(dismissing)}>
      <View style={styles.backdrop}>
        <View
          role="alertdialog"
          aria-label={alert.title || alert.message}
          {...{ 'aria-describedby': messageId }}
          style={[styles.box, { backgroundColor: colors.surface }]}
        >
          <ScrollView>
            {alert.title ? (
              <Text role="heading" style={[styles.title, { color: colors.text }]}>
                {alert.title}
              </Text>
            ) : null}
            {alert.message ? (
              <Text id={messageId} style={[styles.message, { color: colors.muted }]}>
                {alert.message}
              </Text>
            ) : null}
            {alert.buttons.map((button, index) => (
              <Pressable
                key={index}
                role="button"
                onPress={() => onPress(button)}
                style={[styles.button, { borderTopColor: colors.line }]}
              >
                <Text style={[styles.label, labelStyle(button, colors)]}>{button.text}</Text>
              </Pressable>
            ))}
          </ScrollView>
        </View>
      </View>
      <WindowRestLayer />
    </Modal>
  );
}

/**
 * Taken from `light`, so that `dark` has to name the same colors.
 */
type Colors = typeof light;

/**
 * A button without a style counts as "default". These values stand after `styles.label` in the
 * array, so the regular font of "cancel" wins over the semi-bold one.
 */
function labelStyle({ style = 'default' }: AlertButton, colors: Colors) {
  if (style === 'cancel') return { color: colors.muted, fontFamily: 'Inter_400Regular' };
  return { color: style === 'destructive' ? colors.danger : colors.text };
}

const light = {
  surface: '#FFFFFF',
  text: '#0B0D10',
  muted: '#1F2328',
  line: 'rgba(163,175,185,0.30)',
  danger: '#B42318',
};
const dark: Colors = {
  surface: '#1F2328',
  text: '#E8ECEF',
  muted: '#A3AFB9',
  line: 'rgba(255,255,255,0.08)',
  danger: '#FF8A80',
};

/**
 * The box grows no higher than the backdrop's padding allows, and from there on its content
 * scrolls. The hidden overflow keeps that content within the round corners.
 */
const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 40,
    backgroundColor: 'rgba(0, 0, 0, 0.45)',
  },
  box: {
    width: '100%',
    maxWidth: 400,
    maxHeight: '100%',
    overflow: 'hidden',
    borderRadius: 20,
    paddingTop: 20,
  },
  title: {
    marginHorizontal: 20,
    marginBottom: 4,
    fontFamily: 'Inter_700Bold',
    fontSize: 16,
    lineHeight: 22,
    textAlign: 'center',
  },
  message: {
    marginHorizontal: 20,
    marginBottom: 16,
    fontFamily: 'Inter_400Regular',
    fontSize: 14,
    lineHeight: 20,
    textAlign: 'center',
  },
  button: { minHeight: 48, justifyContent: 'center', padding: 14, borderTopWidth: 1 },
  label: { fontFamily: 'Inter_600SemiBold', fontSize: 15, lineHeight: 20, textAlign: 'center' },
});
