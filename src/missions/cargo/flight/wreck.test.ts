import { afterEach, beforeEach, describe, expect, it, test } from 'vitest';
import { mulberry32 } from '../../../core/random';
import { kuFxTick, kuParc } from '../../../crash3d/particles';
import { shell } from '../../../shell/state';
import { KU, kuYeni } from '../state';
import type { WreckPiece } from '../types';
import { kuUcakYeni } from './plane';
import { kuEnkazKur, stepWreck } from './wreck';

const { random } = Math;
const FRAME = 1 / 60;

beforeEach(() => {
  Math.random = mulberry32(3);
  kuYeni();
  shell.EQN = 2;
});
afterEach(() => {
  Math.random = random;
});

function crash(h = 0, v = 60): WreckPiece[] {
  KU.P = Object.assign(kuUcakYeni(100, h, v), { th: 5 });
  kuEnkazKur();
  return KU.wr?.parts ?? [];
}

function pass(seconds: number): void {
  for (let t = 0; t < seconds; t += FRAME) {
    kuFxTick(FRAME);
    stepWreck(FRAME);
  }
}

const ask = (count: number, kind: 'duman' | 'cam') => {
  for (let i = 0; i < count; i++) kuParc(0, 1, kind);
  return KU.fx.length;
};

test.each([
  [0, 50, 3],
  [1, 160, 10],
])(
  'at effects level %i there are %i particles, 16 more for glass, and %i new ones a frame by a wreck',
  (level, most, each) => {
    shell.EQN = level;
    expect([ask(300, 'duman'), ask(300, 'cam')]).toEqual([most, most + 16]);
    KU.fx.length = 0;
    crash();
    expect(ask(30, 'duman')).toBe(each);
    kuFxTick(FRAME);
    expect(ask(30, 'cam')).toBe(2 * each);
  },
);

describe('the wreck', () => {
  it('flies on, and comes to rest on the road, smoking', () => {
    const pieces = crash(20);
    expect(pieces).toHaveLength(7);
    pass(25);
    for (const { x, y, r, vx, vy } of pieces) {
      expect([vx, vy, y]).toEqual([0, 0, expect.closeTo(0.6 * r)]);
      expect(x).toBeGreaterThan(100);
    }
    expect(new Set(KU.fx.map(({ k }) => k))).toEqual(new Set(['duman']));
  });

  it.each([
    [-1, 0],
    [-5, 1.6],
  ])('a piece that lands at %f m/s goes on at %f, and never backwards', (falling, after) => {
    const [piece] = crash();
    Object.assign(piece, { y: 0.6 * piece.r, vy: falling, vx: -3 });
    stepWreck(1e-6);
    expect([piece.vy, piece.vx]).toEqual([expect.closeTo(after, 3), 0]);
  });
});
