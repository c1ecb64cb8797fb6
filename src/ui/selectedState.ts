// Phones know "selected" of any button, browsers of tabs only: there a switched button is "pressed",
// and where people are in a row of choices is "current".

/** For a button that is switched on and off, or filters what is shown. */
export const pressedState = (isOn: boolean) => ({
  accessibilityState: { selected: isOn },
  'aria-pressed': isOn,
});

/** For the one of several that people are at. */
export const currentState = (isCurrent: boolean) => ({
  accessibilityState: { selected: isCurrent },
  'aria-current': isCurrent,
});
