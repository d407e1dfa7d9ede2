/*
 * Paints the tube in layers, back to front: dark body, blue fill, outline, gloss, end fittings
 * and, over them all, the count.
 */
import { NITRO_MAX } from '../garage/allowances';
import { roundRect } from '../shell/canvas';
import { box, disc, plate, strokePath, verticalGradient } from '../shell/draw/shapes';
import { label } from '../shell/draw/text';
import { boldFont } from '../shell/fonts';
import { shell } from '../shell/state';

/** The nitro stock as a tube that is filled to `fraction`. */
export function lig3NosTube(
  x: number,
  y: number,
  w: number,
  h: number,
  fraction: number,
  count: number,
  empty: boolean,
): void {
  const { ctx } = shell;
  const shade = (light: string, dark: string) =>
    verticalGradient(y, y + h, [
      [0, light],
      [1, dark],
    ]);
  ctx.save();
  plate(shade('#1d2a3f', '#0a111d'), x, y, w, h, h / 2);
  // Cuts the square-ended fill to the tube's rounded ends, and hides what a fraction above 1 would
  // add.
  ctx.clip();
  box(shade('#4fb4f5', '#1659b0'), x, y, w * fraction, h);
  ctx.restore();
  // Stroked only after the clip is lifted, which would cut off the line's outer half.
  roundRect(x, y, w, h, h / 2);
  strokePath(empty ? '#7a3d3d' : '#0e2748', 2);
  plate('rgba(255,255,255,0.16)', x + 0.4 * h, y + 0.12 * h, w - 0.8 * h, 0.12 * h, h);

  disc('#8593a8', x + 0.36 * h, y + h / 2, 0.19 * h);
  disc('#39465c', x + 0.36 * h, y + h / 2, 0.08 * h);
  plate('#c8d2e0', x + w - 3, y + 0.34 * h, 6, 0.32 * h, 2);
  // `count` and `fraction` are separate arguments; nothing here makes them agree.
  const text = `N₂O ${count}/${NITRO_MAX}`;
  label(text, x + w / 2, y + h / 2 + 1, boldFont(Math.round(0.34 * h)), empty ? '#ff9b9b' : '#eaf6ff');
}
