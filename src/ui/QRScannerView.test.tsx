/*
 * Tests the scanner view with a plain object in place of the camera: a test sets `isGranted`,
 * feeds in codes through `see`, and reads `isOn` and `timesAsked`. A second route takes the focus
 * from the scanner and gives it back. The object is shared and not reset between tests, so the one
 * that counts from zero has to run before others that ask.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router, Stack } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

import type { QrCameraProps } from '@/platform/camera/types';
import { foreground } from '@/platform/foreground';

import QRScannerView from './QRScannerView';

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outer variables only when
 * their names begin with `mock`. The factory reads this one inside functions, after it has been
 * set.
 */
const mockCamera = { isGranted: true, timesAsked: 0, isOn: false, see: (_text: string) => {} };

jest.mock('@/platform/camera', () => {
  const { useEffect } = jest.requireActual('react');
  return {
    cameraPermission: {
      isGranted: async () => mockCamera.isGranted,
      ask: async () => {
        mockCamera.timesAsked += 1;
        return mockCamera.isGranted;
      },
    },
    QrCamera({ onText }: QrCameraProps) {
      // Without a dependency list this runs after each drawing, so `see` calls the `onText` of the
      // latest one, or nothing when the view passes `undefined`.
      useEffect(() => {
        mockCamera.isOn = true;
        mockCamera.see = (text) => onText?.(text);
        return () => {
          mockCamera.isOn = false;
        };
      });
      return null;
    },
  };
});

async function openScanner() {
  const scanned: string[] = [];
  const Scanner = () => <QRScannerView onScanned={(text) => void scanned.push(text)} />;
  renderRouter({ _layout: () => <Stack />, index: Scanner, login: () => null });
  await act(async () => {});
  return scanned;
}
const press = (name: string) =>
  act(async () => fireEvent.press(screen.getByRole('button', { name })));

test('hands over one code until the person scans again', async () => {
  const scanned = await openScanner();
  // Both codes come within one `act`, before the view is drawn again: `see` still has the first
  // handler, and only the ref in `useOneScan` stops "second".
  act(() => {
    mockCamera.see('first');
    mockCamera.see('second');
  });
  await act(async () => router.push('/login'));
  expect(mockCamera.isOn).toBe(false);
  await act(async () => router.back());
  expect(mockCamera.isOn).toBe(true);
  // The camera is back on, but the view is still unarmed and passes no handler.
  act(() => mockCamera.see('third'));
  expect(scanned).toEqual(['first']);

  await press('Scan again');
  act(() => mockCamera.see('first'));
  expect(scanned).toEqual(['first', 'first']);
});

test('asks for the camera once by itself, then only when told to', async () => {
  mockCamera.isGranted = false;
  await openScanner();
  await act(async () => router.push('/login'));
  await act(async () => router.back());
  expect(mockCamera.timesAsked).toBe(1);

  mockCamera.isGranted = true;
  await press('Continue');
  expect(mockCamera).toMatchObject({ timesAsked: 2, isOn: true });
});

test('after a refusal for good the phone’s settings open the scanner', async () => {
  mockCamera.isGranted = false;
  // Holds the listener that subscribed last, so that the test can play the return to the
  // foreground itself.
  let comeBack = (_isForeground: boolean) => {};
  jest.spyOn(foreground, 'subscribe').mockImplementation((listener) => {
    comeBack = listener;
    return () => {};
  });
  await openScanner();
  // The refusal of the automatic request shows no alert; the one after a press does.
  expect(screen.queryByRole('alert')).toBeNull();
  await press('Continue');
  expect(screen.getByRole('alert')).toHaveTextContent(/Settings/);

  mockCamera.isGranted = true;
  await act(async () => comeBack(true));
  expect(mockCamera.isOn).toBe(true);
});
