import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { lvlDone } from '../../career/progress/progress';
import { startLevel } from '../../career/run/start';
import { chapterIndex, FRAME } from '../../career/testKit';
import { middleOf } from '../../core/geometry';
import { between, chance, mulberry32, randomOf } from '../../core/random';
import { showOverCard } from '../../drive/cardMessage';
import { LNS, newTraffic } from '../../drive/lanes';
import { career, LS } from '../../drive/level';
import { ML } from '../../drive/loading';
import { leaveModes, modeFactor } from '../../drive/mode';
import { placeTraffic, trfPos } from '../../drive/traffic';
import { weather } from '../../drive/weather/state';
import { garage } from '../../garage/state';
import { loadGame } from '../../load';
import { buildSave } from '../../online/cloud/record';
import { changeLane } from '../../physics/lanes/laneChange';
import { physics } from '../../physics/physics';
import { showMsg } from '../../vehicle/message';
import { S, vehicle } from '../../vehicle/state';
import { loadMissionCode } from '../code';
import { GOREV } from '../state';
import { spPolisRank } from './career';
import { msnHit } from './damage';
import { msnSpOver } from './difficulty';
import { inTheWay, msnGap, thiefLives } from './helpers';
import { msnBtnRect, msnSpkRect } from './hud/layout';
import { msnRelease, msnTap } from './hud/touches';
import { strike } from './moves/strike';
import { msnFail, msnRank } from './outcome';
import { hold, type Pose, pose, thief } from './poses.fixture';
import { msnAnnStart } from './sound/calls';
import { msnStart } from './start';
import { MSN } from './state';
import { msnCrashStart } from './takedown/start';
import { startDailyChase } from './testKit';
import { MSN_CFG } from './tuning';
import type { Phase, Takedown } from './types';

const [EASY, HARD] = [0, 2];
/** Gaps at which the nose is level with his rear axle, and the two cars side by side. */
const [PIT, BESIDE] = [-1, -7];
const BASE_TUNING = structuredClone(MSN_CFG);

function driveUntil(done: () => boolean, each = () => {}): void {
  for (let frame = 0; frame < 60 / FRAME && !done(); frame++) {
    S.time += FRAME;
    each();
    physics(FRAME);
  }
}

/** Skips to a phase, with a thief who keeps his lane and has no escort. */
function skipTo(ph: Phase): void {
  S.time += 10;
  Object.assign(MSN, { ph, inR: true, npc: [] });
  LNS.trf = [thief()];
  msnSpOver({ evadeP: 0, dodgeOn: false, edgeNear: 0, thOver: 1e9, resistBars: [] });
  if (MSN.th) MSN.th.lcT = 1e9;
}

function daily(ph: Phase, sev = HARD): void {
  startDailyChase(sev);
  skipTo(ph);
}

function level(number: number): void {
  startLevel(chapterIndex('takip'), number - 1);
  ML.on = false;
}
const events = () => MSN.log.ev.map(([name]) => name);

function nudge(): void {
  hold(0.85, { gap: BESIDE });
  changeLane(1);
}

beforeAll(async () => {
  loadGame();
  await loadMissionCode();
});

beforeEach(() => {
  const { random } = Math;
  Math.random = mulberry32(7);
  Object.assign(MSN.tut, { pit: 1, sq: 1, slip: 1 });
  return () => {
    Math.random = random;
  };
});

afterEach(leaveModes);

describe('the start', () => {
  it('rolls in fourth gear 90 m behind the thief, by day, with a partner in each outer lane; and needs permission', () => {
    startDailyChase(HARD);
    expect([msnGap(), S.gear, Math.round(S.rpm), weather.NIGHT, weather.RAINY]).toEqual([90, '4', 2716, false, false]);
    expect(MSN.npc.map(({ tr }) => [trfPos(tr) - trfPos(thief()), tr.lane])).toEqual([
      [-26, 0],
      [-46, 2],
    ]);
    driveUntil(() => MSN.ph !== 'radio');
    expect([MSN.t, S.speed > 60 / 3.6 - 1.6]).toEqual([0, true]);

    leaveModes();
    msnStart();
    expect(MSN.on).toBe(false);
  });

  it("takes a level's weather, thief and tuning over its preset", () => {
    level(4);
    expect([msnGap(), weather.RAINY, thief().car]).toEqual([55, true, 'supra']);
    expect(MSN_CFG).toMatchObject({ nudgeMax: 5, loseT: 20, spkDodgeOn: false });
    level(9);
    expect([weather.NIGHT, MSN_CFG.nudgeMax, MSN_CFG.spkDodgeOn]).toEqual([true, 8, true]);
  });
});

