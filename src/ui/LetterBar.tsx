import AlphaIndexBar, { type AlphaIndexBarProps } from './AlphaIndexBar';
import { themedStyles } from './theme';

const LETTERS = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];

type Props = Pick<AlphaIndexBarProps, 'available' | 'selected' | 'onSelect' | 'testIDPrefix'> & {
  /** How much of the list's ends lies under bars. */
  top: number;
  bottom?: number;
};

/** The alphabet beside a list that is filed by it: which letters lead somewhere, and which one is shown. */
export function LetterBar({ top, bottom, ...bar }: Props) {
  const styles = useStyles();
  return (
    <AlphaIndexBar
      {...bar}
      railTestID={`${bar.testIDPrefix}-sidebar`}
      letters={LETTERS}
      railStyle={{ top, bottom, marginRight: 4 }}
      letterStyle={styles.letter}
      activeLetterStyle={styles.available}
      selectedLetterStyle={styles.selected}
      maxFontSizeMultiplier={1.4}
    />
  );
}

const useStyles = themedStyles(({ buttons, colors }) => ({
  letter: {
    minWidth: 18,
    height: 18,
    fontSize: 11,
    lineHeight: 18,
    fontWeight: '500',
    textAlign: 'center',
    color: colors.textTertiary,
  },
  available: { fontWeight: '700', color: colors.accentText },
  selected: {
    borderRadius: 9,
    overflow: 'hidden',
    backgroundColor: colors.accent,
    color: buttons.primary.label.color,
  },
}));
