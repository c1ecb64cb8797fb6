/*
 * Frames a question about payments as a floating card: a heading, a scrolling part with the
 * message and the payments, and the buttons below it. The content is memoized so that it keeps its
 * last render once the window is no longer visible.
 */
import { memo, type ReactNode } from 'react';
import { ScrollView, View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { FloatingCard } from '@/ui/FloatingCard';
import { themedStyles } from '@/ui/theme';

type ContentProps = {
  title: string;
  message: string;
  children: ReactNode;
  /** Stay in sight, however long the rest is. */
  buttons: ReactNode;
};
type Props = ContentProps & { visible: boolean; onCancel: () => void };

/** Asks about payments, and shows each of them. */
export function QuestionWindow({ visible, onCancel, ...content }: Props) {
  const styles = useStyles();
  return (
    <FloatingCard visible={visible} label={content.title} onClose={onCancel} style={styles.card}>
      <Content {...content} isCurrent={visible} />
    </FloatingCard>
  );
}

/** Stays as it was while the window fades: its owner has nothing left to show. */
const Content = memo(
  function Content({ title, message, children, buttons }: ContentProps & { isCurrent: boolean }) {
    // The comparison below returns true, meaning skip, when the next props are not current.
    // Without it, an owner whose subject has turned null would empty the card during the fade.
    // While the window is visible, each render of the owner goes through.
    const styles = useStyles();
    return (
      <>
        <AppText role="heading" preset="headline">
          {title}
        </AppText>
        <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
          <AppText preset="subhead" style={styles.message}>
            {message}
          </AppText>
          {children}
        </ScrollView>
        <View style={styles.buttons}>{buttons}</View>
      </>
    );
  },
  (_, next) => !next.isCurrent,
);

/**
 * The scroll area takes the height of its content and gives way when the card runs short, which
 * leaves the buttons their room.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  card: { padding: spacing.xl, gap: spacing.md },
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { gap: spacing.md },
  message: { color: colors.textMuted },
  buttons: { gap: spacing.sm },
}));
