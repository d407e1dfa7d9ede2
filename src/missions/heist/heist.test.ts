/*
 * Plays heists in simulated time and checks what comes of them, from the start through hook, drop
 * and pull to the report. A heist is started before each test and left after it, because all of
 * them share MSN3, S, LNS and `vehicle`. `skipTo` jumps to a phase on an emptied road.
 * `readyToHook`, handed to `hold`, keeps putting the cars back in place; a test that leaves it out
 * lets them drive on.
 */
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { FRAME } from '../../career/testKit';
import { middleOf } from '../../core/geometry';
import { LNS, newTraffic } from '../../drive/lanes';
import { maps } from '../../drive/maps/state';
import { leaveModes } from '../../drive/mode';
import { placeTraffic, trfPos } from '../../drive/traffic';
import { loadGame } from '../../load';
import { registerMap } from '../../maps/registry';
import { FJ } from '../../maps/state';
import { buildSave } from '../../online/cloud/record';
import { keyboardPedals, springPedals } from '../../physics/controls/pedals';
import { physics } from '../../physics/physics';
import { pointerMap, shell } from '../../shell/state';
import { PED_H, PED_Y, PEDALS } from '../../vehicle/controlLayout';
import { S, vehicle } from '../../vehicle/state';
import { loadMissionCode } from '../code';
import { GOREV } from '../state';
import { msn3Cruise } from './autopilot';
import { msn3CamTick } from './camera';
import { msn3CopMake } from './cars';
import { msn3DorseRear } from './geometry';
import { msn3BtnRect } from './hud/layout';
import { msn3Release, msn3Tap } from './hud/touches';
import { msn3Fail, msn3Hit, msn3Win } from './outcome';
import { msn3CopCrash } from './police/crash';
import { msn3Rank } from './rank';
import { msn3Kv, msn3ZqrCalc } from './rating';
import { msn3Start } from './start';
import { MSN3 } from './state';
import { convoy, hold, startHeist } from './testKit';
import type { Phase } from './types';

/**
 * The hook keeps this pointer id as its `id`, and `press` lets go with the same one.
 */
const FINGER = 3;
const KMH = 3.6;

/** Player and partner behind the trailer, at its speed, with nobody else on the road. */
function readyToHook(): void {
  const K = convoy();
  S.speed = K.v;
  S.lane = S.laneVis = K.lane;
  // This is 17 m behind the trailer's rear. Tests that need the player out of reach take another
  // 20 or 50 m off afterwards.
  S.dist = msn3DorseRear() - 7 - 10;
  const { tr } = MSN3.bots[0];
  Object.assign(tr, { lane: 2 });
  placeTraffic(tr, S.dist, K.v);
}

/**
 * The road is cleared after the cars are placed, and the one frame at the end lets what is worked
 * out from their positions catch up before the test looks at it.
 */
function skipTo(ph: Phase): void {
  MSN3.ph = ph;
  MSN3.cops = [];
  readyToHook();
  LNS.trf = [convoy().tir, convoy().dorse, MSN3.bots[0].tr];
  hold(FRAME, readyToHook);
}

beforeAll(async () => {
  // Comes before the loading, so that timers set while the game loads are fake as well.
  vi.useFakeTimers();
  loadGame();
  await loadMissionCode();
});
beforeEach(startHeist);
afterEach(() => {
  leaveModes();
  vehicle.CAR = 'hatch';
});