describe('the range', () => {
  const [near, far] = [{ gap: 30 }, { gap: 60 }];

  it.each([
    [34, 'follow', undefined],
    [35.1, 'result', 'yetis'],
  ])('reached after %d s', (seconds, phase, why) => {
    daily('chase');
    hold(seconds, far);
    hold(0.1, near);
    expect([MSN.ph, MSN.res?.why]).toEqual([phase, why]);
  });

  it.each([
    [0.9, 'kayip'],
    [1.05, undefined],
  ])('left for 14.5 s, kept for %d s and left again', (back, why) => {
    daily('follow');
    hold(14.5, far);
    hold(back, near);
    hold(0.6, far);
    expect(MSN.res?.why).toBe(why);
  });

  it('kept for 130 s gives permission, a rear hit not counted; at 300 s the time is up', () => {
    daily('follow');
    msnHit(thief(), 10);
    hold(131.5, near);
    expect([MSN.ph, MSN.hp]).toEqual(['follow', 90]);
    hold(1, near);
    expect(MSN.ph).toBe('go');
    hold(168, near);
    expect(MSN.res).toMatchObject({ ok: 0, why: 'sure', rear: 1, rank: '-' });
  });
});

describe('the moves', () => {
  it.each([
    [HARD, 5],
    [EASY, 2],
  ])('at difficulty %i, %i nudges authorise the strip, and the last life waits for permission', (sev, needed) => {
    daily('follow', sev);
    const authorised: number[] = [];
    for (let count = 0; count < 9; count++) {
      nudge();
      changeLane(1);
      hold(FRAME);
      authorised.push(MSN.spkAuth);
    }
    expect([authorised.indexOf(1) + 1, thiefLives(), S.lane, MSN.ph]).toEqual([needed, 1, 0, 'follow']);
    MSN.ph = 'go';
    nudge();
    expect([MSN.ph, MSN.method, MSN.pitHow]).toEqual(['crash', 'pit', 'nudge']);
  });

  it.each<[string, () => void, boolean]>([
    ['held', () => {}, true],
    ['with a break of 0.3 s', () => hold(0.3, { gap: 6 }), true],
    ['with a break of 0.4 s', () => hold(0.4, { gap: 6 }), false],
    ['with a civilian in his path', () => LNS.trf.push(newTraffic(thief().d0 + 90, 2, 50, 'hatch', 0)), false],
  ])('the PIT position %s', (_name, meanwhile, takesDown) => {
    daily('go');
    hold(1, { gap: PIT });
    meanwhile();
    hold(1.45, { gap: PIT });
    expect([MSN.pitHow, MSN.laneEnd]).toEqual(takesDown ? ['auto', 3.05] : ['', 1]);
  });

  it('a squeeze is held by one finger for 4 s, costs health, and counts against the player when given up', () => {
    const atEdge = { gap: BESIDE, own: 1, his: 0 };
    const button = middleOf(msnBtnRect());
    daily('go');
    hold(0.1, { gap: BESIDE });
    expect(msnTap(button, 1)).toBe(false);

    hold(0.1, atEdge);
    expect([msnTap(button, 1), msnTap(button, 2)]).toEqual([true, true]);
    msnRelease({ pointerId: 2 });
    hold(2, atEdge);
    msnRelease({ pointerId: 1 });
    hold(3.5, atEdge);
    expect([MSN.sqBar, MSN.sqBroken, MSN.ann]).toEqual([0, 1, null]);

    msnTap(button, 3);
    hold(4.05, atEdge);
    expect([MSN.ph, MSN.laneEnd, Math.round(MSN.hp)]).toEqual(['sqstop', -0.45, 91]);
  });

  it.each<[string, Pose, string[], string]>([
    ['thrown from behind', { gap: 20 }, [], 'spike_hit'],
    ['laid 17 m before him', { gap: -31, own: 1 }, [], 'spike_hit'],
    ['laid 50 m before him', { gap: -64, own: 1 }, ['spike_dodge_go'], 'spike_dodge'],
    ['laid as far, but from his only other lane', { gap: -64, own: 1, his: 0 }, ['spike_nolane'], 'spike_hit'],
  ])('a strip %s', (_name, where, decided, end) => {
    const press = () => msnTap(middleOf(msnSpkRect()), 1);
    daily('follow');
    expect(press()).toBe(false);
    MSN.spkAuth = 1;
    press();
    hold(1.5, where);
    hold(1.3);
    press();
    const happened = events().filter((name) => name.startsWith('spike'));
    expect(happened).toEqual(['spike_arm', ...decided, 'spike_lay', end]);
    expect(MSN.ph).toBe(end === 'spike_hit' ? 'crash' : 'follow');
  });
});

