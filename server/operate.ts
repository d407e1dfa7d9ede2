/** `npm run operate`: what somebody does on the server's side. It works on the stores, whether or not a server runs. */
import { runCommand } from './frame/commands';
import { withRecords } from './frame/dataDir';
import { localEnvironment, readSettings, runProgram } from './frame/settings';
import { openServer } from './server';

await runProgram(async () => {
  const { server, close } = await openServer(withRecords(readSettings(localEnvironment())));
  try {
    console.log(await runCommand(server, process.argv.slice(2)));
  } finally {
    await close();
  }
});
