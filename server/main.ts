/** `npm run serve`: the server, with the release in `dist/`. */
import { localEnvironment, readSettings, runProgram } from './frame/settings';
import { serveUntilSignal } from './server';

await runProgram(() => serveUntilSignal(readSettings(localEnvironment())));
