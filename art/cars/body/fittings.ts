// What stands off the body: wings, pipes, a supercharger.
import { box, clamp, oval, type Point, place, smoothstep } from '../draw/curves';
import type { Finish } from '../draw/studio';
import type { Body } from './body';
import type { Pipe, Wing } from './model';
import { CHROME, INK, piece } from './trim';

/** One post only: background between two would stay in the picture. */
export function wing(
  body: Body,
  { x, h, chord = 290, post = 110, plate = 0, thickness = 30, finish = 'paint', postFinish = finish, edge }: Wing,
): void {
  const head = x + chord * 0.3;
  const lean = Math.min(190, (h - body.top(head + 90)) * 0.55);
  const [from, to] = [head + lean * 0.8, head + lean + post * 1.15];
  const stand = `${from - 14},u-22,4 ~${-lean * 0.1} ${head},${h} ${head + post * 0.85},${h} ~${-lean * 0.16} ${to},u-22,4`;
  const posts = piece(body, stand, postFinish, { tilt: [0.04, 0.05], rise: 10, round: 20 });
  const foil = place(x, h, '0,40,4 -4,14,3 ~-14 270,-14,20 300,6,12 230,28,60 110,26,90', chord / 300, thickness / 30);
  body.shade(
    body
      .shifted(body.area(foil), 0, -16)
      .soft(6 * body.k)
      .and(posts),
    0.6,
  );
  body.flat(body.line(foil, 12, true), INK);
  piece(body, foil, finish, { tilt: [0, 0.2], rise: thickness * 0.4, round: thickness * 0.6 });
  if (!plate) return;
  const [top, low] = [h + plate * 0.58, h - plate * 0.42];
  const end = `${x - 26},${top},3 ${x + chord * 0.5},${top - plate * 0.06},3 ${x + chord + 14},${h + plate * 0.06},3 ${x + chord + 14},${h - plate * 0.16},3 ${x + chord * 0.86},${low},3 ${x + plate * 0.16},${low},3`;
  body.flat(body.line(end, 10, true), INK);
  const side = piece(body, end, finish, {
    tilt: (_, row) => [0.03, 0.14 + (body.hOf(row) - h) / 520],
    rise: 3,
    round: 8,
  });
  if (plate < 100) return;
  // The blade's root and bolts show through a large plate.
  body.shade(body.area(foil).and(side), 0.7);
  for (const share of [0.25, 0.7]) body.flat(body.area(oval(x + chord * share, h + 8, 8)), CHROME);
  if (edge) body.lit(side.not(body.shifted(side, 0, -26)), edge, { follow: 0, tilt: [0, 0.1] });
}

/** A tube with its mouth at the rear end. */
export function tube(body: Body, [x, h]: Point, radius: number, length: number, finish: Finish): void {
  const shape = `${x + 6},${h - radius},8 ${x - 6},${h + radius},8 ${x + length},${h + radius * 0.94},6 ${x + length},${h - radius * 0.94},6`;
  body.flat(body.line(shape, 8, true), INK);
  const mask = body.lit(body.area(shape), finish, {
    follow: 0,
    tilt: (_, row) => [-0.1, 0.08 + clamp((body.hOf(row) - h) / radius, -1, 1) * 0.5],
  });
  body.flat(mask.not(body.shifted(mask, radius * 0.3, 0)), '#070708');
  body.flat(
    mask.fade((column) => smoothstep(x + length - 60, x + length, body.xOf(column))),
    INK,
  );
}

export function tailPipe(body: Body, { at, radius = 36, finish = 'chrome' }: Pipe = {}): void {
  const x = body.tail(body.outline[0][1] + 90) - 14;
  const mouth: Point = at ? body.point(at) : [x, body.underside(x + 110) + 8];
  body.marks.exhaust = mouth;
  tube(body, mouth, radius * 0.8, at ? 70 : 124, finish);
}

/** A supercharger standing out of the bonnet. */
export function blower(body: Body, x: number, size = 1): void {
  const h = body.top(x) - 24;
  const part = (shape: string, finish: Finish, rise = 8) =>
    piece(body, place(x, h, shape, size), finish, { rise, round: rise * 2 });
  part(box(-200, -10, 205, 36, 6), 'black');
  const rotors = part(box(-170, 30, 152, 122, 14), 'steel', 14);
  for (let u = -140; u < 140; u += 25)
    body.flat(body.area(place(x, h, box(u, 38, u + 7, 114), size)).and(rotors), INK, 0.8);
  part(box(150, 0, 200, 124, 10), 'satin');
  part(box(-116, 118, 104, 148, 5), 'gold');
  const hat = part('-150,144,8 -176,200,24 -90,262,60 164,268,12 168,160,8 110,144', 'chrome', 22);
  body.flat(body.area(place(x, h, box(138, 160, 190, 258, 10), size)).and(hat), '#a01414');
}
