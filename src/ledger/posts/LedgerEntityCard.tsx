/*
 * Draws an entity that a post points to as a pressable card. The kind picks one of two bodies: a
 * person gets a banner with a round portrait, and whatever is not a PROFILE gets a cover picture.
 * Both bodies stand above the same footer inside one Pressable, whose press asks `deepLinkPath`
 * for an address and opens it. Icon and label come from `entityLook`, so the card can also be
 * drawn for a kind that has no page. A remove button turns the press off and lies over the card's
 * corner.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openAddress } from '@/platform/navigation';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { DiagonalGradient } from '@/ui/DiagonalGradient';
import { Image } from '@/ui/Image';
import { MEDIA_MAX_WIDTH, TOKEN_ARTWORK_FRAME, TOKEN_ARTWORK_RATIO } from '@/ui/media/frames';
import { themedStyles, useTheme } from '@/ui/theme';

import type { LedgerEntity } from '../records/postEntity';
import { statsLine } from '../records/statsLine';
import { deepLinkPath, entityLook } from './entityKinds';

type Props = {
  entity: LedgerEntity;
  testID?: string;
  /** For a draft: it stands in the corner of the card, which then opens nothing. */
  removeButton?: ReactNode;
};

/** A merchant, a Token or a person that a post points to. */
export function LedgerEntityCard({ entity, testID, removeButton }: Props) {
  // A `removeButton` of null also disables the press, because the check is against undefined,
  // while the corner stays empty. Leave the prop out for a card that should open.
  const { t } = useTranslation();
  const styles = useStyles();
  const open = () => {
    // An unknown kind yields undefined here, and the press then does nothing.
    const address = deepLinkPath(entity);
    if (address) openAddress(address);
  };

  // The remove button is a sibling after the Pressable, not its child: it is painted on top and
  // stays usable while the card itself is disabled. A Token takes the shared artwork frame, other
  // kinds fill the width up to `MEDIA_MAX_WIDTH`.
  return (
    <View style={entity.kind === 'TOKEN' ? TOKEN_ARTWORK_FRAME : styles.frame}>
      <Pressable
        testID={testID}
        role="button"
        disabled={removeButton !== undefined}
        onPress={open}
        style={({ pressed }) => [styles.card, pressed && styles.pressed]}
      >
        {entity.kind === 'PROFILE' ? (
          <ProfileLayout entity={entity} />
        ) : (
          <CoverLayout entity={entity} />
        )}
        <View style={styles.footer}>
          <AppText preset="caption" style={styles.footerText}>
            {t('ledger.entityViewProfile')}
          </AppText>
        </View>
      </Pressable>
      {removeButton && <View style={styles.corner}>{removeButton}</View>}
    </View>
  );
}

function KindRow({ kind }: { kind: string }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // A kind without an entry gets the Token's icon and label, so there is something to show here
  // for an unknown kind too.
  const { icon, label } = entityLook(kind);
  return (
    <View style={styles.row}>
      <AppIcon name={icon} size={11} color={colors.accent} />
      <AppText preset="meta" style={styles.kind}>
        {t(label)}
      </AppText>
    </View>
  );
}

/**
 * The portrait overlaps the banner: the banner is 64 high and the 70 wide ring starts at 29, so
 * its middle (29 + 35 = 64) lies on the banner's lower edge. The 64 wide avatar leaves a rim of 3
 * around it in the card's own colour. Change these sizes together.
 */
function ProfileLayout({ entity }: { entity: LedgerEntity }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { kind, title, imageUrl, subtitle, stats } = entity;
  // The line of counts is left out when this comes back empty.
  const counts = statsLine(t, stats);
  return (
    <>
      <View style={styles.header}>
        <Banner />
        <View style={styles.ring}>
          <Avatar circle size={64} label={title} imageUrl={imageUrl} />
        </View>
      </View>
      <View style={styles.body}>
        <KindRow kind={kind} />
        <AppText preset="headline" numberOfLines={1}>
          {title}
        </AppText>
        {subtitle ? (
          <AppText preset="footnote" numberOfLines={2} style={styles.muted}>
            {t('ledger.bioPrefix') + subtitle}
          </AppText>
        ) : null}
        {counts && (
          <AppText preset="caption" style={styles.muted}>
            {counts}
          </AppText>
        )}
      </View>
    </>
  );
}

