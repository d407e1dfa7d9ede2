/**
 * `npm run line`: four games race each other over a bad line. Every race must end with the same board on all of them, no
 * honest time may be refused, and outside a stall no rival's car may jump.
 *
 *     npm run line -- drag tournament --shots /tmp/line
 */
import { mkdirSync } from 'node:fs';
import { closeGames, type Game, openServer } from '../tests/bench';
import { fromEach, inRoom, LATE_OR_DRIVE, together, until } from '../tests/bench/racing';
import { known, readArguments } from './usage';

/** By name: the room's settings. */
const RACES: Record<string, string> = {
  drag: 'MPL.distIdx = 0; MPL.trfIdx = 2',
  roll: 'MPL.distIdx = 6',
  street: 'MPL.distIdx = 7',
  elimination: 'MPL.distIdx = 4',
  series: 'MPL.distIdx = 0; MPL.smode = 1; MPL.bo3 = true',
  tournament: 'MPL.smode = 2',
};
const CAR_LENGTH = 4.5;
const LONGEST_RACE = 240;

/** ms from a game to the server or back, so that 150 ± 50 lie between two games; now and then a line stands still. */
const lag = () => (Math.random() < 0.0015 ? 1000 : 50 + 50 * Math.random());

/**
 * Notes how far a rival's car is moved beside its own speed, unless his line has just stood still: a packet is up to 200 ms
 * old when it comes, and the game carries a car on for half a second after it was sent.
 */
const WATCH = `
  globalThis.lineCheck = {
    jump: 0,
    seen: {},
    step() {
      const { seen } = this;
      for (const uid in PEER_VIS) {
        const { d, v, t } = PEER_VIS[uid];
        const { d: before = d, t: then = t, stalled = 0 } = seen[uid] ?? {};
        const silent = performance.now() - (MP.peers[uid]?.rxMono ?? 0) > 300;
        seen[uid] = { d, t, stalled: silent ? t + 1.5 : stalled };
        if (t > stalled) this.jump = Math.max(this.jump, Math.abs(d - before - v * (t - then)));
      }
    },
  }`;
const EACH = `if (MPR.on && !MPR.elim) { ${LATE_OR_DRIVE} } lineCheck.step()`;
const BOARD = `JSON.stringify([mpRanking().map(({ uid, t, elim }) => [MPR.names[uid], t ?? 'gate ' + (elim + 1)]), mpSeriesStr(), mpTourStr()])`;

const USAGE = `npm run line -- [${Object.keys(RACES).join(' ')}] [--shots FOLDER]`;
const { values, positionals } = readArguments(USAGE, { shots: { type: 'string' } });
known(USAGE, positionals, Object.keys(RACES));
const faults: string[] = [];

async function shoot(games: Game[], name: string): Promise<void> {
  if (!values.shots) return;
  mkdirSync(values.shots, { recursive: true });
  for (const [index, game] of games.entries()) {
    await game.frames(1);
    await game.shot(`${values.shots}/${name}-${index + 1}.png`);
  }
}

try {
  const server = await openServer();
  const games = await inRoom(server, 'ANNA r34', 'BOBO supra', 'CEMO honda', 'DENO hatch');
  const [host, guest] = games;
  server.network.lag = lag;
  for (const game of games) await game.eval(WATCH);

  for (const name of positionals.length ? positionals : Object.keys(RACES)) {
    await host.eval(`${RACES[name]}; mpCfgSend(); mpHostStart()`);
    for (let race = 1, goesOn = true; goesOn; race++) {
      await until(server, games, 'MPR.on && !MPR.over', 40);
      // With a worn engine the scripted driver may never leave the line.
      for (const game of games) await game.eval('S.dmg = 0; Object.assign(lineCheck, { jump: 0, seen: {} })');
      await together(server, games, 12, EACH);
      await shoot(games, `${name}${race}`);
      await until(server, games, 'MPR.over || MPN.lost', LONGEST_RACE, EACH);
      if ((await fromEach<boolean>(games, 'MPN.lost')).some(Boolean))
        throw new Error(`${name} ${race}: a link was lost`);
      await together(server, games, 4, EACH);
      await shoot(games, `${name}${race}-end`);

      const boards = await fromEach<string>(games, BOARD);
      const jump = Math.max(...(await fromEach<number>(games, 'lineCheck.jump')));
      console.log(`${name} ${race}: ${boards[0]}, cars jump by ${jump.toFixed(1)} m at most`);
      if (new Set(boards).size > 1) faults.push(`${name} ${race}: the boards differ\n  ${boards.join('\n  ')}`);
      if (jump > CAR_LENGTH) faults.push(`${name} ${race}: a car has jumped`);
      goesOn = await host.get<boolean>('(MPS.on && !MPS.done) || (MPT.on && !MPT.done)');
      if (goesOn) for (const game of games) await game.eval('mpRematchTap()');
    }
    await guest.eval('mpLobiTap()');
    await until(server, games, "SCREEN === 'mproom'");
    await host.eval('MPL.smode = 0; MPL.bo3 = false; MPL.trfIdx = 0');
  }
  faults.push(...server.logs.filter((line) => line.includes('a time was refused')), ...games.flatMap((g) => g.errors));
} finally {
  await closeGames();
}
for (const fault of faults) console.error(fault);
process.exitCode = faults.length ? 1 : 0;
