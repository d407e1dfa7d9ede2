/** Judging an upshift by its revs, and the power bonus that a good one earns. */
import { CLUTCH_DOWN, PSL_T } from './constants';
import { gearNumber } from './gears';
import { RTOP } from './revs';
import { S } from './state';

export type ShiftGrade = 'early' | 'good' | 'perfect' | 'late';

/** Where each grade begins, as a share of the rev ceiling; the bonuses in seconds and as power factors. */
export const SHIFT = {
  good: 0.8,
  perfect: 13 / 15,
  late: 0.96,
  goodT: 0.6,
  goodMul: 1.04,
  perfectT: 1,
  perfectMul: 1.08,
} as const;

const RANKS: Record<ShiftGrade, number> = { early: 0, good: 1, perfect: 2, late: 0 };
const COLOURS: Record<ShiftGrade, string | null> = {
  early: null,
  good: '#ffd166',
  perfect: '#54ff7a',
  late: '#ff5050',
};

export function shiftGrade(rpm: number, top = RTOP()): ShiftGrade {
  if (rpm < SHIFT.good * top) return 'early';
  if (rpm < SHIFT.perfect * top) return 'good';
  return rpm <= SHIFT.late * top ? 'perfect' : 'late';
}

export function shiftRank(grade: ShiftGrade): number {
  return RANKS[grade];
}

/** The colour of needle and shift light; none while it is too early. */
export function shiftColor(grade: ShiftGrade): string | null {
  return COLOURS[grade];
}

/** The revs that a shift is judged by: the live ones or, with `useLock`, those of the clutch press if they are better. */
export function shiftSample(useLock: boolean): { rpm: number; grade: ShiftGrade } {
  const heldIsBetter = useLock && shiftRank(shiftGrade(S.psLockR)) > shiftRank(shiftGrade(S.rpm));
  const rpm = heldIsBetter ? S.psLockR : S.rpm;
  return { rpm, grade: shiftGrade(rpm) };
}

export function shiftPowerMul(): number {
  return S.psT > 0 ? S.psMul : 1;
}

/** Runs the bonus down, and notes revs and gear at the moment the clutch goes down. */
export function shiftTimersStep(dt: number): void {
  S.psT = Math.max(0, S.psT - dt);
  if (S.psT <= 0) S.psMul = 1;
  S.psLockT = Math.max(0, S.psLockT - dt);

  const down = S.clutch > CLUTCH_DOWN;
  const wasDown = S.psClPrev > CLUTCH_DOWN;
  if (down && !wasDown && S.running) {
    S.psLockR = S.rpm;
    S.psLockG = gearNumber(S.gear);
    S.psLockT = PSL_T;
  } else if (wasDown && !down) {
    S.psLockT = 0;
  }
  S.psClPrev = S.clutch;
}
