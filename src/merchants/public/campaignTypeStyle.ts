import type { TextKey } from '@/i18n';
import type { AppIconName } from '@/ui/AppIcon';
import type { Theme } from '@/ui/theme';

type CampaignStyle = { labelKey: TextKey; tag: keyof Theme['tag']; icon: AppIconName };

const airdrop: CampaignStyle = { labelKey: 'campaignType.AIRDROP', tag: 'accent', icon: 'gift' };

const styles = new Map<string, CampaignStyle>([
  ['FLASH_SALE', { labelKey: 'campaignType.FLASH_SALE', tag: 'danger', icon: 'ticket' }],
  ['REFERRAL', { labelKey: 'campaignType.REFERRAL', tag: 'success', icon: 'tag' }],
  ['CASHBACK', { labelKey: 'campaignType.CASHBACK', tag: 'warning', icon: 'wallet' }],
]);

/** How a kind of campaign looks; one that is new to this app looks like an airdrop. */
export const campaignTypeStyle = (type: string): CampaignStyle => styles.get(type) ?? airdrop;
