import type { TextKey } from '@/i18n';
import type { AppIconName } from '@/ui/AppIcon';
import type { ThemeColors } from '@/ui/theme';

type ColorName = keyof ThemeColors;

const businessGroups = {
  food: { accent: 'highlight', icon: 'tag' },
  retail: { accent: 'accent', icon: 'shop' },
  leisure: { accent: 'violet', icon: 'discover' },
  service: { accent: 'info', icon: 'grid' },
} satisfies Record<string, { accent: ColorName; icon: AppIconName }>;

/** How a kind of business looks: "food_cafe" belongs to "food". */
export function businessTypeStyle(businessType: string | undefined) {
  const [named = ''] = (businessType ?? '').split('_');
  const group = Object.hasOwn(businessGroups, named)
    ? (named as keyof typeof businessGroups)
    : 'retail';
  // The server's labels supply the texts of these keys.
  return { ...businessGroups[group], labelKey: `businessType.${group}` };
}

type CampaignStyle = {
  tagKey: TextKey;
  tagColor: ColorName;
  bgColor: ColorName;
  icon: AppIconName;
};

const airdrop: CampaignStyle = {
  tagKey: 'campaignType.AIRDROP',
  tagColor: 'accentText',
  bgColor: 'accentSoft',
  icon: 'gift',
};

const campaignStyles = new Map<string, CampaignStyle>([
  [
    'FLASH_SALE',
    {
      tagKey: 'campaignType.FLASH_SALE',
      tagColor: 'dangerText',
      bgColor: 'dangerSoft',
      icon: 'ticket',
    },
  ],
  [
    'REFERRAL',
    {
      tagKey: 'campaignType.REFERRAL',
      tagColor: 'success',
      bgColor: 'successSoft',
      icon: 'tag',
    },
  ],
  [
    'CASHBACK',
    {
      tagKey: 'campaignType.CASHBACK',
      tagColor: 'highlight',
      bgColor: 'highlightSoft',
      icon: 'card',
    },
  ],
]);

export const campaignTypeStyle = (type: string): CampaignStyle =>
  campaignStyles.get(type) ?? airdrop;
