/** `npm run histories -- [RUNS] [DEVICES] [SHARE OF FAULTS]`: the long form of the cloud save's random histories. */
import fc from 'fast-check';
import { histories } from '../tests/bench/devices/histories';
import { startTestServer } from '../tests/bench/server';

const [runs = 300, devices = 0, faults = 0.2] = process.argv.slice(2).map(Number);
const server = await startTestServer();
try {
  for (const count of devices ? [devices] : [1, 2, 3]) {
    await fc.assert(histories(server, count, faults), { numRuns: runs });
    console.log(`${runs} histories of ${count} device(s) hold.`);
  }
} finally {
  await server.close();
}
