import { ask } from '../../shell/ask';
import { cache } from '../../shell/cache';
import { drawable } from '../../shell/decoded';
import { withStops } from '../../shell/draw/shapes';
import { imgOk } from '../../shell/images';
import { newSurface } from '../../shell/surface';
import { kaliperPiksel } from '../pixels/caliperPaint';
import { fillCircle, readableCopy, rework, type Surface, strokeCircle } from '../surfaces';
import { type Design, KALIPER } from './choice';

/** Each design's picture, with the centre and the radius of the disc on whose top edge it sits, in its pixels. */
export const KALIPER_IMG = [
  { ad: 'kaliper_t3', cx: 136.13, cy: 199.15, ro: 204.54 },
  { ad: 'kaliper_t2', cx: 197.08, cy: 268.67, ro: 268.37 },
] as const;

/** What a baked canvas shows. The glow has four levels, from `GLOW` up. */
export const WHOLE = 0;
export const DISC = 1;
export const CALIPER = 2;
export const GLOW = 3;
export const GLOW_LEVELS = 4;

const MOST_BAKED = 64;
/** Weak devices bake at this share of the size. */
const LOW_RESOLUTION = 0.6;

const painted = cache<number, HTMLCanvasElement>({ scope: 'offChip' });
const baked = cache<number, HTMLCanvasElement>({ scope: 'lasting' });

/** The pictures that are yet to be painted, and should be decoded ahead. */
export const unpaintedCalipers = (): string[] => (painted.size ? [] : KALIPER_IMG.map(({ ad }) => ad));

/** Paints a design's picture in a colour. */
function paintDesign(design: Design, colour: number): HTMLCanvasElement {
  const copy = readableCopy(drawable(KALIPER_IMG[design].ad));
  rework(copy, ({ data }) => kaliperPiksel(data, KALIPER.renk[colour] ?? KALIPER.renk[0]));
  return painted.keep(colour * 2 + design, copy.canvas);
}

/** That picture ("boya": paint). Null if a rehearsal has no time for it. */
const kaliperBoya = (design: Design, colour: number): HTMLCanvasElement | null =>
  painted.get(colour * 2 + design) ?? ask(() => paintDesign(design, colour));

/** The dark inside of the rim, and the brake disc. */
function kaliperDiskCiz(g: Surface, rim: number, disc: number): void {
  const steel = g.createRadialGradient(0, 0, 0.15 * disc, 0, 0, disc);
  fillCircle(g, 0, 0, rim, '#17191d');
  fillCircle(
    g,
    0,
    0,
    disc,
    withStops(steel, [
      [0, '#24272d'],
      [0.5, '#2b2f36'],
      [0.56, '#3e434b'],
      [0.9, '#4b5058'],
      [1, '#30343a'],
    ]),
  );
  strokeCircle(g, 0, 0, 0.53 * disc, 'rgba(0,0,0,0.45)', Math.max(1, 0.04 * disc));
  for (const groove of [0.68, 0.8, 0.92]) strokeCircle(g, 0, 0, groove * disc, 'rgba(255,255,255,0.06)', 1);
}

/** The caliper on the disc's right edge, with its shadow falling inwards. */
function kaliperSekilCiz(g: Surface, rim: number, disc: number, picture: HTMLCanvasElement, design: Design): void {
  const { cx, cy, ro } = KALIPER_IMG[design];
  const discPixels = (g.canvas.width / (2 * rim)) * disc;
  g.save();
  g.rotate(Math.PI / 2);
  g.scale(disc / ro, disc / ro);
  g.shadowColor = 'rgba(0,0,0,0.45)';
  g.shadowBlur = Math.max(1, 0.05 * discPixels);
  g.shadowOffsetX = -Math.max(1, 0.035 * discPixels);
  g.imageSmoothingQuality = 'high';
  g.drawImage(picture, -cx, -cy);
  g.restore();
}

/** The glow ("kor") of the friction ring, for a heat from 0 to 1. */
function kaliperKorCiz(g: Surface, disc: number, heat: number): void {
  const rgb = [70 + 185 * heat, 74 - 15 * heat, 84 - 35 * heat].map(Math.round).join(',');
  const [clear, glowing] = [0, 0.5 * heat].map((opacity) => `rgba(${rgb},${opacity})`);
  const glow = g.createRadialGradient(0, 0, 0.3 * disc, 0, 0, disc);
  fillCircle(
    g,
    0,
    0,
    disc,
    withStops(glow, [
      [0, clear],
      [0.6, glowing],
      [0.9, glowing],
      [1, clear],
    ]),
  );
  const ember = `rgba(255,${Math.round(130 - 70 * heat)},50,${0.3 + 0.45 * heat})`;
  strokeCircle(g, 0, 0, 0.76 * disc, ember, Math.max(1, 0.05 * disc));
}

const showsCaliper = (kind: number): boolean => kind === WHOLE || kind === CALIPER;

function bake(
  rim: number,
  caliper: HTMLCanvasElement | null,
  kind: number,
  low: boolean,
  ratio: number,
  design: Design,
) {
  const side = Math.max(8, Math.ceil(2 * rim * (low ? LOW_RESOLUTION : 1)));
  const g = newSurface(side, side);
  g.translate(side / 2, side / 2);
  g.scale(side / (2 * rim), side / (2 * rim));
  if (kind === WHOLE || kind === DISC) kaliperDiskCiz(g, rim, rim * ratio);
  if (caliper) kaliperSekilCiz(g, rim, rim * ratio, caliper, design);
  if (kind >= GLOW) kaliperKorCiz(g, rim * ratio, (kind - GLOW + 1) / GLOW_LEVELS);
  return g.canvas;
}

/** Together, painting the caliper and baking it take longer than a frame. */
function newPicture(
  key: number,
  rim: number,
  colour: number,
  kind: number,
  low: boolean,
  ratio: number,
  design: Design,
) {
  const caliper = showsCaliper(kind) ? kaliperBoya(design, colour) : null;
  if (showsCaliper(kind) && !caliper) return null;
  return ask(() => {
    if (baked.size >= MOST_BAKED) baked.clear();
    return baked.keep(key, bake(rim, caliper, kind, low, ratio, design));
  });
}

/**
 * A baked canvas for a rim of about this radius, whose disc is `ratio` of that. While the caliper's picture is
 * missing, the whole is only the disc and the caliper alone is null. So is what a rehearsal has no time for.
 */
export function kaliperCv(
  radius: number,
  colour: number,
  kind: number,
  low: boolean,
  ratio: number,
  design: Design,
): HTMLCanvasElement | null {
  const hasCaliper = showsCaliper(kind);
  if (hasCaliper && !imgOk(KALIPER_IMG[design].ad))
    return kind === WHOLE ? kaliperCv(radius, colour, DISC, low, ratio, design) : null;

  const rim = Math.max(6, Math.round(radius / 4) * 4);
  const variant = hasCaliper ? colour * 2 + design : 0;
  // A number, as it is asked for several times a frame: one digit for each thing that the picture depends on.
  const key = (((rim * 128 + Math.round(100 * ratio)) * 16 + variant) * 8 + kind) * 2 + (low ? 1 : 0);
  return baked.get(key) ?? newPicture(key, rim, colour, kind, low, ratio, design);
}
