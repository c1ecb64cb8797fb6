import { Alert, type AlertButton, type AlertOptions } from 'react-native';

import { systemAlert } from '.';

/** Android shows one alert: the next closes it, which counts as dismissed. */
function followAlerts() {
  let shown: { title: string; buttons: AlertButton[]; options?: AlertOptions } | undefined;
  const raised = jest
    .spyOn(Alert, 'alert')
    .mockImplementation((title, _message, buttons = [], options) => {
      const former = shown;
      shown = { title, buttons, options };
      // The former alert hears of its dismissal 20 ms late, when `shown` already holds the newer
      // one.
      if (former) setTimeout(() => former.options?.onDismiss?.(), 20);
    });
  return {
    raised,
    title: () => shown?.title,
    press(text: string) {
      const button = shown?.buttons.find((one) => one.text === text);
      // Cleared before the handler runs: an alert that the handler raises again is then kept, and
      // doesn't count as replacing this one.
      shown = undefined;
      button?.onPress?.();
    },
  };
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('of two quick alerts the newer one stays, and the other counts as dismissed', () => {
  const alerts = followAlerts();
  const cancel = jest.fn();
  systemAlert('First', undefined, [
    { text: 'Pay' },
    { text: 'Cancel', style: 'cancel', onPress: cancel },
  ]);
  jest.advanceTimersByTime(200);
  systemAlert('Second');
  jest.advanceTimersByTime(5000);
  expect(alerts.title()).toBe('Second');
  expect(alerts.raised).toHaveBeenCalledTimes(2);
  // Nobody pressed anything: the dismissal of "First" has to reach its cancel button, and only
  // once.
  expect(cancel).toHaveBeenCalledTimes(1);
});

test('an alert that a quick second tap closed comes again, until somebody has seen it', () => {
  const alerts = followAlerts();
  const pay = jest.fn();
  systemAlert('Pay?', undefined, [
    { text: 'Pay', onPress: pay },
    { text: 'Cancel', style: 'cancel' },
  ]);
  jest.advanceTimersByTime(100);
  // 100 ms after the alert came, the press is too early: "Pay" must not run, and the alert has to
  // be back at once.
  alerts.press('Pay');
  expect(pay).not.toHaveBeenCalled();
  expect(alerts.title()).toBe('Pay?');
  jest.advanceTimersByTime(1000);
  alerts.press('Pay');
  expect(pay).toHaveBeenCalledTimes(1);
});
