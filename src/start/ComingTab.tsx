import { StyleSheet, View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import NavBar from '@/ui/NavBar';

/** A tab whose screen isn't built yet: its title, and nothing that pretends to work. */
export function ComingTab({ title }: { title: TextKey }) {
  const { t } = useTranslation();
  return (
    <View style={styles.page}>
      <NavBar large title={t(title)} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
