const { createHash } = require('node:crypto');
const { readFileSync } = require('node:fs');
const { join } = require('node:path');

const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The build settings are written into the bundle, but Metro's cache knows nothing of them: without
// this a bundle could carry the settings of an earlier build.
config.cacheVersion = createHash('sha256')
  .update(readFileSync(join(__dirname, 'app.config.ts')))
  .update(JSON.stringify([process.env.TAVRIN_BUILD_ENV, process.env.TAVRIN_API_BASE_URL]))
  .digest('hex');

// A module is evaluated when something first uses it, so the first screen waits for no other.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: false, inlineRequires: true },
});

// Nothing in the chat is encrypted end to end. The chat library's part for it would load before the
// first screen, because it shares code with the rest.
const isEncryption = (name) =>
  name.endsWith('rust-crypto/index.js') || name.startsWith('@matrix-org/matrix-sdk-crypto-wasm');
const lookAlikes = join(__dirname, 'src/services/matrix/client/sameText.ts');
config.resolver.resolveRequest = (context, moduleName, platform) => {
  if (isEncryption(moduleName)) return { type: 'empty' };
  if (moduleName === 'unhomoglyph') return { type: 'sourceFile', filePath: lookAlikes };
  return context.resolveRequest(context, moduleName, platform);
};

module.exports = config;
