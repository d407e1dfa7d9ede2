import { beforeEach, describe, expect, it } from 'vitest';
import { radarTick } from '../../career/lanes/cameras';
import { enterMadeUp, FRAME, newCareer, roll } from '../../career/testKit';
import { laneBtnHit } from '../../drive/laneButtons';
import { LNS, newTraffic } from '../../drive/lanes';
import { career, LS } from '../../drive/level';
import { MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { placeTraffic, trfPos } from '../../drive/traffic';
import type { Traffic } from '../../drive/types/traffic';
import { takeFromOthers } from '../../multiplayer/link/received';
import type { Message } from '../../multiplayer/matches';
import { rcFadeApply } from '../../render/cars/carFade';
import type { CarEntry } from '../../render/state';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { drive } from '../testKit';
import { changeLane, laneTick, spLaneDolu } from './laneChange';
import { sokakBuild } from './netRaces';
import { mpPvpTick } from './peerContact';
import { mpRfnTap, rfnTick } from './reflexNitro';
import { laneTrafficSpawn } from './spawn';
import { trafficTick } from './traffic';

beforeEach(() => {
  newCareer();
  MPR.on = false;
  MP.peers = {};
  enterMadeUp({ lanes: 4 });
  LNS.trf = [];
});

function addCar(ahead: number, lane: number, v: number): Traffic {
  const entry = newTraffic(0, lane, v, 'hatch', 1);
  placeTraffic(entry, S.dist + ahead, v);
  LNS.trf.push(entry);
  return entry;
}

describe('changing lanes', () => {
  it('queues up to three taps, and a tap the other way replaces them', () => {
    for (let tap = 0; tap < 6; tap++) changeLane(1);
    expect([S.lane, S.laneQ]).toEqual([1, 3]);
    changeLane(-1);
    roll(1, laneTick);
    expect([S.lane, S.laneQ]).toEqual([0, 0]);
  });

  it.each([
    [0.5, 1],
    [0.8, 0],
  ])('a blocked tap whose lane clears after %f s ends in lane %i', (seconds, lane) => {
    S.speed = 20;
    addCar(9, 1, 10);
    changeLane(1);
    roll(seconds, laneTick);
    expect(S.lane).toBe(0);
    LNS.trf = [];
    roll(0.1, laneTick);
    expect(S.lane).toBe(lane);
  });

  it("is barred by a lorry's body, but not by a police car", () => {
    Object.assign(addCar(-10, 1, 0), { tir: 1, len: 13 });
    addCar(0, 2, 0).cop = 1;
    addCar(-10, 3, 0);
    expect([1, 2, 3].map(spLaneDolu)).toEqual([true, false, false]);
  });

  it('answers touches out to the edges of the screen, but not under a result card', () => {
    const x = shell.DW - 1;
    expect([341, 345, 426, 428, shell.DH].map((y) => laneBtnHit({ x, y }))).toEqual([0, 1, 1, -1, -1]);
    expect(laneBtnHit({ x: shell.DW / 2, y: 400 })).toBe(0);
    career.lvlFailT = 1;
    expect(laneBtnHit({ x, y: 400 })).toBe(0);
  });
});

describe('the traffic', () => {
  it.each([
    [20, 9.2, 1.2],
    [15, 10, 0],
  ])('met at %i m/s leaves the car at %f m/s', (speed, after, flash) => {
    S.speed = speed;
    addCar(4, 0, 10);
    trafficTick(FRAME);
    expect(S).toMatchObject({ speed: expect.closeTo(after), flashT: flash });
  });

  it('pushes from behind and then follows, without jumping', () => {
    roll(10, trafficTick);
    S.speed = 10;
    const follower = addCar(-4, 0, 20);
    trafficTick(FRAME);
    expect([S.speed, follower.v, trfPos(follower)]).toEqual([15.5, expect.closeTo(14.88), expect.closeTo(-4)]);
  });

  it('is the same on every run of championship 150, and keeps clear of the finish', () => {
    const spawned = () => {
      enterMadeUp({ lanes: 4 });
      LS.trfD = 200;
      laneTrafficSpawn({ y2: 7, goalDist: 600, traf: { gap: 100 } });
      return LNS.trf;
    };
    expect(spawned().length).toBeGreaterThan(5);
    expect(spawned()).toEqual(spawned());
    expect(Math.max(...spawned().map(trfPos))).toBeLessThan(480 + 2 * 38);
  });

  it('respects its cap, and is removed behind the car unless it has a siren', () => {
    S.time += 3;
    for (let i = 0; i < 10; i++) addCar(100 + i, 1, 0);
    addCar(-100, 1, 0);
    addCar(-100, 1, 0).siren = 1;
    laneTrafficSpawn({ goalDist: 1e9, traf: { cap: 10 } });
    expect(LNS.trf).toHaveLength(11);
    expect(LS.trfD).toBeGreaterThanOrEqual(520);
  });

  it('fades only where it covers the own car from a nearer lane', () => {
    const at = (x: number, own = false): CarEntry => ({ ln: 0, own, box: [x, 0, x + 100, 40], st: {}, draw() {} });
    const cars = [at(0), at(0, true), at(50), at(98)];
    for (let frame = 0; frame < 40; frame++) rcFadeApply(cars, false, frame * FRAME);
    expect(cars.map(({ ga }) => ga)).toEqual([1, 1, 0.45, 1]);
  });
});

it('a speed camera cuts the speed once, and only above its limit', () => {
  enterMadeUp({ lanes: 3, radar: [{ a: 100, b: 300, lim: 120 }] });
  const passAt = (kmh: number) => {
    Object.assign(S, { dist: 150, speed: kmh / 3.6 });
    radarTick();
    return Math.round(S.speed * 3.6);
  };
  expect([passAt(119.9), passAt(130), passAt(130)]).toEqual([120, 102, 130]);
});

describe('networked races', () => {
  beforeEach(() => {
    Object.assign(MPR, { on: true, green: true, laneOk: true, dist: 4000, pvpT: {}, merged: {} });
  });

  it('build the street from its seed', () => {
    sokakBuild(1);
    expect(LNS.trf).toHaveLength(62);
    expect(LNS.trf[0]).toMatchObject({
      d0: expect.closeTo(181.08, 2),
      lane: 2,
      v: expect.closeTo(14.009, 3),
      car: 'honda',
      paint: 8,
    });
    expect(Math.max(...LNS.trf.map(({ v }) => v))).toBeLessThanOrEqual(26.28);
  });

  it.each([
    ['merging', 2, 30, 60 / 3.6],
    ['rear-ending', 6, 20, 17],
    ['pushing', 6, 27, 27],
    ['being pushed', -6, 40, 36],
    ['being clear', 8, 20, 30],
    ['not being thrown back by', 6, -100, 0],
    ['driving through the last that was seen of', 3, 20, 30, 0.6],
  ])('%s a rival', (_, d, v, speed, silence = 0) => {
    S.speed = 30;
    MP.peers.bot1 = { d, v, l: 0, rxT: S.time, ts: S.time - silence, off: 0 };
    mpPvpTick();
    expect(S.speed).toBeCloseTo(speed);
  });

  /** What he leaves of 30 m/s. His packets, which repeat: seconds and metres since the one before, and the speed claimed. */
  const RIVALS: [how: string, left: number, ...packets: [seconds: number, metres: number, v: number][]][] = [
    ['loses all his speed at once', 0, [0.066, 2, 30], [0.066, 1.9, 0]],
    ['says that he stands, and drives on', 30, [0.066, 0.9, 0]],
    ['hides that between two packets sent at once', 30, [0.065, 0.9, 0], [0.001, 0, 0]],
    ['hides it by a clock that stands too', 30, [0, 0.9, 0]],
    ['drives along steadily', 8.5, [0.066, 0.66, 10]],
  ];
  it.each(RIVALS)('running into a rival who %s leaves %f m/s', (_, left, ...packets) => {
    Object.assign(MPR, { rid: 'race1', racers: ['ann'] });
    let [ts, d] = [100, 0];
    for (const [seconds, metres, v] of Array<typeof packets>(200).fill(packets).flat()) {
      [ts, d] = [ts + seconds, d + metres];
      takeFromOthers({ t: 'state', uid: 'ann', rid: 'race1', ts, d, v, l: 0 } as Message);
    }
    Object.assign(S, { dist: d - 6, speed: 30 });
    mpPvpTick();
    expect(S.speed).toBeCloseTo(left);
  });

  it.each([
    ['ann', 1],
    ['bot1', 3],
  ])('side by side again and again, %s wears the engine %i times', (uid, times) => {
    S.dmg = 0;
    for (let contact = 0; contact < 3; contact++) {
      MP.peers[uid] = { d: S.dist, v: 30, l: 0, rxT: S.time, ts: S.time, off: 0 };
      mpPvpTick();
      S.flashT = 0;
      S.time += 1.5;
    }
    expect(S.dmg).toBeCloseTo(0.08 * times);
  });

  it.each([
    ['stands in his way', 0],
    ['lets him set off, and stops again', 7],
  ])('a player whose rival %s keeps his engine, though his foot stays down', (_, untilSpeed) => {
    MPR.on = false;
    Object.assign(S, { gear: '1', clutch: 0, gas: 1, running: true, rpm: 5000, waterT: 90, dmg: 0 });
    drive(60, () => {
      const v = S.speed > untilSpeed ? 0 : S.speed;
      MP.peers.ann = { d: S.dist + 6, v, l: 0, rxT: S.time, ts: S.time, off: 0 };
      mpPvpTick();
    });
    expect(S).toMatchObject({ running: true, dmg: 0 });
  });

  it('offer the reflex nitro for a moment, outside the stock', () => {
    MPR.rfn = { uses: 2, st: 1, t: 0.1, cool: 0 };
    roll(1, rfnTick);
    mpRfnTap();
    expect([S.nosOn, MPR.rfn.uses]).toEqual([0, 1]);
    Object.assign(MPR.rfn, { st: 1, t: 0.1 });
    roll(0.5, rfnTick);
    mpRfnTap();
    expect(S).toMatchObject({ nosOn: 1, nosT: 2, nos: 1 });
  });
});
