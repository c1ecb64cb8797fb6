// Two projects: "logic" runs plain TypeScript in Node within seconds, "ui" renders components with
// React Native's own Android preset. Any change in here makes the next "ui" run slow once.
const esModules =
  'matrix-js-sdk|matrix-events-sdk|matrix-widget-api|@matrix-org|another-json|p-retry|is-network-error|bs58|base-x|content-type|@babel/runtime|sdp-transform';

const common = {
  setupFiles: ['<rootDir>/scripts/jest/polyfills.js'],
  moduleNameMapper: {
    '^@react-native-async-storage/async-storage$':
      '@react-native-async-storage/async-storage/jest/async-storage-mock',
    '^@/(.*)$': '<rootDir>/src/$1',
  },
};

module.exports = {
  // The first test of a file also loads what it renders, which takes long on a fresh machine.
  testTimeout: 30_000,
  projects: [
    {
      ...common,
      displayName: 'logic',
      testEnvironment: 'node',
      testMatch: [
        '<rootDir>/src/**/*.test.ts',
        '<rootDir>/packages/**/*.test.ts',
        '<rootDir>/sandbox/**/*.test.ts',
        '<rootDir>/bench/**/*.test.ts',
      ],
      transform: {
        '\\.[jt]sx?$': [
          '@swc/jest',
          {
            jsc: { target: 'es2022', parser: { syntax: 'typescript', tsx: true } },
            module: { type: 'commonjs' },
          },
        ],
      },
      transformIgnorePatterns: [`/node_modules/(?!(${esModules})/)`],
    },
    {
      ...common,
      displayName: 'ui',
      preset: 'jest-expo/android',
      testMatch: ['<rootDir>/src/**/*.test.tsx'],
      setupFilesAfterEnv: ['<rootDir>/scripts/jest/nativeMocks.js'],
      transformIgnorePatterns: [
        `/node_modules/(?!(react-native|@react-native|expo|@expo|react-navigation|@react-navigation|standard-navigation|${esModules}))`,
        '/node_modules/react-native-reanimated/plugin/',
        '/node_modules/@react-native/babel-preset/',
      ],
    },
  ],
};
