/*
 * Draws the bar that floats over a merchant's page, in one of two looks chosen by isSolid. Over
 * the cover its back and share icons sit on round chips; once solid it adds the title and, for
 * merchants who chat, a chat button. It holds no state: the page decides the look and opens the
 * share panel, and the chat object brings its own progress and action.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import AppIcon from '@/ui/AppIcon';
import NavBar, { NavBarIconButton } from '@/ui/NavBar';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import type { MerchantChat } from './header/useMerchantChat';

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
  // The title keeps clear of two touch targets and 4 more on a side, because chat and share can
  // stand next to each other: with targets of 44 that is 92. While a chat is opening, its button
  // is disabled and shows a spinner, so a second press does nothing.
  return (
    <View style={styles.bar}>
      <NavBar
        material={isSolid ? 'chrome' : 'solid'}
        title={isSolid ? title : undefined}
        titleSideWidth={2 * minTouchTarget() + 4}
        onBack={goBack}
        leading={
          isSolid ? undefined : (
            <NavBarIconButton
              testID="consumer-nav-back"
              accessibilityLabel={t('common.back')}
              onPress={goBack}
            >
              <View style={styles.chip}>
                <AppIcon name="arrow-left" size={20} />
              </View>
            </NavBarIconButton>
          )
        }
        trailing={
          <>
            {isSolid && chat && (
              <NavBarIconButton
                testID="consumer-merchant-nav-chat"
                accessibilityLabel={t('merchantDetail.chatWithMerchant')}
                disabled={chat.isOpening}
                onPress={chat.open}
              >
                {chat.isOpening ? (
                  <Spinner size="small" color={colors.accent} />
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
              <View style={!isSolid && styles.chip}>
                <AppIcon name="share" size={20} color={isSolid ? colors.text : undefined} />
              </View>
            </NavBarIconButton>
          </>
        }
      />
    </View>
  );
}

/**
 * The wrapper lets touches through and only what it contains can take them. Its zIndex of 2 keeps
 * it above the sticky tabs, which have 1.
 */
const useStyles = themedStyles(({ shadow }) => ({
  bar: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 2, pointerEvents: 'box-none' },
  // White in every theme, like the ink on it.
  chip: {
    width: 36,
    height: 36,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#FFFFFF',
    ...shadow.sm,
  },
}));
