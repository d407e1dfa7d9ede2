/** `npm run operate`: what somebody does on the server's side. It works on the stores, whether or not a server runs. */
import { withRecords } from './frame/dataDir';
import { localEnvironment, readSettings, runProgram } from './frame/settings';
import { operate } from './server';

await runProgram(async () => {
  const settings = withRecords(readSettings(localEnvironment()));
  console.log(await operate(settings, process.argv.slice(2)));
});
