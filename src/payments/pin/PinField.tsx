/*
 * Draws a PIN as boxes above a nearly invisible text input, which takes the typing. The parent
 * owns the digits: what is typed is stripped to digits, cut to length and passed to onChange, and
 * the boxes follow from the value that comes back. Pressing the boxes or calling the handle's
 * focus puts the focus on the input, whose focus events decide whether the next empty box is
 * highlighted.
 */
import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import { Pressable, TextInput, View } from 'react-native';

import { themedStyles } from '@/ui/theme';

export const PIN_LENGTH = 6;
/**
 * The widest a box gets; in a narrower space the boxes shrink, as they share the row by flex.
 */
const BOX_WIDTH = 44;
const GAP = 8;

const boxes = Array.from({ length: PIN_LENGTH }, (_, index) => index);

export type PinFieldHandle = { focus: () => void };

type Props = {
  ref?: Ref<PinFieldHandle>;
  /** Names the field to screen readers. */
  label: string;
  digits: string;
  /**
   * Gets digits alone, at most six: a pasted '12-34' arrives as '1234'.
   */
  onChange: (digits: string) => void;
  /** Of the input that lies unseen under the boxes. */
  testID?: string;
};

/** Six boxes that fill with dots. Nobody sees the digits. */
export function PinField({ ref, label, digits, onChange, testID }: Props) {
  const styles = useStyles();
  const input = useRef<TextInput>(null);
  const [isFocused, setFocused] = useState(false);
  const focus = () => input.current?.focus();
  // The empty dependency list is enough because focus reads the ref when it is called, not when it
  // is created.
  useImperativeHandle(ref, () => ({ focus }), []);

  return (
    <View style={styles.field}>
      {/* Comes first: a window that gets the focus back hands it to its first element. */}
      <TextInput
        ref={input}
        testID={testID}
        aria-label={label}
        inputMode="numeric"
        autoComplete="off"
        secureTextEntry
        caretHidden
        maxLength={PIN_LENGTH}
        value={digits}
        onChangeText={(text) => onChange(text.replace(/\D/g, '').slice(0, PIN_LENGTH))}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        style={styles.input}
      />
      <Pressable role="button" aria-label={label} onPress={focus} style={styles.boxes}>
        {boxes.map((index) => (
          <View
            key={index}
            style={[
              styles.box,
              index < digits.length && styles.filled,
              isFocused && index === digits.length && styles.next,
            ]}
          >
            {index < digits.length && <View style={styles.dot} />}
          </View>
        ))}
      </Pressable>
    </View>
  );
}

/**
 * With six boxes the field is at most 6 × 44 + 5 × 8 = 304 wide.
 */
const useStyles = themedStyles(({ colors, radius }) => ({
  field: { width: '100%', maxWidth: PIN_LENGTH * BOX_WIDTH + (PIN_LENGTH - 1) * GAP },
  boxes: { flexDirection: 'row', gap: GAP },
  box: {
    flex: 1,
    aspectRatio: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderRadius: radius.md,
    borderColor: colors.borderStrong,
    backgroundColor: colors.surface,
  },
  filled: { borderColor: colors.textTertiary },
  next: { borderColor: colors.accent },
  dot: { width: 12, height: 12, borderRadius: 6, backgroundColor: colors.text },
  // Large enough to take the focus.
  input: { position: 'absolute', bottom: 0, left: 0, width: 1, height: 1, padding: 0, opacity: 0 },
}));
