/*
 * Plays the arrest through the real physics step, one frame at a time, and checks its timing, the
 * reported result, the stopping place, the officer's run and the camera. The tests share the
 * global mission state, so each one starts its own chase and leaves it afterwards. Where a real
 * takedown is needed, takeDown brings the phase to 'cine' and playUntil carries the scene on from
 * there.
 */
import { afterEach, beforeAll, beforeEach, expect, it } from 'vitest';
import { FRAME } from '../../../career/testKit';
import { trfPos } from '../../../drive/traffic';
import { loadGame } from '../../../load';
import { physics } from '../../../physics/physics';
import { fovX } from '../../../render/camera';
import { FOV } from '../../../render/state';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { loadMissionCode } from '../../code';
import { GOREV } from '../../state';
import { msnEndBack } from '../autoBrake';
import { msnSpOver } from '../difficulty';
import { msnLeave } from '../start';
import { MSN, MSN_KAM } from '../state';
import { msnCrashStart } from '../takedown/start';
import { startDailyChase } from '../testKit';
import { msnKamTick } from './camera';
import { msnRunPath } from './cast';
import { msnCineSkip, msnCineStart, msnWalkLane } from './scene';
import { msnCineSpot, msnCineU } from './script';

const THIEF = { gx: 500, gy: 270, k: 1, left: 420, right: 580 };

/**
 * Gives up silently after 40 simulated seconds, so a condition that never comes true shows only in
 * the expectations that follow.
 */
function playUntil(done: () => boolean): void {
  for (let frame = 0; frame < 40 / FRAME && !done(); frame++) {
    S.time += FRAME;
    physics(FRAME);
  }
}

function takeDown(): void {
  MSN.ph = 'go';
  msnCrashStart('pit');
  playUntil(() => MSN.ph === 'cine');
}

beforeAll(async () => {
  loadGame();
  await loadMissionCode();
});
beforeEach(() => startDailyChase(2));
afterEach(() => msnLeave());

it('the cuffs click 3.35 s after the patrol car stands, and the chase is won a second later', () => {
  takeDown();
  // Awaited in the order they happen, because the scene cannot be played backwards. Each is timed
  // from `a`, when the car stands.
  const moments = [() => MSN.cn?.clk, () => MSN.cn?.yak, () => MSN.res?.ok].map((happened) => {
    playUntil(() => Boolean(happened()));
    return (MSN.cn?.t ?? 0) - (MSN.cn?.a ?? 0);
  });
  for (const [i, due] of [3.35, 3.5, 4.35].entries()) expect(Math.abs(moments[i] - due)).toBeLessThan(1.5 * FRAME);
  expect([S.speed, S.laneVis]).toEqual([0, expect.closeTo(MSN.cn?.laneT ?? -1, 1)]);
});

it('it can be skipped from half a second on, without the click', () => {
  takeDown();
  playUntil(() => (MSN.cn?.t ?? 0) >= 0.4);
  expect([msnCineSkip(), MSN.ph]).toEqual([false, 'cine']);
  playUntil(() => (MSN.cn?.t ?? 0) >= 0.5);
  expect([msnCineSkip(), MSN.res?.ok, MSN.cn?.clk]).toEqual([true, 1, false]);
});

it.each([
  ['the pursuit', () => {}, { ok: 0, why: 'vazgec' }],
  ['the arrest', takeDown, { ok: 1, method: 'pit' }],
])('leaving during %s is reported for what it is', (_, play, reported) => {
  play();
  GOREV.oturum = { sid: 'run', gun: '', gorev: 'polis', tip: 'tam', sev: 2, son: 0, sk: 0, uid: '' };
  msnLeave();
  expect(GOREV.sonuc?.res).toMatchObject(reported);
});

it.each([40, -6, 900])('without the automatic brake the patrol car finds its place from %i m before it', (left) => {
  msnSpOver({ apbOn: false });
  // Measured afresh at each call from the thief's present position. A `left` of -6 starts the
  // patrol car 6 m past its place.
  const place = () => (MSN.tr ? trfPos(MSN.tr) : 0) - msnEndBack();
  S.dist = place() - left;
  S.speed = 0;
  msnCineStart();
  playUntil(() => msnCineU() >= 0);
  expect(Math.abs(S.dist - place())).toBeLessThan(0.25);
  expect((MSN.cn?.a ?? 0) > 9).toBe(left === 900);
});

// The expected lane is next to the own one, on the side away from the thief: own 1 and thief 2
// give 0.
it.each([
  [0, -1, 1],
  [2, 3, 1],
  [1, 2, 0],
  [1, 0.2, 2],
])('beside lane %i, with the thief in %f, the officer runs in lane %i', (own, thief, lane) => {
  if (MSN.tr) MSN.tr.lane = thief;
  expect(msnWalkLane(own)).toBe(lane);
});

it('he runs forward at an even pace, and changes lane between the two cars', () => {
  MSN.cs = THIEF;
  const spot = msnCineSpot();
  if (!spot) throw new Error('no spot');
  const path = Array.from({ length: 101 }, (_, i) => msnRunPath(180, 240, spot, i / 100, 270));
  const steps = path.slice(1).map(({ x, y }, i) => Math.hypot(x - path[i].x, y - path[i].y));
  // A step across a bend is a chord, slightly shorter than the path it spans, so the lengths are
  // not quite equal.
  expect(Math.max(...steps) / Math.min(...steps)).toBeLessThan(1.02);
  expect(path.filter(({ x, y }) => (x <= 270 && y !== 240) || (x >= 410 && y !== 273))).toEqual([]);
  expect(path[100]).toEqual({ x: expect.closeTo(556), y: 273 });
});

it.each([true, false])('the camera centres the cuffs and gives the view back (speed camera on: %s)', (on) => {
  const ease = () => Array.from({ length: 40 }, () => msnKamTick(FRAME));
  Object.assign(FOV, { on, act: true, dx: 30, z: 1.1 });
  S.wOff = -10;
  MSN.ph = 'cine';
  ease();
  expect(MSN_KAM.e).toBe(0);
  MSN.cs = THIEF;
  ease();
  // 582 lies midway between the spot's `x1` and `xs`: the run ends at 556, which puts the suspect
  // at 608. Adding `S.wOff` makes the check hold whichever of the two shifts did the panning.
  expect(fovX(582 + S.wOff)).toBeCloseTo(shell.DW / 2);
  MSN.ph = 'result';
  ease();
  // Easing out restores the shifts noted when the pan began, 30 and -10.
  expect([FOV.dx, S.wOff, MSN_KAM.e]).toEqual([30, -10, 0]);
  MSN.ph = 'cine';
  ease();
  msnLeave();
  expect([MSN_KAM.e, MSN_KAM.mod]).toEqual([0, null]);
});
