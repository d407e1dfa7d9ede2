/** The blinking warning (ikaz) lamps on tall buildings. */

import { box } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { render } from '../state';
import { drawLight } from './textures';

export interface RoofLamp {
  x: number;
  y: number;
  /** Shifts and slows the blink, so that no two lamps keep step. */
  ph: number;
}

const BLINK_SECONDS = 1.05;

export function ikazNokta(x: number, y: number, phase: number): void {
  const age = (S.time + 1.7 * phase) % (2.5 + 0.3 * phase);
  if (!render.ISIK_ON || age >= BLINK_SECONDS) return;
  const { ctx } = shell;
  const opacity = ctx.globalAlpha;
  ctx.globalAlpha = opacity * Math.sin((Math.PI * age) / BLINK_SECONDS);
  if (shell.EQN > 0) drawLight('hale', 1, x - 7, y - 7, 14, 14);
  box('rgb(255,64,52)', x - 1, y - 1, 2, 2);
  ctx.globalAlpha = opacity;
}

/** The lamps of a skyline that stands at (left, top) and repeats every `span`. */
export function ikazCiz(lamps: readonly RoofLamp[], left: number, top: number, span: number): void {
  const from = -40 - render.MSN3_BGL - render.FOVL;
  const to = shell.DW + 40 + render.FOVR;
  for (const lamp of lamps) {
    for (let copy = -1; copy <= 1; copy++) {
      const x = left + copy * span + lamp.x;
      if (x >= from && x <= to) ikazNokta(x, top + lamp.y, lamp.ph);
    }
  }
}
