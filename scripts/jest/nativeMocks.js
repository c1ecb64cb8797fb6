// Native code that the test renderer can't load.
jest.mock('react-native-worklets', () => require('react-native-worklets/src/mock'));
jest.mock('expo-video', () => {
  const { View } = require('react-native');
  const player = {
    play: jest.fn(),
    pause: jest.fn(),
    addListener: () => ({ remove() {} }),
    currentTime: 0,
    duration: 0,
    playing: false,
  };
  return { VideoView: View, useVideoPlayer: () => player };
});

// The build settings, which a test run has no built app to read from.
jest.mock('expo-constants', () => {
  const actual = jest.requireActual('expo-constants');
  const { default: expoConfig } = require('../../app.config');
  const Constants = Object.create(actual.default, { expoConfig: { value: expoConfig } });
  return { ...actual, __esModule: true, default: Constants };
});

// Without a real layout it shows no rows.
jest.mock('@legendapp/list/react-native', () => ({
  LegendList: jest.requireActual('react-native').FlatList,
}));