describe('the start', () => {
  // `beforeEach` has already started a heist, so that one is left first. A refused start must
  // leave nothing behind: no mode, no loaned car, no convoy in the traffic.
  it('needs the permission of the service', () => {
    leaveModes();
    msn3Start();
    expect([MSN3.on, vehicle.LOAN, LNS.trf.some(({ msn3 }) => msn3)]).toEqual([false, null, false]);
  });

  // One factor for the car scales all four figures. From the plain settings of 90 km/h, 400 m and
  // 4680 m, the first car's is about 0.908 (363 m, 4250 m) and the second's about 1.497 (599 m,
  // 7007 m).
  it.each([
    ['hatch', 82, 363, 91, 4250],
    ['huracan', 135, 599, 150, 7007],
  ])('sets %s rolling at %d km/h, %d m behind a convoy at %d km/h, with %d m to pull', (car, own, ahead, v, far) => {
    leaveModes();
    vehicle.CAR = car;
    startHeist();
    const figures = [S.speed * KMH, convoy().pos - S.dist, convoy().v * KMH, msn3Kv('escapeDist')];
    expect(figures.map(Math.round)).toEqual([own, ahead, v, far]);
  });

  it('takes the settings as they are for a rating that can not be', () => {
    for (const rating of [99, 3001, Number.POSITIVE_INFINITY, Number.NaN]) {
      MSN3.zqrS = msn3ZqrCalc(rating);
      expect([msn3Kv('startKmh'), msn3Kv('konvoyAhead'), msn3Kv('escapeDist')]).toEqual([90, 400, 4680]);
    }
    expect([450, 505, 735].map((rating) => msn3ZqrCalc(rating).s)).toEqual([0.97, 1.06, expect.closeTo(1.47)]);
  });
});

describe('the hook', () => {
  // One whole throw: it clears the wait after the last one, lets a frame pass with the cars in
  // place, presses, and lets go after `seconds`. It throws if the press is refused, since the
  // release would then test nothing.
  const press = (seconds: number) => {
    MSN3.hookCool = 0;
    hold(FRAME, readyToHook);
    msn3Tap(middleOf(msn3BtnRect()), FINGER);
    const { hook } = MSN3;
    if (!hook) throw new Error('the press is refused');
    hold(seconds - FRAME / 2, readyToHook);
    // The last part of a frame.
    hook.t = seconds;
    // Frames don't end exactly at `seconds`, so time and marker are set by hand. The marker swings
    // from 0 to 1 and back in 1.6 s.
    hook.x = 0.5 - 0.5 * Math.cos((2 * Math.PI * seconds) / 1.6);
    msn3Release({ pointerId: FINGER } as PointerEvent);
  };
  beforeEach(() => skipTo('kanca'));

  // The marker stands at about 0.27, 0.31, 0.5 and 0.73 at these times. So 0.31 is just inside the
  // zone and 0.27 just outside, the far side fails likewise, and the middle is perfect.
  it.each([
    [0.28, 'kanca', 1, 0],
    [0.3, 'fren', 0, 0],
    [0.4, 'fren', 0, 1],
    [0.52, 'kanca', 1, 0],
  ])('let go after %d s leads to the phase %s', (seconds, phase, misses, perfect) => {
    press(seconds);
    expect([MSN3.ph, MSN3.miss, MSN3.perfect]).toEqual([phase, misses, perfect]);
  });

  // All these presses are far too short: after 0.1 s the marker is only at 0.04. The 5 s give the
  // lorry time to reach its new speed, which is compared with the one noted before the first miss.
  it('speeds the lorry up by its third miss, and fails by the fifth', () => {
    const { v } = convoy();
    for (const miss of [1, 2, 3]) press(0.1 + miss / 100);
    hold(5, readyToHook);
    expect(convoy().v / v).toBeCloseTo(1.1);
    press(0.1);
    press(0.1);
    expect([MSN3.ph, MSN3.res?.why]).toEqual(['result', 'iska']);
  });

  // Time outside doesn't add up over separate spells: 0.35 s is forgiven by a single frame inside,
  // which sets `badT` back to 0, and only an unbroken 0.42 s costs the hook.
  it('is a miss after 0.4 s outside the window', () => {
    msn3Tap(middleOf(msn3BtnRect()), FINGER);
    const outside = () => {
      readyToHook();
      S.dist -= 20;
    };
    hold(0.35, outside);
    hold(FRAME, readyToHook);
    expect(MSN3.hook?.badT).toBe(0);
    hold(0.42, outside);
    expect([MSN3.hook, MSN3.miss]).toEqual([null, 1]);
  });

  // The made-up route is a tunnel from 0 to 1e5. Falling back 50 m ends the wait. In 'kanca' a
  // press is refused after 19 s though the window is open, and accepted after 21 s. The map is put
  // back in `finally`, so that a failed check can't leave the tunnel to later tests.
  it('waits before a tunnel, for 20 s at most, and says so', () => {
    const map = maps.CUR_MAP;
    registerMap('fj');
    FJ.route = { period: 1e6, periodStart: () => 0, sections: [{ tip: 'tunel', a: 0, b: 1e5 }] };
    maps.CUR_MAP = maps.FJORD_IDX;
    try {
      MSN3.ph = 'yetis';
      hold(1, readyToHook);
      expect([MSN3.ph, MSN3.gyzBek]).toEqual(['yetis', true]);
      hold(1.1, () => {
        readyToHook();
        S.dist -= 50;
      });
      expect(MSN3.gyzBek).toBe(false);

      MSN3.ph = 'kanca';
      hold(19, readyToHook);
      msn3Tap(middleOf(msn3BtnRect()), FINGER);
      expect([MSN3.gyzBek, MSN3.hookWin?.ok, MSN3.hook]).toEqual([true, true, null]);
      hold(2, readyToHook);
      msn3Tap(middleOf(msn3BtnRect()), FINGER);
      expect([MSN3.gyzBek, MSN3.hook?.id]).toEqual([false, FINGER]);
    } finally {
      maps.CUR_MAP = map;
    }
  });
});

