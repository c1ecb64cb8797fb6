/*
 * Builds a card of rows with an optional heading and footer, and the rows themselves with an
 * accessory at their end. Both take their styles from the context `Look`, so colours and sizes
 * reach a row without props. The default of `Look` comes from the static tokens when the module
 * loads, while `ThemedListGroup` wraps the same group in a set made from the current theme.
 * `makeStyles` gives both sets the same keys. `ListRow` passes its accessory to `RowAccessory` for
 * drawing, and to `checkedState` and `roleOf` for what assistive technology hears.
 */
import { Children, createContext, type ReactNode, useContext } from 'react';
import {
  Platform,
  Pressable,
  StyleSheet,
  Switch,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { Path } from 'react-native-svg';

import { AppText } from './AppText';
import { IconSvg } from './IconSvg';
import { iosShadow, palette, type } from './staticTokens';
import { type Theme, themedStyles } from './theme';
import { ensureContrast } from './theme/colorMath';

type ListGroupProps = {
  /**
   * Without a header, or with an empty one, the whole line is left out, and `headerAction` with
   * it.
   */
  header?: string;
  /** Stands at the end of the header's line. */
  headerAction?: ReactNode;
  footer?: string;
  /**
   * `Children.toArray` drops null, undefined and booleans before the separators go in, so a row
   * left out by a condition leaves no stray line behind. Rows a, b, c become a, line, b, line, c.
   * A fragment counts as a single row and gets no lines inside.
   */
  children?: ReactNode;
  testID?: string;
};

/** Rows on a card, light in every theme. Pages that follow the theme take `ThemedListGroup`. */
export function ListGroup({ header, headerAction, footer, children, testID }: ListGroupProps) {
  const styles = useContext(Look);
  return (
    <View testID={testID} style={styles.group}>
      {header ? (
        <View style={styles.headerLine}>
          <AppText role="heading" style={styles.header}>
            {header}
          </AppText>
          <View style={styles.headerAction}>{headerAction}</View>
        </View>
      ) : null}
      <View style={styles.cardShadow}>
        <View style={styles.card}>
          {Children.toArray(children).flatMap((row, index) =>
            index === 0 ? row : [<View key={`above ${index}`} style={styles.separator} />, row],
          )}
        </View>
      </View>
      {footer ? <AppText style={styles.footer}>{footer}</AppText> : null}
    </View>
  );
}

/** The same in the colours and sizes of the theme, for pages of settings. */
export const ThemedListGroup = (props: ListGroupProps) => (
  <Look value={useThemedLook()}>
    <ListGroup {...props} />
  </Look>
);

/**
 * The `kind` decides which other fields exist. A new kind needs a case in `RowAccessory` and a
 * look at the two helpers for accessibility, which would otherwise treat it as a plain button
 * without a checked state.
 */
type ListRowAccessory =
  | { kind: 'chevron'; before?: ReactNode }
  | { kind: 'detail'; value: string }
  | {
      kind: 'switch';
      value: boolean;
      /**
       * Gets the value that the user asks for. The switch is controlled, so it goes back to
       * `value` unless the caller passes the new one in.
       */
      onChange: (value: boolean) => void;
      disabled?: boolean;
      testID?: string;
    }
  | { kind: 'check'; checked: boolean }
  /** One of several rows; the chosen one has a dot, which carries the `testID`. */
  | { kind: 'radio'; selected: boolean; testID?: string }
  | { kind: 'custom'; node: ReactNode }
  | { kind: 'none' };

type ListRowProps = {
  title: string;
  /** Stands right behind the title, for example a button that explains it. */
  titleTrailing?: ReactNode;
  subtitle?: string;
  leadingIcon?: ReactNode;
  /**
   * Left out, it means a chevron, even on a row that has no `onPress`; a row that leads nowhere
   * should pass `none`.
   */
  accessory?: ListRowAccessory;
  destructive?: boolean;
  onPress?: () => void;
  testID?: string;
};

/**
 * The inside of the row is built once and then put into one of two wrappers, so a row looks the
 * same whether or not it can be pressed.
 */
export function ListRow({
  title,
  titleTrailing,
  subtitle,
  leadingIcon,
  accessory = { kind: 'chevron' },
  destructive = false,
  onPress,
  testID,
}: ListRowProps) {
  const styles = useContext(Look);
  // A subtitle switches the texts to `longTexts`: they then claim 60% of the width instead of
  // their natural one, so a long subtitle doesn't push the detail onto a line of its own. Of 300
  // units the texts claim 180 and the gap 12, and a detail of up to 108 stays beside them.
  const content = (
    <>
      {leadingIcon ? <View style={styles.leadingIcon}>{leadingIcon}</View> : null}
      <View style={styles.words}>
        <View style={[styles.texts, subtitle ? styles.longTexts : null]}>
          <View style={styles.titleLine}>
            <AppText style={[styles.title, destructive && styles.destructive]}>{title}</AppText>
            {titleTrailing}
          </View>
          {subtitle ? <AppText style={styles.subtitle}>{subtitle}</AppText> : null}
        </View>
        {accessory.kind === 'detail' && (
          <AppText style={styles.detailText}>{accessory.value}</AppText>
        )}
      </View>
      <RowAccessory accessory={accessory} title={title} leadsOn={onPress !== undefined} />
    </>
  );
  // Undefined, unlike false, leaves the attribute out, so a row that can't be checked isn't
  // announced as unchecked.
  const isChecked = checkedState(accessory);

  // A row without an action stays a plain view, so it isn't offered as a button. A switch inside
  // still takes its own presses.
  if (!onPress) {
    return (
      <View testID={testID} aria-checked={isChecked} style={styles.row}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      testID={testID}
      role={roleOf(accessory)}
      aria-checked={isChecked}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressedRow]}
    >
      {content}
    </Pressable>
  );
}

