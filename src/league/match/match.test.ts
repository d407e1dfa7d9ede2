/*
 * Plays league matches and races against a simulated room and server, from loading through the
 * finish to the stored jobs that report the result and ask for the pay. race sets up a race and
 * waits for green, drive moves the car and runs the frames, and line().say brings in what the room
 * sends. The server's view is kept in theirs and verdict, which are read at each request, so a
 * test can change them in the middle of a race. League state lives in modules, so it is put back
 * before each test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { STAT } from '../../account/state';
import { ML } from '../../drive/loading';
import { MPR } from '../../drive/netRace';
import { MP, RACE_VIEW } from '../../drive/racers';
import { mlTick } from '../../loading/flow';
import { mprTick } from '../../multiplayer/race/tick';
import { mprSpectateOther } from '../../multiplayer/race/watching';
import { asked, FRAME, inRace, inRoom, line, pass, server } from '../../multiplayer/room.fixture';
import { physics } from '../../physics/physics';
import { BOLTS, boltSpawn } from '../../render/fx/debris/pieces';
import { emitPuff } from '../../render/fx/emit';
import { particles } from '../../render/fx/state';
import { img } from '../../shell/images';
import { noteFrameBegins, noteFrameEnds } from '../../shell/spareTime';
import { shell } from '../../shell/state';
import { CARS } from '../../vehicle/cars';
import { S } from '../../vehicle/state';
import { LIG_JOBS, ligEndReadJobs } from '../settlement/jobs';
import { workOnJobs } from '../settlement/work';
import { LIG_ONAY, LIG5_MAC, league, MPLB } from '../state';
import { ligEndCross } from './finish';
import { ligEndTick } from './leave';
import { mlLigBegin, mlLigCancel } from './loading';

/**
 * Moves no time on, but lets promises and timers that are already due run.
 */
const settle = () => vi.advanceTimersByTimeAsync(0);
const RACE = { code: 'ab12', rid: 'race1' };
const row = (uid: string, time: number | null) => ({ uid, time, foul: 0, cut: 0 });

/** What the server knows of the opponent, and its last word on the race. */
let theirs: number | null = null;
/**
 * Spread last into the answer to /mp/ligend, so a field set here, such as rows, replaces the
 * default one.
 */
let verdict: object = {};

beforeEach(() => {
  inRoom('me0001', 'ann');
  Object.assign(LIG5_MAC, { on: false, reason: '' });
  LIG_ONAY.kabulEtti = false;
  ML.lig5 = null;
  // Emptied in place, since the modules that work on the jobs hold this same array.
  LIG_JOBS.length = 0;
  theirs = null;
  verdict = {};
  server.answer = (path) => {
    if (path.startsWith('/mp/ligend')) return { ok: 1, ...RACE, rows: [row('ann', theirs)], ...verdict };
    if (path === '/mp/payout') return { pending: 1 };
    // Any other request, /mp/result among them, is answered with the player's own time, as if it
    // had been accepted as sent.
    return { ok: 1, time: league.LIGE?.localTime ?? null };
  };
});
afterEach(() => vi.useRealTimers());

/** A league race of 2,000 m, from green on. */
function race(): void {
  // rivalIn in finish.ts takes a race for the league's only with lig or lb5 set and a finite
  // resultDeadline; otherwise league.LIGE would stay null.
  inRace({ dist: 2000, lig: 1, resultDeadline: 1 });
  pass(4.01, mprTick);
}

/** A frame of the race as the game runs it: behind the line only the league's own step. */
function frame(dt: number): void {
  if (MPR.fin === null) mprTick(dt);
  else ligEndCross();
  // Needed on both sides of the line: it asks the server about the race, and leaves once the
  // countdown is over.
  ligEndTick();
}

/** Drives at such a speed that the line is reached after so many seconds. */
async function drive(seconds: number, arriveIn = 20): Promise<void> {
  for (let t = 0; t < seconds; t += 0.1) {
    // With arriveIn at 20 the car gains 100 m per second and has its 2,000 m after 20 s. Behind
    // the line the same loop just lets time pass.
    pass(0.1, frame, () => (S.dist += (2000 / arriveIn) * FRAME));
    await settle();
  }
}

