/*
 * Plays the container's part of the heist frame by frame and checks what comes out: the late
 * swing, the ropes, the drop, the cleared road, crashes and sparks. Each test begins with a fresh
 * heist and leaves it at the end. Most then start the pull or the drop, change the player's state
 * by hand and let hold() run the time. Shared settings that a test changes, such as MSN3_CFG or
 * shell.DW, it has to put back itself.
 */
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { FRAME } from '../../../career/testKit';
import { LNS, newTraffic } from '../../../drive/lanes';
import { placeTraffic, trfPos } from '../../../drive/traffic';
import { loadGame } from '../../../load';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { loadMissionCode } from '../../code';
import { msn3CopMake } from '../cars';
import { msn3DorseRear } from '../geometry';
import { msn3DropStart } from '../hook/brake';
import { msn3SparksBack } from '../sparks';
import { msn3Leave } from '../start';
import { MSN3 } from '../state';
import { convoy, hold, startHeist, startPull } from '../testKit';
import { MSN3_CFG } from '../tuning.data';
import { msn3SavurOpp, msn3SavurTick } from './swing';

const DEGREES = 180 / Math.PI;

beforeAll(async () => {
  // Comes before loading, so that timers set while the game loads are faked too.
  vi.useFakeTimers();
  loadGame();
  await loadMissionCode();
});
beforeEach(startHeist);
afterEach(() => {
  msn3Leave();
  vi.restoreAllMocks();
});

/**
 * Puts the player in the new lane at once, with no drift across, so that the times measured are
 * the container's own.
 */
const changeLane = (way: number) => {
  S.lane += way;
  S.laneVis = S.lane;
};

describe('one change of lane', () => {
  it('swings the container half a second later, and twice fast enough to hit', () => {
    const K = startPull();
    const from = K.dLaneVis;
    const track: { t: number; lane: number; v: number }[] = [];
    changeLane(1);
    hold(4, () => track.push({ t: track.length * FRAME, lane: K.dLaneVis - from, v: Math.abs(K.latV) }));
    const hits = track.filter(({ v }) => v >= MSN3_CFG.savurLatV).map(({ t }) => t);
    // The swing overshoots and comes back, so its speed passes through zero and the hits fall into
    // two groups. This finds the last frame of the first group, by a gap of more than two frames.
    const pause = hits.findIndex((t, i) => hits[i + 1] - t > 2 * FRAME);
    // Start and end of the first group, then start and end of the second.
    const spans = [hits[0], hits[pause], hits[pause + 1], hits[hits.length - 1]];
    expect(spans).toEqual([0.53, 1.4, 1.63, 2.15].map((t) => expect.closeTo(t, 1)));
    // One lane was asked for, so the container overshoots by about 0.23 of a lane.
    expect(Math.max(...track.map(({ lane }) => lane))).toBeCloseTo(1.23, 1);
    expect(Math.max(...track.map(({ v }) => v))).toBeCloseTo(2.06, 1);
  });

  it.each([
    ['towards the camera', -1, 21],
    ['away from it', 1, -16],
  ])('turns it %s', (_, way, degrees) => {
    // A fixed random number and no yaw noise make the largest angle the same on each run.
    vi.spyOn(Math, 'random').mockReturnValue(0.5);
    const { yawNoise } = MSN3_CFG;
    MSN3_CFG.yawNoise = 0;
    const K = startPull();
    let most = 0;
    changeLane(way);
    hold(1, () => {
      if (Math.abs(K.yaw) > Math.abs(most)) most = K.yaw;
    });
    // Put back before the checks, since a failing one would otherwise leave the noise off for
    // later tests.
    MSN3_CFG.yawNoise = yawNoise;
    expect(Math.round(most * DEGREES)).toBe(degrees);
    hold(5);
    expect(Math.abs(K.yaw * DEGREES)).toBeLessThan(2);
  });
});

describe('the ropes', () => {
  it('hold back a player who speeds away', () => {
    const K = startPull();
    hold(10, () => {
      S.speed += 8 * FRAME;
    });
    expect(MSN3.ropeTaut).toBe(1);
    // Unhindered, 8 m/s² over ten seconds would make the player 80 m/s faster.
    expect(S.speed - K.v).toBeLessThan(0.6);
    expect(S.dist - K.pos).toBeCloseTo(10.4);
  });

  it('keep the container off one who brakes, and it hurts him once in two seconds', () => {
    const K = startPull(40);
    let least = 99;
    hold(1.9, () => {
      S.speed = Math.max(0, S.speed - 15 * FRAME);
      least = Math.min(least, S.dist - K.pos);
    });
    // Exactly one hit is taken off, though the braking goes on for 1.9 s; the container stays over
    // 3 m behind meanwhile.
    expect([MSN3.hp, least > 3]).toEqual([100 - MSN3_CFG.dorseHitPlayer, true]);
  });
});

