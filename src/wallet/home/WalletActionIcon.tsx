/*
 * Draws the outline icon of a wallet action in the given color.
 */
import { Path } from 'react-native-svg';

import { IconSvg } from '@/ui/IconSvg';

export type WalletAction = 'receive' | 'pay' | 'scan' | 'txns';

/**
 * The paths are drawn for the 24 by 24 viewBox below and scaled to 28, so a stroke of 1.7 comes
 * out about 2 wide. The Record type demands an outline for every action.
 */
const outlines: Record<WalletAction, string> = {
  receive:
    'M4 4h6v6H4zM14 4h6v6h-6zM4 14h6v6H4zM14 14h2.5M19.5 14h.5M14 17v3M17 17.5h3M17.5 20.5h2.5',
  pay: 'M21 3L14.5 21l-4-7.5L3 9.5zM10.5 13.5L21 3',
  scan: 'M4 9V6.5A2.5 2.5 0 0 1 6.5 4H9M15 4h2.5A2.5 2.5 0 0 1 20 6.5V9M20 15v2.5a2.5 2.5 0 0 1-2.5 2.5H15M9 20H6.5A2.5 2.5 0 0 1 4 17.5V15',
  txns: 'M6 3h12v18H6zM9 8h6M9 12h6M9 16h4',
};

export const WalletActionIcon = ({ action, color }: { action: WalletAction; color: string }) => (
  <IconSvg width={28} height={28} viewBox="0 0 24 24">
    <Path
      d={outlines[action]}
      stroke={color}
      strokeWidth={1.7}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </IconSvg>
);