function Banner() {
  const { accentSoft, accent } = useTheme().colors;
  return <DiagonalGradient width="100%" height={64} from={accentSoft} to={accent} />;
}

/**
 * Merchant and Token share this body. A kind that is neither takes the Token's branch throughout,
 * with its artwork ratio and without the chip.
 */
function CoverLayout({ entity }: { entity: LedgerEntity }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { kind, title, imageUrl, subtitle } = entity;
  const { icon, label } = entityLook(kind);
  const isMerchant = kind === 'MERCHANT';
  // A merchant's subtitle serves as a translation key: "CAFE" is looked up as `businessType.CAFE`,
  // with "CAFE" itself as the default where there is no such text. For other kinds the subtitle is
  // shown as it came.
  const shownSubtitle =
    isMerchant && subtitle ? t(`businessType.${subtitle}`, { defaultValue: subtitle }) : subtitle;

  // Without a picture the icon of the kind stands in the middle of the cover. The fixed ratio
  // gives the cover its height before a picture has loaded: at 1.9, a merchant's cover 380 wide is
  // 200 high.
  return (
    <>
      <View style={[styles.cover, { aspectRatio: isMerchant ? 1.9 : TOKEN_ARTWORK_RATIO }]}>
        {imageUrl ? (
          <Image source={{ uri: imageUrl }} contentFit="cover" style={StyleSheet.absoluteFill} />
        ) : (
          <AppIcon name={icon} size={32} color={colors.accent} />
        )}
        {isMerchant && (
          <View style={styles.chip}>
            <AppIcon name={icon} size={11} color="#fff" />
            <AppText preset="meta" style={styles.chipText}>
              {t(label)}
            </AppText>
          </View>
        )}
      </View>
      <View style={styles.body}>
        {isMerchant ? (
          <>
            <AppText preset="meta" style={styles.kind}>
              {t(label)}
            </AppText>
            <View style={styles.row}>
              <Avatar circle bordered size={28} label={title} imageUrl={imageUrl} />
              <AppText preset="headline" numberOfLines={1} style={styles.title}>
                {title}
              </AppText>
            </View>
          </>
        ) : (
          <>
            <KindRow kind={kind} />
            <AppText preset="headline" numberOfLines={1}>
              {title}
            </AppText>
          </>
        )}
        {shownSubtitle ? (
          <AppText preset="footnote" numberOfLines={1} style={styles.muted}>
            {shownSubtitle}
          </AppText>
        ) : null}
      </View>
    </>
  );
}

/**
 * The card clips its content, which is what rounds the corners of banner and cover. The chip and
 * its white text bring their own dark ground, as they lie on a picture of unknown colours.
 */
const useStyles = themedStyles(({ colors, radius, spacing, hairline }) => ({
  frame: { width: '100%', maxWidth: MEDIA_MAX_WIDTH },
  card: {
    overflow: 'hidden',
    borderRadius: radius.lg,
    borderWidth: hairline,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  pressed: { opacity: 0.8 },
  header: { height: 96 },
  ring: {
    position: 'absolute',
    top: 29,
    left: 14,
    width: 70,
    height: 70,
    borderRadius: 35,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.surface,
  },
  cover: {
    width: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accentSoft,
  },
  chip: {
    position: 'absolute',
    top: 8,
    left: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(0,0,0,0.45)',
  },
  chipText: { color: '#fff' },
  body: { paddingHorizontal: 14, paddingVertical: spacing.md, gap: spacing.xs },
  row: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  kind: { color: colors.accentText },
  title: { flexShrink: 1 },
  muted: { color: colors.textMuted },
  footer: {
    alignItems: 'flex-end',
    paddingHorizontal: 14,
    paddingVertical: spacing.sm,
    borderTopWidth: hairline,
    borderTopColor: colors.border,
  },
  footerText: { fontWeight: '700', color: colors.accentText },
  corner: { position: 'absolute', top: 0, right: 0 },
}));
