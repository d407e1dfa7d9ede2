/** When the mentor may speak, and for how long. */

import { guard } from '../core/guard';
import { clamp, TAU } from '../core/math';
import { activeLevel, career, isBotRace, LS } from '../drive/level';
import { modeHas } from '../drive/mode';
import { MP } from '../drive/racers';
import { shell } from '../shell/state';
import { UPG_MAX } from '../vehicle/constants';
import type { UpgradeKey } from '../vehicle/state';
import { S, UPG } from '../vehicle/state';
import { ustaSave } from './memory';
import { MENTOR } from './state';
import { ustaVoice } from './voice';

/** Seconds between two ordinary texts, and how many a run may have. */
const MENTOR_GAP = 25;
const TEXTS_A_RUN = 2;
const SETTLING_SECONDS = 3;
/** A text counts as seen after so many seconds. */
const READ_SECONDS = 2;
export const FADE_OUT = 0.45;

export interface Saying {
  /** How often the text is shown in all. */
  max?: number;
  /** It cannot wait: it replaces an open bubble and ignores the run's rules. */
  fail?: boolean;
  dur?: number;
}

export function ustaQuiet(): boolean {
  return modeHas('scripted') || MENTOR.off || MP.active || shell.SCREEN === 'intro';
}

/** The player has other things to look at. */
function ustaBusy(): boolean {
  if (S.tow > 0 || career.lvlDoneT > 0) return true;
  const level = activeLevel();
  if (!level) return false;
  const green = LS.green || (LS.dragGo !== null && LS.t >= LS.dragGo);
  return LS.t < SETTLING_SECONDS || ((isBotRace(level) || level.drag !== undefined) && !green);
}

const hasTurn = (): boolean =>
  !MENTOR.on && !ustaBusy() && MENTOR.runN < TEXTS_A_RUN && S.time - MENTOR.closedAt >= MENTOR_GAP;

/** Shows a translated text, counted under `key`, if the moment allows. */
export function ustaSay(key: string, text: string, { max = 3, fail = false, dur }: Saying = {}): boolean {
  if (ustaQuiet() || (MENTOR.seen[key] ?? 0) >= max || !(fail || hasTurn())) return false;
  Object.assign(MENTOR, { on: true, t: 0, text, key, lines: null, bubble: null, counted: false });
  MENTOR.gseed = Math.random() * TAU;
  MENTOR.dur = dur ?? Math.min(11, 3.2 + 0.055 * text.length);
  if (!fail) MENTOR.runN++;
  guard(ustaVoice, clamp(Math.round(text.length / 7), 5, 16));
  return true;
}

function ustaCount(): void {
  MENTOR.counted = true;
  MENTOR.seen[MENTOR.key] = (MENTOR.seen[MENTOR.key] ?? 0) + 1;
  ustaSave();
}

/** Sends the mentor away. */
export function ustaDismiss(): void {
  MENTOR.on = false;
  MENTOR.closedAt = S.time;
}

export function ageBubble(dt: number): void {
  MENTOR.t += dt;
  if (MENTOR.t >= READ_SECONDS && !MENTOR.counted) ustaCount();
  if (MENTOR.t > MENTOR.dur + FADE_OUT) ustaDismiss();
}

/** `text` while the active car's upgrade can still be raised, else nothing. */
export const ustaUp = (upgrade: UpgradeKey, text: string): string => (UPG[upgrade] < UPG_MAX ? text : '');
