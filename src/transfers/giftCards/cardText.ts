import { StyleSheet } from 'react-native';

const white = (opacity: number) => `rgba(255,255,255,${opacity})`;

// White on grey or yellow could hardly be read without.
const shadow = {
  textShadowColor: 'rgba(0,0,0,0.3)',
  textShadowOffset: { width: 0, height: 1 },
  textShadowRadius: 2,
};

/** Texts on a coloured card. It looks the same in a light and in a dark app, and so do they. */
export const cardText = StyleSheet.create({
  header: {
    flexDirection: 'row',
    flexWrap: 'wrap', // the badge goes below a long name
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 8,
  },
  merchant: { flexShrink: 1, fontWeight: '700', letterSpacing: 1, color: white(0.75), ...shadow },
  badge: { flexShrink: 0, color: white(0.85), ...shadow },
  strong: { fontWeight: '700', color: '#FFFFFF', ...shadow },
  soft: { color: white(0.85), ...shadow },
  message: { color: white(0.95), ...shadow },
});
