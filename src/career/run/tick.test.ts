/*
 * Runs career levels frame by frame without physics and checks how each run ends. A test starts a
 * level, writes the car's state straight into the shared `S` and `LS`, then lets `roll` move the
 * car and call `levelTick`; `result` reads the outcome. State must be written after the level has
 * started, since starting sets `S` anew. `roll(0)` still steps one frame, so it applies the rules
 * once to the state just set. `roll` also stops as soon as the level is over.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { LNS } from '../../drive/lanes';
import { career, curLevel, LS } from '../../drive/level';
import { maps } from '../../drive/maps/state';
import { lightState } from '../../drive/signals';
import type { LevelOptions } from '../../drive/types/level';
import { garage } from '../../garage/state';
import { setBalance } from '../../garage/wallet';
import type { ChapterKey } from '../../rules/rewards';
import { go } from '../../shell/navigation';
import { shell } from '../../shell/state';
import type { Gear } from '../../vehicle/state';
import { S } from '../../vehicle/state';
import { Y2W } from '../state';
import { enter, enterMadeUp, newCareer, roll, winFirstCityLevel } from '../testKit';
import { levelTick } from './tick';

// The balance is back at 0 before each test, so the coin figures below are whole balances, not
// differences.
beforeEach(newCareer);

/**
 * `LS.reason` counts only once `career.lvlFailT` is set; until then the run is reported as
 * running.
 */
const result = () => (career.lvlDoneT ? 'won' : career.lvlFailT ? LS.reason : 'running');

describe('starting a level', () => {
  // The three levels are entered back to back with no reset between them, so whatever the last one
  // finds at its default was cleared by starting it.
  it('builds the run from the record, and leaves nothing of it to the next', () => {
    enter('kis', 10);
    expect(LNS.trf.filter(({ wreck }) => wreck).map(({ lane, d0 }) => [lane, d0])).toEqual([
      [1, 689],
      [2, 689],
    ]);
    expect(LS.elev?.a).toHaveLength(61);
    enter('usta', 10);
    expect(S).toMatchObject({
      fMis: true,
      fuel: 2.5,
      fuelLegacy: true,
      cargo: { hp: 100, min: 60, limit: expect.closeTo(4.95) },
    });
    enter('egitim', 1);
    expect(S).toMatchObject({ fMis: false, fuel: null, cargo: null });
    expect([LNS.on, LNS.trf.length, LS.elev, LS.tlim, maps.KOPRU_SONRAKI]).toEqual([false, 0, null, 0, null]);
  });

  // At 21 m the car has passed the pocket and the first run is lost. The hint then shows on each
  // return to that level, even after a visit to another one.
  it('points the way back to a missed pocket, in that level alone', () => {
    enter('manevra', 2);
    S.dist = 21;
    roll(0);
    const pointsBack = (key: ChapterKey, number: number) => {
      enter(key, number);
      return career.PARK_HINT_ON;
    };
    expect([pointsBack('manevra', 2), pointsBack('takip', 1), pointsBack('manevra', 2)]).toEqual([true, false, true]);
  });

  // The refusal leaves no level and no change of screen, but opens the window that explains the
  // rating gate.
  it('refuses championship 150 to a weak car', () => {
    go('levels');
    enter('yuz2', 1);
    expect([career.LEVEL, shell.SCREEN, Y2W.on]).toEqual([null, 'levels', true]);
  });

  // The screen is set to `game` first, so that `levels` can only come from the refused start.
  it.each(['takip', 'kacak'] as const)('goes back to the list when no mission runs %s', (key) => {
    go('game');
    enter(key, 1);
    expect([career.LEVEL, shell.SCREEN]).toEqual([null, 'levels']);
  });
});

