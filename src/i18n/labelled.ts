import { t } from '.';

/** A value behind its label, with the colon of the current language. */
export const labelled = (label: string, value: string | number) =>
  `${label}${t('chatx.labelSeparator')}${value}`;
