import { Children, type ReactNode } from 'react';
import { Pressable, StyleSheet, Switch, View } from 'react-native';
import { Path } from 'react-native-svg';

import { AppText } from './AppText';
import { IconSvg } from './IconSvg';
import { iosShadow, palette, type } from './staticTokens';

export type ListGroupProps = { header?: string; footer?: string; children?: ReactNode };

/** Rows on a card, as on a settings page. */
export function ListGroup({ header, footer, children }: ListGroupProps) {
  return (
    <View style={styles.group}>
      {header ? <AppText style={styles.header}>{header}</AppText> : null}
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

export type ListRowAccessory =
  | { kind: 'chevron' }
  | { kind: 'detail'; value: string }
  | { kind: 'switch'; value: boolean; onChange: (value: boolean) => void }
  | { kind: 'check'; checked: boolean }
  | { kind: 'custom'; node: ReactNode }
  | { kind: 'none' };

export type ListRowProps = {
  title: string;
  subtitle?: string;
  leadingIcon?: ReactNode;
  accessory?: ListRowAccessory;
  destructive?: boolean;
  onPress?: () => void;
};

export function ListRow({
  title,
  subtitle,
  leadingIcon,
  accessory = { kind: 'chevron' },
  destructive = false,
  onPress,
}: ListRowProps) {
  const content = (
    <>
      {leadingIcon ? <View style={styles.leadingIcon}>{leadingIcon}</View> : null}
      <View style={styles.texts}>
        <AppText style={[styles.title, destructive && styles.destructive]}>{title}</AppText>
        {subtitle ? <AppText style={styles.subtitle}>{subtitle}</AppText> : null}
      </View>
      <RowAccessory accessory={accessory} title={title} />
    </>
  );
  const isChecked = accessory.kind === 'check' ? accessory.checked : undefined;

  if (!onPress) {
    return (
      <View aria-checked={isChecked} style={styles.row}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      role={roleOf(accessory)}
      aria-checked={isChecked}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressedRow]}
    >
      {content}
    </Pressable>
  );
}

/** Browsers don't say of a plain button whether it is checked, nor reach a switch inside of one. */
function roleOf({ kind }: ListRowAccessory) {
  if (kind === 'switch') return undefined;
  return kind === 'check' ? 'checkbox' : 'button';
}

function RowAccessory({ accessory, title }: { accessory: ListRowAccessory; title: string }) {
  switch (accessory.kind) {
    case 'chevron':
      return <Chevron />;
    case 'detail':
      return (
        <View style={styles.detail}>
          <AppText style={styles.detailText}>{accessory.value}</AppText>
          <Chevron />
        </View>
      );
    case 'switch':
      return (
        <Switch aria-label={title} value={accessory.value} onValueChange={accessory.onChange} />
      );
    case 'check':
      return accessory.checked && <Check />;
    case 'custom':
      return accessory.node;
    case 'none':
      return null;
  }
}

const Chevron = () => (
  <IconSvg width={8} height={14} viewBox="0 0 8 14">
    <Path d="M1 1l6 6-6 6" stroke={palette.textTertiary} {...roundLine} />
  </IconSvg>
);

const Check = () => (
  <IconSvg width={14} height={11} viewBox="0 0 14 11">
    <Path d="M1 6l4 4 8-9" stroke={palette.accent} {...roundLine} />
  </IconSvg>
);

const roundLine = { strokeWidth: 2, strokeLinecap: 'round', strokeLinejoin: 'round' } as const;

const styles = StyleSheet.create({
  group: { marginTop: 20 },
  header: {
    marginHorizontal: 24,
    marginBottom: 6,
    fontSize: 11,
    fontWeight: '600',
    letterSpacing: 0.6,
    textTransform: 'uppercase',
    color: palette.textSecondary,
  },
  cardShadow: {
    marginHorizontal: 16,
    borderRadius: 20,
    backgroundColor: palette.bgElevated,
    ...iosShadow.card,
  },
  card: { borderRadius: 20, overflow: 'hidden' },
  separator: {
    marginLeft: 16,
    height: StyleSheet.hairlineWidth,
    backgroundColor: palette.separator,
  },
  footer: {
    marginHorizontal: 24,
    marginTop: 6,
    fontSize: 12,
    lineHeight: 16,
    color: palette.textSecondary,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 48,
    paddingHorizontal: 16,
    paddingVertical: 12,
  },
  pressedRow: { backgroundColor: palette.bgSubtle },
  leadingIcon: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1 },
  title: { ...type.body, color: palette.textPrimary },
  destructive: { color: palette.danger },
  subtitle: { ...type.caption, marginTop: 2, color: palette.textSecondary },
  detail: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  detailText: { ...type.subhead, color: palette.textSecondary },
});
