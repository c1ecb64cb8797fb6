// npm run android: a debug build on a connected phone or emulator, for people with an Android SDK.
import { spawn } from 'node:child_process';
import { existsSync } from 'node:fs';

import { installPackages } from './install.mjs';
import { bin, giveUp, root } from './run.mjs';

if (!process.env.ANDROID_HOME || !existsSync(process.env.ANDROID_HOME)) {
  giveUp('The phone build needs the Android SDK; name its folder in the setting ANDROID_HOME.');
}
await installPackages();

// A debug build asks this computer for its JavaScript, so the command goes on until Ctrl+C.
const [node, expo] = bin('expo/bin/cli');
const build = spawn(node, [expo, 'run:android'], {
  cwd: root,
  stdio: 'inherit',
  env: { ...process.env, EXPO_NO_TELEMETRY: '1' },
});
build.on('close', (code) => process.exit(code ?? 0));
