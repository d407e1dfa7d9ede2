/*
 * Plays short races against bots in simulated time and checks where they end up, along with the
 * pace functions behind them. A test enters a level, rolls through the countdown and then
 * overwrites the live bots, player and traffic in place, because the green start rewrites a bot's
 * vmax and acc once and leaves later values alone. The green start tests set the pace before the
 * countdown for the same reason. At 4.1 s the bots still stand; by 4.3 s they are moving.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { LNS, newTraffic } from '../../drive/lanes';
import { activeLevel, career, curLevel, LS } from '../../drive/level';
import { MP } from '../../drive/racers';
import { placeTraffic, trfPos } from '../../drive/traffic';
import type { Bot } from '../../drive/types/run';
import { S, vehicle } from '../../vehicle/state';
import { levelTick } from '../run/tick';
import { enter, enterMadeUp, FRAME, newCareer, roll } from '../testKit';
import { botPerfAtZQR } from './botPace';
import { botRunT } from './greenStart';

beforeEach(newCareer);

/** A duel on an empty road. */
function duel(goalDist: number): Bot {
  enterMadeUp({ goalDist, lanes: 2, race: { bots: 1 } });
  LS.trfD = 1e9;
  return LS.bots[0];
}

it('reads the pace of a rating off its curve', () => {
  // Ratings off the curve, and NaN, take the nearest end row, NaN the first. 775 lies halfway
  // between 750 and 800: (72.15 + 73.74) / 2 = 72.945.
  const paces = [Number.NaN, 700, 775, 1200].map((rating) => botPerfAtZQR(rating).vmax);
  expect(paces).toEqual([72.15, 72.15, expect.closeTo(72.945, 3), 88.33]);
});

it('lines the bots up beside and behind the player, as peers until the next drive', () => {
  enter('yuz', 99);
  roll(0);
  expect(curLevel()).toMatchObject({ lanes: 4, needPos: 1, traf: { gap: 211, v0: 60 } });
  expect(curLevel().gates?.[0]).toEqual({ d: 500, add: 8 });
  expect(Object.values(MP.peers).map(({ l, d }) => [l, d])).toEqual([
    [1, 0],
    [2, 0],
    [3, 0],
    [1, -8],
  ]);
  enter('sehir', 1);
  expect(MP.peers).toEqual({});
});

describe('the green start', () => {
  it('trades a reaction time for top speed, searching one run a frame', () => {
    expect(botRunT(50, 2.778, 0, 400, null, 0)).toBeCloseTo(17.6, 2);
    const bot = Object.assign(duel(3600), { vmax: 50, acc: 2.778, react: 0.6 });
    // The search needs 19 runs here: one for the target time, one for each end of the range and 16
    // halvings. After 18 frames it is one short.
    roll(18 * FRAME);
    expect(bot.gst?.done).toBe(false);
    roll(4.1 - 18 * FRAME);
    expect([bot.gst?.done, bot.d, LS.t, LS.lit]).toEqual([true, 0, 0, 3]);
    roll(0.2);
    expect(bot.vmax).toBeCloseTo(49.46, 2);
    expect(bot.d).toBeGreaterThan(0);
  });

  it('gives up acceleration where the race is too short for that', () => {
    // Over 200 m even 85% of the top speed still arrives too early, so the search fixes vmax at
    // 42.5 and halves the acceleration range instead.
    const bot = Object.assign(duel(200), { vmax: 50, acc: 3, react: 1.2 });
    roll(4.3);
    expect(botRunT(bot.vmax, bot.acc, 0, 200, null, 0)).toBeCloseTo(botRunT(50, 3, 0, 200, null, 0) + 1.2, 0);
  });
});

it.each([
  [2.9, 2],
  [3.1, 1],
])('after a jumped start, a bot %f s behind puts the player in place %i', (behind, place) => {
  const bot = duel(500);
  S.dist = 1.3;
  roll(4.3);
  expect(LS.t).toBeGreaterThanOrEqual(3);
  // At a steady 20 m/s the bot arrives exactly `behind` seconds later. The player is already at
  // the line, yet the place flips at 3 s, the cost of his jumped start.
  Object.assign(bot, { d: 500 - 20 * behind, v: 20, vmax: 20 });
  Object.assign(S, { dist: 500, speed: 20 });
  roll(4);
  expect([LS.pos, career.lvlDoneT]).toEqual([place, place === 1 ? 1 : 0]);
});

it('a bot goes round a slow car, and never through the player', () => {
  const bot = duel(2000);
  roll(4.3);
  Object.assign(bot, { d: 100, v: 30, vmax: 50, acc: 2.2 });
  const slow = newTraffic(0, 1, 0, 'hatch', 1);
  placeTraffic(slow, 170, 0);
  LNS.trf.push(slow);
  // The way round the slow car leads up behind the player, where advance holds the bot a car's
  // length short of him.
  S.dist = 172;
  roll(8);
  expect(bot.lane).toBe(0);
  expect(bot.d).toBeGreaterThan(150);
  expect(bot.d).toBeLessThanOrEqual(167);
});

