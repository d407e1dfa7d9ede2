/*
 * Runs the police side of the heist against the real game state. Before each test a heist starts
 * with its rating set to neutral and the pull begins at 40 m/s; afterwards the heist is left and
 * mocks are restored. Tests place police cars relative to the player, then either run whole frames
 * with `hold` or call a single police step by hand, so that nothing else moves. Results are read
 * from the shared mission state, its event log and the cars themselves, and many inputs sit just
 * on either side of a threshold.
 */
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { FRAME } from '../../../career/testKit';
import { LNS } from '../../../drive/lanes';
import { placeTraffic, trfPos } from '../../../drive/traffic';
import { loadGame } from '../../../load';
import { S } from '../../../vehicle/state';
import { loadMissionCode } from '../../code';
import { msn3CopMake } from '../cars';
import { msn3Win } from '../outcome';
import { msn3Kv, msn3ZqrCalc } from '../rating';
import { msn3Leave } from '../start';
import { MSN3 } from '../state';
import { hold, startHeist, startPull } from '../testKit';
import { MSN3_CFG } from '../tuning.data';
import type { Cop } from '../types';
import { msn3CatchTick } from './catching';
import { msn3CopCrash } from './crash';
import { msn3BlokContact, msn3BlokTick } from './cutIn';
import { msn3CopTarget } from './gap';
import { msn3CopFxTick } from './particles';
import { msn3RamCheck } from './ram';
import { msn3CopPushTick, undoSwerve } from './sidePush';

const SPEED = 40;

beforeAll(async () => {
  vi.useFakeTimers();
  loadGame();
  await loadMissionCode();
});
beforeEach(() => {
  startHeist();
  // Every factor is 1.
  MSN3.zqrS = msn3ZqrCalc(Number.NaN);
  startPull(SPEED);
});
afterEach(() => {
  msn3Leave();
  vi.restoreAllMocks();
});

/** `ahead`: from the player's tail to the police car's, m. */
const cop = (lane: number, ahead: number, v = SPEED): Cop => msn3CopMake(lane, S.dist + ahead, v);
/**
 * Matches by prefix, so 'ram' also finds `ram_roll`, `ram_ok` and `ram_rec`, in the order they
 * were logged.
 */
const events = (kind: string) => MSN3.log.ev.map(([name]) => name).filter((name) => name.startsWith(kind));
const drag = () => {
  if (!MSN3.K) throw new Error('no heist runs');
  return MSN3.K;
};

describe('reinforcements', () => {
  it('come with the progress', () => {
    // A wave counts from its exact start on: 0.039 still gives the first two cars, 0.04 gives
    // three.
    const at = [0, 0.039, 0.04, 0.14, 0.25, 1].map((prog) => {
      MSN3.prog = prog;
      return msn3CopTarget();
    });
    expect(at).toEqual([2, 2, 3, 4, 5, 5]);
  });

  it('join one by one, and replace who has crashed for 6 s', () => {
    const first = cop(3, -90);
    cop(2, -90);
    // Moves the start of the pull back by 15 % of the escape distance, past the 0.14 at which four
    // cars are due.
    MSN3.pullStart = S.dist - 0.15 * msn3Kv('escapeDist');
    hold(2 * FRAME);
    // The two cars placed by hand count as made too, so one reinforcement gives three.
    expect([MSN3.cops.length, MSN3.copMade]).toEqual([3, 3]);
    hold(1.5);
    expect(MSN3.cops).toHaveLength(3);
    hold(0.2);
    expect([MSN3.cops.length, MSN3.copMade, events('cop_wave').length]).toEqual([4, 4, 2]);

    msn3CopCrash(first, 'carp');
    hold(5.8);
    expect(MSN3.copRespawn).toBe(0);
    hold(0.4);
    // A replacement raises `copRespawn` but not `copMade`, which stays at four.
    expect([MSN3.copRespawn, MSN3.copMade]).toEqual([1, 4]);
    hold(10);
    expect([MSN3.cops.includes(first), LNS.trf.includes(first.tr)]).toEqual([false, false]);
  });
});

