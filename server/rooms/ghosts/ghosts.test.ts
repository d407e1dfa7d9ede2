import { expect, test } from 'vitest';
import { ghostCross, SAMPLE_S } from '../../../src/rules/ghostTrace';
import { fastestAt } from '../../../src/rules/pace';
import { testServer } from '../../testing/kit';
import { friends, SAVE } from '../../testing/rooms';
import { dropUnfinished } from './tables';

/** A drag run at a share of the highest possible speed. With green it may be on its way from so many metres behind. */
function run(share = 0.6, car = 'hatch', dist = 500, runUp = 0) {
  const trace = [0];
  for (let d = 0; d < dist; trace.push(Math.round(10 * d) / 10)) d += share * fastestAt(car, d + runUp + 1) * SAMPLE_S;
  return { dist, car, cfg: '3|1|2|0|0|2|0|0|1|0|', trace, time: Number(ghostCross(trace, dist).toFixed(3)) };
}

test('a run is kept if it is the best of its driver and car, and raced by those with a car about as strong', async () => {
  const server = await testServer();
  const [ada, bob, cem] = await friends(server, 'Ada1', 'Bob1', 'Cem1');
  expect(await ada.get('mp/ghost?dist=500')).toEqual({ status: 200, ghost: null });
  for (const share of [0.5, 0.6, 0.4]) expect((await ada.post('mp/ghost', run(share))).ok).toBe(1);
  const { time, trace, cfg } = run(0.6);
  const ghost = { time, trace, cfg, car: 'hatch', nick: 'Ada1', zqr: 370 };
  expect((await ada.get('mp/ghost?dist=500')).ghost).toEqual({ ...ghost, own: true });
  expect((await bob.get(`mp/ghost?dist=500&who=${ada.uid}&car=hatch`)).ghost).toEqual({ ...ghost, own: false });

  await cem.save({ ...SAVE, car: 'enzo', cars: { hatch: 1, enzo: 1 } });
  await cem.post('mp/ghost', run(0.6, 'enzo'));
  expect((await bob.get('mp/ghost?dist=500&top=1')).ghost).toMatchObject({ nick: 'Cem1', car: 'enzo' });
  for (const share of [0.3, 0.31, 0.32, 0.33, 0.34, 0.35]) {
    const [near] = await friends(server, `Near${String(share).slice(-2)}`);
    await near.post('mp/ghost', run(share));
  }
  for (let n = 0; n < 5; n++) expect((await bob.get('mp/ghost?dist=500')).ghost).toMatchObject({ car: 'hatch' });
});

test('the boards show the best ten of a car or of all, this week or ever, and where one stands', async () => {
  const server = await testServer();
  const nicks = Array.from({ length: 12 }, (_, n) => `Racer${'abcdefghijkl'[n]}`);
  const players = await friends(server, ...nicks);
  for (const [n, player] of players.entries()) await player.post('mp/ghost', run(0.7 - 0.02 * n));
  const last = players[11];
  const all = await last.get('mp/ghosttop?dist=500&car=all');
  expect(Object(all.top).map(({ nick }: { nick: string }) => nick)).toEqual(nicks.slice(0, 10));
  expect(all.you).toEqual({ rank: 12, time: run(0.7 - 0.22).time });
  const boards = await Promise.all(players.map((player) => player.get('mp/ghosttop?dist=500')));
  expect(boards.map(({ you }) => Object(you).rank)).toEqual(players.map((_, n) => n + 1));
  expect((await last.get('mp/ghosttop?dist=500&car=golf')).top).toEqual([]);

  await server.pass(7 * 86_400);
  await last.post('mp/ghost', run(0.3));
  const week = await last.get('mp/ghosttop?dist=500&car=hatch&week=1&vc=547&_=1');
  expect(week).toMatchObject({
    top: [{ uid: last.uid, car: 'hatch', time: run(0.3).time, you: true }],
    you: { rank: 1 },
  });
  expect((await last.get('mp/ghosttop?dist=500')).you).toEqual(all.you);
});

test('among many runs with equal cars, each may come, and the same player meets others when he asks again', async () => {
  const server = await testServer();
  const drivers = await friends(server, ...Array.from({ length: 12 }, (_, n) => `Racer${'abcdefghijkl'[n]}`));
  for (const driver of drivers) await driver.post('mp/ghost', run());
  const [newcomer, veteran] = await friends(server, 'New1', 'Old1');
  await veteran.save({ ...SAVE, car: 'enzo', cars: { enzo: 1 } });
  for (const player of [newcomer, veteran]) {
    const met = new Set<unknown>();
    for (let race = 0; race < 100; race++) met.add(Object(await player.get('mp/ghost?dist=500')).ghost.nick);
    expect(met.size).toBeGreaterThan(6);
  }
});