it('no bot drives inside another: it takes the next lane, or drops back when boxed in', () => {
  enterMadeUp({ goalDist: 9000, lanes: 3, race: { bots: 3 } });
  LS.trfD = 1e9;
  roll(4.3);
  const [ahead, behind, beside] = LS.bots;
  const abreast = (lane: number) => {
    for (const bot of LS.bots) Object.assign(bot, { d: 900, v: 40, vmax: 40, laneCd: 0, lane: 1 });
    Object.assign(beside, { lane });
    Object.assign(S, { dist: 900, speed: 40 });
  };
  abreast(0);
  roll(FRAME);
  expect([ahead.lane, behind.lane].sort()).toEqual([1, 2]);
  // With both neighbouring lanes taken, one bot is capped at 0.95 * 40 = 38 m/s, so the gap opens
  // by 2 m/s until it is a car's length.
  abreast(2);
  roll(4);
  expect(Math.abs(ahead.d - behind.d)).toBeGreaterThan(4.9);
});

it('a bot with no way round a car that is hardly slower stays behind it', () => {
  const bot = duel(9000);
  roll(4.3);
  // A lead of 1 m/s is under the 2 m/s at which weave reacts, so it is touching that must cap the
  // bot once the gap is 6 m or less.
  Object.assign(bot, { d: 900, v: 30 });
  Object.assign(S, { dist: 850, speed: 29 });
  LNS.trf = [0, 1].map((lane) => {
    const car = newTraffic(0, lane, 0, 'hatch', 1);
    placeTraffic(car, 908, 29);
    return car;
  });
  roll(15);
  expect(trfPos(LNS.trf[1]) - bot.d).toBeGreaterThan(4.9);
});

it('the winner rolls on beyond the line, before and behind the result card', () => {
  const bot = duel(500);
  roll(4.3);
  Object.assign(bot, { d: 495, v: 20, vmax: 20 });
  Object.assign(S, { dist: 460, speed: 20 });
  roll(1.5);
  expect([bot.fin !== null, career.lvlFailT]).toEqual([true, 0]);
  expect(MP.peers.sb0.d).toBeCloseTo(525, 0);
  roll(1);
  expect(career.lvlFailT).toBe(1);
  const { d } = MP.peers.sb0;
  levelTick(1);
  expect(MP.peers.sb0.d).toBeCloseTo(d + 20, 0);
});

it('a bot brakes in time for a camera', () => {
  enterMadeUp({ goalDist: 3000, lanes: 2, race: { bots: 1 }, radar: [{ a: 1500, b: 1700, lim: 100 }] });
  LS.trfD = 1e9;
  LS.tlim = 0;
  const [bot] = LS.bots;
  while (bot.d < 1600) roll(0.1);
  // The zone's speed is (100 - 10) / 3.6 = 25 m/s; rz stays 0 because no camera caught the bot.
  expect(bot).toMatchObject({ rz: 0, rdS: true, v: expect.closeTo(25) });
});

describe('championship 150', () => {
  beforeEach(() => {
    vehicle.CAR = 'demon170';
    return () => {
      vehicle.CAR = 'hatch';
    };
  });

  it('is refused to a car rated below 800', () => {
    vehicle.CAR = 'hatch';
    enter('yuz2', 1);
    expect(activeLevel()).toBeNull();
  });

  it("takes its bots from the race's rating, whatever the player drives", () => {
    enter('yuz2', 53);
    // 890 lies 0.8 of the way from 850 to 900, which gives 77.24 m/s and 4.08 m/s².
    const { vmax, a1 } = botPerfAtZQR(890);
    expect(curLevel()).toMatchObject({ lanes: 4, needPos: 2, traf: { gap: 210, v0: 60 }, gates: { length: 6 } });
    expect(LS.bots).toHaveLength(4);
    const form = 1 + (0.03 * 2) / 9;
    for (const bot of LS.bots) {
      expect(Math.abs(bot.vmax / (0.95 * vmax * form) - 1)).toBeLessThanOrEqual(0.015);
      expect(Math.abs(bot.acc / (0.9 * a1 * form) - 1)).toBeLessThanOrEqual(0.015);
    }
  });

  it.each([
    ['above', 3, 2],
    ['below, when a rival is above', 2, 0],
    ['nowhere, when the player is below too', 2, 1, 0],
  ])('a bot leaves the lane of a standing car 5 s ahead: %s', (_, rivalLane, expected, playerLane = 3) => {
    enter('yuz2', 1);
    LS.trfD = 1e9;
    roll(4.3);
    const [bot, rival, other] = LS.bots;
    // Contact is 300 m / 60 m/s = 5 s away, inside the 6 s that weaveExpertly looks ahead. Both
    // empty lanes would tie at infinity, and the upper one wins because it is tried first.
    Object.assign(bot, { d: 400, v: 60, lane: 1, laneCd: 0 });
    Object.assign(rival, { d: 401, v: 60, lane: rivalLane });
    Object.assign(other, { d: 0 });
    Object.assign(S, { dist: 402, speed: 60, lane: playerLane, laneVis: playerLane });
    const standing = newTraffic(0, 1, 0, 'hatch', 1);
    placeTraffic(standing, 700, 0);
    LNS.trf = [standing];
    roll(FRAME);
    expect(bot.lane).toBe(expected);
  });
});
