/*
 * Shows a transfer between two people on the coloured card: a heading, the other person, the
 * amount and, below a divider, where it can be used and a note. The same card serves both sides,
 * and just the line with the name changes with the viewer. The amount is the one text here without
 * a limit of lines, so its font size is fitted to the width instead.
 */
import { StyleSheet, View } from 'react-native';

import { useTranslation } from '@/i18n';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { useTheme } from '@/ui/theme';
import { useFitFontSize } from '@/ui/useFitFontSize';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { BrandedCardShell, type CardShape } from './BrandedCardShell';
import { CardDivider } from './CardDivider';
import { cardText } from './cardText';

/** What the bubbles of a chat leave for it. */
const AMOUNT_WIDTH = 200;

type Props = CardShape & {
  peerName: string;
  /**
   * Picks the sentence: true says that the transfer comes from the peer, false that it goes to
   * them.
   */
  viewerIsRecipient: boolean;
  amountLabel: string;
  /**
   * This or a note is enough to bring in the divider, so a note alone is set apart from the amount
   * as well.
   */
  merchantName?: string | null;
  note?: string | null;
  testID?: string;
  noteTestID?: string;
};

/** Money from one friend to another, as plain as a bank would show it. */
export function TransferClaimPreview({
  peerName,
  viewerIsRecipient,
  amountLabel,
  merchantName,
  note,
  testID = 'transfer-claim-preview',
  noteTestID,
  ...shape
}: Props) {
  const { t } = useTranslation();
  const { colors, typography } = useTheme();
  const isCrowded = useIsCrowded();
  // The size is worked out from the label itself, starting from that of the title1 preset, and
  // overrides the preset below. A longer label can so get smaller letters instead of losing
  // digits.
  const fontSize = useFitFontSize()(amountLabel, AMOUNT_WIDTH, typography.title1.fontSize);
  return (
    <BrandedCardShell {...shape} testID={testID}>
      <View style={styles.row}>
        <AppIcon name="swap" size={16} color="rgba(255,255,255,0.85)" />
        <AppText preset="footnote" numberOfLines={1} style={cardText.strong}>
          {t('giftCard.transferHeader')}
        </AppText>
      </View>
      <View style={styles.row}>
        <View style={[styles.avatar, { backgroundColor: colors.surface }]}>
          <Avatar circle size={28} label={peerName} />
        </View>
        <AppText preset="footnote" numberOfLines={2} style={[styles.peer, cardText.soft]}>
          {t(viewerIsRecipient ? 'giftCard.transferFromPeer' : 'giftCard.transferToPeer', {
            name: peerName,
          })}
        </AppText>
      </View>
      {/* Over two lines if need be, but never cut: half an amount reads like a smaller one. */}
      <AppText preset="title1" style={[cardText.strong, { fontSize }]}>
        {amountLabel}
      </AppText>
      {(merchantName || note) && <CardDivider />}
      {merchantName ? (
        <AppText preset="footnote" numberOfLines={isCrowded ? 2 : 1} style={cardText.soft}>
          {t('giftCard.usableAt', { merchant: merchantName })}
        </AppText>
      ) : null}
      {note ? (
        <AppText preset="footnote" testID={noteTestID} numberOfLines={3} style={cardText.message}>
          {t('giftCard.transferNote', { note })}
        </AppText>
      ) : null}
    </BrandedCardShell>
  );
}

/**
 * The avatar's radius of 14 is half its size of 28, which makes the surface behind it a circle.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  avatar: { borderRadius: 14 },
  peer: { flexShrink: 1 },
});