// A brake of 0.49 doesn't count and 0.5 does. Without it the hook tears off between 3.5 and 3.6 s,
// at the price of a miss. With it the container drops after some 0.7 s in all, and meanwhile the
// partner loses the same 0.5 m/s as the player within one frame.
it('drops the container once both crew cars brake, and tears the hook off when nobody does', () => {
  skipTo('kanca');
  MSN3.ph = 'fren';
  const hooked = () => Object.assign(MSN3, { ph: 'fren', fren: { t: 0, hold: 0 }, hk: { st: 'fly', t: 0 } });
  hooked();
  S.brake = 0.49;
  hold(3.5, readyToHook);
  expect([MSN3.ph, MSN3.miss]).toEqual(['fren', 0]);
  hold(0.1, readyToHook);
  expect([MSN3.ph, MSN3.miss, MSN3.hk?.st]).toEqual(['kanca', 1, 'snap']);

  hooked();
  S.brake = 0.5;
  hold(0.54);
  const { tr } = MSN3.bots[0];
  const before = tr.v;
  S.speed -= 0.5;
  hold(FRAME);
  expect(tr.v).toBeCloseTo(before - 0.5);
  hold(0.15);
  expect([MSN3.ph, convoy().attached, convoy().load, MSN3.noTrf]).toEqual(['drop', false, true, true]);
});

it('shifts for the player in a scene, and leaves his message line alone', () => {
  Object.assign(S, { gear: 'N', speed: 25, running: true, msg: 'sliding', msgT: 2 });
  msn3Cruise(30, FRAME);
  expect([S.gear, S.msg, S.msgT]).toEqual(['3', 'sliding', 2]);
});

// The foot comes down while the scene still holds the pedals, so gas stays 0 and the brake 0.7.
// Setting both timers to 9 s ends the scene, and the very `drive` that turns the phase to 'pull'
// must already give full gas.
it('a foot that comes down on the throttle during the drop counts from the first frame of the pull', () => {
  const drive = () => {
    keyboardPedals(FRAME);
    springPedals(FRAME);
    physics(FRAME);
  };
  skipTo('kanca');
  MSN3.ph = 'drop';
  S.brake = 0.7;
  expect(msn3Tap({ x: PEDALS.gas.x + 10, y: PED_Y + PED_H - 20 }, FINGER)).toBe(true);
  drive();
  expect([S.gas, S.brake]).toEqual([0, 0.7]);
  convoy().drop = { t: 9, st: 'ground', h0: 0, x0: 0 };
  MSN3.cine = { t: 9, lane: S.lane };
  drive();
  expect([MSN3.ph, S.gas, S.brake]).toEqual(['pull', 1, 0]);
  drive();
  expect(S.gas).toBe(1);
  // The finger is never lifted here, so it would stay on the throttle in the tests that follow.
  pointerMap.clear();
});