describe('the rules', () => {
  // Each row gives the level's options, the state put over the started run, and a part of the
  // expected outcome. The values lie close to their limits: 14 m/s is 50.4 km/h against 50, and
  // -22.1 m is 0.6 m beyond the pocket's far edge at -21.5 m, where 0.4 m is still allowed. In the
  // last row a comfort of 59.4 is shown as 59.
  it.each<[LevelOptions, Partial<typeof S>, string]>([
    [{ fuel: 1 }, { fuel: 0 }, 'Yakıt bitti!'],
    [{ goalDist: 500 }, { fuel: 0 }, 'Depon bu ayarı taşımadı'],
    [{ park: { c: -20, w: 3 } }, { dist: 21 }, 'Park yeri arkanda!'],
    [{ park: { c: -20, w: 3 }, rollLim: 2 }, { dist: -21.9 }, 'running'],
    [{ park: { c: -20, w: 3 }, rollLim: 2 }, { dist: -22.1 }, 'Cebi kaçırdın'],
    [{ spdLim: 50 }, { speed: 14 }, 'Hız limitini aştın! (maks 50 km/s)'],
    [{ brkLim: 500 }, { brakeT: 501 }, 'Frenler yandı!'],
    [{ chainMax: 50 }, { speed: 14 }, 'running'],
    [{ chainMax: 50 }, { speed: 14, chain: true }, 'Zincirle çok hızlı'],
    [{ oilLim: 120 }, { oilT: 121 }, 'Yağ aşırı ısındı!'],
    [{ lights: [{ d: 10 }] }, { dist: 11 }, 'Kırmızı ışıkta geçtin!'],
    [{ spdGoal: 80, goalCap: 100 }, { dist: 101 }, 'Mesafe bitti — 80 km/s göremedin!'],
    [{ goalDist: 100 }, { dist: 100, cargo: { hp: 59.4, min: 60, limit: 4, spinX: 1, warnT: 0 } }, '(%59 < %60)'],
  ])('%j with %j: %s', (options, state, outcome) => {
    enterMadeUp(options);
    Object.assign(S, state);
    roll(0);
    expect(result()).toContain(outcome);
  });

  // Two seconds at 10 m/s make 20 m the furthest point. Rolling back 2.9 m stays within the limit
  // of 3 m, and 0.2 m more breaks it, far ahead of the start line.
  it('measure rolling back from the furthest point', () => {
    enterMadeUp({ rollLim: 3 });
    S.speed = 10;
    roll(2);
    S.speed = -1;
    roll(2.9);
    expect(result()).toBe('running');
    roll(0.2);
    expect(result()).toBe('Çok geri kaydın!');
  });

  // Five seconds with the engine off leave the clock at 0. The last frame then breaks two rules at
  // once, the time and the red light at 10 m, and the reason must be the time.
  it('start the clock with the engine, and name the time before a red light', () => {
    enterMadeUp({ tlim: 1, lights: [{ d: 10 }] });
    S.running = false;
    roll(5);
    expect(LS.t).toBe(0);
    Object.assign(S, { running: true, dist: 11 });
    LS.t = 1;
    roll(0);
    expect(result()).toBe('Süre doldu!');
  });

  // Even the slower car needs only 12 s for the 200 m, so within 20 s both have passed the
  // crossing and only the crossing can separate the outcomes.
  it.each([
    [60, 'won'],
    [63, 'Yayaya yol vermedin!'],
  ])('at a crossing at %i km/h: %s', (kmh, outcome) => {
    enterMadeUp({ goalDist: 200, peds: [{ d: 150 }] });
    S.speed = kmh / 3.6;
    roll(20);
    expect(result()).toBe(outcome);
  });

  // With a cycle of 12 s and 6 s of red, green lasts from 6 to 10.5 s and amber the last 1.5 s.
  // Each change is tested just before and exactly on its boundary.
  it('run a light through red, green and amber', () => {
    const phases = [0, 5.99, 6, 10.49, 10.5, 11.99, 12].map((t) => lightState({ d: 0, cycle: 12, red: 6, off: 0 }, t));
    expect(phases).toEqual(['red', 'red', 'green', 'green', 'yellow', 'yellow', 'red']);
  });

  // `levelTick` is called directly because `roll` takes no step once the level is over. The empty
  // tank would lose a run that was still going.
  it('freeze with the result', () => {
    winFirstCityLevel();
    const { t } = LS;
    S.fuel = 0;
    levelTick(1);
    expect([LS.t, career.lvlFailT, garage.MONEY]).toEqual([t, 0, 500]);
  });

  // The gates up to 1001 m add 32 s, so 31 s past the limit is still in time and 33 s is not. The
  // car stands still, so no further gate can help.
  it('let a run go on for the time that its gates have added, and no longer', () => {
    enter('serit', 1);
    S.dist = 1001;
    roll(LS.tlim + 31);
    expect(career.lvlFailT).toBe(0);
    roll(2);
    expect(LS.reason).toBe('Süre doldu!');
  });

  // The car jumps over both gates at once, and one frame must credit the two of them.
  it('count every gate passed in one frame', () => {
    enter('serit', 1);
    S.dist = 1001;
    roll(0);
    expect([LS.gi, LS.bonusT]).toEqual([2, 32]);
  });
});

describe('the pump', () => {
  // Puts the car at the first station, fully docked, with 1.2 litres. The fuel has to be set after
  // `enter`, which fills in the level's own.
  function pumpWith(coins: number, seconds: number): void {
    enter('uzun', 1);
    setBalance(coins);
    Object.assign(S, { dist: curLevel().stations?.[0], dockVis: 1, fuel: 1.2 });
    roll(seconds);
  }

  // The level rises by 0.99 litres between 2.80 and 2.84 s. A second later the pump is off and 27
  // of the 100 coins are gone.
  it('fills a litre in 2.83 s for 27 coins', () => {
    pumpWith(100, 2.8);
    expect(S.fuel).toBeLessThan(2.19);
    roll(0.04);
    expect(S.fuel).toBeGreaterThanOrEqual(2.19);
    roll(1);
    expect([garage.MONEY, LS.fueling]).toEqual([73, false]);
  });

  it('gives nothing for two coins', () => {
    pumpWith(2, 10);
    expect(S.fuel).toBeLessThan(1.31);
    expect([garage.MONEY, result()]).toEqual([2, 'running']);
  });
});