// Times are rounded to thousandths, so 0.001 s is the least difference there can be.
it.each([
  [-0.001, 'loss'],
  [0, 'draw'],
  [0.001, 'win'],
])('an opponent whose time is %f s off: %s', async (off, kind) => {
  race();
  await drive(19.8);
  line().say({ t: 'finish', uid: 'ann', rid: 'race1', time: 20 });
  await drive(0.4);
  // The player has arrived, but the server has no time for the opponent yet, so the win stays
  // pending and the kind is still race.
  expect([league.LIGE?.kind, MPR.fin]).toEqual(['race', expect.closeTo(20, 1)]);
  theirs = MPR.fin! + off;
  verdict = { rows: [row('ann', theirs), row('me0001', MPR.fin)] };
  await drive(1.2);
  expect(league.LIGE?.kind).toBe(kind);
});

it('who crosses the line just behind the other never sees himself win', async () => {
  race();
  // The player arrives at about 20 s, 0.3 s behind. For a while the server has no time for the
  // opponent, and a win entered in that gap would show up here; a Set keeps its values in the
  // order in which they first came.
  const seen = new Set<string>();
  await drive(19.7);
  line().say({ t: 'finish', uid: 'ann', rid: 'race1', time: 19.7 });
  for (let t = 0; t < 2; t += 0.1) {
    // The server's verdict on the other takes its time.
    if (t > 1.2) theirs = 19.7;
    await drive(0.1);
    seen.add(league.LIGE?.kind ?? 'none');
  }
  expect([...seen]).toEqual(['race', 'loss']);
});

it('a beaten player can still arrive, and goes back to the league after five seconds', async () => {
  // The loss comes at about 16 s and opens five seconds: the line at 20 s falls within them, and
  // by 22.2 s the race has been left. The result without a time is held back for those five
  // seconds, so a late arrival can still take its place.
  theirs = 16;
  race();
  await drive(17);
  expect([league.LIGE?.kind, MPR.fin, asked('/mp/result')]).toEqual(['loss', null, []]);
  await drive(3.2);
  expect(league.LIGE).toMatchObject({ kind: 'loss', points: 0 });
  expect(asked('/mp/result')).toMatchObject([{ time: MPR.fin, cut: 0 }]);
  await drive(2);
  expect([league.LIGE, MPR.on, MP.active, shell.SCREEN]).toEqual([null, false, false, 'mplb']);
});

it('giving up leaves at once, and the result says so', async () => {
  race();
  MP.leave = vi.fn(MP.leave);
  const { quitToMenu } = await import('../../app/input/raceExits');
  quitToMenu();
  expect([shell.SCREEN, LIG5_MAC.on, asked('/mp/result')]).toMatchObject(['mplb', false, [{ time: null, cut: 0 }]]);
});

it('a game that is closed again and again is paid once, and counts the race once', async () => {
  race();
  await drive(20.2);
  // Read before the jobs run, so the difference counts only what they add.
  const { races } = STAT;
  let paid = 0;
  server.answer = (path) => {
    if (path === '/mp/result') return Response.json({ error: 'already' }, { status: 409 });
    if (path.startsWith('/mp/ligend')) return { ok: 1, ...RACE, rows: [row('me0001', 20)] };
    // Every other answer is lost on its way.
    if (path !== '/mp/payout') return { ok: 1 };
    paid++;
    // Odd requests for the pay are lost, even ones answered: the first fails and the second pays.
    // A third would be told already, and the final count of 2 shows that none is sent.
    return paid % 2 ? null : { ok: 1, won: 1, amount: 750, bonus: 0, ...(paid > 2 && { already: 1 }) };
  };
  MPR.on = false;
  for (let kill = 0; kill < 20; kill++) {
    // Reading the jobs anew from storage stands for a restart. The 3 s that follow outlast a first
    // wait of 2 s.
    ligEndReadJobs();
    workOnJobs();
    await vi.advanceTimersByTimeAsync(3000);
  }
  expect([LIG_JOBS, STAT.races - races, paid]).toEqual([[], 1, 2]);
});

it('failures wait twice as long each time, and a refusal for haste two minutes', async () => {
  server.answer = () => null;
  const job = { uid: 'me0001', ...RACE, time: 20, rawTime: 20, cut: 0, stage: 'result', next: 0, tries: 0 };
  // Three entries go in, two of them altered, and a single one is left at the end.
  localStorage.setItem('zq_lig_end_v1', JSON.stringify([{ ...job, cut: 1 }, { ...job, rid: 'abc' }, job]));
  ligEndReadJobs();
  const waits: number[] = [];
  // The wait doubles from 2 s with each failure; the seventh would be 128 s and is held to 120.
  for (let n = 0; n < 9; n++) {
    if (n === 8) server.answer = () => Response.json({}, { status: 429 });
    workOnJobs();
    await settle();
    waits.push((LIG_JOBS[0].next - Date.now()) / 1000);
    // Moves the clock to the moment the job is due, so that the next pass works on it.
    vi.setSystemTime(LIG_JOBS[0].next);
  }
  expect([LIG_JOBS.length, waits]).toEqual([1, [2, 4, 8, 16, 32, 64, 120, 120, 120]]);
});

