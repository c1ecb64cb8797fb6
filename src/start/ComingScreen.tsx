import { StyleSheet, View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import NavBar from '@/ui/NavBar';

/** A page that isn't built yet: its title and the way back, and nothing that pretends to work. */
export const comingScreen = (title: TextKey) =>
  function ComingScreen() {
    const { t } = useTranslation();
    return (
      <View style={styles.page}>
        <NavBar title={t(title)} onBack={goBack} />
      </View>
    );
  };

export const comingTab = (title: TextKey) =>
  function ComingTab() {
    const { t } = useTranslation();
    return (
      <View style={styles.page}>
        <NavBar large title={t(title)} />
      </View>
    );
  };

const styles = StyleSheet.create({ page: { flex: 1 } });
