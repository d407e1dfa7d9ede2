// Windows, and what shows through them.
import {
  type Bounds,
  bounds,
  box,
  type Corner,
  lerp,
  oval,
  type Point,
  place,
  profile,
  smoothstep,
  steps,
  trace,
} from '../draw/curves';
import type { Mask } from '../draw/mask';
import { type Pen, type Shape, withStops } from '../draw/sheet';
import type { Body } from './body';
import { CHROME, INK } from './trim';

/** Height of the side window's upper edge: the outline, moved in by the width of roof and windscreen pillar. */
function windowTop(body: Body): (x: number) => number {
  // The outline points that can bound the window are those above the belt and not far ahead of the
  // windscreen. Each gets its own inset, passing smoothly from the first pillar width at the roof
  // to the second at the windscreen.
  const { pillar, windscreen } = body.car;
  const upper = body.outline.filter(([x, h]) => h > body.belt(x) && x < windscreen[1] + 200);
  const inset = upper.map(([x]) => lerp(pillar[0], pillar[1], smoothstep(windscreen[0] - 260, windscreen[1], x)));
  // A circle with the inset as radius sits on each outline point, and the lowest arc over x is the
  // ceiling. With an inset of 50, a point straight above x lowers it by 50, one 30 to the side by
  // 40, since sqrt(2500 - 900) is 40. This keeps the distance right on slopes too, where a plain
  // vertical offset would make the pillar too thin. Where no circle reaches x, the body's top
  // remains.
  return (x) =>
    upper.reduce(
      (low, [u, h], i) =>
        Math.abs(u - x) < inset[i] ? Math.min(low, h - Math.sqrt(inset[i] ** 2 - (u - x) ** 2)) : low,
      body.top(x),
    );
}

/** The side windows as one clockwise outline. */
export function windowOutline(body: Body): Point[] {
  const top = windowTop(body);
  const drawn = body.points(body.car.window, false, 30);
  // Each drawn stretch becomes five points at 0, 0.2 and so on to 0.8. The share 1 is left out
  // because the next stretch begins there. Without the finer points the cut below would miss the
  // ceiling by up to a whole stretch.
  const fine = drawn
    .slice(1)
    .flatMap((p, i) => steps(0, 0.8, 5).map((t): Point => [lerp(drawn[i][0], p[0], t), lerp(drawn[i][1], p[1], t)]));
  // The drawn line counts up to where it passes the ceiling, and whole if it stays below. Its
  // first point must lie under the ceiling, as the last point kept gives the start of the roof
  // line.
  const meets = fine.findIndex(([x, h]) => h > top(x));
  const rear = meets < 0 ? fine : fine.slice(0, meets);
  const start = rear[rear.length - 1][0];
  let tip = body.car.windscreen[0];
  // The front corner moves forward in steps of 4 until 34 or less remains between ceiling and
  // belt, or the foot of the windscreen is near.
  while (top(tip) > body.belt(tip) + 34 && tip < body.car.windscreen[1] - 30) tip += 4;
  const roof = steps(start, tip, 90).map((x): Point => [x, top(x)]);
  const sill = steps(tip, rear[0][0], 60).map((x): Point => [x, body.belt(x) + 6]);
  // The sill runs back to the x of the first drawn point, so that point is dropped here to avoid a
  // double corner.
  return softened([...rear.slice(1), ...roof, ...sill], 26);
}

/** A closed line with its kinks rounded over `radius`. */
function softened(points: readonly Point[], radius: number): Point[] {
  // Points within the radius of the last kept one are skipped, as corners so close would leave no
  // room for their rounding. With points 10 apart and a radius of 26, those at 0, 30 and 60 stay.
  const corners: Corner[] = [];
  for (const [x, h] of points) {
    const last = corners.at(-1);
    if (!last || Math.hypot(x - last.x, h - last.h) > radius) corners.push({ x, h, r: radius, bow: 0 });
  }
  return trace(corners, true);
}