describe('the stop', () => {
  const stands = () => MSN.apb?.done === 1 && thief().v === 0;

  function takeDown(mode: Takedown, from: Pose): { metres: number; seconds: number } {
    daily('go');
    pose(from);
    const start = trfPos(thief());
    msnCrashStart(mode);
    driveUntil(stands);
    return { metres: trfPos(thief()) - start, seconds: MSN.ct };
  }

  it.each<[Takedown, Pose, number, number | null]>([
    ['pit', { gap: PIT }, 167, 7.9],
    ['spike', { gap: 20 }, 213, 10.2],
    ['spike', { gap: -44, v: 30, own: 1 }, 104, null],
    ['sq', { gap: BESIDE, own: 1, his: 0 }, 167, 7.9],
  ])('after a %s from %o he slides %i m, and the patrol car stands 6 m behind him', (mode, from, metres, seconds) => {
    const slide = takeDown(mode, from);
    expect(Math.abs(slide.metres - metres)).toBeLessThan(2);
    if (seconds) expect(Math.abs(slide.seconds - seconds)).toBeLessThan(0.15);
    expect(msnGap()).toBeCloseTo(6, 1);
    expect(MSN.p2 && trfPos(MSN.p2.tr) - trfPos(thief())).toBeGreaterThan(5.5);
  });

  it('a patrol car that is far ahead of a slow thief backs up to its place', () => {
    takeDown('spike', { gap: -70, v: 8, own: 2 });
    expect([MSN.apb?.rev, msnGap()]).toEqual([1, expect.closeTo(6, 1)]);
  });

  it.each<[string, Pose, number]>([
    ['behind, 36 km/h faster', { gap: 3, v: 26, his: 0 }, 10],
    ['beside', { gap: BESIDE, v: 20, own: 1, his: 0 }, 0],
    ['in front', { gap: -16, v: 20, own: 1 }, 0],
    ['in front, both slow', { gap: -14.3, v: 6, own: 1 }, 0],
    ['in front, where the player stands', { gap: -22, v: 10, own: 2, his: 2 }, -10],
  ])('cuffed from %s, he soon stands between both patrol cars', (_, from, faster) => {
    level(1);
    skipTo('go');
    pose(from);
    S.speed += faster;
    msnCrashStart('kes', true);
    const start = S.time;
    driveUntil(stands);
    expect(S.time - start).toBeLessThan(11);
    expect(msnGap()).toBeCloseTo(6, 1);
    expect(MSN.p2 && trfPos(MSN.p2.tr) - trfPos(thief())).toBeGreaterThan(5.5);
  });

  it('the spare partner before a thief who is cut off gets past the second patrol car, and hides no arrest', () => {
    level(1);
    const [partner] = MSN.npc;
    skipTo('go');
    pose({ gap: -16, v: 25, own: 1 });
    MSN.npc = [partner];
    placeTraffic(partner.tr, S.dist + 23, 25);
    msnCrashStart('kes', true);
    driveUntil(stands);
    expect(trfPos(partner.tr) - trfPos(thief())).toBeGreaterThan(50);
  });

  it('without the cut-scene the player stops in the marked zone, where no hit ends the chase', () => {
    daily('go');
    msnSpOver({ cineOn: false });
    pose({ gap: PIT, v: 10 });
    msnCrashStart('pit');
    hold(4);
    MSN.hp = 5;
    msnHit(newTraffic(0, 0, 0, 'hatch', 0), 20);
    S.speed = 0;
    S.dist = trfPos(thief()) - 30;
    hold(3.6);
    expect(MSN.res).toMatchObject({ ok: 1, hp: 1, method: 'pit', civ: 1 });
  });
});

