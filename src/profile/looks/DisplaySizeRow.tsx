/*
 * Tells in a settings row whether the display sizes are the default ones, and opens the sheet that
 * changes them.
 */
import { useState } from 'react';

import { useTranslation } from '@/i18n';
import { ListRow } from '@/ui/ListGroup';
import { useThemePrefs } from '@/ui/theme';

import { RowIcon } from '../me/RowIcon';
import { DisplaySizeSheet } from './DisplaySizeSheet';
import { sizeScales } from './sizeScales';

export function DisplaySizeRow() {
  const { t } = useTranslation();
  const prefs = useThemePrefs();
  const [isOpen, setOpen] = useState(false);
  // One scale off 1 is enough, such as a font scale of 1.05. The exact comparison works because
  // stepScale rounds to hundredths, so stepping back from 1.05 lands on 1 itself.
  const isCustom = sizeScales.some(({ read }) => read(prefs) !== 1);
  return (
    <>
      <ListRow
        leadingIcon={<RowIcon name="tune" />}
        title={t('profile.interfaceScale')}
        subtitle={t(isCustom ? 'profile.interfaceScaleCustom' : 'profile.interfaceScaleDefault')}
        onPress={() => setOpen(true)}
      />
      <DisplaySizeSheet isOpen={isOpen} onClose={() => setOpen(false)} />
    </>
  );
}
