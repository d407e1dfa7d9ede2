/** The police helicopter's sprites. The body is 180 × 80 with its centre at (100, 40), and faces right. */
import { TAU } from '../../core/math';
import { _L } from '../../i18n/text';
import { boldFont, setFont } from '../../shell/fonts';
import { img, imgOk } from '../../shell/images';

type Ctx = CanvasRenderingContext2D;

export const BODY_W = 180;
export const BODY_H = 80;
export const POOL_W = 300;
export const POOL_H = 160;

/** An optional picture; without it the body is painted. */
const HELI_IMG = 'heli_v2';

/**
 * Day and night need the same keys, since paintHeliStatic looks colours up by name in whichever
 * set it picked.
 */
const HELI_PALETTE = {
  day: { outline: '#203653', navy: '#345F98', shade: '#294B79', white: '#F0F5FC', glass: '#A5E3FF', metal: '#A9BED4' },
  night: {
    outline: '#1D304F',
    navy: '#2C4F86',
    shade: '#263F6C',
    white: '#BBCDE6',
    glass: '#79D4FF',
    metal: '#8DAACB',
  },
};

/**
 * These paths are measured from the body's centre with y downwards, so they fit only after the
 * shift to (100, 40).
 */
const SKIDS_PATH = 'M-26 32H44Q52 32 55 27M-10 20L-15 32M26 20L30 32';
const HULL_PATH =
  'M-95 -31L-88 -31L-79 -15L-30 -11Q-22 -18 0 -18L24 -18Q52 -15 66 0Q69 4 69 8Q64 21 38 22L-8 22Q-28 20 -36 1L-80 -8L-88 0L-93 0L-89 -13Z';
const WINDOWS_PATH = 'M28 -14Q50 -11 61 1L30 1ZM4 -13H22L24 1H4Z';
const PANELS_PATH = 'M0 -16V2M26 -16L28 20M-24 -11V1M-20 -8H-8M-20 -5H-8';

/**
 * Paints from back to front: skids and mast first, so the hull hides where they join it, then
 * stripes, outline, windows, panel lines, fittings and lettering.
 */
export function paintHeliStatic(c: Ctx, night: boolean): void {
  const colours = HELI_PALETTE[night ? 'night' : 'day'];
  const stroke = (path: Path2D, colour: string, width: number) => {
    c.strokeStyle = colour;
    c.lineWidth = width;
    c.stroke(path);
  };
  const fill = (path: Path2D, colour: string) => {
    c.fillStyle = colour;
    c.fill(path);
  };
  const skids = new Path2D(SKIDS_PATH);
  const hull = new Path2D(HULL_PATH);
  const windows = new Path2D(WINDOWS_PATH);
  const fittings = new Path2D();
  fittings.ellipse(47, 16, 5, 3, 0, 0, TAU);
  // Starts a new subpath at the first point of the arc (-89 + 3 = -86); without it a line would
  // join the two fittings.
  fittings.moveTo(-86, -17);
  fittings.arc(-89, -17, 3, 0, TAU);

  c.save();
  c.translate(100, 40);
  c.lineJoin = c.lineCap = 'round';
  stroke(skids, colours.outline, 4);
  // The thinner metal stroke over the 4 wide outline leaves a 1.2 wide dark rim on both sides.
  stroke(skids, colours.metal, 1.6);
  // The mast ends at y = -27, the height at which drawHeliBody turns the main rotor.
  stroke(new Path2D('M0 -14V-27'), colours.outline, 4);
  fill(hull, colours.navy);
  // The stripes are plain bands that reach past the hull, and the clip trims them to its shape. It
  // is lifted before the outline is stroked, or the outer half of that stroke would be cut off.
  c.save();
  c.clip(hull);
  fill(new Path2D('M-40 3H70V13H-40Z'), colours.white);
  fill(new Path2D('M-40 17H70V24H-40Z'), colours.shade);
  c.restore();
  stroke(hull, colours.outline, 2);
  fill(windows, colours.glass);
  stroke(windows, colours.outline, 1.5);
  stroke(new Path2D(PANELS_PATH), colours.outline, 1);
  fill(fittings, colours.metal);
  setFont(c, boldFont(8));
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  c.fillStyle = colours.navy;
  // The white band runs from y = 3 to 13, so 8 centres the word on it.
  c.fillText(_L('POLİS'), -4, 8);
  c.restore();
}

/**
 * Has to hold before either picture painter is used; bodySprite asks it first.
 */
export const heliImgOk = (): boolean => imgOk(HELI_IMG);

export function paintHeliImgDay(c: Ctx): void {
  c.drawImage(img(HELI_IMG), 0, 0, BODY_W, BODY_H);
}

export function paintHeliImgNight(c: Ctx): void {
  paintHeliImgDay(c);
  c.save();
  // Tints only where the picture has already left pixels, so the surroundings stay transparent.
  // The picture must therefore be drawn first, on an empty canvas.
  c.globalCompositeOperation = 'source-atop';
  c.fillStyle = 'rgba(12,18,34,0.46)';
  c.fillRect(0, 0, BODY_W, BODY_H);
  c.restore();
}

/** The pool of light on the road. */
export function paintHeliPool(c: Ctx): void {
  // The glow is a unit circle that the scaling below stretches to an ellipse of 150 by 80. It
  // fades to nothing at radius 1, so the corners of the filled square stay clear.
  const glow = c.createRadialGradient(0, 0, 0, 0, 0, 1);
  for (const [stop, alpha] of [
    [0, 0.46],
    [0.62, 0.32],
    [0.86, 0.13],
    [1, 0],
  ])
    glow.addColorStop(stop, `rgba(255,244,203,${alpha})`);
  c.save();
  c.translate(POOL_W / 2, POOL_H / 2);
  c.scale(POOL_W / 2, POOL_H / 2);
  c.fillStyle = glow;
  c.fillRect(-1, -1, 2, 2);
  c.restore();
}
