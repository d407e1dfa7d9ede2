/**
 * The night's lights ("ışık"). What shines in a picture lies in a picture of its own, which is added to it at once, so
 * that whatever is drawn later hides it.
 */

import { scene } from '../../render/state';
import { shell } from '../../shell/state';
import { stage } from './stage';

/** The night's veil, which comes later, takes as much from them. */
const STRENGTH_UNVEILED = 0.92;

let burning = false;

/** First in a frame. A device that struggles does without lights. */
export function beginLights(): void {
  burning = stage.night && shell.GQUAL !== 'lo' && shell.GAUTO_LV < 1;
}

/** Adds all that is drawn until `endLight` to what is there already; false if no lights burn. */
export function beginLight(): boolean {
  if (!burning) return false;
  const { ctx } = shell;
  ctx.globalCompositeOperation = 'lighter';
  ctx.globalAlpha = scene.isNight ? 1 : STRENGTH_UNVEILED;
  return true;
}

export function endLight(): void {
  const { ctx } = shell;
  ctx.globalCompositeOperation = 'source-over';
  ctx.globalAlpha = 1;
}