it.each([
  [{ t: 50 }, 100, 'S'],
  [{ t: 120 }, 65, 'B'],
  [{ t: 74.3 }, 90, 'A'],
  [{ t: 120, rearHits: 2, sqBroken: 1, hp: 50 }, 36, 'C'],
])('a win with %o scores %i', (record, P, rank) => {
  startDailyChase(HARD);
  Object.assign(MSN, record);
  expect(msnRank()).toEqual({ P, rank });
});

it('no message comes up behind the card of a lost chase', () => {
  daily('follow');
  showMsg('!', '', 9);
  msnFail('sure');
  driveUntil(
    () => S.speed === 0,
    () => Object.assign(S, { clutch: Math.max(0, S.clutch - 0.1) }),
  );
  driveUntil(() => S.msgT > 0);
  expect([S.running, S.msgT]).toEqual([true, 0]);
});

it('behind the card of a lost chase, whoever follows stops too and does not ram the car', () => {
  daily('follow');
  pose({ gap: 60, v: 30 });
  const follower = newTraffic(0, 0, 0, 'hatch', 0);
  placeTraffic(follower, S.dist - 9, 30);
  LNS.trf.push(follower);
  msnFail('sure');
  let [speed, gained] = [S.speed, 0];
  driveUntil(
    () => S.speed === 0 && follower.v === 0,
    () => {
      gained = Math.max(gained, S.speed - speed);
      speed = S.speed;
    },
  );
  expect([gained, follower.v]).toEqual([0, 0]);
  expect(S.dist - trfPos(follower)).toBeGreaterThan(4);
});

describe('in the career', () => {
  it('PITs only wound him until the strip must be used; the win pays once and tells the service nothing', () => {
    level(7);
    skipTo('chase');
    const lives = [thiefLives()];
    for (let pit = 0; pit < 3; pit++) {
      hold(2.6, { gap: PIT });
      strike('pit');
      lives.push(thiefLives());
    }
    expect([lives, MSN.ph, S.msg]).toEqual([[8, 6, 4, 4], 'go', '⛓ SPIKE KULLAN']);

    const coins = garage.MONEY;
    msnTap(middleOf(msnSpkRect()), 1);
    driveUntil(() => false);
    expect([career.lvlDoneT, LS.rank, lvlDone('takip', 6), GOREV.sonuc]).toEqual([1, 'S', true, null]);
    expect([garage.MONEY - coins, vehicle.CAR, buildSave().save.car]).toEqual([MSN.sp?.L.r, 'devriye', 'hatch']);
    expect([S.speed, S.dmg, S.running]).toEqual([0, 0, true]);
  });

  it('the cuff button counts four seconds while he is slow and near, and stops him in his lane', () => {
    const press = () => msnTap(middleOf(msnBtnRect()), 1);
    level(1);
    skipTo('go');
    hold(0.1, { gap: 10, v: 29 });
    expect(press()).toBe(false);
    for (const gap of [23, 10]) {
      hold(0.1, { gap: 10, v: 25 });
      press();
      hold(3.8, { gap: 10, v: 25 });
      hold(0.3, { gap, v: 25 });
    }
    expect(events().filter((name) => name.startsWith('yk'))).toEqual(['yk_bas', 'yk_iptal', 'yk_bas', 'yk_tamam']);
    expect([MSN.ph, MSN.pitHow, MSN.laneEnd]).toEqual(['sqstop', 'yk', 1]);
  });

  it('grades by time, health and civilians, and a loss shows its reason', () => {
    level(1);
    const results = [{ hp: 39 }, {}, { civ: 1 }, { t: 100 }, { t: 101 }];
    expect(results.map((each) => spPolisRank({ t: 50, hp: 80, civ: 0, ...each })).join('')).toBe('CSAAB');
    msnFail('kayip');
    physics(FRAME);
    expect([career.lvlFailT, LS.reason]).toEqual([1, 'Şüpheli gözden kayboldu']);
  });
});

