/*
 * Wraps the shared button for ticket requests, with a fixed height, two variants and half opacity
 * while disabled.
 */
import Button from '@/ui/Button';

type Props = {
  label: string;
  isTonal?: boolean;
  disabled: boolean;
  onPress: () => void;
};

/** Starts a request. */
export const TicketButton = ({ isTonal = false, disabled, ...button }: Props) => (
  <Button
    {...button}
    isFinal
    variant={isTonal ? 'secondary' : 'primary'}
    disabled={disabled}
    style={[{ height: 48 }, disabled && { opacity: 0.5 }]}
  />
);
