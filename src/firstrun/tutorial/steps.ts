/** The seven exercises of the tutorial. */

import type { Rect } from '../../core/geometry';
import { clamp01 } from '../../core/math';
import { _T } from '../../i18n/text';
import { spdK } from '../../i18n/units';
import { GEAR_BOX, SPEEDO_BOX } from '../../render/hud/speedometer';
import { R } from '../../shell/canvas';
import type { PedalKey } from '../../vehicle/controlLayout';
import { LEVER, PED_H, PED_Y, PEDALS, START_BTN } from '../../vehicle/controlLayout';
import { gearNumber } from '../../vehicle/gears';
import { kmh } from '../../vehicle/motion';
import { S } from '../../vehicle/state';
import { ONB } from '../state';

export interface Step {
  text: string;
  /** The control that is pointed at, a second one that is framed, and what else stays undimmed. */
  target(): Rect;
  second?(): Rect | null;
  keep?: Rect;
  /** Time stands still in this step. */
  freeze?: true;
  /** The arrow stands under its target. */
  below?: true;
  /** Warns when the clutch comes up. */
  holdClutch?: true;
  /** A stall at a standstill counts as done. */
  stallOk?: true;
  goal(): boolean;
  /** How far the player has come, 0..1. */
  progress(): number;
}

/** Index of the launch, and its sub-steps. */
export const LAUNCH = 3;
export const SUB = { throttle: 0, findBite: 1, holdBite: 2, release: 3 };

/** The parts of the tutorial's step in which the car pulls away. */
export const ONB_LAUNCH: readonly { text: string; pedal: PedalKey }[] = [
  { text: _T('4/7 · a — Önce GAZA hafif bas ve BASILI TUT'), pedal: 'gas' },
  { text: _T('4/7 · b — Şimdi DEBRİYAJI yavaşça kavrama bandına getir'), pedal: 'clutch' },
  { text: _T('4/7 · c — KAVRADI! Burada kısa süre tut'), pedal: 'clutch' },
  { text: _T('4/7 · d — Şimdi debriyajı tamamen bırak'), pedal: 'clutch' },
];

/** Index of the last one, in which the car stops. */
export const LAST = 6;

/** Below this the car stands, km/h. */
export const STANDING = 2;

/** The car does this in second gear without any throttle, km/h. */
const ROLLING_IN_SECOND = 10;

export const clutchFloored = (): boolean => S.clutch > 0.9;

/** A pedal's name and travel stand under its slot, and are framed with it. */
const CAPTION_H = 31;
const slotOf = (pedal: PedalKey): Rect =>
  R(() => ({ x: PEDALS[pedal].x, y: PED_Y, w: PEDALS[pedal].w, h: PED_H + CAPTION_H }));
export const SLOTS = { clutch: slotOf('clutch'), brake: slotOf('brake'), gas: slotOf('gas') };
const GEAR_AND_SPEED = R(() => ({ ...GEAR_BOX, w: SPEEDO_BOX.x + SPEEDO_BOX.w - GEAR_BOX.x }));

/** The mean of conditions and of shares that are cut to 0..1. */
function mean(...parts: (boolean | number)[]): number {
  return parts.reduce<number>((sum, part) => sum + clamp01(Number(part)), 0) / parts.length;
}

const braking = (): boolean => S.brake > 0.2 || !S.running;

function speedShed(): number {
  const entry = Math.max(STANDING + 0.01, ONB.atlaV0 || kmh());
  return (entry - kmh()) / (entry - STANDING);
}

/** The tutorial's steps. */
export const ONB_STEPS: readonly Step[] = [
  {
    text: _T('1/7 — KONTAK: motoru çalıştır'),
    target: () => START_BTN,
    below: true,
    goal: () => S.running,
    progress: () => mean(S.running),
  },
  {
    text: _T('2/7 — DEBRİYAJA sonuna kadar bas (basılı tut)'),
    target: () => SLOTS.clutch,
    freeze: true,
    goal: () => S.running && clutchFloored(),
    progress: () => mean(S.running, clutchFloored()),
  },
  {
    text: _T("3/7 — Debriyaj BASILIYKEN vitesi 1'e tak"),
    target: () => LEVER,
    second: () => SLOTS.clutch,
    keep: GEAR_BOX,
    freeze: true,
    holdClutch: true,
    goal: () => S.running && S.gear === '1',
    progress: () => mean(S.running, S.gear === '1'),
  },
  {
    text: ONB_LAUNCH[0].text,
    target: () => SLOTS[ONB.held ? 'clutch' : ONB_LAUNCH[ONB.sub].pedal],
    second: () => (ONB.sub > SUB.throttle ? SLOTS.gas : null),
    keep: SPEEDO_BOX,
    goal: () => S.running && gearNumber(S.gear) > 0 && kmh() > 8,
    progress: () => mean(S.running, gearNumber(S.gear) > 0, kmh() / 8),
  },
  {
    text: _T('5/7 — DEBRİYAJ + VİTES 2, sonra debriyajı bırak'),
    target: () => LEVER,
    second: () => SLOTS.clutch,
    keep: GEAR_AND_SPEED,
    goal: () => S.running && S.gear === '2' && S.clutch < 0.2 && kmh() > ROLLING_IN_SECOND,
    progress: () => mean(S.running, S.gear === '2', S.clutch < 0.2, kmh() / ROLLING_IN_SECOND),
  },
  {
    text: _T("6/7 — HIZLAN: 40 km/h'e çık"),
    target: () => SLOTS.gas,
    keep: SPEEDO_BOX,
    goal: () => S.running && kmh() >= spdK(40),
    progress: () => mean(S.running, kmh() / 40),
  },
  {
    text: _T('7/7 — DEBRİYAJ + FREN: aracı durdur'),
    target: () => SLOTS.brake,
    second: () => SLOTS.clutch,
    keep: SPEEDO_BOX,
    stallOk: true,
    goal: () => kmh() < STANDING && braking(),
    progress: () => mean(speedShed(), braking()),
  },
];
