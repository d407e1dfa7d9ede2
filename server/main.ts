/** `npm run serve`: the server, with the release in `dist/`. */
import { withRecords } from './frame/dataDir';
import { localEnvironment, readSettings, runProgram } from './frame/settings';
import { serveUntilSignal } from './server';
import { withRelease } from './site/release';

await runProgram(() => serveUntilSignal(withRecords(withRelease(readSettings(localEnvironment())))));
