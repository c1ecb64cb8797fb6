import type { ReactNode } from 'react';
import { ActivityIndicator, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import AppIcon from '@/ui/AppIcon';
import NavBar, { NavBarIconButton } from '@/ui/NavBar';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import type { MerchantChat } from './useMerchantChat';

type Props = {
  title: string;
  /** Else it lies on the cover and shows its buttons alone. */
  isSolid: boolean;
  /** Missing for merchants who don't chat. */
  chat?: MerchantChat;
  onShare: () => void;
};

/** The navigation bar over the page. */
export function PageBar({ title, isSolid, chat, onShare }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const iconColor = isSolid ? colors.text : INK;
  const onChip = (icon: ReactNode) => (
    <View style={[styles.round, !isSolid && styles.chip]}>{icon}</View>
  );
  return (
    <View style={styles.bar}>
      <NavBar
        material={isSolid ? 'chrome' : 'solid'}
        title={isSolid ? title : undefined}
        titleSideWidth={2 * minTouchTarget() + 4}
        leading={
          <NavBarIconButton
            testID="consumer-nav-back"
            accessibilityLabel={t('common.back')}
            onPress={goBack}
          >
            {onChip(<AppIcon name="arrow-left" size={20} color={iconColor} />)}
          </NavBarIconButton>
        }
        trailing={
          <>
            {isSolid && chat && (
              <NavBarIconButton
                testID="consumer-merchant-nav-chat"
                accessibilityLabel={t('merchantDetail.chatWithMerchant')}
                onPress={chat.open}
              >
                {chat.isOpening ? (
                  <ActivityIndicator size="small" color={colors.accent} />
                ) : (
                  <AppIcon name="messages" size={22} color={colors.text} />
                )}
              </NavBarIconButton>
            )}
            <NavBarIconButton
              testID="consumer-merchant-share"
              accessibilityLabel={t('chatx.shareToFriend')}
              onPress={onShare}
            >
              {onChip(<AppIcon name="share" size={20} color={iconColor} />)}
            </NavBarIconButton>
          </>
        }
      />
    </View>
  );
}

/** The chips are white in every theme. */
const INK = '#0B0D10';

const useStyles = themedStyles(({ shadow }) => ({
  bar: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 2, pointerEvents: 'box-none' },
  round: {
    width: 36,
    height: 36,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
  },
  chip: { backgroundColor: '#FFFFFF', ...shadow.sm },
}));