/**
 * Only check and radio rows carry the state themselves; a switch reports its own.
 */
function checkedState(accessory: ListRowAccessory) {
  if (accessory.kind === 'check') return accessory.checked;
  return accessory.kind === 'radio' ? accessory.selected : undefined;
}

/** Browsers don't say of a plain button whether it is checked, nor reach a switch inside of one. */
function roleOf({ kind }: ListRowAccessory) {
  if (kind === 'switch') return undefined;
  if (kind === 'radio') return 'radio';
  return kind === 'check' ? 'checkbox' : 'button';
}

type RowAccessoryProps = {
  accessory: ListRowAccessory;
  title: string;
  /** A press opens something. */
  leadsOn: boolean;
};

/**
 * The title is needed here only as the label of the switch, which has no text of its own.
 */
function RowAccessory({ accessory, title, leadsOn }: RowAccessoryProps) {
  const styles = useContext(Look);
  switch (accessory.kind) {
    case 'chevron':
      return (
        <View style={styles.beforeChevron}>
          {accessory.before}
          <Chevron />
        </View>
      );
    // A detail is often only information, so it gets a chevron just when the row has an `onPress`.
    case 'detail':
      return leadsOn && <Chevron />;
    // The track colours are read back out of the style set, as `trackColor` takes plain colours
    // and not styles. `inBrowsers` gives undefined on a phone, and spreading that adds nothing.
    case 'switch':
      return (
        <Switch
          testID={accessory.testID}
          aria-label={title}
          value={accessory.value}
          disabled={accessory.disabled}
          onValueChange={accessory.onChange}
          trackColor={{
            true: styles.switchOn.backgroundColor,
            false: styles.switchOff.backgroundColor,
          }}
          thumbColor={KNOB}
          style={accessory.disabled && styles.disabled}
          {...inBrowsers({ activeThumbColor: KNOB })}
        />
      );
    case 'check':
      return accessory.checked && <Check />;
    // The dot is mounted only while the row is selected, so finding its `testID` is enough to tell
    // which row is chosen.
    case 'radio':
      return (
        <View style={[styles.ring, accessory.selected && styles.selectedRing]}>
          {accessory.selected && <View testID={accessory.testID} style={styles.dot} />}
        </View>
      );
    case 'custom':
      return accessory.node;
    case 'none':
      return null;
  }
}

/** For properties that React Native's types don't know. */
const inBrowsers = (props: object) => Platform.select({ web: props });

/**
 * Reads the context itself, so it must be rendered as an element; called as a function, it would
 * add a hook to `RowAccessory` in some cases only. The line runs from 1,1 over 7,7 to 1,13, which
 * leaves one unit at the edges for half of the stroke.
 */
const Chevron = () => (
  <IconSvg width={8} height={14} viewBox="0 0 8 14">
    <Path d="M1 1l6 6-6 6" stroke={useContext(Look).chevron.color} {...roundLine} />
  </IconSvg>
);

const Check = () => (
  <IconSvg width={14} height={11} viewBox="0 0 14 11">
    <Path d="M1 6l4 4 8-9" stroke={useContext(Look).check.color} {...roundLine} />
  </IconSvg>
);

