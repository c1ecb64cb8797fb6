import { useTranslation } from '@/i18n';

/** Says a state, level or change as the server names it in the user's language, if it has a word for it. */
export function useServerWord() {
  const { t } = useTranslation();
  return (value: string) => t(`membershipOps.${value}`, { defaultValue: value });
}
