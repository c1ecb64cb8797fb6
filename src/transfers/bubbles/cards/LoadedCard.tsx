import type { ReactNode } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { BubblePress } from '../BubblePress';
import type { ShownCard } from './useCard';

type Props<Card> = {
  /** How the test ids of all its faces begin. */
  name: string;
  shown: ShownCard<Card>;
  goneText: string;
  onLongPress?: () => void;
  children: (card: Card) => ReactNode;
};

/** A card that is drawn only from what the server says, or why there is none to draw. */
export function LoadedCard<Card>({ name, shown, goneText, onLongPress, children }: Props<Card>) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { card, hasFailed, retry } = shown;
  if (card === 'gone') return <GoneCard testID={`${name}-gone`} text={goneText} />;
  if (card !== undefined) return children(card);
  if (hasFailed) {
    return (
      <BubblePress
        testID={`${name}-failed`}
        onPress={retry}
        onLongPress={onLongPress}
        style={styles.placeholder}
      >
        <AppText preset="footnote" style={styles.placeholderText}>
          {t('chatx.cardLoadFailed')}
        </AppText>
      </BubblePress>
    );
  }
  return (
    <View testID={`${name}-loading`} style={styles.placeholder}>
      <Spinner size="small" color={colors.textMuted} />
    </View>
  );
}

/** In place of a card that is about nobody. */
export function GoneCard({ testID, text }: { testID: string; text: string }) {
  const styles = useStyles();
  return (
    <View testID={testID} style={styles.placeholder}>
      <AppText preset="footnote" style={styles.placeholderText}>
        {text}
      </AppText>
    </View>
  );
}

type CardProps = {
  testID: string;
  /** Its first letter stands in for a missing picture. */
  label: string;
  imageUrl: string;
  title: string;
  description?: { text: string; lines: number };
  onPress: () => void;
  onLongPress?: () => void;
};

export function PictureCard(props: CardProps) {
  const { testID, label, imageUrl, title, description, onPress, onLongPress } = props;
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  return (
    <BubblePress
      testID={testID}
      onPress={onPress}
      onLongPress={onLongPress}
      style={[styles.card, isCrowded && styles.stacked]}
    >
      <Avatar size={44} label={label} imageUrl={imageUrl} />
      <View style={[styles.texts, !isCrowded && styles.beside]}>
        <AppText preset="headline" numberOfLines={isCrowded ? 4 : 2} style={styles.title}>
          {title}
        </AppText>
        {description?.text ? (
          <AppText preset="footnote" numberOfLines={description.lines} style={styles.description}>
            {description.text}
          </AppText>
        ) : null}
      </View>
    </BubblePress>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing, hairline }) => {
  const frame = {
    maxWidth: '100%',
    padding: spacing.md,
    borderRadius: radius.xl,
    borderWidth: hairline,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  } as const;
  return {
    placeholder: { ...frame, ...touchTargetFrame(), minWidth: 200, justifyContent: 'center' },
    placeholderText: { fontStyle: 'italic', color: colors.textMuted },
    card: { ...frame, minWidth: 224, maxWidth: 260, flexDirection: 'row', gap: spacing.md },
    stacked: { flexDirection: 'column', maxWidth: '100%' },
    texts: { justifyContent: 'center', gap: spacing._2xs },
    beside: { flex: 1 },
    title: { fontWeight: '700' },
    description: { color: colors.textMuted },
  };
});
