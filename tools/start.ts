/** `npm start`: builds the game, and runs it with its server for this machine and its network. */
import { networkInterfaces } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import { withRecords } from '../server/frame/dataDir';
import { localEnvironment, readSettings, runProgram } from '../server/frame/settings';
import { checkStart, serveUntilSignal } from '../server/server';
import { ownGameDir } from './gameDir';
import { ROOT } from './root';
import { keepSigningKey } from './signingKey';
import { expectNoArguments } from './usage';

/** Under which others in the same network find this machine. */
function ownAddresses(): string[] {
  const all = Object.values(networkInterfaces()).flatMap((addresses) => addresses ?? []);
  return all.filter(({ family, internal }) => family === 'IPv4' && !internal).map(({ address }) => address);
}

expectNoArguments('npm start');
await runProgram(async () => {
  keepSigningKey(ROOT);
  const outDir = ownGameDir(join(ROOT, '.cache/game'));
  const given = Object.entries(localEnvironment(ROOT)).filter(([, value]) => value);
  const env = { STAND_INS: '1', LOG_LEVEL: 'error', ...Object.fromEntries(given), GAME_DIR: outDir };
  const settings = withRecords(readSettings(env));
  await checkStart(settings);
  await build({ root: ROOT, logLevel: 'warn', build: { outDir, emptyOutDir: true, copyPublicDir: false } });
  const { port } = await serveUntilSignal(settings);
  console.log(`\nTorvessa is ready: http://localhost:${port}/yatay`);
  const others = settings.host === '0.0.0.0' ? ownAddresses() : [];
  for (const address of others) console.log(`On phones in your network: http://${address}:${port}/yatay`);
  console.log('\nKeys: Enter ignition, A clutch, S brake (W lets go), D throttle, E/Q gears, B nitro.\n');
  if (settings.standIns)
    console.log('Store, ads and sign-in are stand-ins: purchases are free. Keep it off the internet.\n');
});
