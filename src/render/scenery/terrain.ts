/** The outlines of hills and ranges, and the flat silhouettes that the map cards show. `offset` is how far each has scrolled. */
import { mod } from '../../core/math';
import { fillPath, strokePath } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { hash } from '../hash';
import { render } from '../state';

const OUTLINE_STEP = 12;
const PINE_SPACING = 22;
export const RANGE_WAVELENGTH = 260;
/** The hills repeat after this many wavelengths, the ranges after half as many. */
export const TERRAIN_PERIOD = 6 * Math.PI;
const SNOW = '#e8eef6';

const leftEnd = () => -40 - render.MSN3_BGL - render.FOVL;
const rightEnd = () => shell.DW + 40 + render.FOVR;

export const hillHeight = (t: number): number => (0.6 * Math.sin(t) + 0.4 * Math.sin((7 / 3) * t + 1.7) + 1) * 0.5;
export const rangeHeight = (t: number): number =>
  0.7 * Math.abs(Math.sin(t)) + 0.4 * Math.abs(Math.sin((8 / 3) * t + 1.3)) + 0.18;

/** Adds an outline to the path. Its corners belong to the land, not to the screen: else the valleys would flicker. */
function outline(
  height: (t: number) => number,
  offset: number,
  baseY: number,
  amplitude: number,
  wavelength: number,
): void {
  const { ctx } = shell;
  const end = rightEnd();
  for (let x = leftEnd() - mod(leftEnd() + offset, OUTLINE_STEP); x <= end + OUTLINE_STEP; x += OUTLINE_STEP) {
    ctx.lineTo(x, baseY - height((x + offset) / wavelength) * amplitude);
  }
}

function closeOn(y: number): void {
  shell.ctx.lineTo(rightEnd(), y);
  shell.ctx.lineTo(leftEnd(), y);
  shell.ctx.closePath();
}

/** Rolling hills in the current fill colour. */
export function drawHills(offset: number, baseY: number, amplitude: number, wavelength: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  outline(hillHeight, offset, baseY - 2, amplitude, wavelength);
  closeOn(baseY);
  ctx.fill();
}

/** What lies under the snow line, and the spurs that stand in front of the summits: heights as for the range. */
function snowLine(t: number): number {
  const ridge = rangeHeight(t);
  const tongues = 0.55 + 0.7 * hash(Math.round((t * RANGE_WAVELENGTH) / OUTLINE_STEP));
  return ridge - Math.max(0, ridge - 0.62) * 0.42 * tongues;
}
const spurHeight = (t: number) =>
  rangeHeight(t) * (0.66 - 0.3 * Math.abs(Math.sin(4.3 * t)) - 0.08 * Math.abs(Math.sin(13 * t + 1)));

/** Snowfields under the summits, shaded spurs below them, and the white line of the ridge. */
function drawAlpineRelief(offset: number, baseY: number, amplitude: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  outline(spurHeight, offset, baseY, amplitude, RANGE_WAVELENGTH);
  closeOn(baseY + 4);
  fillPath('rgba(38,52,86,0.2)');

  ctx.save();
  ctx.beginPath();
  outline(snowLine, offset, baseY, amplitude, RANGE_WAVELENGTH);
  closeOn(baseY);
  outline(rangeHeight, offset, baseY, amplitude, RANGE_WAVELENGTH);
  closeOn(baseY);
  ctx.fillStyle = SNOW;
  ctx.fill('evenodd');
  ctx.beginPath();
  outline(rangeHeight, offset, baseY, amplitude, RANGE_WAVELENGTH);
  ctx.lineJoin = 'round';
  strokePath(SNOW, 4);
  ctx.restore();
}

/** A mountain range, white on top if there is `snow`. */
export function drawRange(offset: number, baseY: number, amplitude: number, colour: string, snow: boolean): void {
  const { ctx } = shell;
  ctx.beginPath();
  outline(rangeHeight, offset, baseY, amplitude, RANGE_WAVELENGTH);
  closeOn(baseY + 4);
  fillPath(colour);
  if (snow) drawAlpineRelief(offset, baseY, amplitude);
}

/** A dense row of far pines. */
export function drawForestBand(offset: number, baseY: number, colour: string): void {
  const { ctx } = shell;
  const margin = PINE_SPACING * Math.ceil((render.MSN3_BGL + render.FOVL) / PINE_SPACING);
  const end = rightEnd();
  ctx.beginPath();
  for (let x = -mod(offset, PINE_SPACING) - 40 - margin; x < end; x += PINE_SPACING) {
    const i = Math.round((x + offset) / PINE_SPACING);
    const half = 9 + 4 * hash(i + 3);
    ctx.moveTo(x - half, baseY);
    ctx.lineTo(x, baseY - 18 - 16 * hash(1.7 * i));
    ctx.lineTo(x + half, baseY);
  }
  fillPath(colour);
}