/**
 * `as const` keeps 'round' a literal type, which the props of `Path` ask for; a plain string would
 * not fit.
 */
const roundLine = { strokeWidth: 2, strokeLinecap: 'round', strokeLinejoin: 'round' } as const;

/**
 * The default of `Look` calls `makeStyles` while the module loads, so both constants have to stand
 * above it.
 */
const KNOB = '#FFFFFF';
const INK = '#0B0D10';

/**
 * What the two looks may differ in. Of `meta` only the font size is used; the other text styles
 * are spread whole.
 */
type Tokens = Pick<Theme, 'palette'> & {
  type: Pick<Theme['typography'], 'body' | 'subhead' | 'caption' | 'meta'>;
  shadow: ViewStyle;
  cornerRadius: number;
  minRowHeight: number;
};

/**
 * The shadow and the clipping sit on two nested views, because iOS cuts off the shadow of a view
 * that hides its overflow; both need the same corner radius. The entries for chevron, check and
 * switch are only read for their colour. `satisfies` checks the set yet keeps the exact type of
 * each entry, so those colours can be read without a cast.
 */
const makeStyles = ({ palette, type, shadow, cornerRadius, minRowHeight }: Tokens) =>
  ({
    group: { marginTop: 20 },
    headerLine: {
      flexDirection: 'row',
      alignItems: 'center',
      marginHorizontal: 24,
      marginBottom: 6,
    },
    headerAction: { marginVertical: -16 }, // a button is higher than the line
    header: {
      flexShrink: 1,
      fontSize: type.meta.fontSize,
      fontWeight: '600',
      letterSpacing: 0.6,
      textTransform: 'uppercase',
      color: palette.textSecondary,
    },
    cardShadow: {
      marginHorizontal: 16,
      borderRadius: cornerRadius,
      backgroundColor: palette.bgElevated,
      ...shadow,
    },
    card: { borderRadius: cornerRadius, overflow: 'hidden' },
    separator: {
      marginLeft: 16,
      height: StyleSheet.hairlineWidth,
      backgroundColor: palette.separator,
    },
    footer: { ...type.caption, marginHorizontal: 24, marginTop: 6, color: palette.textSecondary },
    row: {
      outlineOffset: -2, // the card cuts off a browser's focus ring around a row
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: minRowHeight,
      paddingHorizontal: 16,
      paddingVertical: 12,
    },
    pressedRow: { backgroundColor: palette.bgSubtle },
    leadingIcon: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center' },
    // A detail that has no room beside the title goes below it.
    words: {
      flex: 1,
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: 12,
      rowGap: 2,
    },
    texts: { flexGrow: 1, flexShrink: 1 },
    longTexts: { flexBasis: 0, minWidth: '60%' },
    titleLine: { flexDirection: 'row', alignItems: 'center' },
    title: { ...type.body, flexShrink: 1, color: palette.textPrimary },
    destructive: { color: palette.danger },
    subtitle: { ...type.caption, marginTop: 2, color: palette.textSecondary },
    beforeChevron: { flexDirection: 'row', alignItems: 'center', gap: 6, maxWidth: '60%' },
    detailText: { ...type.subhead, flexShrink: 1, minWidth: 0, color: palette.textSecondary },
    chevron: { color: palette.textTertiary },
    check: { color: palette.accent },
    switchOff: { backgroundColor: palette.separatorOpaque },
    // A pale accent would hide the knob.
    switchOn: { backgroundColor: ensureContrast(palette.accent, [KNOB], INK, 3) },
    disabled: { opacity: 0.4 },
    ring: {
      width: 20,
      height: 20,
      borderRadius: 10,
      borderWidth: 2,
      borderColor: palette.textTertiary,
      alignItems: 'center',
      justifyContent: 'center',
    },
    selectedRing: { borderColor: palette.accent },
    dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: palette.accent },
  }) satisfies Record<string, ViewStyle | TextStyle>;

/** Rows take the look of the group around them. */
const Look = createContext(
  makeStyles({ palette, type, shadow: iosShadow.card, cornerRadius: 20, minRowHeight: 48 }),
);

/**
 * Goes through the same `makeStyles`, so the context gets the shape that its readers expect. The
 * danger colour is swapped for the one meant for text, since it colours the title of a destructive
 * row.
 */
const useThemedLook = themedStyles(({ palette, colors, typography, shadow, radius }) =>
  makeStyles({
    palette: { ...palette, danger: colors.dangerText },
    type: typography,
    shadow: shadow.soft,
    cornerRadius: radius.xl,
    minRowHeight: 64,
  }),
);