describe('the partner', () => {
  const partner = () => MSN3.bots[0];
  // Sets up a pull by hand: the loose container 8 m behind, everyone at 30 m/s, the player in lane
  // 1 and the partner in lane 3, `lead` metres ahead of him.
  const beside = (ph: Phase, lead: number) => {
    skipTo('kanca');
    Object.assign(convoy(), { attached: false, load: true, pos: S.dist - 8, v: 30, dLane: 0, dLaneVis: 0 });
    Object.assign(MSN3, { ph });
    Object.assign(S, { speed: 30, lane: 1, laneVis: 1 });
    Object.assign(partner(), { tgt: 3, lcCd: 0 });
    partner().tr.lane = 3;
    placeTraffic(partner().tr, S.dist + lead, 30);
  };

  it('makes way for the player, never across him, and returns', () => {
    beside('pull', 4);
    S.lane = S.laneVis = 3;
    hold(3);
    expect(partner().tr.lane).toBe(2);
    S.lane = S.laneVis = 1;
    hold(3);
    expect(partner().tr.lane).toBe(3);
  });

  // The gap must close gently: of 20 m, more than 16 are left after 1 s, and less than 7.5 after 9
  // s. The last check falls within the 2 s of the stumble and allows half a metre per second.
  it('stays beside him in the pull, and falls back when it stumbles', () => {
    beside('pull', 20);
    hold(1);
    const lead = trfPos(partner().tr) - S.dist;
    expect(lead).toBeGreaterThan(16);
    hold(8);
    expect(trfPos(partner().tr) - S.dist).toBeLessThan(7.5);
    partner().stumble = 2;
    hold(1.5);
    expect(partner().tr.v).toBeCloseTo((S.speed + partner().bias) * 0.9, 0);
  });
});

it('moves the camera on for the pull, never faster than 4 design units a frame nor past the limit', () => {
  skipTo('kanca');
  MSN3.ph = 'pull';
  const shifts = [100];
  hold(4, () => shifts.push(msn3CamTick(shifts[shifts.length - 1], 100, FRAME, 60)));
  // `slice(1)` moves the list on by one, so `shifts[i]` is the value before `shift`. Each value
  // was fed back into `msn3CamTick` as the last one, as the steps build on each other.
  const steps = shifts.slice(1).map((shift, i) => shift - shifts[i]);
  expect(Math.max(...steps)).toBeLessThan(4.01);
  expect(Math.round(shifts[shifts.length - 1])).toBe(304);
  hold(8, () => shifts.push(msn3CamTick(shifts[shifts.length - 1], 900, FRAME, 200)));
  expect(Math.round(shifts[shifts.length - 1])).toBe(shell.DW - 440);
});

describe('nobody drives through the player', () => {
  it('after a failure in the pull container, partner and police stop behind him', () => {
    skipTo('kanca');
    const K = convoy();
    Object.assign(K, { attached: false, load: true, pos: S.dist - 8, v: 45, dLaneVis: 1 });
    Object.assign(MSN3, { ph: 'pull', t: 50 });
    const cops = [1, 0].map((lane) => msn3CopMake(lane, S.dist - 40 - 20 * lane, 60));
    placeTraffic(MSN3.bots[0].tr, S.dist - 3, 45);
    S.speed = 45;
    // This is the car in lane 0, the nearer one at 40 m behind. It is still crashing when the
    // heist fails, and must nevertheless end up straight, upright and without debris.
    msn3CopCrash(cops[1], 'savur');
    hold(0.3);
    msn3Fail('yakalandi');
    hold(15);
    for (const { tr, fx } of cops) {
      expect(tr.rot).toBeCloseTo(0);
      expect(Math.abs(tr.ys)).toBeCloseTo(1);
      expect(fx).toEqual([]);
    }
    const rears = [K.pos, trfPos(MSN3.bots[0].tr), ...cops.map(({ tr }) => trfPos(tr) + 7)].map((at) => at - S.dist);
    expect(rears.every((ahead) => ahead <= 0)).toBe(true);
    expect([S.speed, K.v, ...cops.map(({ tr }) => tr.v)].every((v) => v < 0.1)).toBe(true);
  });

  // Braking by 8 m/s² for 4 s would take off 32 m/s, more than the convoy's 91 km/h at the start,
  // so only the push keeps the player moving. Beside the trailer he is sent to lane 2 instead,
  // with his distance unchanged.
  it('the lorry pushes him along, and its side turns him away', () => {
    skipTo('yetis');
    const K = convoy();
    S.dist = K.pos + 10;
    S.speed = K.v;
    hold(4, () => {
      S.speed = Math.max(0, S.speed - 8 * FRAME);
    });
    expect([S.dist > K.pos + 7, S.speed > K.v - 0.2, MSN3.hp]).toEqual([true, true, 100]);

    S.dist = K.pos - 4;
    S.lane = 1;
    S.laneVis = 1.5;
    hold(FRAME);
    expect([S.lane, Math.round(S.dist - K.pos)]).toEqual([2, -4]);
  });
});

