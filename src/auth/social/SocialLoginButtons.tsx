/*
 * Shows a button for each provider on offer and starts the sign-in with the one pressed. A press
 * first needs consent, from the checkbox or from a dialog; then startSocial runs, and its ticket
 * is passed to the page that finishes the sign-in. Two kinds of fault are kept apart: one from
 * loading the offer, which can be retried in place, and one from a sign-in that failed.
 */
import { useState } from 'react';
import { Platform, Pressable, View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { usePublicAction } from '@/loading/usePublicAction';
import { openRouteOnce } from '@/platform/navigation';
import { systemAlert } from '@/platform/systemAlert';
import { getApiErrorCode, hasServerStumbled } from '@/services/api/apiError';
import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';

import { Checkbox } from '@/ui/form/Checkbox';
import { InlineButton } from '@/ui/form/InlineButton';
import { LegalLink } from '../legalPages';
import { FormError } from '@/ui/form/FormError';
import type { SocialProvider } from './capabilities';
import { ProviderGlyph } from './ProviderGlyph';
import { PROVIDER_NAMES } from './providerTiles';
import { useProviderTiles } from './useProviderTiles';
import { startSocial } from '.';

type Props = {
  /** Names the server; another one has other providers. */
  environmentKey: string;
  /** The account that the sign-in must reach, when one was chosen. */
  expectedAccountId?: string;
  /** Leaves its place empty while the form is busy. */
  isHidden?: boolean;
};

/** Starts one sign-in at a time and opens the page that finishes it. */
function useSocialStart(expectedAccountId: string | undefined) {
  const { isBusy, run } = usePublicAction();
  const [fault, setFault] = useState<TextKey>();

  function start(provider: SocialProvider) {
    setFault(undefined);
    // The runner supplies isPageOpen, which startSocial gets so that it can tell whether this page
    // is still there. The ticket it resolves to becomes the parameters of the next route.
    void run(
      (isPageOpen) => startSocial(provider, expectedAccountId, isPageOpen),
      (ticket) => openRouteOnce('/social-login', ticket),
      (error) => {
        // A cancelled request is no failure to report, so the page stays without a message.
        if (getApiErrorCode(error) === 'ERR_REQUEST_CANCELED') return;
        setFault(hasServerStumbled(error) ? 'common.pleaseTryLater' : 'socialLogin.failed');
      },
    );
  }
  return { isBusy, fault, start };
}

/**
 * The key makes React build the buttons anew when the environment changes. Consent and fault
 * messages from the previous one are dropped with the old component.
 */
export default function SocialLoginButtons({ environmentKey, ...rest }: Props) {
  return <ProviderButtons key={environmentKey} {...rest} />;
}

function ProviderButtons({ expectedAccountId, isHidden = false }: Omit<Props, 'environmentKey'>) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { tiles, fault: offerFault, isPending, retry } = useProviderTiles();
  const { isBusy, fault, start } = useSocialStart(expectedAccountId);
  // Kept in memory for as long as the component is mounted; a new mount asks again.
  const [hasAgreed, setAgreed] = useState(false);
  // Nothing is drawn once loading ended with no providers and no fault. This must stay below the
  // hooks, which React needs to be called in the same order on each render.
  if (tiles.length === 0 && !offerFault && !isPending) return null;
  // Unseen content is still laid out, but transparent, closed to touches and hidden from screen
  // readers.
  const isUnseen = isHidden || isPending; // but it takes up its place: the page holds still

  const press = (provider: SocialProvider) => {
    // With the box ticked the sign-in starts at once; otherwise the dialog asks for the same
    // consent.
    if (hasAgreed) return start(provider);
    systemAlert(t('socialLogin.consentTitle'), t('socialLogin.consent'), [
      { text: t('common.cancel'), style: 'cancel' },
      {
        text: t('socialLogin.agreeAndContinue'),
        onPress() {
          // Ticks the box too, so the next press skips the dialog. The provider is started
          // directly because press would still see the old hasAgreed from its own render and ask
          // again.
          setAgreed(true);
          start(provider);
        },
      },
    ]);
  };

  // While the offer loads, the empty row of tiles keeps a height of 56, the minimum of a tile, so
  // the page doesn't jump when they arrive. During a sign-in all tiles are disabled and dimmed,
  // not just the one pressed.
  return (
    <View aria-hidden={isUnseen} style={[styles.block, isUnseen && styles.unseen]}>
      {offerFault && (
        <View style={styles.unavailable}>
          <AppText role="alert" aria-live="polite" preset="footnote" style={styles.note}>
            {t(offerFault)}
          </AppText>
          <InlineButton label={t('common.retry')} onPress={retry} />
        </View>
      )}
      <Checkbox label={t('socialLogin.consent')} isChecked={hasAgreed} onChange={setAgreed} />
      <View style={styles.links}>
        <LegalLink page="auth.termsOfService" />
        <LegalLink page="auth.privacyPolicy" />
      </View>
      <View style={[styles.tiles, isPending && styles.emptyTiles]}>
        {tiles.map((provider) => (
          <Pressable
            key={provider}
            role="button"
            aria-label={t('socialLogin.continue', { provider: PROVIDER_NAMES[provider] })}
            disabled={isBusy}
            onPress={() => press(provider)}
            style={[styles.tile, isBusy && styles.busy]}
          >
            <ProviderGlyph provider={provider} color={colors.text} />
            <AppText
              preset="caption"
              numberOfLines={1}
              adjustsFontSizeToFit
              minimumFontScale={0.75}
            >
              {PROVIDER_NAMES[provider]}
            </AppText>
          </Pressable>
        ))}
      </View>
      {fault && <FormError text={t(fault)} />}
    </View>
  );
}

/**
 * On native platforms Platform.select finds no match for the web entry and gives undefined, which
 * spreads to nothing. The 56 in unavailable, emptyTiles and tile belongs together: change one and
 * the page shifts when one takes the place of another.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  block: { gap: spacing.sm },
  // As tall as the tiles, whose place it takes when there are none.
  unavailable: { flexDirection: 'row', alignItems: 'center', minHeight: 56, gap: spacing.sm },
  note: { flex: 1, color: colors.textMuted },
  links: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.lg },
  unseen: {
    opacity: 0,
    pointerEvents: 'none',
    ...Platform.select({ web: { visibility: 'hidden' } }), // keeps the keyboard's focus away, too
  },
  emptyTiles: { minHeight: 56 },
  tiles: { flexDirection: 'row', gap: spacing.md },
  tile: {
    flex: 1,
    minHeight: 56,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  busy: { opacity: 0.5 },
}));
