/*
 * Chooses paints for traffic cars, and lays out and draws the garage's paint discs. The drawing
 * moves the canvas origin to the disc's centre first, because the gradient that fills it is built
 * around the origin. Metallic and stock paints also get a letter.
 */
import { lerpCol } from '../core/color';
import type { Point } from '../core/geometry';
import { TAU } from '../core/math';
import { boldFont, setFont } from '../shell/fonts';
import { gradG } from '../shell/gradients';
import { shell } from '../shell/state';
import { type Paint, TRF_CANLI } from './paints.data';

const SWATCHES_PER_ROW = 9;
const SWATCH_PITCH = 42;

/** A traffic car's paint for a random number from 0 up to 1. */
export function trfPaint(random: number): number {
  // With eight entries, 0.5 gives index 4, paint 7; the `min` keeps a `random` of exactly 1 inside
  // the list.
  return TRF_CANLI[Math.min(TRF_CANLI.length - 1, Math.floor(random * TRF_CANLI.length))];
}

/** Where a swatch lies in the garage's paint card. */
export function paintSwCard(card: Point, index: number): Point & { r: number } {
  // Index 16 falls in column 7 of row 1, so 324 right of the card's corner and 104 below it.
  return {
    x: card.x + 30 + (index % SWATCHES_PER_ROW) * SWATCH_PITCH,
    y: card.y + 62 + Math.floor(index / SWATCHES_PER_ROW) * SWATCH_PITCH,
    r: 15,
  };
}

/** The fill of a swatch around the origin. */
function swatchFill({ c, stock, met }: Paint, r: number): CanvasGradient {
  // The key tells paints apart by their middle shade alone, so two paints that share `c[1]` would
  // also share a key.
  return gradG(`swatch${c[1]}${r}`, () => {
    const { ctx } = shell;
    const fill = stock
      ? ctx.createLinearGradient(-r, 0, r, 0)
      : ctx.createRadialGradient(-0.4 * r, -0.45 * r, 0.15 * r, 0, 0, r);
    // A plain paint only has a sheen.
    fill.addColorStop(0, stock || met ? c[0] : lerpCol(c[1], '#ffffff', 0.3));
    if (!stock) fill.addColorStop(0.55, c[1]);
    fill.addColorStop(1, stock || met ? c[2] : lerpCol(c[1], '#000000', 0.3));
    return fill;
  });
}

/** Draws a paint as a disc; `fitted` rings it. */
export function drawPaintSwatch(paint: Paint, x: number, y: number, r: number, fitted: boolean): void {
  const { ctx } = shell;
  ctx.save();
  ctx.translate(x, y);
  ctx.beginPath();
  ctx.arc(0, 0, r, 0, TAU);
  ctx.fillStyle = swatchFill(paint, r);
  ctx.fill();
  ctx.lineWidth = fitted ? 3 : 1.5;
  ctx.strokeStyle = fitted ? '#ffd166' : '#39465c';
  ctx.stroke();

  ctx.textAlign = 'center';
  ctx.textBaseline = 'middle';
  if (paint.met) {
    ctx.beginPath();
    ctx.arc(-0.35 * r, -0.4 * r, Math.max(1.2, 0.16 * r), 0, TAU);
    ctx.fillStyle = 'rgba(255,255,255,0.75)';
    ctx.fill();
    // Judges brightness by the green channel alone: '#b8c1cc' has c1, which is 193, and gets a
    // dark letter.
    const isLight = Number.parseInt(paint.c[1].slice(3, 5), 16) > 170;
    ctx.fillStyle = isLight ? '#1a1f27' : 'rgba(255,255,255,0.85)';
    setFont(ctx, boldFont(Math.max(7, Math.floor(0.6 * r))));
    ctx.fillText('M', 0.3 * r, 0.35 * r);
  } else if (paint.stock) {
    ctx.fillStyle = '#1a1f27';
    setFont(ctx, boldFont(Math.max(7, Math.floor(0.55 * r))));
    ctx.fillText('S', 0, 1);
  }
  ctx.restore();
}