test('whoever is locked for cheating has no runs for others until he is unlocked', async () => {
  const server = await testServer();
  const [ada, bob, eve] = await friends(server, 'Ada1', 'Bob1', 'Eve1');
  for (const [player, share] of [
    [ada, 0.6],
    [bob, 0.5],
    [eve, 0.7],
  ] as const)
    await player.post('mp/ghost', run(share));
  /** What Bob sees of them: the boards with his place, the record, Eve's own run, and whom he may meet. */
  const seen = async () => {
    const nicks = [];
    for (const week of ['', '&week=1']) {
      const { top, you } = await bob.get(`mp/ghosttop?dist=500${week}`);
      nicks.push([...Object(top).map(({ nick }: { nick: string }) => nick), Object(you).rank].join(' '));
    }
    for (const which of ['&top=1', `&who=${eve.uid}&car=hatch`])
      nicks.push(Object(await bob.get(`mp/ghost?dist=500${which}`)).ghost?.nick);
    const met = new Set<string>();
    for (let race = 0; race < 20; race++) met.add(Object(await bob.get('mp/ghost?dist=500')).ghost.nick);
    return [...nicks, [...met].sort().join(' ')];
  };
  const all = ['Eve1 Ada1 Bob1 3', 'Eve1 Ada1 Bob1 3', 'Eve1', 'Eve1', 'Ada1 Eve1'];
  expect(await seen()).toEqual(all);
  await server.operate('lock', 'Eve1', 'hile');
  expect(await seen()).toEqual(['Ada1 Bob1 2', 'Ada1 Bob1 2', 'Ada1', undefined, 'Ada1']);
  await server.operate('unlock', 'Eve1');
  expect(await seen()).toEqual(all);
  await server.operate('lock', 'Eve1', 'inceleme');
  expect(await seen()).toEqual(all);
});

test('a run-up from behind the line counts, for no more than it can bring', async () => {
  const server = await testServer();
  const [ada] = await friends(server, 'Ada1');
  const answers = [];
  for (const metres of [50, 7]) answers.push((await ada.post('mp/ghost', run(0.8, 'hatch', 500, metres))).status);
  // Backing up explains no speed that was reached before it.
  const { trace, time } = run(1.1, 'hatch', 500, 50);
  const back = run().trace.map((metres) => metres - 500);
  answers.push((await ada.post('mp/ghost', { ...run(), time, trace: [...trace, ...back, ...run().trace] })).status);
  expect(answers).toEqual([400, 200, 400]);
});

test('a run that the car cannot have driven is refused for good, one with a car that no save has yet for now', async () => {
  const server = await testServer();
  const [ada] = await friends(server, 'Ada1');
  const honest = run();
  const stopsShort = { trace: [...honest.trace.slice(0, -2), ...honest.trace.slice(-3, -2)] };
  const jump = honest.trace.map((metres, n) => (n > 20 ? metres + 60 : metres));
  for (const [lie, status] of [
    [{ time: honest.time - 0.3 }, 400],
    [{ trace: jump, time: ghostCross(jump, 500) }, 400],
    [run(1.5), 400],
    [{ car: 'constructor' }, 400],
    [{ trace: honest.trace.slice(0, 4) }, 400],
    [{ trace: Array(400).fill(500) }, 400],
    [{ trace: Array(5).fill(0), time: 0.8 }, 400],
    [{ ...stopsShort, time: ghostCross(stopsShort.trace, 500) }, 400],
    [run(0.6, 'enzo'), 409],
  ] as const)
    expect([lie, (await ada.post('mp/ghost', { ...honest, ...lie })).status]).toEqual([lie, status]);
  expect((await ada.get('mp/ghost?dist=500')).ghost).toBeNull();
});

test('runs that stand still, taken in earlier, leave the records and the boards; those that have arrived stay', async () => {
  const server = await testServer();
  const [ada, eve] = await friends(server, 'Ada1', 'Eve1');
  for (const player of [ada, eve]) await player.post('mp/ghost', run());
  const { database } = server.inside;
  const lie = { time: 0.601, trace: '[0,0,0,0,0]' };
  await database.updateTable('ghosts').set(lie).where('uid', '=', eve.uid).execute();
  await database.updateTable('ghostTimes').set({ time: lie.time }).where('uid', '=', eve.uid).execute();
  await dropUnfinished(database);
  for (const board of ['all', 'hatch&week=1'])
    expect(await eve.get(`mp/ghosttop?dist=500&car=${board}`)).toMatchObject({ top: [{ nick: 'Ada1' }], you: null });
  expect((await eve.get('mp/ghost?dist=500&top=1')).ghost).toMatchObject({ nick: 'Ada1', trace: run().trace });
});
