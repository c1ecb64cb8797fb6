const light = {
  active: { background: '#BFDBFE', text: '#1E3A5F' },
  transfer: { background: '#15803D', text: '#FFFFFF' },
  muted: { background: '#E5E7EB', text: '#4B5563' },
};

const dark: typeof light = {
  active: { background: '#1E3A5F', text: '#BFDBFE' },
  transfer: { background: '#15803D', text: '#FFFFFF' },
  muted: { background: '#374151', text: '#D1D5DB' },
};

/** The strip below a card that waits to be claimed: it stands out while there is something to do. */
export const giftFooterColors = (theme: { mode: string }) => (theme.mode === 'dark' ? dark : light);