it('a police car never drives into the container or the crew, and never jumps', () => {
  const K = drag();
  const chasers = [cop(1, -60), cop(3, -40)];
  let [deepest, farthest] = [0, 0];
  const before = new Map<Cop, number>();
  hold(12, () => {
    for (const each of chasers) {
      const position = trfPos(each.tr);
      const inLane = Math.abs(each.tr.lane - K.dLaneVis) < 0.3;
      // 7 m is the car's length and the container's rear lies 9.5 m behind `K.pos`. With `K.pos`
      // at 100 the rear is at 90.5, so a tail at 84 puts the nose at 91, 0.5 m inside.
      if (inLane && position < K.pos) deepest = Math.max(deepest, position + 7 - (K.pos - 9.5));
      // Counts only the movement that the car's speed doesn't explain. In the first frame there is
      // no earlier position, so it compares with itself.
      farthest = Math.max(farthest, Math.abs(position - (before.get(each) ?? position)) - each.tr.v * FRAME);
      before.set(each, position);
    }
  });
  expect(deepest).toBeLessThan(0.5);
  expect(farthest).toBeLessThan(0.6);
});

describe('the player is caught', () => {
  // Steps only the catching, in hundredths of a second, so the cars stay where they were put.
  const press = (seconds: number, share: number) => {
    S.speed = share * MSN3.vL;
    for (let i = 0; i < Math.round(seconds / 0.01); i++) msn3CatchTick(0.01);
  };
  beforeEach(() => {
    cop(0, 2);
    cop(2, -2);
  });

  it.each([
    ['after 2.25 s below 90 % of his top speed', 2.26, 0.89, 'yakalandi'],
    ['no sooner', 2.24, 0.89, undefined],
    ['never from 90 % on', 20, 0.9, undefined],
  ])('%s', (_, seconds, share, why) => {
    press(seconds, share);
    expect(MSN3.res?.why).toBe(why);
  });

  // Neither press is long enough alone, but 1.5 s and 1 s together pass 2.25 s. A break of 0.9 s
  // keeps enough of the first; 1.01 s loses it.
  it.each([
    [0.9, 'yakalandi'],
    [1.01, undefined],
  ])('after a break of %d s or not', (pause, why) => {
    press(1.5, 0.5);
    press(pause, 1);
    press(1, 0.5);
    expect(MSN3.res?.why).toBe(why);
  });

  it('sooner by a third car', () => {
    // With two cars 1.81 s would still be too short.
    cop(1, -15);
    press(1.81, 0.5);
    expect(MSN3.res?.why).toBe('yakalandi');
  });
});

describe('a police car cuts in', () => {
  // Both cars and all ticks write to this one record, so the order of the ticks matters.
  const wish = { v: 0, lane: 0 };
  const tick = (self: Cop, dt = FRAME) => msn3BlokTick(self, drag(), trfPos(self.tr), wish, dt);

  it('alone, and follows a player who changes lane too soon', () => {
    // Distances run from tail to tail: 7 m for the player's own car, then 6.5 m or 5 m of free
    // road.
    const [first, second] = [cop(1, 7 + 6.5), cop(2, 7 + 5)];
    tick(first);
    tick(second);
    expect([first.blok?.lane, second.blok, wish.v]).toEqual([1, null, SPEED + 0.2]);
    tick(first);
    expect(wish).toEqual({ v: SPEED - 4, lane: 1 });
    S.laneVis = 0;
    tick(first, 0.7);
    expect([first.blok?.lane, wish.v]).toEqual([0, SPEED + 1]);
    S.laneVis = 1;
    placeTraffic(first.tr, S.dist + 7 + 5.5, SPEED);
    tick(first, 0.7);
    expect([first.blok, events('cop_blok_end')]).toEqual([null, [`cop_blok_end:${first.i}:kacti`]]);
  });

  it('and he must not run into it', () => {
    const self = cop(1, 7.1, 30);
    msn3BlokContact(self);
    expect([MSN3.hp, S.speed]).toEqual([85, 28]);
    // Touching it again still slows him to the police car's 30 m/s, but costs no more health.
    S.speed = 35;
    msn3BlokContact(self);
    expect([MSN3.hp, S.speed]).toEqual([85, 30]);
  });
});

it.each([
  ['hits a player who stays', 1, 92],
  ['misses one who has changed lane', 0, 100],
])('a push from the side %s', (_, lane, health) => {
  const self = cop(2, 1);
  // Fixes every random draw at 0, so the push doesn't depend on luck.
  vi.spyOn(Math, 'random').mockReturnValue(0);
  for (let t = 0; t < 0.6; t += FRAME) {
    S.time += FRAME;
    if (t > 0.3) S.laneVis = lane;
    // The swerve of the last frame is taken back before the push works out the next one.
    undoSwerve(self);
    msn3CopPushTick(self, FRAME, S.dist + 1);
  }
  expect(MSN3.hp).toBe(health);
});