describe('the modes', () => {
  // In turn: just short of the drop zone, inside it but moving, stopped inside it, and beyond it.
  // Only the stop in the zone wins and pays.
  it.each([
    [449, 0, 'running'],
    [460, 5, 'running'],
    [460, 0, 'won'],
    [551, 5, 'İniş noktasını kaçırdın!'],
  ])('a VIP at %i m and %i m/s: %s', (dist, speed, outcome) => {
    enter('kargo', 1);
    Object.assign(S, { dist, speed });
    roll(0);
    expect(result()).toContain(outcome);
    expect(garage.MONEY).toBe(outcome === 'won' ? 650 : 0);
  });

  // The fourth lamp is green, and `LS.dragGo` stays null until then.
  it('a drag turns green 3.3 s after the engine starts, and its opponent wins against a standing car', () => {
    enter('drag', 1);
    roll(3.25);
    expect([LS.lit, LS.dragGo]).toEqual([3, null]);
    roll(0.1);
    expect(LS.lit).toBe(4);
    roll(30);
    expect(result()).toContain('RAKİP KAZANDI!');
  });

  it('a drag is lost by moving before green', () => {
    enter('drag', 1);
    S.speed = 1;
    roll(3);
    expect(result()).toContain('ERKEN ÇIKIŞ');
  });

  // The ride is made to outlast its budget by waiting `LS.fareT[0] + 1` seconds. The balance began
  // at 0, so the sum holds the reward and the earnings together.
  it('a late fare costs tip, a stall at the stand does not, and the earnings come with the reward', () => {
    enter('taksi', 1);
    Object.assign(S, { dist: 108, launchStalled: true });
    roll(2);
    roll(LS.fareT[0] + 1);
    S.dist = 432;
    roll(1);
    expect([result(), LS.q, garage.MONEY]).toEqual(['won', 75, 500 + 162 + 98]);
  });

  // Each `roll` serves one phase of `brakeTestTick`: 17 m/s is 61.2 km/h and arms the test, the
  // brake marks the starting point, and the standing car is measured from there.
  it.each([
    [26, 'won'],
    [28, 'Duruş mesafesi 28.0 m — hedef 27 m altı'],
  ])('a stop from 60 km/h in %i m: %s', (metres, outcome) => {
    enter('egitim', 12);
    S.speed = 17;
    roll(1);
    S.brake = 1;
    roll(0);
    Object.assign(S, { speed: 0, dist: S.dist + metres });
    roll(0);
    expect(result()).toBe(outcome);
  });

  // The first frame only records gear 1 as the starting gear. The count then goes to 1, falls to 0
  // for the 1.2 s shift, returns to 1, and falls again because 4 to 2 is not the next gear up.
  it('clean upshifts count in a row; a slow or a skipped one starts anew', () => {
    enterMadeUp({ shifts: { need: 3 } });
    Object.assign(S, { gear: '1', rpm: 4000 });
    roll(0);
    const shift = (gear: Gear, seconds: number) => {
      Object.assign(S, { gear, clutch: 1 });
      roll(seconds);
      S.clutch = 0;
      roll(0);
      return LS.good;
    };
    expect([shift('2', 0.3), shift('3', 1.2), shift('4', 0.3), shift('2', 0.3)]).toEqual([1, 0, 1, 0]);
  });

  // The three seconds at a standstill must not count: the sprint is timed from the first frame
  // above 1 km/h. 28 m/s is 100.8 km/h, just over the finish speed.
  it.each([
    [7, 'won'],
    [9, '0-100: 9.00 sn — hedef 8 sn altı'],
  ])('a sprint in %i s: %s', (seconds, outcome) => {
    enterMadeUp({ sprint: { target: 8 } });
    roll(3);
    S.speed = 1;
    roll(seconds);
    S.speed = 28;
    roll(0);
    expect(result()).toBe(outcome);
  });
});

// One frame takes only 1/60 s off a message, so a drop from over 2 s to under 0.5 s means that the
// warning was cut short.
it.each<[string, LevelOptions]>([
  ['taxi stand', { taxi: { fares: [{ pick: 100, drop: 300 }] } }],
  ['fuel station', { goalDist: 500, fuel: 2, stations: [100] }],
])('the warning of a missed %s goes when the car still slows in time', (_, level) => {
  enterMadeUp(level);
  Object.assign(S, { dist: 76, speed: 14, msgT: 0 });
  roll(0.1);
  expect(S.msgT).toBeGreaterThan(2);
  S.speed = 5;
  roll(0);
  expect(S.msgT).toBeLessThan(0.5);
});