describe('the drop', () => {
  // Runs a whole drop with only the lorry, its trailer and one bot on the road, and the player 15
  // m behind the trailer. The callback runs only while the phase is still the drop; the names of
  // the logged events come back.
  const drop = (each = () => {}) => {
    const K = convoy();
    const [{ tr }] = MSN3.bots;
    LNS.trf = [K.tir, K.dorse, tr];
    Object.assign(S, { dist: msn3DorseRear() - 15, speed: K.v, lane: 1, laneVis: 1 });
    placeTraffic(tr, S.dist, K.v);
    msn3DropStart(K);
    hold(12, () => MSN3.ph === 'drop' && each());
    return MSN3.log.ev.map(([name]) => name);
  };

  it('ends once the crew has passed the container', () => {
    const events = drop(() => {
      // The car follows its pedals.
      S.speed = Math.max(0, S.speed + (4 * S.gas - 9 * S.brake) * FRAME);
    });
    expect(events).toEqual(expect.arrayContaining(['drop_fall', 'drop_ground']));
    expect([MSN3.ph, convoy().h, convoy().ropes]).toEqual(['pull', 0, [1, 1]]);
  });

  it('leads the player past it where nobody has come up beside him meanwhile', () => {
    let lane = -1;
    const car = newTraffic(0, 0, 0, 'hatch', 0);
    drop(() => {
      // Added in here because drop() replaces LNS.trf when it begins.
      if (!LNS.trf.includes(car)) LNS.trf.push(car);
      // During the slide the car is 13 m behind and costs its lane nothing, as passingLane()
      // counts from 10 m behind. Later it is 1 m behind and costs 10.1, so lane 2 wins only if the
      // choice is made at the landing.
      placeTraffic(car, S.dist - (convoy().drop?.st === 'slide' ? 13 : 1), S.speed);
      lane = S.lane;
    });
    expect(lane).toBe(2);
  });

  it('puts the container behind a crew that can not get past', () => {
    drop(() => {
      S.speed = 3;
    });
    expect(MSN3.ph).toBe('pull');
    // The wait ends after passMaxT, and the container is then set a rope's length behind the
    // rearmost of the crew.
    expect(convoy().pos).toBeLessThan(S.dist);
  });
});

it('clears the road ahead: out of sight at once, and in sight by speeding off', () => {
  startPull();
  const at = (ahead: number, v = 15) => {
    const car = newTraffic(0, 0, v, 'hatch', 0);
    placeTraffic(car, S.dist + ahead, v);
    LNS.trf.push(car);
    return car;
  };
  shell.DW = 1200;
  // The limit of sight lies between 45 and 52 m here. The car at 3 m is less than a car's length
  // ahead, so it is not sent on.
  const [far, near, beside] = [at(52), at(45), at(3)];
  hold(FRAME);
  expect([far, near, beside].map((car) => LNS.trf.includes(car))).toEqual([false, true, true]);
  hold(0.9);
  expect([near.v > 25, beside.v]).toEqual([true, 15]);
  // He passes the one that was about to flee.
  placeTraffic(near, S.dist - 5, near.v);
  hold(1.5);
  // Once overtaken, it slows to the 15 it had before and no further, and it still counts as sent
  // on only once.
  expect([near.v, MSN3.civClear, MSN3.civGo]).toEqual([15, 1, 1]);
  shell.DW = 960;
});

describe('the swinging container', () => {
  it('crashes whoever is beside it, but only when it is fast enough', () => {
    const K = startPull();
    const cop = msn3CopMake(1, K.pos - 5, 30);
    const civilian = newTraffic(0, 1, 20, 'hatch', 0);
    placeTraffic(civilian, K.pos - 5, 20);
    LNS.trf.push(civilian);
    K.latV = 0.29;
    msn3SavurTick(K);
    expect([cop.crashed, civilian.wreck]).toEqual([false, 0]);
    K.latV = 0.3;
    msn3SavurTick(K);
    // The second call must not count the same crashes again.
    msn3SavurTick(K);
    expect([cop.crashed, civilian.wreck, MSN3.copCrash, MSN3.civCrash]).toEqual([true, 1, 1, 1]);
    expect([Math.round(trfPos(civilian) - K.pos), civilian.v]).toEqual([-5, 15]);
  });

  it('is offered the police car that it can reach', () => {
    const K = startPull();
    const cop = msn3CopMake(2, msn3DorseRear() - 7 - 3.9, 30);
    expect(msn3SavurOpp()).toEqual({ c: cop, dir: 1 });
    // Moving the car by only 0.2 m takes it out of reach, which pins the limit down.
    placeTraffic(cop.tr, msn3DorseRear() - 7 - 4.1, 30);
    expect(msn3SavurOpp()).toBeNull();
    placeTraffic(cop.tr, K.pos, 30);
    cop.tr.lane = 0.3;
    expect(msn3SavurOpp()?.dir).toBe(-1);
    cop.tr.lane = 1.2;
    expect(msn3SavurOpp()).toBeNull();
  });
});

it('strikes 140 sparks at most', () => {
  startPull(40);
  msn3SparksBack(60, 0, 0);
  hold(0.2);
  msn3SparksBack(60, 0, 0);
  // An exact length shows that the limit is really reached; a mere upper bound would pass with no
  // sparks at all.
  expect(MSN3.fx.sp).toHaveLength(140);
});