describe('a ram', () => {
  const ram = (lane: number, ahead: number, closing: number, sideways: number, cutsIn = false) => {
    const self = cop(lane, ahead, SPEED - closing);
    if (cutsIn) self.blok = { t: 0, lane: 1, re: 0, inT: 0 };
    MSN3.latVP = sideways;
    msn3RamCheck(self, drag(), trfPos(self.tr));
    return self;
  };

  // At 5 m ahead the tails are farther apart than 35 % of 7 m (2.45 m), so it can be a ram from
  // behind. At 2 m they are not, and only the sideways speed towards the police car decides.
  it.each([
    ['from behind', 1, 5, 9.9, 0, false, 'slide'],
    ['from behind at 10 m/s', 1, 5, 10, 0, false, 'crash'],
    ['of a car that cuts in', 1, 5, 9, 0, true, undefined],
    ['from behind, slowly', 1, 5, 0.9, 0, false, undefined],
    ['from the side', 1.5, 2, 0, 0.6, false, 'slide'],
    ['from the side, slowly', 1.5, 2, 0, 0.59, false, undefined],
    ['while moving away', 1.5, 2, 0, -1, false, undefined],
  ])('%s', (_, lane, ahead, closing, sideways, cutsIn, outcome) => {
    const { crashed, ram: state } = ram(lane, ahead, closing, sideways, cutsIn);
    expect(crashed ? 'crash' : state?.st).toBe(outcome);
  });

  it('throws the police car back behind the container, and then it drives again', () => {
    const self = ram(1.5, 2, 0, 0.6);
    MSN3.latVP = 0;
    hold(4);
    // `ram_ok` comes before `ram_rec` only if the car drops level with the container; running out
    // of time would log no `ram_ok`.
    expect(events('ram')).toEqual([
      `ram:${self.i}:yan`,
      ...['ram_roll', 'ram_ok', 'ram_rec'].map((n) => `${n}:${self.i}`),
    ]);
    expect([self.crashed, self.tr.ys, Math.round(self.tr.lane) > 1]).toEqual([false, 1, true]);
  });
});

describe('a crash', () => {
  it('spreads its particles and its noise over the frames that follow', () => {
    const both = [cop(0, -10), cop(2, -10)];
    for (const each of both) msn3CopCrash(each, 'savur');
    const made = () => both[0].fx.length + both[1].fx.length;
    const counts = [1, 2, 3].map(() => {
      // Refills by hand the budget that both cars share. A `dt` of 0 keeps particles from ageing,
      // so the counts add up.
      MSN3.pBud = MSN3_CFG.partPerFrame;
      for (const each of both) msn3CopFxTick(each, 0);
      return made();
    });
    expect([counts, MSN3.dq.length]).toEqual([[6, 12, 18], 6]);
    hold(6 * FRAME);
    expect(MSN3.dq).toEqual([]);
  });

  it('leads to others right behind it', () => {
    // The follower's nose is 0.2 m from the wreck and closes at 20 m/s, too near to steer round
    // it.
    const [wreck, follower] = [cop(0, -20, 10), cop(0, -27.2, 30)];
    msn3CopCrash(wreck, 'savur');
    hold(FRAME);
    expect([follower.cr?.why, MSN3.copChain]).toEqual(['zincir', 1]);
    expect(trfPos(wreck.tr) - trfPos(follower.tr) - 7).toBeGreaterThan(0.2);
    hold(3);
    expect([wreck, follower].map(({ stopped, tr }) => [stopped, tr.v, tr.hop])).toEqual([
      [true, 0, 0],
      [true, 0, 0],
    ]);
  });
});

it('once the heist is won, no police car brakes right before the player', () => {
  const self = cop(1, 9, SPEED);
  msn3Win();
  let least = 99;
  hold(4, () => {
    if (Math.abs(self.tr.lane - S.laneVis) < 0.5) least = Math.min(least, trfPos(self.tr) - S.dist);
  });
  expect(least).toBeGreaterThan(6.5);
});
