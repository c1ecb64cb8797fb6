// npm run android: a debug build on a connected phone or emulator, for people with an Android SDK.
import { existsSync } from 'node:fs';

import { installPackages } from './install.mjs';
import { bin, giveUp, run } from './run.mjs';

if (!process.env.ANDROID_HOME || !existsSync(process.env.ANDROID_HOME)) {
  giveUp('The phone build needs the Android SDK; name its folder in the setting ANDROID_HOME.');
}
await installPackages();
const [node, expo] = bin('expo/bin/cli');
const { code } = await run(node, [expo, 'run:android', '--no-bundler'], {
  env: { EXPO_NO_TELEMETRY: '1' },
  show: true,
});
process.exit(code);
