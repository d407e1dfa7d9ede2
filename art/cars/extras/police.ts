import type { Body } from '../body/body';
import { INK, piece } from '../body/trim';
import { box, oval, type Point, steps } from '../draw/curves';
import { coloured } from '../draw/studio';

/** A light bar in picture pixels; `sp` is where red meets blue, `gr` the flasher in the grille. */
export interface LightBar {
  x0: number;
  x1: number;
  y0: number;
  y1: number;
  sp: number;
  gr: Point;
}

/** Where the game flashes the lamps of the police livery and of the patrol car. */
export const LIVERY_BAR: LightBar = { x0: 534, x1: 615, y0: 167, y1: 179, sp: 574.5, gr: [1311, 452] };
export const PATROL_BAR: LightBar = { x0: 517, x1: 639, y0: 175, y1: 200, sp: 578, gr: [1306, 470] };

export function lightBar(body: Body, bar: LightBar, lit: boolean): void {
  const [x0, top] = body.fromPicture([bar.x0, bar.y0]);
  const [x1, low] = body.fromPicture([bar.x1, bar.y1]);
  const [split] = body.fromPicture([bar.sp, 0]);
  const feet = steps(x1 + 10, x0 - 10, 8).map((x): Point => [x, body.top(x) - 10]);
  piece(body, [[x0 + 16, low + 6], [x1 - 16, low + 6], ...feet], 'satin');
  body.flat(body.area(box(x0 - 5, low - 5, x1 + 5, top + 5, 22)), INK);
  const [red, blue] = lit ? ['#ff4038', '#4890ff'] : ['#a81418', '#1840b0'];
  const lamps = [
    [box(x0, low, split - 12, top, 18), red],
    [box(split + 12, low, x1, top, 18), blue],
    [oval(...body.fromPicture(bar.gr), 26, 18), blue],
  ] as const;
  for (const [shape, colour] of lamps) {
    const lens = body.lit(body.area(shape), coloured(colour, 0.4), { follow: 0, tilt: [0, 0.1], rise: 10, round: 20 });
    if (!lit) continue;
    body.flat(
      lens
        .soft(50 * body.k)
        .map((v) => Math.min(1, v * 2.4))
        .and(body.shell),
      colour,
    );
    body.flat(lens.shrunk(12 * body.k).soft(4 * body.k), '#ffffff', 0.85);
  }
}
