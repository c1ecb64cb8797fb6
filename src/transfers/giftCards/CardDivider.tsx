/*
 * Draws the faint white dashed line that parts the sections of a coloured card.
 */
import { StyleSheet } from 'react-native';

import DashedDivider from '@/ui/DashedDivider';

export const CardDivider = () => (
  <DashedDivider color="rgba(255,255,255,0.3)" style={styles.divider} />
);

const styles = StyleSheet.create({ divider: { marginVertical: 6, opacity: 1 } });
