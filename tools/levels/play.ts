/** Plays levels without picture or sound, as fast as the machine can. Works in Node and in the bench's page. */

import { startLevel } from '../../src/career/run/start';
import { CHAPTERS, career, LS, levelOver } from '../../src/drive/level';
import { ML } from '../../src/drive/loading';
import type { Level, Rank } from '../../src/drive/types/level';
import { KU } from '../../src/missions/cargo/state';
import { MSN } from '../../src/missions/chase/state';
import { physics } from '../../src/physics/physics';
import { S } from '../../src/vehicle/state';
import type { Style } from './driver';
import { driveStep, FLAT_OUT } from './driver';
import { escapeStep } from './escape';
import { engineRuns, standStill } from './feet';
import { pursueStep } from './pursuit';

export const FRAME = 1 / 60;
/** A run that has no result after this many seconds is given up; an idling engine empties its tank within it. */
const PATIENCE = 3000;

export interface Outcome {
  won: boolean;
  /** Why it was lost; empty when it was won or never ended. */
  reason: string;
  seconds: number;
  /** The limit with all the gates' bonuses; 0 for none. */
  limit: number;
  rank: Rank | null;
  /** Litres left; null without a tank. */
  fuel: number | null;
}

const steady = (name: string, cruise: number, accel: number, shiftAt: number): Style => ({
  name,
  cruise,
  accel,
  shiftAt,
});

const PACES = [
  FLAT_OUT,
  steady('brisk', 36, 4, 0.8),
  steady('steady', 29, 2.5, 0.65),
  steady('thrifty', 24, 1.6, 0.5),
  steady('gentle', 17, 1.2, 0.45),
];

/** The ways worth trying on a level, the plainest first. */
export function stylesFor(level: Level): Style[] {
  const racing = level.race || level.drag || level.y100 !== undefined;
  let styles = (racing && !level.fuel) || level.takip || level.kacak ? [FLAT_OUT] : PACES;
  const alsoWith = (name: string, change: Partial<Style>) => {
    styles = [...styles, ...styles.map((style) => ({ ...style, ...change, name: `${style.name}, ${name}` }))];
  };
  if (level.stations) alsoWith('refuels', { refuels: true });
  if (level.chainOk) alsoWith('chains', { chains: true });
  if (level.radar) alsoWith('past the cameras', { ignoresCameras: true });
  if (racing || level.tlim) alsoWith('nitro', { nitro: true });
  return styles;
}

/** Starts a level in a sound car and plays it to its result card, calling `drive` before every step. */
export function playLevel(ch: number, idx: number, drive: () => void = driveStep): Outcome {
  Object.assign(S, { dmg: 0, pistonBroken: false, blockCracked: false });
  startLevel(ch, idx);
  ML.on = false;
  // An escape sets its level only for the result.
  for (let t = 0; t < PATIENCE && (career.LEVEL || KU.on) && !levelOver(); t += FRAME) {
    S.time += FRAME;
    drive();
    physics(FRAME);
  }
  const started = career.LEVEL?.ch === ch && career.LEVEL.idx === idx;
  const limit = LS.tlim && LS.tlim + LS.bonusT;
  return {
    won: started && career.lvlDoneT > 0,
    reason: LS.reason,
    seconds: MSN.on ? MSN.t : LS.t,
    limit,
    rank: LS.rank,
    fuel: S.fuel,
  };
}

/** Tries each style in the player's car until the level is won; its card is then up. */
export function winLevel(ch: number, idx: number): Outcome & { style: string } {
  const [first, ...others] = stylesFor(CHAPTERS[ch].levels[idx]);
  const attempt = (style: Style) => ({ ...playLevel(ch, idx, () => driveStep(style)), style: style.name });
  const firstTry = attempt(first);
  if (firstTry.won) return firstTry;
  for (const style of others) {
    const outcome = attempt(style);
    if (outcome.won) return outcome;
  }
  return firstTry;
}

/** Drivers who heed nothing, never set off, floor it, forget the gear, stamp on the brake, or only stroke it. */
const BUNGLERS: (() => void)[] = [
  () => driveStep({ ...FLAT_OUT, reckless: true }),
  () => engineRuns() && standStill(),
  () => {
    driveStep();
    S.gas = 1;
  },
  () => engineRuns() && Object.assign(S, { clutch: 1, gas: 1, brake: 0 }),
  () => (S.speed > 3 && LS.t % 3 < 0.8 ? standStill() : driveStep()),
  () => {
    driveStep();
    S.brake = Math.min(S.brake, 0.45);
  },
];

function bunglersOf({ takip, kacak }: Level): (() => void)[] {
  if (takip) return [() => pursueStep(true)];
  return kacak ? [() => escapeStep(true)] : BUNGLERS;
}

/** The reason for which the first bungler loses the level; null when none does. */
export function loseLevel(ch: number, idx: number): string | null {
  for (const bungler of bunglersOf(CHAPTERS[ch].levels[idx])) {
    const { reason } = playLevel(ch, idx, bungler);
    if (reason) return reason;
  }
  return null;
}
