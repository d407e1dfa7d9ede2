/*
 * Plays the EMP chase in the running game and checks hits, pauses, the escort, car changes and the
 * ways the chase can end. A typical test calls `begin` for a bare road, sets positions with `pose`
 * or `hold`, fires by touch or through `p2EmpVur`, lets frames pass and then reads `MSN.emp` and
 * the thief. The game's state lives in shared objects such as `MSN`, `S` and `LNS`, so the mission
 * is left after each test. A fixed random sequence makes the runs repeatable.
 */
import { afterEach, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { buildChapters } from '../../../career/levels/catalogue';
import { startLevel } from '../../../career/run/start';
import { chapterIndex, FRAME } from '../../../career/testKit';
import { middleOf } from '../../../core/geometry';
import { mulberry32 } from '../../../core/random';
import { LNS, newTraffic } from '../../../drive/lanes';
import { CHAPTERS, career } from '../../../drive/level';
import { ML } from '../../../drive/loading';
import { placeTraffic, trfPos } from '../../../drive/traffic';
import { loadGame } from '../../../load';
import { physics } from '../../../physics/physics';
import { S } from '../../../vehicle/state';
import { loadMissionCode } from '../../code';
import { newPatrolCar } from '../cars';
import { msnSpOver } from '../difficulty';
import { msnGap } from '../helpers';
import { msnRelease, msnTap } from '../hud/touches';
import { hold, type Pose, pose, thief } from '../poses.fixture';
import { msnLeave } from '../start';
import { MSN } from '../state';
import { startDailyChase } from '../testKit';
import { MSN_CFG } from '../tuning';
import type { Partner } from '../types';
import { p2AiBasla } from './cutOff';
import { p2EmpDaire, p2KacakKutu, p2KacakNokta, p2TakasRect } from './drawing/places';
import { p2TakasAday } from './escort';
import { p2KacakIvme, p2KacakTablo } from './runaway';
import { p2EmpVur } from './shot';
import { p2EmpMove } from './touches';
import { P2EMP } from './tuning.data';
import type { Emp, FireMode } from './types';

/** Seconds of holding after which the cursor is in the middle of the green, at the first level. */
const GREEN = 0.7;
const NEAR: Pose = { gap: 20, own: 1 };

function emp(): Emp {
  if (!MSN.emp) throw new Error('no EMP in this chase');
  return MSN.emp;
}

/** In the last phase, alone on the road with a thief who keeps his lane. */
function begin(number = 1): void {
  // Levels are counted from 1 by the caller and from 0 by `startLevel`, so `begin(10)` starts
  // index 9.
  startLevel(chapterIndex('takip2'), number - 1);
  ML.on = false;
  S.time += 10;
  Object.assign(MSN, { ph: 'go', inR: true, npc: [] });
  LNS.trf = [thief()];
  msnSpOver({ dodgeOn: false, edgeNear: 0, thOver: 1e9, evadeP: 0 });
  // Timers this long cannot run out in the few seconds that a test plays.
  if (MSN.th) Object.assign(MSN.th, { lcT: 1e9, burstT: 1e9 });
}

/**
 * Pointer 1 presses and lifts, since a hold belongs to the finger that began it; the swap button
 * is tapped with pointer 2.
 */
const press = (): boolean => msnTap(p2EmpDaire(), 1);
const release = (type = 'pointerup'): void => msnRelease({ pointerId: 1, type });

/**
 * One frame at `where` comes first, because the press is refused unless the EMP can be used from
 * there. The second `hold` then moves the cursor on, and the release judges it.
 */
function shoot(seconds = GREEN, where = NEAR): void {
  hold(FRAME, where);
  press();
  hold(seconds, where);
  release();
}

function partner(behindThief: number, lane: number): Partner {
  const tr = newPatrolCar(trfPos(thief()) - behindThief, lane, thief().v);
  // The car must be in both lists: `nearest` looks through `MSN.npc`, but a partner missing from
  // `LNS.trf` counts as off the road and is passed over.
  LNS.trf.push(tr);
  const added: Partner = { tr, slot: -26, ahead: 32, st: 'trail', tgt: lane, lcCd: 0, lcT: 0, mode: null };
  MSN.npc.push(added);
  return added;
}

beforeAll(async () => {
  loadGame();
  CHAPTERS.push(...buildChapters().filter(({ key }) => key === 'takip2'));
  await loadMissionCode();
});

beforeEach(() => {
  // Each test starts the same random sequence anew. Vitest runs the returned function after the
  // test, which puts the real generator back.
  const { random } = Math;
  Math.random = mulberry32(7);
  return () => {
    Math.random = random;
  };
});

afterEach(() => {
  // `P2EMP` is shared by all tests, so a fire mode set in one would otherwise carry over into the
  // next.
  P2EMP.kip = 'K';
  msnLeave();
});

it('only a level of its own has the EMP, and its settings win over all others', () => {
  startDailyChase(2);
  expect(MSN.emp).toBeNull();
  startLevel(chapterIndex('takip'), 0);
  expect(MSN.emp).toBeNull();
  begin(10);
  expect([emp().n, MSN.spk]).toEqual([0, null]);
  expect(MSN_CFG).toMatchObject({ p2kT: 2.3, p2kYesil: 0.24, p2kCd: 1.4, thFloor: 0.84, trfGap: 150, spkOn: false });
  msnLeave();
  // Once `p2kT` is undefined again, the firing bar falls back to the period in `P2EMP`.
  expect([MSN.emp, MSN_CFG.p2kT]).toEqual([null, undefined]);
});

it('what is drawn about his car follows it when the view shifts', () => {
  begin();
  hold(FRAME, NEAR);
  // Without `MSN.cs` there is no box to compare, as `p2KacakKutu` returns null.
  MSN.cs = { gx: 500, gy: 240, k: 1, left: 420, right: 580 };
  const [shifted, level] = [-40, 0].map((shift) => {
    S.wOff = shift;
    // A missing box becomes NaN, which fails the comparisons below instead of slipping through.
    return [p2KacakKutu(thief())?.x ?? Number.NaN, p2KacakNokta(thief()).x];
  });
  expect(shifted[0] - level[0]).toBeCloseTo(shifted[1] - level[1]);
  expect(shifted[0]).toBeLessThan(level[0]);
});

describe('the firing bar', () => {
  // Half a metre beyond the 40 m or so at which the EMP stops reaching him.
  const after = { ...NEAR, gap: 40.5 };

  it.each<[string, number, Pose, string, [hits: number, pause: number]]>([
    ['let go in the green', GREEN, NEAR, 'pointerup', [1, 4]],
    ['let go too early', 0.3, NEAR, 'pointerup', [0, 0.9]],
    ['let go in the green once he has got away', GREEN, after, 'pointerup', [0, 1.2]],
    ['called off by the phone', GREEN, NEAR, 'pointercancel', [0, 0]],
    ['held for too long', 4.52, NEAR, 'pointerup', [0, 0.9]],
  ])('%s', (_name, seconds, where, type, [hits, pause]) => {
    begin();
    // The bar is begun within reach in all rows, and the pose changes during the hold. That is how
    // the third row gets a release in the green with no hit and the shorter pause. If a hold
    // outlasts `P2EMP.kes.tutMax`, `p2KesTick` has already set the pause and the release changes
    // nothing.
    hold(FRAME, NEAR);
    press();
    hold(seconds, where);
    release(type);
    expect([emp().n, MSN.press]).toEqual([hits, null]);
    // One decimal leaves room for the little of the pause that may already have run off.
    expect(emp().cd).toBeCloseTo(pause, 1);
  });

  it.each([4.9, 40.1])('cannot be held at %d m, where its button still keeps touches from the clutch', (gap) => {
    begin();
    hold(FRAME, { ...NEAR, gap });
    // The tap returns true although no bar begins: the button swallows the touch, so it does not
    // reach the clutch beneath.
    expect([press(), emp().kes, MSN.press]).toEqual([true, null, null]);
  });

  it('keeps the moves of its finger', () => {
    begin();
    const move = (pointerId: number) => p2EmpMove({ pointerId, clientX: 0, clientY: 0 });
    hold(FRAME, NEAR);
    expect(move(1)).toBe(false);
    press();
    expect([move(1), move(2)]).toEqual([true, false]);
  });
});

describe('a hit', () => {
  /** The thief drives, and the patrol car keeps its distance. */
  function chase(seconds: number): void {
    for (let frame = 0; frame < seconds / FRAME; frame++) {
      S.speed = thief().v;
      // `trfPos` gives his tail and `S.dist` the patrol car's tail, so taking off a car length
      // leaves 20 m from nose to tail.
      S.dist = trfPos(thief()) - MSN_CFG.carLen - 20;
      hold(FRAME);
    }
  }

  it('holds him 5 s under a falling speed, in his lane and without tricks, and is over after 7 s', () => {
    begin();
    shoot();
    chase(4.9);
    expect([emp().st?.kesildi, emp().kanca?.ph, thief().lane, thief().sig]).toEqual([0, 'bagli', 1, 0]);
    expect(thief().v * 3.6).toBeLessThan(174.2);
    // This makes 5.1 s in all, just past the end of the 5 s hold.
    chase(0.2);
    expect([emp().st?.kesildi, emp().kanca?.ph]).toEqual([1, 'geri']);
    press();
    // The bar of the first shot is still there with `hold` at 0; a press that was accepted would
    // have replaced it with a new one at 1.
    expect(emp().kes?.hold).toBe(0);
    chase(2);
    expect([emp().st, emp().cd]).toEqual([null, 0]);
    press();
    expect(emp().kes?.hold).toBe(1);
  });

  it('never lets him run into the car ahead', () => {
    begin();
    shoot();
    const civilian = newTraffic(0, 1, 20, 'hatch', 0);
    placeTraffic(civilian, trfPos(thief()) + 70, 20);
    LNS.trf.push(civilian);
    chase(4);
    // Both positions are measured at the tail, so more than one car length between them means that
    // the cars have not touched.
    expect(trfPos(civilian) - trfPos(thief())).toBeGreaterThan(MSN_CFG.carLen);
  });

  it('from the second on brings a crew car beside him, which the player takes over at his speed', () => {
    begin();
    p2EmpVur();
    expect(MSN.npc).toEqual([]);
    // While `st` or `cd` is set the button refuses a new hold, so both are cleared instead of
    // waiting out the first hit.
    Object.assign(emp(), { st: null, cd: 0 });
    shoot();
    expect([emp().n, MSN.npc.length, emp().ekip?.mode]).toEqual([2, 1, 'refakat']);
    const swap = () => msnTap(middleOf(p2TakasRect()), 2);
    chase(6);
    const crew = MSN.npc[0].tr;
    // The crew car should have settled about 3 m behind him, give or take 1 m.
    expect(Math.abs(trfPos(crew) - trfPos(thief()) + 3)).toBeLessThan(1);

    // Noted before the swap, which exchanges the two cars' places: the player gets the crew's
    // lane, and the crew car lands where he was.
    const [lane, own] = [crew.lane, S.dist];
    S.speed = thief().v + 20;
    swap();
    expect([S.laneVis, S.speed, S.running, S.rpm >= 2600]).toEqual([lane, thief().v, true, true]);
    expect([trfPos(crew), emp().eski?.tr, emp().kancaKok?.tr]).toEqual([expect.closeTo(own), crew, crew]);
    hold(FRAME);
    expect(S.speed).toBeLessThan(thief().v + 1);
    expect(swap()).toBe(false);

    // The third hit after a swap has no time limit and leaves `ariza` null; without a swap, the
    // next test expects him to die away instead.
    emp().st = null;
    p2EmpVur();
    expect([emp().n, emp().ariza, emp().st?.tut]).toEqual([3, null, Number.POSITIVE_INFINITY]);
  });

  // The two shoulders lie 1.9975 lanes either side of lane 1. Anything below 1 goes to the low
  // side, and exactly 1 already goes to the high side.
  it.each([
    [0.99, -0.9975],
    [1, 2.9975],
  ])('the third, without a swap, lets him die away from lane %d to the shoulder at %d', (lane, shoulder) => {
    begin();
    pose({ gap: 20, own: 0 });
    thief().lane = lane;
    emp().n = 2;
    p2EmpVur();
    expect([emp().st, MSN.npc.length]).toEqual([null, 0]);
    chase(3);
    expect(thief().v).toBeCloseTo(42.2, 0);
    chase(4);
    expect(thief().lane).toBeCloseTo(shoulder, 2);
    // Four seconds near him, at less than 40 km/h, are the end.
    chase(9);
    expect([MSN.ph === 'sqstop' || MSN.ph === 'cine', emp().bitti, MSN.pitHow]).toEqual([true, 'oyuncu', 'oyuncu']);
    expect(MSN.laneEnd).toBeCloseTo(shoulder, 2);
  });
});

it('the escort wins over a nearer car, and hands over when it is stuck far from its place', () => {
  begin();
  pose({ gap: 20, own: 1 });
  emp().n = 1;
  const [escort, other] = [partner(10, 0), partner(5, 2)];
  p2EmpVur();
  expect(emp().ekip).toBe(other);
  emp().ekip = escort;
  Object.assign(escort, { mode: 'refakat' });
  other.mode = null;
  // The escort is now some 27 m from its place beside him and the other car about 2 m, which meets
  // both limits of `HAND_OVER`: at least 10 m off, and more than 8 m nearer.
  placeTraffic(escort.tr, trfPos(thief()) - 30, 50);
  // Longer than the 0.5 s between two looks for a better car.
  hold(0.6, { gap: 20, own: 1 });
  expect([emp().ekip, escort.mode]).toEqual([other, null]);
});

it('he is 15 km/h slower than the patrol car, and fires nitro when the player closes in', () => {
  begin();
  const table = p2KacakTablo(emp());
  expect(table.vTop * 3.6).toBeGreaterThan(200);
  // His acceleration falls as speed rises but keeps a floor of 0.15, even far beyond his top
  // speed.
  expect(p2KacakIvme(table, 10)).toBeGreaterThan(2 * p2KacakIvme(table, 60));
  expect(p2KacakIvme(table, 500)).toBeGreaterThanOrEqual(0.15);
  hold(3.1, NEAR);
  const { nit } = table;
  // The pose is set again before each frame, or the gap would drift while the seconds are counted.
  const closing = () => {
    pose({ gap: 8, v: 45, own: 0 });
    S.speed = 50;
    hold(FRAME);
  };
  closing();
  expect([nit.n, thief().nit]).toEqual([1, 1]);
  // After 7.9 s there is still one burst, and 0.2 s later a second, so the pause between them is
  // about 8 s.
  for (let frame = 0; frame < 7.9 / FRAME; frame++) closing();
  expect(nit.n).toBe(1);
  for (let frame = 0; frame < 0.2 / FRAME; frame++) closing();
  expect(nit.n).toBe(2);
});

describe('the other ways to fire', () => {
  it.each<[FireMode, Pose, number, number]>([
    ['A', NEAR, 1, 1],
    ['A', { ...NEAR, his: 2 }, 1, 0],
    ['B', { gap: -20, own: 1 }, 0.3, 1],
    ['B', { gap: 30, own: 1 }, 0.3, 0],
    ['C', { ...NEAR, own: 0 }, 1, 1],
    ['C', { ...NEAR, own: 0 }, 0.4, 0],
    ['D', { gap: -7 }, 0.1, 1],
    ['D', { gap: 10 }, 0.1, 0],
  ])('%s at %o after %d s: %i hits', (mode, where, seconds, hits) => {
    P2EMP.kip = mode;
    begin();
    // Mode C needs the time in position before the press: 1 s is enough, 0.4 s is not. In the
    // other modes the time passes after the release.
    if (mode === 'C') hold(seconds, where);
    else hold(FRAME, where);
    press();
    release();
    if (mode !== 'C') hold(seconds, where);
    // A miss costs a pause as well, so `cd` is above 0 in all rows.
    expect([emp().n, emp().cd > 0]).toEqual([hits, true]);
  });
});

it('a partner who is asked cuts him off', () => {
  begin();
  pose({ gap: 20, own: 0, v: 30 });
  partner(15, 2);
  p2AiBasla();
  hold(7.1);
  expect([emp().bitti, MSN.method]).toEqual(['ai', 'kes']);
});

/** Stays behind him, shoots, and changes cars if that is wanted; then it overtakes him and brakes before his nose. */
function driveOn(swaps: boolean): void {
  const { kes } = emp();
  const cutting = emp().takasN > 0 && emp().n === P2EMP.max;
  // A negative gap means that the player is ahead, here far enough to move into the thief's lane
  // and slow down by 0.05 each frame.
  if (cutting && msnGap() < -16) {
    S.lane = Math.round(thief().lane);
    S.speed = Math.max(0, Math.min(S.speed, thief().v) - 0.05);
  } else {
    // Passes in a neighbouring lane: from lane 2 he takes lane 1, from 0 lane 1, and from 1 lane
    // 2.
    if (cutting) S.lane = thief().lane > 1 ? 1 : Math.round(thief().lane) + 1;
    // Settles 15 m behind him: at a gap of 25 m the player drives 5 m/s faster than the thief, at
    // 15 m just as fast.
    S.speed = Math.max(0, Math.min(68, thief().v + (cutting ? 8 : 0.5 * (msnGap() - 15))));
  }
  // The swap button covers the middle of the round one, so a press while a car is on offer would
  // change cars. Without swaps the press has to wait.
  if (swaps || !p2TakasAday()) press();
  if (kes?.hold && Math.abs(kes.hT - GREEN) < 0.05) release();
}

it.each([false, true])('a level is won with three hits (changing cars: %s)', (swaps) => {
  startLevel(chapterIndex('takip2'), 0);
  ML.on = false;
  // Stops at a win or a loss, or after 240 s of play, so a level that never ends fails the test
  // instead of hanging it.
  for (let frame = 0; frame < 240 / FRAME && !career.lvlDoneT && !career.lvlFailT; frame++) {
    S.time += FRAME;
    MSN.hp = 100;
    // Once a method of stopping him is set, the test leaves the wheel alone and lets the ending
    // play out.
    if (!MSN.method) driveOn(swaps);
    physics(FRAME);
  }
  expect([career.lvlDoneT > 0, MSN.pitHow, emp().n, emp().takasN > 0]).toEqual([true, 'oyuncu', 3, swaps]);
});
