import { StyleSheet } from 'react-native';

const white = (opacity: number) => `rgba(255,255,255,${opacity})`;

/** Texts on a coloured card. It looks the same in a light and in a dark app, and so do they. */
export const cardText = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  merchant: { flexShrink: 1, fontWeight: '700', letterSpacing: 1, color: white(0.75) },
  badge: { flexShrink: 0, color: white(0.85) },
  strong: { fontWeight: '700', color: '#FFFFFF' },
  soft: { color: white(0.85) },
  message: { lineHeight: 18, color: white(0.95) },
});
