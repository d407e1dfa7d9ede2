// Shut lines, handles and mirrors.
import { box, lerp, oval, type Point, place, steps } from '../draw/curves';
import type { Body } from './body';
import { gap, INK, panel, piece } from './trim';

/** The front door's shut line, from its front top round the bottom. */
export function doorLine(body: Body): readonly Point[] {
  // In these strings b is the belt and s the sill, so s+72 lies 72 above the sill. A line of the
  // car's own replaces the default. Seams round the lower rear corner far more when there is no
  // rear door: its radius is 132 instead of 54.
  const { doors, doorLine: own, seams } = body.car;
  const [front, middle, rear] = doors;
  const bulge = seams ? 34 : 8;
  const back =
    rear === undefined
      ? `${middle + bulge * 3},s+74,${bulge * 3 + 30} ~${bulge * 1.3}`
      : `${middle + 30},s+74,0 ~${-bulge / 3}`;
  return body.points(
    own ?? `${front - bulge},b+4 ~${bulge * 0.7} ${front - 10},s+72,46 ${back} ${middle},b+4`,
    false,
    40,
  );
}

export function doors(body: Body): void {
  const {
    doors: [, middle, rear],
    handle: style,
  } = body.car;
  gap(body, doorLine(body));
  if (rear !== undefined) {
    // The angles run upwards from below the hub's level, so the first point is the lowest and the
    // last the highest. The filter must leave at least one, since both ends are read below.
    const arch = body
      .archLine(body.hubs[0], 62, -22, 52, 24)
      .filter(([x, h]) => h > body.car.sill + 110 && x > rear + 60);
    const [x, h] = arch[arch.length - 1];
    const up = body.points(`${x},${h} ${rear + 10},${lerp(h, body.belt(rear), 0.62)},120 ${rear},b+4`, false);
    // The line begins at the front door's lower rear corner, so the two shut lines join. From
    // there it follows the sill, climbs round the arch and ends above the belt.
    gap(body, [
      ...body.points(`${middle + 30},s+74 ${arch[0][0] + 6},s+74,34 ${arch[0][0]},${arch[0][1]}`, false),
      ...arch,
      ...up,
    ]);
  }
  if (style === 'none') return;
  handle(body, `${middle + (rear === undefined ? 170 : 150)},b-112`);
  if (rear !== undefined) handle(body, `${rear + 150},b-108`);
}

export function handle(body: Body, at: string, style = body.car.handle, length = 176): void {
  const [x, h] = body.point(at);
  const bar = (long: number, tall: number, up = 0) =>
    box(x - long / 2, h + up - tall / 2, x + long / 2, h + up + tall / 2, tall / 2.2);
  if (style === 'flush') gap(body, bar(length, 32), true);
  else if (style === 'flap') {
    body.flat(body.area(bar(length * 0.9, 46)), INK);
    panel(body, bar(length * 0.8, 22, 7), 'satin', { round: 8 });
  } else {
    // The remaining styles get a hollow first, then a dark copy of the grip shifted by 8, which
    // shows as a shadow once the grip itself is painted over it.
    const cup = body.area(oval(x + 6, h - 2, length * 0.3, 40));
    body.lit(cup, 'paint', { rise: -3.5, round: 30 });
    const grip = body.area(bar(style === 'chrome' ? length * 0.85 : length, style === 'chrome' ? 20 : 28));
    body.flat(body.shifted(grip, 0, -8), INK, 0.92);
    if (style === 'chrome') body.flat(body.line(bar(length * 0.85, 20), 8, true), INK);
    body.lit(grip, style === 'chrome' ? 'chrome' : 'paint', { follow: 0, tilt: [0, 0.16], rise: 6, round: 12 });
  }
}

/** Bonnet, boot lid and fuel flap. */
export function lids(body: Body): void {
  const { windscreen, backlight, flap = '-300,b-130', seams } = body.car;
  // The shut line takes the lower of two heights, so it stays on the body where the bonnet falls
  // under the belt: with the belt at 700 and the top at 690 it runs at 674, not 704.
  const along = (from: number, to: number) =>
    steps(from, to, 40).map((x): Point => [x, Math.min(body.belt(x) + 4, body.top(x) - 16)]);
  const end = body.size.x1 - (seams ? 260 : 60);
  gap(body, [
    [windscreen[1] - 70, body.top(windscreen[1]) - 30],
    ...along(windscreen[1] - 20, end),
    [end + 50, body.top(end + 50)],
  ]);
  // A boot lid needs more than 330 of body behind the rear window; a shorter tail gets no line.
  if (backlight && backlight[0] - body.size.x0 > 330)
    gap(body, [...along(body.size.x0 + 60, backlight[0] - 60), [backlight[0] - 20, body.top(backlight[0] - 20)]]);
  // The default position fills in for an undefined flap alone, so a car can go without one by
  // giving another falsy value.
  if (!flap) return;
  const [x, h] = body.point(flap);
  gap(body, box(x - 72, h - 60, x + 72, h + 60, seams ? 44 : 14), true, 0.55);
}

const MIRRORS = {
  modern: '-96,10,16 -104,122,30 ~14 84,96,60 112,40,30 40,4,30',
  sport: '-90,6,18 -94,104,28 ~14 104,56,50 96,8,24',
  box: '-60,0,12 -62,112,14 40,108,22 70,10,14',
  chrome: '-36,44,14 -38,134,20 ~12 56,88,40 ~12',
};

/**
 * The tip is the front end of the side glass. The base plate is cut to the window outline, so that
 * must be set first. Shadow and foot are painted before the housing, which covers where they meet
 * it.
 */
export function mirror(body: Body, tip: number): void {
  const { mirror: style, mirrorFinish } = body.car;
  const x = tip - (style === 'box' ? 110 : 215);
  const h = body.belt(x) + (style === 'chrome' ? -14 : 26);
  if (style !== 'chrome')
    body.lit(body.area(`${x + 10},b ${x + 60},b+300 ${tip + 40},b`).and(body.area(body.glassLine)), 'satin');
  const housing = place(x, h, MIRRORS[style]);
  const mask = body.area(housing);
  body.shadow(mask, 18, 0.62, 46);
  if (style === 'chrome') piece(body, place(x, h, '-20,-22 -4,60 16,60 44,-22'), 'chrome');
  else piece(body, place(x, h, '-10,-40,8 -20,24 70,24 96,-40,8'), 'satin');
  body.flat(body.line(housing, 9, true), INK, 0.9);
  const finish = mirrorFinish ?? (style === 'chrome' ? 'chrome' : style === 'box' ? 'satin' : 'paint');
  body.lit(mask, finish, { follow: 0, tilt: [0.1, 0.1], rise: 30, round: 56 });
  // Taking away a copy shifted by 15 leaves a narrow strip along one side of the housing, which is
  // darkened. The modern style finishes another edge the same way, with a shift of 28 in height.
  body.flat(mask.not(body.shifted(mask, 15, 0)), INK);
  if (style !== 'modern') return;
  body.lit(mask.not(body.shifted(mask, 0, 28)), 'satin');
  body.flat(body.line(`${x - 10},${h + 58} ${x + 96},${h + 50}`, 11).and(mask), '#1c2a36');
}
