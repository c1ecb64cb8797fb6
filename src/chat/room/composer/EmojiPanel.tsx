/*
 * Shows a scrolling grid of emoji and hands the one tapped to the composer's addEmoji; it keeps no
 * state of its own.
 */
import { Pressable, ScrollView, StyleSheet, Text } from 'react-native';

import { useComposer } from './ComposerContext';

/**
 * Each row is split at its single spaces, so a double one would give an empty cell. An emoji is
 * also its own React key and may stand here once only.
 */
const EMOJI = [
  '😀 😁 😂 🤣 😊 😇 🙂 😉',
  '😍 🥰 😘 😋 😜 🤪 😎 🥳',
  '🤔 🙄 😴 😭 😢 😡 🤯 😱',
  '🥺 😳 🤗 🤝 👍 👎 👏 🙏',
  '💪 👌 ✌️ 🤞 👋 🤙 ❤️ 🧡',
  '💛 💚 💙 💜 🖤 💔 💯 🔥',
  '🎉 🎂 🎁 ☕ 🍺 🌹 ⭐ ✨',
].flatMap((row) => row.split(' '));

export function EmojiPanel() {
  const { addEmoji } = useComposer();
  return (
    <ScrollView
      testID="chatx-emoji-scroll"
      keyboardShouldPersistTaps="handled"
      style={styles.scroll}
      contentContainerStyle={styles.grid}
    >
      {EMOJI.map((emoji, at) => (
        <Pressable
          key={emoji}
          testID={`chatx-emoji-${at}`}
          role="button"
          aria-label={emoji}
          onPress={() => addEmoji(emoji)}
          style={({ pressed }) => [styles.cell, pressed && styles.pressed]}
        >
          <Text maxFontSizeMultiplier={1.3} style={styles.emoji}>
            {emoji}
          </Text>
        </Pressable>
      ))}
    </ScrollView>
  );
}

/**
 * At 12.5% a cell, eight fit in a line, as in the rows of EMOJI.
 */
const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1, maxHeight: 200 },
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  cell: { width: '12.5%', aspectRatio: 1, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.5 },
  emoji: { fontSize: 26, lineHeight: 34 },
});
