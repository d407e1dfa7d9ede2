/**
 * `npm run monkey`: a clumsy, impatient player on every screen, and if he is rich on every map. He spends, plays missions
 * and meets a rival; what he has come to is printed every thousand steps.
 */
import { closeGames } from '../tests/bench';
import { playMonkey, SAVES } from '../tests/bench/monkey';
import { ENDS } from '../tests/bench/monkeyEyes';
import { known, readArguments } from './usage';

const USAGE = `npm run monkey -- [--seed 1] [--steps 2000] [--save NAME] [--shot FILE]

Saves, which are played in turn unless one is named: ${Object.keys(SAVES).join(' ')}
FILE gets a picture of the end.`;

const { values, positionals } = readArguments(USAGE, {
  seed: { type: 'string', default: '1' },
  steps: { type: 'string', default: '2000' },
  save: { type: 'string' },
  shot: { type: 'string' },
});
known(USAGE, positionals, []);
known(USAGE, values.save ? [values.save] : [], Object.keys(SAVES));

try {
  for (const [name, save] of Object.entries(SAVES)) {
    if (values.save && values.save !== name) continue;
    const { faults, visits, deeds, game } = await playMonkey(
      { ...save, maps: name === 'rich' },
      Number(values.seed),
      Number(values.steps),
      console.log,
    );
    const list = (counts: Record<string, number>) =>
      Object.entries(counts)
        .map(([what, count]) => `${what} ${count}`)
        .join(', ');
    const ends = Object.fromEntries(Object.keys(ENDS).map((end) => [end, deeds[end] ?? 0]));
    console.log(`${name}, seed ${values.seed}: ${faults.length} faults\n  ${list(visits)}\n  ${list(deeds)}`);
    console.log(`  ends: ${list(ends)}`);
    if (faults.length) process.exitCode = 1;
    if (values.shot) await game.shot(values.shot);
    await game.close();
  }
} finally {
  await closeGames();
}
