/** The server as a process of a test: it has the probe too, tells its port, and its clock can be put forward. */
import { realClock } from '../frame/clock';
import { readSettings, runProgram } from '../frame/settings';
import { serveUntilSignal } from '../server';
import { SERVICES } from '../services';
import { probe } from './probe';

let aheadMs = Number(process.env.CLOCK_AHEAD ?? 0);
const clock = { ...realClock, now: () => Date.now() + aheadMs };

process.on('disconnect', () => process.exit(1));
process.on('message', (message) => {
  if (typeof message === 'number') aheadMs = message;
  const { user, system } = process.cpuUsage();
  process.send?.({ cpuMicros: user + system, bytes: process.memoryUsage.rss() });
});

await runProgram(async () => {
  const { port } = await serveUntilSignal(readSettings(process.env), { clock, services: [...SERVICES, probe] });
  process.send?.({ port });
});