it("a level's card keeps what it tells the player, even if the chase ended in the middle of an announcement", () => {
  level(1);
  skipTo('go');
  msnAnnStart('pit');
  msnFail('sure');
  physics(FRAME);
  showOverCard('!', '', 9);
  physics(FRAME);
  expect([career.lvlFailT, S.msgT]).toEqual([1, expect.closeTo(9, 1)]);
});

describe('leaving', () => {
  it.each<Phase>(['radio', 'go', 'crash', 'result'])('in the phase %s leaves nothing behind', (phase) => {
    level(1);
    driveUntil(
      () => MSN.ph === phase,
      () => {
        if (MSN.ph === 'chase') pose({ gap: 20 });
        if (MSN.ph === 'go' && phase !== 'go') msnCrashStart('spike');
      },
    );
    expect(MSN.ph).toBe(phase);
    leaveModes();
    expect([LNS.trf.filter(({ msn }) => msn), vehicle.CAR, vehicle.LOAN]).toEqual([[], 'hatch', null]);
    expect(MSN_CFG).toStrictEqual(BASE_TUNING);
  });

  it.each<[string, () => void]>([
    ['3.2 s of real time', () => hold(1.65, { gap: 20 })],
    ['a lost chase', () => msnFail('hasar')],
    ['leaving', () => leaveModes()],
  ])("the first PIT position's slow motion ends with %s", (_name, end) => {
    const stored = vi.spyOn(localStorage, 'setItem');
    daily('go');
    MSN.tut.pit = 0;
    hold(0.3, { gap: PIT });
    expect([modeFactor('timeScale'), stored.mock.lastCall]).toEqual([0.5, ['zq_msn_tut', '{"pit":1,"sq":1,"slip":1}']]);
    end();
    expect([MSN.slowK, MSN.tut.live]).toEqual([1, null]);
    stored.mockRestore();
  });
});

it('the patrol car cannot push him through a civilian', () => {
  daily('go');
  pose({ gap: 0, own: 1 });
  const civilian = newTraffic(0, 1, 0, 'hatch', 0);
  placeTraffic(civilian, trfPos(thief()) + 5, 20);
  LNS.trf.push(civilian);
  hold(FRAME);
  expect([trfPos(civilian) - trfPos(thief()), msnGap()]).toEqual([expect.closeTo(7.3), expect.closeTo(0)]);
});

it('in five minutes of wild driving through dense traffic nobody overlaps the thief or is driven through', () => {
  startDailyChase(HARD);
  msnSpOver({ maxT: 1e9, loseT: 1e9, chaseCap: 1e9, followNeed: 1e9, kafaOn: false, trfGap: 90, trfCap: 14 });
  let [least, offset, passed, partnersInside] = [Number.POSITIVE_INFINITY, 0, 0, 0];
  for (let frame = 0; frame < 300 / FRAME; frame++) {
    S.time += FRAME;
    MSN.hp = 100;
    if (chance(0.003)) offset = between(-50, 40);
    if (chance(0.01)) changeLane(randomOf([-1, 1]));
    S.speed = Math.max(5, Math.min(68, thief().v + 0.5 * (msnGap() - offset)));
    physics(FRAME);
    for (const car of LNS.trf) {
      const rel = trfPos(car) - trfPos(thief());
      if (inTheWay(car) && Math.abs(rel) < 1) passed++;
      if (inTheWay(car) && rel > 0 && Math.abs(car.lane - thief().lane) < 0.3) least = Math.min(least, rel - 7);
      if (car.msn === 2 && Math.abs(car.lane - S.laneVis) < 0.5 && Math.abs(trfPos(car) - S.dist) < 5) partnersInside++;
    }
  }
  expect([MSN.ph, passed > 100]).toEqual(['follow', true]);
  expect(least).toBeGreaterThan(0.29);
  expect(partnersInside * FRAME).toBeLessThan(1);
});
