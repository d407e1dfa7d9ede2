/** The slipstream is drawn in the own car's frame: x forwards, y down. The car ahead is the same, moved forwards. */
import { clamp01, lerp } from '../../../core/math';

/** A car's upper outline from tail to nose, as x, y, x, y… */
export const DRA_SIL = [-20, 30, -10, 15, 12, 14, 32, -1, 85, -1, 111, 13, 144, 17, 153, 31];
const SILL_Y = 55;
const BUMPER_Y = 30;

export const NO_DASH: number[] = [];
/** Steps by which things on a loop keep evenly apart, however many they are. */
export const GOLDEN = 0.61803398875;

export const draFrac = (value: number): number => value - Math.floor(value);

/** The outline's y at `x`. */
export function draTop(x: number): number {
  for (let i = 0; i < DRA_SIL.length - 2; i += 2)
    if (x >= DRA_SIL[i] && x <= DRA_SIL[i + 2])
      return lerp(DRA_SIL[i + 1], DRA_SIL[i + 3], (x - DRA_SIL[i]) / (DRA_SIL[i + 2] - DRA_SIL[i]));
  return BUMPER_Y;
}

/** Confines the drawing to a rectangle less the own car's body, and sets the pen. The caller has saved the context. */
export function aroundOwnCar(c: CanvasRenderingContext2D, x: number, y: number, w: number, h: number): void {
  c.beginPath();
  c.rect(x, y, w, h);
  c.moveTo(DRA_SIL[0], SILL_Y);
  for (let i = 0; i < DRA_SIL.length; i += 2) c.lineTo(DRA_SIL[i], DRA_SIL[i + 1]);
  c.lineTo(DRA_SIL[DRA_SIL.length - 2], SILL_Y);
  c.closePath();
  c.clip('evenodd');
  c.globalCompositeOperation = 'source-over';
  c.imageSmoothingEnabled = true;
  c.lineCap = c.lineJoin = 'round';
  c.setLineDash(NO_DASH);
}

/** Strokes the current path. */
export function strokeAt(c: CanvasRenderingContext2D, colour: string, alpha: number, width: number): void {
  c.globalAlpha = clamp01(alpha);
  c.strokeStyle = colour;
  c.lineWidth = width;
  c.stroke();
}