describe('the end', () => {
  const reports = () => (GOREV.kuyruk ?? []).map(({ b }) => b as { ok: number; res: { why?: string } });
  const openRun = () => {
    GOREV.kuyruk = [];
    GOREV.oturum = { sid: 'a'.repeat(20), gun: '', gorev: 'konteyner', tip: 'tam', sev: -1, son: 0, sk: 0, uid: '' };
  };

  // A win counts before the phase changes: the hit after it does no harm, and the report waits
  // until the heist is left. Leaving twice adds no second one. A wrecked car is reported as
  // 'hasar', not as given up.
  it('is reported once: a win from its scene on, and a flight as given up', () => {
    openRun();
    skipTo('kanca');
    Object.assign(MSN3, { ph: 'pull', t: 90 });
    convoy().load = true;
    msn3Win();
    msn3Hit('civ', 100);
    expect([MSN3.ph, MSN3.hp, reports().length]).toEqual(['pull', 100, 0]);
    leaveModes();
    leaveModes();
    expect(reports()).toMatchObject([{ ok: 1, res: { rank: 'S' } }]);

    startHeist();
    openRun();
    leaveModes();
    expect(reports()).toMatchObject([{ ok: 0, res: { why: 'vazgec' } }]);

    startHeist();
    openRun();
    msn3Hit('civ', 100);
    leaveModes();
    expect(reports()).toMatchObject([{ ok: 0, res: { why: 'hasar' } }]);
  });

  it.each<Phase>(['radio', 'kanca', 'fren', 'drop', 'pull', 'result'])('clears the road when left in %s', (phase) => {
    MSN3.ph = phase;
    LNS.trf.push(newTraffic(S.dist + 50, 0, 10, 'hatch', 0));
    leaveModes();
    expect(LNS.trf.filter(({ msn3 }) => msn3)).toEqual([]);
    expect([MSN3.on, MSN3.ph, MSN3.sir, MSN3.drag]).toEqual([false, 'off', [], null]);
  });

  // Each call goes back to the same flawless run and changes only what it names, so no score
  // depends on the one before.
  it('scores time, hooks, freedom, health and police', () => {
    const score = (state: Partial<typeof MSN3>) => {
      Object.assign(MSN3, { t: 90, miss: 0, perfect: 0, catchTotal: 0, hp: 100, copCrash: 0 }, state);
      return msn3Rank();
    };
    expect(score({ copCrash: 3 })).toEqual({ P: 100, L: 'S' });
    expect(score({ t: 200, miss: 3, perfect: 1 })).toEqual({ P: 53, L: 'C' });
    expect(score({ catchTotal: 9, hp: 97.3333 })).toEqual({ P: 75, L: 'B' });
  });
});

it("puts the own car's damage aside, and a save built meanwhile still tells it", () => {
  leaveModes();
  S.dmg = 0.4;
  // The trip through JSON makes a copy that later changes to the game can't reach.
  const saved = JSON.parse(JSON.stringify(buildSave()));
  startHeist();
  expect([vehicle.CAR, S.dmg]).toEqual(['hatch', 0]);
  expect([buildSave(), S.dmg]).toEqual([saved, 0]);
  leaveModes();
  expect(S.dmg).toBe(0.4);
  S.dmg = 0;
});
