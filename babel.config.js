// In a browser each part of React Native is a module of its own: it is evaluated when first used.
const isReactNativePart = (source) => source === 'react-native' || source.includes('/exports/');

// The router compares the names of its routes by the rules of a language. The names are plain ASCII, and
// loading those rules would take a twentieth of the time until the first screen.
const compareByCode = ({ template }) => {
  const comparison = template.expression('(%%left%% > %%right%%) - (%%left%% < %%right%%)');
  return {
    visitor: {
      CallExpression(path) {
        const { callee, arguments: others } = path.node;
        if (callee.property?.name !== 'localeCompare') return;
        path.replaceWith(comparison({ left: callee.object, right: others[0] }));
      },
    },
  };
};

module.exports = (api) => {
  api.cache(true);
  return {
    presets: [['babel-preset-expo', { lazyImports: isReactNativePart }]],
    overrides: [{ test: (file) => file?.includes('expo-router'), plugins: [compareByCode] }],
  };
};
