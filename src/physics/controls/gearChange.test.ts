/*
 * Sends gear requests through grading, refusal, the nitro chain and the sequential order, and
 * reads the outcome from the shared `S` and `MPR`. The setup puts back what the cases depend on:
 * 1st gear, clutch down, and a speed of 10, since an upshift is graded only above 3.
 */
import { beforeEach, expect, it } from 'vitest';
import { MPR } from '../../drive/netRace';
import { type Gear, S } from '../../vehicle/state';
import { drive, seat } from '../testKit';
import { seqShift, trySetGear, trySetLever } from './gearChange';

beforeEach(() => {
  seat('hatch');
  Object.assign(S, { gear: '1', leverPos: 4, speed: 10, clutch: 1 });
  Object.assign(MPR, { on: false, mode: '', psN: 0 });
});

function shiftAt(rpm: number, gear: Gear): void {
  S.rpm = rpm;
  trySetGear(gear);
}

it.each<[number, Gear, number, number, string]>([
  [5759, '2', 0, 1, 'ERKEN VİTES'],
  [6239, '2', 0.6, 1.04, 'GOOD SHIFT'],
  [6240, '2', 1, 1.08, 'PERFECT SHIFT ⚡'],
  [6912, '2', 1, 1.08, 'PERFECT SHIFT ⚡'],
  [6913, '2', 0, 1, 'GEÇ VİTES'],
  [6500, '3', 0, 1, '3. vites takıldı'],
])('grades a shift from 1st at %i rpm into gear %s', (rpm, gear, psT, psMul, msg) => {
  shiftAt(rpm, gear);
  expect(S).toMatchObject({ gear, psT, psMul, msg });
});

// At 5000 rpm the shift alone would count as early, so 1.08 can come only from the 6500 sampled
// during the clutch press. Once that sample has lapsed, neutral leaves no source gear and nothing
// is graded.
it.each([
  [1.4, 1.08],
  [1.6, 1],
])('remembers the revs of the clutch press through neutral: after %f s', (seconds, psMul) => {
  S.rpm = 6500;
  drive(seconds);
  trySetGear('N');
  shiftAt(5000, '2');
  expect(S.psMul).toBe(psMul);
});

// A gear that the box lacks, 6th here, is dropped without a grind; reverse is refused only while
// rolling forwards.
it.each<[Partial<typeof S>, Gear, Gear, number]>([
  [{ clutch: 0.59 }, '2', '1', 1],
  [{ clutch: 0.6 }, '2', '2', 0],
  [{ clutch: 0, running: false }, '4', '4', 0],
  [{}, 'R', '1', 1],
  [{ speed: -5 }, 'R', 'R', 0],
  [{}, '6', '1', 0],
])('with %o, asking for %s gives %s', (state, asked, gear, grindFlash) => {
  Object.assign(S, state);
  trySetGear(asked);
  expect(S).toMatchObject({ gear, grindFlash });
});

// The chain counts 1, falls to 0 at the merely good shift, then 1, still 1 after the downshift, 2,
// and pays at 3.
it('pays nitro for three perfect upshifts running in an elimination race', () => {
  Object.assign(MPR, { on: true, mode: 'elim' });
  shiftAt(6500, '2');
  shiftAt(6000, '3');
  shiftAt(6500, '4');
  shiftAt(6500, '3');
  shiftAt(6500, '4');
  expect(S).toMatchObject({ nosOn: 0, msg: 'PERFECT SHIFT ⚡ zincir ×2' });
  shiftAt(6500, '5');
  expect(S).toMatchObject({ nosOn: 1, nosT: 2, nos: 1 });
});

it('steps through the box by paddles and keys, and stops at its ends', () => {
  S.speed = 0;
  const pull = (dir: number) => {
    seqShift(dir);
    return S.gear;
  };
  expect([-1, -1, -1, 1, 1, 1, 1, 1, 1, 1].map(pull).join('')).toBe('NRRN123455');
  trySetLever(S.leverPos - 1);
  expect(S.gear).toBe('5');
  trySetLever(S.leverPos + 1);
  expect(S.gear).toBe('4');
});
