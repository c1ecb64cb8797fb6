/*
 * Runs the benchmarks strictly one after another, so that they don't compete for the processor and
 * distort each other's times. Rows are printed as soon as their benchmark is done, and one that
 * throws ends the run there.
 */
import { conversationList } from './conversationList';
import { firstScreen } from './firstScreen';
import { listScrolling } from './listScrolling';
import { merchantDirectory } from './merchantDirectory';
import { pageChanges } from './pageChanges';
import { qrDecoding } from './qrDecoding';
import type { Row } from './row';
import { sandboxAnswers } from './sandboxAnswers';
import { slowNetwork } from './slowNetwork';
import { themeChange } from './themeChange';
import { walletHome } from './walletHome';

const print = ({ title, value, note }: Row) =>
  console.log(`${title.padEnd(44)} ${value.padStart(10)}  ${note ?? ''}`);

async function main() {
  qrDecoding().forEach(print);
  (await sandboxAnswers()).forEach(print);
  print(await conversationList());
  // The order of the arguments matters: the built app, the empty app, the folder with the Android
  // bytecode, and the build used for the theme and list benchmarks.
  const [app = '', empty = '', android = '', rows = ''] = process.argv.slice(2);
  (await firstScreen({ app, empty, android })).forEach(print);
  (await walletHome(app)).forEach(print);
  (await merchantDirectory(app)).forEach(print);
  (await slowNetwork(app)).forEach(print);
  print(await pageChanges(app));
  print(await themeChange(rows));
  (await listScrolling(rows)).forEach(print);
}

// The chat library leaves timers behind that would keep the process for minutes.
void main().then(() => process.exit());
