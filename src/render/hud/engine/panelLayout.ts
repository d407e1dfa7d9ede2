/**
 * Places in the engine panel. A narrow screen shrinks the panel by its width and leaves room below it:
 * the dials and texts grow into that room, and so stay about as large to the eye.
 */
import { clamp, lerp } from '../../../core/math';
import { LANDSCAPE_HEIGHT, R } from '../../../shell/canvas';
import { ENG_H } from '../../../shell/raceLayout';
import { ENGBOX } from '../../../vehicle/controlLayout';

const TALLEST = 470;
const DIALS_X = 357;
const VENT_TOP = 380;

export const PANEL_LAYOUT = R(() => {
  const h = clamp(Math.floor((LANDSCAPE_HEIGHT - ENGBOX.y) / ENGBOX.s), ENG_H, TALLEST);
  const grown = (least: number, most: number) => Math.round(lerp(least, most, (h - ENG_H) / (TALLEST - ENG_H)));
  const r = grown(74, 106);
  const top = grown(38, 47);
  const smallY = top + 2 * r + grown(54, 63);
  return {
    h,
    tach: { x: DIALS_X, y: top + r, r },
    /** The baseline of the two titles. */
    titleY: grown(26, 33),
    /** The temperature gauges stand `spread` to either side, further if the boost gauge comes between them. */
    heat: { y: smallY, r: grown(34, 48), spread: 58, spreadWithBoost: grown(80, 66) },
    /** Without a boost gauge they sink this far into its room. */
    heatDrop: grown(0, 34),
    boost: { y: smallY + grown(12, 82), r: grown(30, 40) },
    textSize: grown(13, 19),
    /** What is left under the status lines: a vent fills it, if it is tall enough. */
    vent: { x: 24, y: VENT_TOP, w: 208, h: h - VENT_TOP - 18 },
    /** Whether status and fault have room under the damage bar; if not, they stand under the dials. */
    linesAtLeft: h > ENG_H,
  };
});
