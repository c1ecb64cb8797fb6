import { render, screen } from '@testing-library/react-native';

import { TransferBubble } from './TransferBubble';

test('a transfer waits for the other side to be known, and nobody there can confirm it', () => {
  const message = { operationId: 'a', expectedAmountCents: '100', roomId: 'room', gift: false };
  const { rerender } = render(<TransferBubble {...message} peerUserId={undefined} />);
  screen.getByTestId('transfer-bubble-loading');
  rerender(<TransferBubble {...message} peerUserId={null} />);
  screen.getByText('This activity is unavailable');
});
