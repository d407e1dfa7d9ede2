import type { PeerComposite } from '../../carart/state';
import type { Rect } from '../../core/geometry';
import { guard } from '../../core/guard';
import { ask } from '../../shell/ask';
import { onRelease } from '../../shell/cache';
import { framedDisc } from '../../shell/draw/panels';
import { withStops } from '../../shell/draw/shapes';
import { gradG } from '../../shell/gradients';
import { shell } from '../../shell/state';
import { newSurface, tvkSifirla } from '../../shell/surface';
import type { Car } from '../../vehicle/cars';
import { tireBottom, tireRadius } from '../../vehicle/cars';

// What stands the car on the floor: its mirror image, and the shadows of body and tyres.

/** The share of the car's height that the floor mirrors. */
const MIRRORED = 0.4;

/** The mirror image, and the picture that it was made from. */
const AS_RF = { src: null as HTMLCanvasElement | null, cv: null as HTMLCanvasElement | null };
onRelease('menus', () => Object.assign(AS_RF, { src: null, cv: null }));

/** A soft shadow: `core` is its opacity in the middle, `mid` at 60 % of its radius. */
export function asElips(x: number, y: number, rx: number, ry: number, core: number, mid: number): void {
  const { ctx } = shell;
  ctx.save();
  ctx.transform(rx, 0, 0, ry, x, y);
  const shade = gradG(`shadow|${core}|${mid}`, () =>
    withStops(ctx.createRadialGradient(0, 0, 0, 0, 0, 1), [
      [0, `rgba(0,0,0,${core})`],
      [0.6, `rgba(0,0,0,${mid})`],
      [1, 'rgba(0,0,0,0)'],
    ]),
  );
  framedDisc(0, 0, 1, shade);
  ctx.restore();
}

function mirror(C: Car, picture: HTMLCanvasElement): HTMLCanvasElement {
  const bandHeight = Math.round(MIRRORED * picture.height);
  const top = Math.max(0, Math.round((picture.height * tireBottom(C)) / C.H) - bandHeight);
  const g = newSurface(Math.round(picture.width / 2), Math.round(bandHeight / 2));
  const { width, height } = g.canvas;
  g.setTransform(1, 0, 0, -1, 0, height);
  g.drawImage(picture, 0, top, picture.width, bandHeight, 0, 0, width, height);
  g.resetTransform();
  g.globalCompositeOperation = 'destination-in';
  g.fillStyle = withStops(g.createLinearGradient(0, 0, 0, height), [
    [0, 'rgba(0,0,0,0.28)'],
    [0.5, 'rgba(0,0,0,0.07)'],
    [1, 'rgba(0,0,0,0)'],
  ]);
  g.fillRect(0, 0, width, height);
  return g.canvas;
}

function renewMirror(C: Car, picture: HTMLCanvasElement): void {
  tvkSifirla(AS_RF.cv);
  AS_RF.src = picture;
  AS_RF.cv = guard(mirror, C, picture) ?? null;
}

/** Draws the shadow ("gölge") of a car that fills `box` and stands on `floor`; before the car itself. */
export function asGolge(C: Car, hero: PeerComposite | null, box: Rect, floor: number): void {
  if (hero) {
    if (AS_RF.src !== hero.cv) ask(() => renewMirror(C, hero.cv));
    if (AS_RF.cv) shell.ctx.drawImage(AS_RF.cv, box.x, floor, box.w, MIRRORED * box.h);
  }
  const scale = box.w / C.W;
  const tyres = C.wheels.map(([x], wheel) => ({ x: box.x + x * scale, r: tireRadius(C, wheel) * scale }));
  const left = Math.min(...tyres.map(({ x, r }) => x - r));
  const right = Math.max(...tyres.map(({ x, r }) => x + r));
  asElips((left + right) / 2, floor, 0.58 * (right - left), Math.max(10, 0.026 * box.w), 0.7, 0.4);
  for (const { x, r } of tyres) asElips(x, floor, 1.05 * r, Math.max(4, 0.2 * r), 0.95, 0.6);
}