const TERMS = {
  ...{ t: 'prep', lb5: 1, prepId: 'abcd', mode: 'drag', dist: 2000, seed: 5, mp: 1, mapKey: 'jp', lns: 4 },
  ...{ wx: 0, tf: 1, nt: 1, ln: 1, jp: 0, racers: [{ uid: 'me0001' }, { uid: 'ann' }] },
};

// Each list breaks TERMS in one point or lets something follow that ends the match. In the fourth,
// the same terms come twice before they change, and still only one prepx goes out.
it.each<[string, object[]]>([
  ['of another length', [{ ...TERMS, dist: 1000 }]],
  ['on a map that it does not name', [{ ...TERMS, mapKey: 'karma' }]],
  ['with a stranger', [{ ...TERMS, racers: [{ uid: 'bob' }, { uid: 'ann' }] }]],
  ['whose terms change', [TERMS, TERMS, { ...TERMS, prepId: 'efgh' }]],
  ['whose other racer leaves', [TERMS, { t: 'leave', uid: 'ann' }]],
])('a match %s is called off, once', (_, words) => {
  mlLigBegin({ code: 'ab12', players: [] });
  line().say(...words);
  expect([ML.lig5?.cancel, line().words.filter((word) => word === 'prepx').length]).toEqual([true, 1]);
  // A second cancel returns at once, as the first has already been noted.
  mlLigCancel();
  // prepId is undefined where no terms were taken; the server's word ends the match all the same.
  line().say({ t: 'prepx', lb5: 1, prepId: ML.lig5?.prep?.prepId });
  expect([ML.lig5, MPLB.err]).toEqual([null, 'Eşleşme iptal edildi.']);
  line().say({ ...TERMS, t: 'start', rid: 'abcd' });
  expect(MPR.on).toBe(false);
});

it("a match whose rival's car can't be composed is called off", async () => {
  // mlLigTick cancels a match as soon as the page is hidden, so the test needs a visible one.
  vi.stubGlobal('document', { hidden: false });
  mlLigBegin({ code: 'ab12', players: [] });
  line().say(TERMS, { t: 'prepok', lb5: 1, prepId: 'abcd', phase: 'assets', uid: 'ann', c: 'hatch' });
  const isCancelled = async () => {
    noteFrameBegins();
    noteFrameEnds();
    await vi.advanceTimersByTimeAsync(100);
    mlTick();
    return ML.lig5?.cancel;
  };
  expect(await isCancelled()).toBe(false);
  // Composing can't go on with a failed image. The task is then neither done nor queued, which is
  // what rivalFailed looks for.
  Object.assign(img(CARS.hatch.base), { failed: true });
  expect(await isCancelled()).toBe(true);
});

it('a match without terms is called off after 35 s, and left 8 s later', async () => {
  vi.stubGlobal('document', { hidden: false });
  mlLigBegin({ code: 'ab12', players: [] });
  const step = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(1000 * seconds);
    mlTick();
  };
  // 34.9 s are within the wait for the terms, 35.1 s past it. Nothing answers the cancel, so after
  // 8 more seconds the match is left with the reason that the link was lost.
  await step(34.9);
  expect(ML.lig5?.cancel).toBe(false);
  await step(0.2);
  expect(ML.lig5?.cancel).toBe(true);
  await step(8);
  expect([ML.lig5, MPLB.err]).toEqual([null, 'Yarış bağlantısı kesildi.']);
});

it('behind the line the picture follows the opponent, without smoke and flying parts of the own car', async () => {
  race();
  line().say({ t: 'state', uid: 'ann', rid: 'race1', d: 1900, v: 90, ts: 20 });
  boltSpawn(3);
  emitPuff(120, 300, 0, 0, 1, 5, '90,90,90');
  // In front of the line the own race stays in view, and its bolts and smoke are kept.
  mprSpectateOther(FRAME);
  expect([RACE_VIEW.on, BOLTS.length, particles.length]).toEqual([false, 3, 1]);
  await drive(20.1);
  mprSpectateOther(FRAME);
  expect([RACE_VIEW.on, BOLTS.length, particles.length]).toEqual([true, 0, 0]);
  // The own car's physics runs on for 4 s with waterT at 130, and still no bolts are added while
  // the opponent is in view.
  Object.assign(S, { running: true, waterT: 130 });
  pass(4, physics);
  expect(BOLTS).toEqual([]);
});
