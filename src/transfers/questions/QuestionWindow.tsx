import { memo, type ReactNode } from 'react';
import { ScrollView, View } from 'react-native';

import AdaptiveModal from '@/ui/AdaptiveModal';
import { AppText } from '@/ui/AppText';
import { Backdrop } from '@/ui/Backdrop';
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
    <AdaptiveModal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="fade"
      visible={visible}
      onRequestClose={onCancel}
      aria-label={content.title}
    >
      <View style={styles.screen}>
        <View accessibilityViewIsModal style={styles.card}>
          <Content {...content} isCurrent={visible} />
        </View>
        <Backdrop />
      </View>
    </AdaptiveModal>
  );
}

/** Stays as it was while the window fades: its owner has nothing left to show. */
const Content = memo(
  function Content({ title, message, children, buttons }: ContentProps & { isCurrent: boolean }) {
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

const useStyles = themedStyles(({ colors, radius, shadow, spacing }) => ({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: spacing.xl },
  card: {
    zIndex: 1,
    width: '100%',
    maxWidth: 480,
    maxHeight: '85%',
    padding: spacing.xl,
    gap: spacing.md,
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
    ...shadow.float,
  },
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { gap: spacing.md },
  message: { color: colors.textMuted },
  buttons: { gap: spacing.sm },
}));
