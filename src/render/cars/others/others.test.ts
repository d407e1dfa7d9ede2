/*
 * Checks how reports from a rival become a smoothed view and an entry in the list of cars, how
 * stale packets are carried on, when traffic is listed, and how name plates stack. The clock, the
 * views and the list are module-wide state, so the setup and `report` reset what a case depends
 * on. `report` stands for one frame: it moves the clock, empties the list and adds the rival.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { LNS, newTraffic } from '../../../drive/lanes';
import { stackPlates } from './badges';
import '../../../drive/extrapolation';
import { peerPos, peerVel } from '../../../drive/extrapolation';
import { PEER_VIS, type Peer } from '../../../drive/racers';
import { S } from '../../../vehicle/state';
import { RCARS } from '../../state';
import { peerRcEkle } from './opponents';
import { trfRcEkle } from './traffic';
import './opponents';
import './traffic';

beforeEach(() => {
  S.time = 10;
  LNS.lanes = 3;
  // Without a view the next usable report places the rival at once instead of gliding there.
  delete PEER_VIS.rival;
});

/** Lists the rival one frame later, from a packet without delay. */
function report(packet: Partial<Peer>, seconds = 1 / 60) {
  S.time += seconds;
  RCARS.length = 0;
  peerRcEkle('rival', { d: 0, v: 0, ts: S.time, off: 0, ...packet });
  return PEER_VIS.rival;
}

describe('an opponent', () => {
  // Up to 40 m off, the view closes part of the gap: 39 * 26 / 60 = 16.9. At 41 m it jumps the
  // whole way, and a gap of 5 m uses the slower rate of 16.
  it.each([
    [39, 16.9],
    [41, 41],
    [5, 5 * (16 / 60)],
  ])('whose report jumps %d m moves %d m in the next frame', (jump, moved) => {
    report({});
    expect(report({ d: jump }).d).toBeCloseTo(moved);
  });

  it.each([
    [5, 2],
    [-1, 0],
    [Number.NaN, 0],
  ])('in lane %d of three is drawn in lane %d', (l, lane) => {
    // The first report sets the lane directly, with no glide. The car's name is one that every
    // plain object inherits, so a careless lookup would find it.
    report({ l, c: 'constructor' });
    expect(RCARS[0].ln).toBe(lane);
  });

  it('survives packets without a distance, and a view that is no number', () => {
    expect(report({ d: undefined })).toBeUndefined();
    report({ d: 10 });
    expect(report({ d: undefined }).d).toBe(10);
    expect(report({ d: 10, v: Number.POSITIVE_INFINITY }).v).toBe(0);
    expect(RCARS).toHaveLength(1);
    // A view that is no number can't be corrected by adding to it, so it must restart at the
    // reported distance.
    PEER_VIS.rival.d = Number.NaN;
    expect(report({ d: 12 }).d).toBe(12);
  });

  it('is followed while it is out of view', () => {
    report({ d: 500 });
    expect(report({ d: 501 }).d).toBeGreaterThan(500);
    expect(RCARS).toEqual([]);
  });

  // In the last case the packet is 10 - (12.8 - 3) = 0.2 s old. The reports imply 20 m/s², but the
  // expected speed allows 12: 40 + 12 * 0.2 = 42.4.
  it.each<[string, Partial<Peer>, number, number]>([
    ['0.2 s old, clock unknown', { rxT: 9.8 }, 40 * 0.31, 40],
    ['stalled', { rxT: 8 }, 20, 40],
    ['accelerating too hard', { ts: 12.8, off: 3, prev: { d: 0, v: 30, ts: 12.3 } }, 8 + 6 * 0.04, 42.4],
  ])('is carried on from a packet that is %s', (_, packet, distance, speed) => {
    const peer = { d: 0, v: 40, ...packet };
    expect(peerPos(peer)).toBeCloseTo(distance);
    expect(peerVel(peer)).toBeCloseTo(speed);
  });
});

it.each([
  [0, -319, 1],
  [0, -321, 0],
  [1, -700, 1],
  [1, -741, 0],
] as const)('traffic of type %d with its rear at x %d makes %d entries', (tir, x, count) => {
  // The formula below turns a screen x back into metres, at 22 pixels a metre from x 120.
  RCARS.length = 0;
  trfRcEkle({ ...newTraffic((x - 120) / 22, 0, 0, 'hatch', 1), tir }, 0);
  expect(RCARS).toHaveLength(count);
});

it('stacks the name plates of cars that stand abreast above the farthest of them, and leaves the others on their roofs', () => {
  const farToNear = [
    { x: 400, y: 170, w: 60 },
    { x: 100, y: 180, w: 60 },
    { x: 110, y: 186, w: 60 },
    { x: 95, y: 190, w: 60 },
  ];
  // The three near x 100 share a stack: the nearest takes the farthest one's 180, and each farther
  // plate sits 16 higher.
  stackPlates(farToNear, farToNear.length);
  expect(farToNear.map(({ y }) => y)).toEqual([170, 148, 164, 180]);
});

it('keeps the plate of a nearer rival off the own car, and leaves no gap above it for a farther one', () => {
  const farToNear = [
    { x: 100, y: 170, w: 60 },
    { x: 105, y: 178, w: 0 },
    { x: 95, y: 190, w: 60 },
  ];
  // The entry of width 0 takes no step of its own in the stack, so the farther plate ends at 170 -
  // 16 = 154.
  stackPlates(farToNear, farToNear.length);
  expect([farToNear[0].y, farToNear[2].y]).toEqual([154, 170]);
});
