import { type ComponentProps, type ReactNode, useState } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { MaterialIcons } from '../iconGlyphs';

import { FormField } from './FormField';
import { InlineButton } from './InlineButton';

type Props = Omit<ComponentProps<typeof FormField>, 'trailing' | 'secureTextEntry' | 'icon'> & {
  /** Stands where the button to show the password would. */
  trailing?: ComponentProps<typeof FormField>['trailing'];
  /** Stands beside that button. */
  beforeToggle?: ReactNode;
  /** Whoever holds the phone may use a password that was filled in, but not read it. */
  isSecret?: boolean;
  hasIcon?: boolean;
};

/** A masked field with a button that shows what was typed. */
export function PasswordField({
  trailing,
  beforeToggle,
  isSecret = false,
  hasIcon = true,
  isBusy,
  ...field
}: Props) {
  const { t } = useTranslation();
  const [isWanted, setWanted] = useState(false);
  const isShown = isWanted && !isSecret;
  return (
    <FormField
      {...field}
      isBusy={isBusy}
      secureTextEntry={!isShown}
      autoCapitalize="none"
      autoCorrect={false}
      icon={
        hasIcon
          ? (color) => <MaterialIcons aria-hidden name="lock-outline" size={20} color={color} />
          : undefined
      }
      trailing={
        trailing ?? (
          <>
            {beforeToggle}
            {!isSecret && (
              <View style={{ maxWidth: '45%' }}>
                <InlineButton
                  label={t(isShown ? 'auth.hidePassword' : 'auth.showPassword')}
                  accessibilityState={{ selected: isShown }}
                  disabled={isBusy}
                  onPress={() => setWanted(!isShown)}
                />
              </View>
            )}
          </>
        )
      }
    />
  );
}
