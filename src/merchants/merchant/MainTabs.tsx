/*
 * Draws the feed and assets tabs without any state of its own: the parent passes the chosen one in
 * and hears of presses through onChange.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { Tab } from '@/ui/Tab';
import { themedStyles } from '@/ui/theme';

import type { MainTab } from './useTabs';

type Props = {
  tab: MainTab;
  onChange: (tab: MainTab) => void;
  /** Tells the copy that stays in sight from the tabs in the page. */
  testIDSuffix?: string;
};

/**
 * With no suffix the feed tab is "issuer-tab-feed"; with "-sticky" it is "issuer-tab-feed-sticky",
 * so both can be on screen under different test IDs.
 */
export function MainTabs({ tab, onChange, testIDSuffix = '' }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View role="tablist" style={styles.bar}>
      {(['feed', 'assets'] as const).map((each) => (
        <Tab
          key={each}
          testID={`issuer-tab-${each}${testIDSuffix}`}
          label={t(`issuer.tab_${each}`)}
          isSelected={each === tab}
          onPress={() => onChange(each)}
        />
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
}));
