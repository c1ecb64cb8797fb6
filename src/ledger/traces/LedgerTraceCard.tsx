/*
 * Draws a trace in one of two forms. Where its type is known and Token and amount are there, it
 * shows a line with icon and action above the Token's card. Otherwise it falls back to the title
 * and merchant name that the trace itself carries. For a group, the latest activity decides the
 * type and the name.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { LedgerGroupActivity, LedgerTrace } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';

import { TraceTokenCard } from './TraceTokenCard';
import { latestActivity, traceAction, tracePresentation } from './traceTypes';

type Props = {
  trace: LedgerTrace;
  hideAmount?: boolean;
  /** Of a group that the server has made; the latest one names the group. */
  activities?: LedgerGroupActivity[] | null;
  /** Opens the Token without the airdrop that it came from. */
  assetOnly?: boolean;
  /** Shows how much of the Token the viewer holds. */
  showHolding?: boolean;
};

/** What happened to a Token: who did what, and the Token itself. */
export function LedgerTraceCard({
  trace,
  hideAmount = false,
  activities,
  assetOnly = false,
  showHolding = false,
}: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // Without activities this is undefined, and the type of the trace itself decides.
  const latest = latestActivity(activities ?? []);
  const presentation = tracePresentation(latest ? latest.type : trace.type);
  const { token, amount } = trace;

  // An amount of 0 is an amount and is shown. A missing one matters only if it would be drawn, so
  // `hideAmount` lifts that condition.
  if (!presentation || !token || (amount == null && !hideAmount)) {
    return (
      <View testID={`trace-legacy-${trace.id}`} style={styles.legacy}>
        <AppText preset="body">{trace.title}</AppText>
        {trace.merchant && (
          <View style={styles.line}>
            <AppIcon name="location" size={12} color={colors.textMuted} />
            <AppText preset="footnote" style={styles.muted}>
              {trace.merchant.name}
            </AppText>
          </View>
        )}
      </View>
    );
  }

  // Missing names fall out together with their dot: without an issuer the line is just the
  // activity's name and the label, with one dot between them.
  const action = latest
    ? [latest.name, t(presentation.label), token.issuer?.name].filter(Boolean).join(' · ')
    : traceAction(t, presentation, trace);
  // An amount of 5 gives " · 5" for a bonus and " 5" for other types. With a hidden amount this
  // text may hold "null", but is then not used.
  const amountText = trace.type === 'BALANCE_BONUS' ? ` · ${amount}` : ` ${amount}`;
  return (
    <View style={styles.typed}>
      <View style={styles.line}>
        <AppIcon name={presentation.icon} size={15} color={colors.accent} />
        <AppText preset="subhead" style={styles.action}>
          {hideAmount ? action : action + amountText}
        </AppText>
      </View>
      <TraceTokenCard trace={trace} token={token} assetOnly={assetOnly} showHolding={showHolding} />
    </View>
  );
}

/**
 * Text in a row doesn't shrink by itself in React Native; `flexShrink` makes long words wrap
 * beside the icon instead of running out of the card.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  legacy: { gap: spacing.xs },
  typed: { gap: spacing.sm },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  action: { flexShrink: 1 },
  muted: { flexShrink: 1, color: colors.textMuted },
}));