/** Seats, from the top of the backrest. */
const SEAT = {
  low: '-70,0,40 40,10,40 230,-520 20,-520',
  comfort: '-80,0,50 50,14,50 130,-150,90 250,-520 10,-520',
  bucket: '-92,170,40 6,182,40 44,40,50 120,-30,50 250,-520 10,-520 -84,-20,90',
};
const HEAD_REST = '-78,44,22 -88,176,36 10,186,36 40,48,22';

/** A seat, dark where it is far from the window. */
export function seat(body: Body, pen: Pen, x: number, h: number, near: boolean): void {
  const kind = body.car.seats;
  const size = near ? 1 : 0.92;
  const cloth = withStops(
    pen.createLinearGradient(x - 90, h - 30, x + 130, h + 50),
    near ? '0:#07090c 0.55:#171c22 0.8:#333d47 1:#101418' : '0:#141d25 1:#1f2c37',
  );
  pen.fillStyle = '#0b0f13';
  // The post of the head rest runs from 10 below the anchor to 60 above it, bridging the gap
  // between the two shapes. It is painted first so that the cloth hides its ends.
  if (kind === 'comfort') pen.fillRect(x - 36, h - 10, 26, 70);
  pen.fillStyle = cloth;
  for (const shape of kind === 'comfort' ? [SEAT.comfort, HEAD_REST] : [SEAT[kind]]) {
    body.path(pen, place(x, h, shape, size));
    pen.fill();
  }
  if (!near) return;
  pen.strokeStyle = 'rgba(130,158,182,0.3)';
  pen.lineWidth = 6;
  body.path(pen, place(x + 18, h - 22, SEAT[kind], 0.7, 0.9));
  pen.stroke();
}

/**
 * Painted from the far side to the near one: the windows opposite, their posts, the far seats,
 * dashboard and steering wheel, then the near seats, and last the shade under the roof and the
 * reflections, which lie on the glass itself.
 */
function interior(body: Body, pen: Pen, outline: readonly Point[], { x0, h0, x1, h1 }: Bounds): void {
  const { doors, windscreen } = body.car;
  const fill = (shape: Shape, style: Pen['fillStyle']) => {
    body.path(pen, shape);
    pen.fillStyle = style;
    pen.fill();
  };
  const down = (stops: string) => withStops(pen.createLinearGradient(0, h1, 0, h0), stops);
  const middle = (x0 + x1) / 2;
  // The opposite windows are the same outline drawn smaller, which gives the cabin its depth. A
  // point 400 above the lowest one lands at 14 + 344 = 358, so a dark rim stays visible above.
  const far = (points: readonly Point[]) =>
    points.map(([x, h]): Point => [middle + (x - middle) * 0.88, h0 + 14 + (h - h0) * 0.86]);
  const all = box(x0 - 60, h0 - 60, x1 + 60, h1 + 60);
  fill(all, '#0a0e12');
  fill(far(outline), down('0:#142028 0.5:#2b3f4c 1:#45606f'));
  for (const [x, lean, width] of postsOf(body)) fill(far(body.points(postShape(body, x, lean, width + 30))), '#0d1318');
  // The seat stands ahead of the door's rear edge, further so without a rear door, but leaves 800
  // to the front of the glass for the wheel. With x1 at 1500 the seat stops at 700 and the wheel,
  // capped in turn, at 1080.
  const driver = Math.min(doors[1] + (doors[2] === undefined ? 230 : 130), x1 - 800);
  // The backrest rises above the belt by 28% of the window's height, at most 130: a window 400
  // high gives 112. The bucket seat is set 50 lower because its shape reaches 182 above its
  // anchor.
  const back = body.belt(driver) + Math.min(130, (h1 - h0) * 0.28) - (body.car.seats === 'bucket' ? 50 : 0);
  const rows = doors[2] === undefined ? [driver] : [driver, driver - 740];
  for (const x of rows) seat(body, pen, x + 70, back - 6, false);
  const wheel = Math.min(driver + 610, x1 - 420);
  const dash = body.belt(wheel);
  fill(
    `${wheel + 90},${dash - 60} ${wheel + 80},${dash + 74},40 ${wheel + 300},${dash + 66},90 ${x1 + 90},${dash}`,
    '#0a0d11',
  );
  fill(
    place(windscreen[0] + 40, body.top(windscreen[0] + 40) - 120, '0,60 20,60 24,0 40,-4,9 34,-64,14 -10,-60,14 -6,0'),
    '#0a0d11',
  );
  // The rim is stroked twice: wide and dark, then as a thin light line moved back by (28 - 6) / 4
  // = 5.5, which reads as a highlight.
  for (const [width, style] of [
    [28, '#07090c'],
    [6, 'rgba(140,168,190,0.32)'],
  ] as const) {
    body.path(pen, oval(wheel - (28 - width) / 4, dash - 6, 38, 178, 20));
    pen.lineWidth = width;
    pen.strokeStyle = style;
    pen.stroke();
  }
  for (const x of rows) seat(body, pen, x, back, true);
  fill(all, down('0:rgba(4,6,9,0.85) 0.28:rgba(4,6,9,0)'));
  reflections(body, pen, { x0, h0, x1, h1 });
}

