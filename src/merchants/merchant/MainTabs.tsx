import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import type { MainTab } from './useTabs';

type Props = {
  tab: MainTab;
  onChange: (tab: MainTab) => void;
  /** Tells the copy that stays in sight from the tabs in the page. */
  testIDSuffix?: string;
};

export function MainTabs({ tab, onChange, testIDSuffix = '' }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View role="tablist" style={styles.bar}>
      {(['feed', 'assets'] as const).map((each) => (
        <Pressable
          key={each}
          testID={`issuer-tab-${each}${testIDSuffix}`}
          role="tab"
          aria-selected={each === tab}
          onPress={() => onChange(each)}
          style={({ pressed }) => [
            styles.tab,
            each === tab && styles.selected,
            pressed && styles.pressed,
          ]}
        >
          <AppText preset="subhead" style={[styles.label, each === tab && styles.selectedLabel]}>
            {t(`issuer.tab_${each}`)}
          </AppText>
        </Pressable>
      ))}
    </View>
  );
}

const useStyles = themedStyles(({ colors, hairline }) => ({
  bar: {
    flexDirection: 'row',
    backgroundColor: colors.bg,
    borderBottomWidth: hairline,
    borderBottomColor: colors.border,
  },
  tab: {
    flex: 1,
    minHeight: minTouchTarget(),
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 2,
    borderBottomColor: 'transparent',
  },
  selected: { borderBottomColor: colors.text },
  pressed: { opacity: 0.7 },
  label: { color: colors.textMuted },
  selectedLabel: { fontWeight: '600', color: colors.text },
}));
