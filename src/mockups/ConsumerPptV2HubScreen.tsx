/*
 * Lists which pages of a presentation are rebuilt and from which slides. The exported
 * `consumerPptV2Roadmap` is the single source of the list: the screen maps over it and hands each
 * row to `RoadmapCard`, which only lays it out. A new row therefore needs no change to the
 * components.
 */
import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import { MockPage } from './MockPage';

/**
 * `slides` is a string because a row may cover a range, as in '46-47'.
 */
type RoadmapRow = { key: string; title: string; slides: string; summary: string };

/**
 * The rows appear in the order of this array. Each `key` has to be unique, since it is both the
 * React key and the end of the card's testID: 'auth' becomes `consumer-ppt-v2-card-auth`. Renaming
 * a key therefore breaks whatever looks the card up by that testID.
 */
export const consumerPptV2Roadmap: readonly RoadmapRow[] = [
  {
    key: 'auth',
    title: 'Auth',
    slides: '46',
    summary: 'Sign-in, registration and recovery, simplified to the rhythm of one form card.',
  },
  {
    key: 'cards-home',
    title: 'Cards Home',
    slides: '46-47',
    summary: 'A wallet that begins with its cards: quick pay, the stack, and merchants nearby.',
  },
  {
    key: 'card-detail',
    title: 'Card Detail',
    slides: '47',
    summary: 'One card of the owner with its merchant, and a few things to do with it.',
  },
  {
    key: 'payment-success',
    title: 'Payment Success',
    slides: '48',
    summary: 'A light confirmation of a payment that leads back to the wallet.',
  },
  {
    key: 'messages',
    title: 'Messages',
    slides: '48-49',
    summary:
      'Payments that went through, campaigns of merchants and expiry reminders, in time order.',
  },
];

/** What the mock-up rebuilds, and from which slides. It opens no page. */
export function ConsumerPptV2HubScreen() {
  const styles = useStyles();
  return (
    <MockPage testID="consumer-ppt-v2-screen">
      <View style={styles.hero}>
        <AppText preset="caption" style={styles.eyebrow}>
          Consumer PPT V2
        </AppText>
        <AppText preset="title1" style={styles.onDark}>
          Slides 46-49 rebuild hub
        </AppText>
        <AppText preset="subhead" style={styles.onDarkMuted}>
          The consumer pages of the presentation are rebuilt under this route, apart from the
          screens in production, while the wallet is replaced page by page.
        </AppText>
      </View>
      <View testID="consumer-ppt-v2-roadmap" style={styles.roadmap}>
        {consumerPptV2Roadmap.map((item) => (
          <RoadmapCard key={item.key} item={item} />
        ))}
      </View>
    </MockPage>
  );
}

/**
 * The prefix is added here, so `slides` holds the numbers alone: '48-49' is shown as 'PPT 48-49'.
 */
function RoadmapCard({ item }: { item: RoadmapRow }) {
  const styles = useStyles();
  return (
    <View testID={`consumer-ppt-v2-card-${item.key}`} style={styles.card}>
      <View style={styles.header}>
        <AppText preset="section">{item.title}</AppText>
        <AppText preset="caption" style={styles.slides}>
          {`PPT ${item.slides}`}
        </AppText>
      </View>
      <AppText preset="subhead" style={styles.summary}>
        {item.summary}
      </AppText>
    </View>
  );
}

/**
 * In `card` the order matters: the padding and gap come after the two spreads, so they win over
 * whatever `card` and `shadow.soft` from the theme may set. `hero` spreads its shadow last, so
 * there the shadow would win over a property of the same name.
 */
const useStyles = themedStyles(({ card, colors, palette, radius, shadow, spacing }) => ({
  hero: {
    padding: spacing._2xl,
    gap: spacing.md,
    borderRadius: radius.xl,
    backgroundColor: palette.bgInverse,
    ...shadow.soft,
  },
  onDark: { color: colors.onDark },
  // Not the theme's own muted white: in dark mode the inverse background is light.
  onDarkMuted: { color: colors.onDark, opacity: 0.65 },
  eyebrow: {
    color: colors.onDark,
    opacity: 0.65,
    fontWeight: '700',
    letterSpacing: 1,
    textTransform: 'uppercase',
  },
  roadmap: { gap: spacing.md },
  card: { ...card, ...shadow.soft, padding: spacing.lg, gap: spacing.sm },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  slides: { fontWeight: '600', color: colors.accent },
  summary: { color: colors.textMuted },
}));
