import { PrimaryButton } from '../Button';
import { Spinner } from '../Spinner';
import { useTheme } from '../theme';

export type SubmitButtonProps = {
  label: string;
  isBusy: boolean;
  disabled?: boolean;
  onPress: () => void;
  /** It pays, claims or gives away. */
  isFinal?: boolean;
  /** Keeps the button's name for screen readers while the label tells of the request. */
  accessibilityLabel?: string;
  testID?: string;
};

/** Sends a form. While the request runs, the label says so beside a spinner. */
export function SubmitButton({ label, isBusy, disabled = false, ...button }: SubmitButtonProps) {
  const { buttons } = useTheme();
  return (
    <PrimaryButton
      label={label}
      aria-busy={isBusy}
      disabled={isBusy || disabled}
      leadingIcon={
        isBusy && <Spinner aria-hidden color={buttons.primary.label.color} size="small" />
      }
      {...button}
    />
  );
}
