/** The server as a process of a test: it has the probe too, tells its port, and its clock can be put forward. */
import { realClock } from '../frame/clock';
import { readSettings, runProgram } from '../frame/settings';
import { serveUntilSignal } from '../server';
import { SERVICES } from '../services';
import { reportToParent } from './child';
import { probe } from './probe';

let aheadMs = Number(process.env.CLOCK_AHEAD ?? 0);
const clock = { ...realClock, now: () => Date.now() + aheadMs };

process.on('message', (message) => {
  if (typeof message === 'number') aheadMs = message;
});

await runProgram(async () => {
  const { port } = await serveUntilSignal(readSettings(process.env), { clock, services: [...SERVICES, probe] });
  reportToParent(port);
});
