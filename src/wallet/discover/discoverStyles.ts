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
