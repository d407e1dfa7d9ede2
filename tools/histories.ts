/**
 * `npm run histories`: the long form of the cloud save's random histories. Several devices take turns, and are then played
 * at once.
 */
import fc from 'fast-check';
import { histories } from '../tests/bench/devices/histories';
import { startTestServer } from '../tests/bench/server';
import { readArguments, refuse } from './usage';

const USAGE = 'npm run histories -- [RUNS] [DEVICES] [SHARE OF FAULTS] [SEED] [PATH]';
const figures = readArguments(USAGE, {}).positionals.map(Number);
if (figures.some(Number.isNaN)) refuse(USAGE, 'All are numbers.');
const [runs = 300, chosen = 0, faults = 0.2, seed, path] = figures;
const server = await startTestServer();
try {
  for (const devices of chosen ? [chosen] : [1, 2, 3]) {
    for (const atOnce of devices > 1 ? [false, true] : [false]) {
      // To shrink a failing history would take hours. Its path lets it run alone.
      const options = { numRuns: runs, seed, path: path?.toString(), endOnFailure: true };
      await fc.assert(histories(server, { devices, faults, atOnce }), options);
      console.log(`${runs} histories of ${devices} device(s)${atOnce ? ' at once' : ''} hold.`);
    }
  }
} finally {
  await server.close();
}
