/** Where the cockpit's instruments are, and how their scales run. */

import type { Point, Rect } from '../../../../core/geometry';
import { clamp01 } from '../../../../core/math';
import { R } from '../../../../shell/canvas';
import { shell } from '../../../../shell/state';
import type { Lever } from '../../types';
import { KU_DUZEN, kuBtn, PANEL_Y } from './layout';

export interface Dial extends Point {
  r: number;
}

/** Fuel, oil's temperature and pressure, and for each engine its revs and its exhaust's temperature. */
const GAUGES = 11;

function layOut() {
  const middle = kuBtn('merkez');
  const slot = middle.w / GAUGES;
  const dialAt = (i: number): Dial => ({
    x: middle.x + (middle.w * (2 * i + 1)) / 6,
    y: PANEL_Y + KU_DUZEN.kadranY,
    r: Math.min(KU_DUZEN.kadranR, middle.w / 6.6),
  });
  const gaugeAt = (i: number): Dial => ({
    x: middle.x + slot * (i + 0.5),
    y: PANEL_Y + KU_DUZEN.kucukY,
    r: Math.min(KU_DUZEN.kucukR, slot / 2 - 4),
  });
  return {
    ...{ middle, slot, throttle: kuBtn('gaz'), stick: kuBtn('pitch') },
    ...{ altitude: dialAt(0), horizon: dialAt(1), speed: dialAt(2) },
    gauges: Array.from({ length: GAUGES }, (_, i) => gaugeAt(i)),
  };
}

export const COCKPIT = R(layOut);

export const LEVERS: Readonly<Record<Lever, Rect>> = {
  kapak: R(() => kuBtn('kapak')),
  takim: R(() => kuBtn('takim')),
  flap: R(() => kuBtn('flap')),
};

export const PANEL = R((): Rect => ({ x: 0, y: PANEL_Y, w: shell.DW, h: shell.DH - PANEL_Y }));

/** The throttle's rail: its middle, and the handle's height at full power and at idle. */
export const THROTTLE = R(() => {
  const { x, y, w, h } = kuBtn('gaz');
  return { x: x + 0.42 * w, full: y + 40, idle: y + h - 14 };
});

/** A scale begins at the lower left and runs clockwise, over the top, to the lowest point. */
const SCALE = { from: -1.25 * Math.PI, sweep: 1.75 * Math.PI };

/** The angle of a place on a scale, 0 to 1. */
export const scaleAngle = (share: number): number => SCALE.from + clamp01(share) * SCALE.sweep;