/** The glass mirrors the sky down to a sweeping skyline, and two slanting lamps. */
function reflections(body: Body, pen: Pen, { x0, h0, x1, h1 }: Bounds): void {
  const tall = h1 - h0;
  const fill = (shape: Shape, from: Point, to: Point, stops: string) => {
    body.path(pen, shape);
    pen.fillStyle = withStops(pen.createLinearGradient(...from, ...to), stops);
    pen.fill();
  };
  fill(
    `${x0 - 60},${h1 + 60} ${x1 + 60},${h1 + 60} ${x1 + 60},${h0 + tall * 0.12} ~${-tall * 0.16} ${x0 - 60},${h0 + tall * 0.5}`,
    [x0, h0],
    [x1, h0],
    '0:rgba(110,150,190,0.1) 0.45:rgba(120,166,208,0.2) 0.75:rgba(130,178,220,0.3) 1:rgba(110,150,190,0.14)',
  );
  for (const [share, width] of [
    [0.68, 0.1],
    [0.8, 0.022],
  ]) {
    // Each lamp is a strip that leans back by 0.6 of the window's height and fades towards the
    // bottom. In a window 1000 wide and 400 tall, the first has its foot at 680 to 780 and its
    // head 240 further back.
    const [x, w] = [lerp(x0, x1, share), (x1 - x0) * width];
    fill(
      `${x},${h0} ${x - tall * 0.6},${h1} ${x + w - tall * 0.6},${h1} ${x + w},${h0}`,
      [x, h1],
      [x, h0],
      '0:rgba(170,210,245,0.26) 1:rgba(170,200,222,0.02)',
    );
  }
}

/**
 * A car's own posts replace the defaults altogether. Otherwise one stands at the front door's rear
 * edge, and a rear door makes it wider and adds a slim one 150 ahead of that door's rear edge.
 */
function postsOf(body: Body): NonNullable<Body['car']['posts']> {
  const [, middle, rear] = body.car.doors;
  const main = [middle, 70, rear === undefined ? 60 : 104] as const;
  return body.car.posts ?? (rear === undefined ? [main] : [main, [rear + 150, 20, 26]]);
}

/**
 * The post starts below the belt and ends at the car's highest point, so both ends overshoot and
 * the caller must cut it to the glass. Its head has 84% of the foot's width, and a positive lean
 * moves it backwards.
 */
function postShape(body: Body, x: number, lean: number, width: number): string {
  const [low, high] = [body.belt(x) - 20, body.size.h1];
  return `${x - width / 2},${low} ${x - lean - width * 0.42},${high} ${x - lean + width * 0.42},${high} ${x + width / 2},${low}`;
}

