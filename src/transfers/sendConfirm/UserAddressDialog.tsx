/*
 * Offers to move a payment to a person over to the transfer page. The address both opens the
 * dialog and becomes the recipient there; null keeps it closed.
 */
import { useTranslation } from '@/i18n';
import { replaceRoute } from '@/platform/navigation';
import AppDialog from '@/ui/AppDialog';

type Props = { address: string | null; onClose: () => void };

/** A merchant's cards pay only merchants; money for anybody else goes another way. */
export function UserAddressDialog({ address, onClose }: Props) {
  const { t } = useTranslation();
  return (
    <AppDialog
      visible={address !== null}
      title={t('send.userAddressDialogTitle')}
      message={t('send.userAddressDialogBody')}
      buttons={[
        {
          text: t('send.userAddressDialogGo'),
          // Replaces the route, so the merchant form isn't left underneath.
          onPress: () => replaceRoute('/transfer', { recipient: address }),
        },
        { text: t('send.userAddressDialogCancel'), style: 'cancel' },
      ]}
      onRequestClose={onClose}
    />
  );
}
