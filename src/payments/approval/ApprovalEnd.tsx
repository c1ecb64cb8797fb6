import { useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import { OutcomePage } from '@/ui/OutcomePage';

type Props = { title: string; message: string; isGood?: boolean };

/** What became of the request. There is nothing left to do but to go back. */
export function ApprovalEnd(props: Props) {
  const { t } = useTranslation();
  return <OutcomePage {...props} label={t('common.done')} onPress={goBack} />;
}
