/*
 * Shows a held ticket with its event, status, place and time, and on demand the entry code as QR
 * image and text. The card keeps no state: its parent decides whether a code is passed, whether it
 * is open and whether it can be toggled.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { labelled } from '@/i18n/labelled';
import { AppText } from '@/ui/AppText';
import { useAppViewport } from '@/ui/AppWindow';
import { InlineButton } from '@/ui/form/InlineButton';
import { QrCode } from '@/ui/QrCode';
import { themedStyles, useTheme } from '@/ui/theme';
import { useFitFontSize } from '@/ui/useFitFontSize';

import { sessionSpan } from './sessionTime';
import type { HeldTicket } from './ticketRules';
import { TicketStatus } from './TicketStatus';

const CODE_SIZE = 168;
/**
 * A QR code needs an empty margin around it for scanners to find its edges.
 */
const QUIET_ZONE = 8;
/** How much of the window's width the page, the card and the panel around a code take. */
const FRAMES = 88;

type Props = {
  ticket: HeldTicket;
  status: string;
  /** The code that lets its owner in. Missing on every ticket that can't be used. */
  code?: string;
  /**
   * Without onToggleCode this alone decides, so a parent can keep a lone ticket's code open with
   * no button to hide it.
   */
  isCodeShown?: boolean;
  /** Only where there is a choice between tickets. */
  onToggleCode?: () => void;
};

export function TicketCard({ ticket, status, code, isCodeShown, onToggleCode }: Props) {
  const { t, i18n } = useTranslation();
  const { typography } = useTheme();
  const { width } = useAppViewport();
  // The code's text is fitted to the window width less FRAMES: a width of 390 leaves 302. FRAMES
  // is a fixed number while the paddings come from the theme, so a change to the padding of the
  // page, card or panel has to be carried over to it by hand.
  const fitFontSize = useFitFontSize();
  const styles = useStyles();
  const { session, tier } = ticket;
  // The panel needs both a code and isCodeShown; the button needs a code and a handler. A ticket
  // without a code therefore shows neither, whatever the other props say. The QR image carries the
  // code as its label, so a screen reader can read it out, and the text below can be selected for
  // copying.
  return (
    <View testID={`event-ticket-${ticket.id}`} style={styles.card}>
      <AppText role="heading" preset="headline">
        {[session.event?.name, session.title, tier.name].filter(Boolean).join(' · ')}
      </AppText>
      <TicketStatus status={status} />
      <AppText preset="subhead" style={styles.muted}>
        {`${session.venue} · ${sessionSpan(session, i18n.language)}`}
      </AppText>
      {session.instructions ? <AppText preset="subhead">{session.instructions}</AppText> : null}
      {code && isCodeShown && (
        <View testID="event-ticket-code" style={styles.panel}>
          <View role="img" aria-label={code}>
            <QrCode value={code} size={CODE_SIZE} quietZone={QUIET_ZONE} />
          </View>
          <AppText
            selectable
            preset="footnote"
            style={[
              styles.code,
              { fontSize: fitFontSize(code, width - FRAMES, typography.footnote.fontSize) },
            ]}
          >
            {code}
          </AppText>
        </View>
      )}
      {code && onToggleCode && (
        <InlineButton
          label={t(isCodeShown ? 'eventTickets.hideCode' : 'eventTickets.showCode')}
          aria-expanded={isCodeShown}
          onPress={onToggleCode}
        />
      )}
      <AppText selectable preset="caption" style={styles.muted}>
        {labelled(t('eventTickets.claimCode'), session.id)}
      </AppText>
    </View>
  );
}

/**
 * The code's text colour is fixed along with the panel's: a theme's light text would be lost on
 * the white.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  card: {
    padding: spacing.lg,
    gap: spacing.sm,
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
  },
  muted: { color: colors.textMuted },
  // White in every theme, as the code itself.
  panel: {
    alignSelf: 'center',
    alignItems: 'center',
    maxWidth: '100%',
    padding: spacing.md,
    gap: spacing.sm,
    borderRadius: radius.lg,
    backgroundColor: '#FFFFFF',
  },
  code: { maxWidth: '100%', color: '#111111', textAlign: 'center' }, // breaks a long one
}));