/** Draws the side windows and returns the glass. */
export function sideWindows(body: Body, outline: readonly Point[]): Mask {
  // The rings are painted from wide to narrow, so each leaves just its outer rim in view: beyond
  // the seal that is 3 pixels of chrome and 1.2 of dark line. The glass comes after them and
  // covers what lies inside the outline.
  const ring = (width: number) => body.line(outline, width * 2, true).and(body.shell);
  const seal = body.car.windowTrim === 'chrome' ? 7 : 11;
  body.shade(ring(seal + 8).soft(4 * body.k), 0.8);
  if (body.car.windowTrim === 'chrome') {
    body.flat(ring(seal + 4.2 * body.pixel), INK, 0.9);
    body.flat(ring(seal + 3 * body.pixel), CHROME);
  }
  body.lit(ring(seal), 'satin');
  const glass = body.picture(body.area(outline), (pen) => interior(body, pen, outline, bounds(outline)));
  for (const [x, lean, width, finish = 'gloss'] of postsOf(body)) {
    const shape = postShape(body, x, lean, width);
    body.flat(body.line(shape, 14, true).and(glass), INK);
    // A painted post may run on over the seal to join the bodywork, while other finishes end at
    // the glass. The mask returned in the end still includes the area under the posts.
    const post = body.area(shape).and(finish === 'paint' ? glass.or(ring(seal + 5 * body.pixel)) : glass);
    body.lit(post, finish, { rise: finish === 'paint' ? 0 : 3, round: 6 });
    // A post wider than 70 gets a dark line up its middle, as where two doors meet: the default of
    // 104 has one, that of 60 has none.
    if (width > 70 && finish !== 'paint')
      body.flat(body.line(`${x},b ${x - lean},${body.size.h1}`, 5).and(glass), '#030304');
  }
  return glass;
}

/** Windscreen and rear window, which bulge beyond their pillars. */
export function screens(body: Body): void {
  const { windscreen, backlight, pillar } = body.car;
  // The depths are a curve over the pane's length, running from 0 at one end to 1 at the other.
  // The shape is painted dark and 7 larger on its sides first, then as glass, so a dark edge
  // remains. The floor and ceiling limit its height; the windscreen passes the car's full height
  // and so is not cut from above.
  const pane = (from: number, to: number, depths: string, floor: number, ceiling: number) => {
    const depth = profile(depths);
    const xs = steps(from, to, 4);
    const along = (extra: number) =>
      body
        .rim(
          from - extra,
          to + extra,
          (x) => depth((x - xs[0]) / (xs[3] - xs[0])) + extra,
          (x) => Math.max(body.belt(x) + 8, floor) - extra,
        )
        .fade((_, row) => (body.hOf(row) < ceiling + extra ? 1 : 0));
    body.flat(along(7), INK);
    body.lit(along(0), 'glass', { follow: 0.12, tilt: [0, 0.015] });
  };
  // The glass stays 64 shallower than the pillar, leaving bodywork between windscreen and side
  // window. A pillar of 164 gives depths of 40 near the top, 100 at the widest and 60 at the foot.
  const wide = pillar[1] - 64;
  pane(
    windscreen[0],
    windscreen[1],
    `0,4,0 0.14,${10 + wide * 0.3},0.2 0.85,${wide},0.1 1,${wide * 0.6}`,
    body.top(windscreen[1]) - 34,
    body.size.h1,
  );
  if (backlight)
    pane(
      backlight[0],
      backlight[1],
      '0,16,0 0.2,40,0.2 0.8,34,0.2 1,10',
      body.firstTop(backlight[0]) - 16,
      body.firstTop(backlight[1]),
    );
}

/** A further pane, such as a quarter light or the glass over an engine. */
export function pane(body: Body, shape: Shape): void {
  const points = body.points(shape, true, 20);
  body.flat(body.line(points, 18, true).and(body.shell), INK);
  body.lit(body.area(points).and(body.shell), 'glass', { follow: 0.6 });
}
