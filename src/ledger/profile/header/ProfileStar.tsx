/*
 * Shows whether the viewer has saved this person as a favourite and switches that with a press.
 * The status is loaded and saved as a small settings object of its own, apart from the profile,
 * and read again on focus because it can change on other pages. Failures to load or to save end in
 * the same message.
 */
import { useEffect, useEffectEvent } from 'react';

import { useTranslation } from '@/i18n';
import { hasFailedToLoad } from '@/loading/hasFailedToLoad';
import { useReloads } from '@/loading/useReloads';
import { useSettings } from '@/loading/useSettings';
import { accepted } from '@/services/api/accepted';
import { answered } from '@/services/api/answered';
import { getFavoriteStatus, removeFavorite, saveFavorite } from '@/services/api/ledgerReactions';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import { CoverButton } from './ProfileCover';

type Props = { profileId: string; sayFailed: () => void };

/** Saves the person to the viewer's favourites, and takes them out again. */
export function ProfileStar({ profileId, sayFailed }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const status = useSettings<{ favorited: boolean }>({
    load: (owner) => answered(getFavoriteStatus('PROFILE', profileId, owner)),
    // One field stands for two requests: true saves the favourite, false removes it.
    save: ({ favorited }, owner) =>
      accepted((favorited ? saveFavorite : removeFavorite)('PROFILE', profileId, owner)),
  });
  useReloads(status.reload, { onFocus: true });

  const isReady = status.phase === 'ready';
  const hasFailed = hasFailedToLoad(status);
  // The effect can call the latest sayFailed without depending on it, so the message comes once
  // when a failure begins and not on each new function.
  const tellFailure = useEffectEvent(sayFailed);
  useEffect(() => {
    if (hasFailed) tellFailure();
  }, [hasFailed]);

  // Reads as not saved until the status is known. The button is disabled for that time, because a
  // press would otherwise send a save based on a guess.
  const isSaved = isReady && status.data.favorited;
  // change resolves to a falsy value when the save didn't succeed, and it is awaited so that the
  // failure is told.
  const toggle = async () => {
    if (!(await status.change({ favorited: !isSaved }))) sayFailed();
  };
  return (
    <CoverButton
      testID="profile-favorite"
      label={t(isSaved ? 'ledger.unfavorite' : 'ledger.favorite')}
      disabled={!isReady || status.isSaving}
      onPress={toggle}
    >
      <AppText aria-hidden preset="title3" style={isSaved ? styles.saved : styles.star}>
        {isSaved ? '★' : '☆'}
      </AppText>
    </CoverButton>
  );
}

const useStyles = themedStyles(({ colors }) => ({
  star: { color: '#fff' },
  saved: { color: colors.highlight },
}));
