/** Where the race's controls stand: clutch, engine panel, brake and lever in either order, throttle. */
import type { Rect } from '../core/geometry';
import { _T } from '../i18n/text';
import { lvSlotW, R } from '../shell/canvas';
import { UIM } from '../shell/margins';
import { ENG_W, ROAD_H, ROAD_Y } from '../shell/raceLayout';
import { shell } from '../shell/state';
import { vehicle } from './state';

const CLUTCH_W = 130;
const PEDAL_W = 88;
const PADDLES_W = 150;
const GAP = 10;
const LEAST_SIDE = 12;

/** Top and height of the pedal slots. */
export const PED_Y = 352;
export const PED_H = 150;
/** The clutch's bite-point band, as shares of the slot's height. */
export const BITE_BAND = { from: 0.45, to: 0.65 };

/** Left edge of each slot of the row. `asm`, the clutch assembly, has no width. */
export const YLO = R(() => {
  const engineW = Math.round(ENG_W * shell.EBS);
  const leverW = lvSlotW();
  const total = CLUTCH_W + engineW + leverW + 2 * PEDAL_W + 4 * GAP;
  const clutch = Math.max(LEAST_SIDE, Math.round((shell.DW - total) / 2));
  const eng = clutch + CLUTCH_W + GAP;
  const pair = eng + engineW + GAP;
  const brake = vehicle.SWAP_VF ? pair : pair + leverW + GAP;
  const lever = vehicle.SWAP_VF ? pair + PEDAL_W + GAP : pair;
  return { clutch, asm: eng, eng, brake, lever, gas: pair + PEDAL_W + leverW + 2 * GAP };
});

/** Origin and scale of the engine panel. */
export const ENGBOX = R(() => ({ x: YLO.eng, y: 322, s: shell.EBS }));

/** Also the name of the pedal's field in `S`. */
export type PedalKey = 'clutch' | 'brake' | 'gas';
export const PEDAL_KEYS: readonly PedalKey[] = ['clutch', 'brake', 'gas'];

/** The pedal slots; their labels are Turkish. */
export const PEDALS: Record<PedalKey, { x: number; w: number; label: string; color: string }> = {
  clutch: R(() => ({ x: YLO.clutch, w: CLUTCH_W, label: _T('DEBRİYAJ'), color: '#4ea3cd' })),
  brake: R(() => ({ x: YLO.brake, w: PEDAL_W, label: _T('FREN'), color: '#e05548' })),
  gas: R(() => ({ x: YLO.gas, w: PEDAL_W, label: _T('GAZ'), color: '#54c47a' })),
};

/** Top of a pedal's knob for a pedal value of 0..1. */
export function pedalKnobY(value: number): number {
  return PED_Y + 12 + value * (PED_H - 48);
}

export function paddleMode(): boolean {
  return vehicle.SHIFT_MODE === 'seq';
}

/** The box of the gear lever or the paddles. */
export const LEVER: Rect = R(() => {
  const w = paddleMode() ? PADDLES_W : lvSlotW();
  return { x: YLO.lever + (lvSlotW() - w) / 2, y: 325, w, h: 210 };
});

const PADDLE_INSET = 10;
/** Half the space between the paddles, where the gear is shown. */
const READOUT_HALF = 26;

function paddle(y: number): Rect {
  return { x: LEVER.x + PADDLE_INSET, y, w: LEVER.w - 2 * PADDLE_INSET, h: LEVER.h / 2 - READOUT_HALF - PADDLE_INSET };
}

const PADDLES = R(() => ({ up: paddle(LEVER.y + PADDLE_INSET), down: paddle(LEVER.y + LEVER.h / 2 + READOUT_HALF) }));

/** The paddles as drawn; a touch counts anywhere in its half of `LEVER`. */
export function paddleRects(): { up: Rect; down: Rect } {
  return PADDLES;
}

/** The ignition key, and the tow call below it. */
export const START_BTN: Rect = { x: 14 + UIM, y: ROAD_Y + 14, w: 100, h: 66 };
export const TOW_BTN: Rect = { x: 14 + UIM, y: ROAD_Y + 88, w: 100, h: 32 };

/** The reflex-nitro button of multiplayer races. */
export function mpRfnBtn(): { cx: number; cy: number; r: number } {
  return { cx: shell.DW / 2 - 60, cy: ROAD_Y + 0.5 * ROAD_H, r: 36 };
}
