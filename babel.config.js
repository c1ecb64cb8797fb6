// In a browser each part of React Native is a module of its own: it is evaluated when first used.
const isReactNativePart = (source) => source === 'react-native' || source.includes('/exports/');

module.exports = (api) => {
  api.cache(true);
  return { presets: [['babel-preset-expo', { lazyImports: isReactNativePart }]] };
};
