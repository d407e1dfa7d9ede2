import { bounds, box, lerp, oval, type Point, steps, turned } from '../draw/curves';
import type { Mask } from '../draw/mask';
import { type Pen, type Shape, withStops } from '../draw/sheet';
import type { Body } from './body';
import { chrome, gap, INK, piece, vent } from './trim';

export interface Lamp {
  /** `led` is dark inside, `clear` a bright reflector, `ribbed` moulded glass. */
  kind?: 'led' | 'clear' | 'ribbed';
  /** Round units, spread along the lamp. */
  eyes?: number;
  /** A light strip along this edge, or along these lines. */
  strip?: 'top' | 'bottom' | 'ring' | readonly string[];
  /** Share that is indicator: the rear end of a headlamp, the top of a tail lamp. */
  amber?: number;
  /** Share at the bottom that is reversing lamp. */
  white?: number;
  bezel?: boolean;
}

const HEAD = {
  led: '0:#0b0f13 0.6:#18212a 1:#33475a',
  clear: '0:#0d1318 0.3:#26333f 0.52:#4a6074 0.72:#9cc2e6 1:#3a4c5c',
  ribbed: '0:#5f7f9a 0.3:#a4cdf2 0.62:#7497b6 1:#9cc2e6',
};
const TAIL = {
  led: '0:#640b0e 0.5:#3c0608 1:#7a0f10',
  clear: '0:#8a1012 0.4:#c8221c 1:#6c0c0e',
  ribbed: '0:#961613 0.4:#c8281e 1:#86120f',
};
const AMBER = '#e08420';
const EYE = {
  head: '0:#a5d4fc 0.3:#8cb8de 0.52:#16283a 0.64:#10171e 0.76:#a5d0f8 0.9:#51708a 1:#0a0e12',
  fluted: '0:#a5d4fc 0.35:#9cc4e8 0.7:#6a8aa6 0.88:#a2ccf2 1:#2c3a46',
  tail: '0:#ff8a62 0.3:#e02c20 0.58:#6e0c0c 0.8:#ff4a34 0.92:#c01c14 1:#2c0404',
};

function eye(pen: Pen, x: number, h: number, rx: number, rh: number, stops: string): void {
  pen.save();
  pen.translate(x, h);
  pen.scale(rx, rh);
  pen.fillStyle = withStops(pen.createRadialGradient(0.12, 0.2, 0.02, 0, 0, 1), stops);
  pen.beginPath();
  pen.arc(0, 0, 1, 0, 7);
  pen.fill();
  pen.restore();
}

/** The outline of what shows of a lamp, as upper edge forward and lower edge back. */
function visible(body: Body, mask: Mask): Point[] {
  const columns = steps(mask.x, mask.x + mask.w - 1, mask.w)
    .map(Math.round)
    .filter((x) => mask.span(x));
  if (!columns.length) throw new Error('A lamp lies outside the body');
  const picked = steps(0, columns.length - 1, 7).map((i) => columns[Math.round(i)]);
  const edge = (side: 0 | 1) => picked.map((x): Point => [body.xOf(x), body.hOf(mask.span(x)![side])]);
  return [...edge(0), ...edge(1).reverse()];
}

function lamp(
  body: Body,
  shape: Shape,
  end: 'head' | 'tail',
  { kind = 'led', eyes = 0, strip, amber, white, bezel }: Lamp,
): Point[] {
  const points = body.points(shape, true, 12);
  const mask = body.area(points).and(body.shell);
  const seen = visible(body, mask);
  const { x0, h0, x1, h1 } = bounds(seen);
  if (bezel) chrome(body, points, 26, true);
  body.flat(body.line(points, 13, true).and(body.shell), INK);
  body.picture(mask, (pen) => {
    const fill = (from: number, to: number, right = x1 + 20) => pen.fillRect(x0 - 20, from, right - x0 + 20, to - from);
    pen.fillStyle = withStops(pen.createLinearGradient(0, h1, 0, h0), (end === 'head' ? HEAD : TAIL)[kind]);
    fill(h0 - 40, h1 + 40);
    pen.fillStyle = AMBER;
    if (amber && end === 'head') fill(h0 - 40, h1 + 40, lerp(x0, x1, amber));
    if (amber && end === 'tail') fill(lerp(h1, h0, amber), h1 + 40);
    pen.fillStyle = '#98bcde';
    if (white) fill(h0 - 40, lerp(h0, h1, white));
    pen.fillStyle = 'rgba(0,0,0,0.16)';
    if (kind === 'ribbed') for (let h = h0; h < h1; h += 17) fill(h, h + 5);
    const [first, last] = end === 'head' ? [0.3 + (amber ?? 0) * 0.5, 0.76] : [0.22, 0.7];
    for (const share of eyes ? steps(first, last, eyes) : []) {
      const x = lerp(x0, x1, share);
      const [top, bottom] = mask.span(Math.round(body.column(x)))!.map(body.hOf);
      const r = Math.min((top - bottom) * 0.46, 62);
      const rx = Math.min(r * 0.9, ((x1 - x0) * 0.36) / eyes);
      eye(pen, x, (top + bottom) / 2, rx, r, end === 'tail' ? EYE.tail : kind === 'ribbed' ? EYE.fluted : EYE.head);
    }
  });
  body.shade(mask.not(body.shifted(mask, 0, -10).soft(6 * body.k)), 0.5);
  if (strip) lightStrip(body, mask, strip, end);
  // The cover glass mirrors the soft box.
  const inner = mask.shrunk(5 * body.k);
  const glint = inner.not(body.shifted(inner, 0, -(h1 - h0) * 0.2).soft(3 * body.k));
  body.flat(glint, end === 'head' ? '#a5d0f8' : '#ff9a84', 0.24);
  return seen;
}

function lightStrip(body: Body, mask: Mask, strip: NonNullable<Lamp['strip']>, end: 'head' | 'tail'): void {
  const inner = mask.shrunk(9 * body.k);
  const lit =
    typeof strip !== 'string'
      ? strip
          .map((line) => body.line(line, 13))
          .reduce((a, b) => a.or(b))
          .and(mask)
      : inner.not(
          strip === 'ring'
            ? mask.shrunk(22 * body.k)
            : body.shifted(inner, end === 'head' ? 14 : -14, strip === 'top' ? -15 : 15),
        );
  body.flat(lit.soft(7 * body.k).and(mask), end === 'head' ? '#7db4e6' : '#ff2412', 0.8);
  body.flat(lit, end === 'head' ? '#a5d4fc' : '#ff6248');
}

/** The joint of a painted bumper, from a lamp to the nearer arch. */
function seam(body: Body, [x, h]: Point): void {
  const rear = x < 0;
  const hub = body.hubs[rear ? 0 : 1];
  const angle = Math.max(8, Math.min(40, (h - hub.h - 110) / 6));
  const [[ex, eh]] = body.archLine(hub, 0, rear ? 180 - angle : angle, rear ? 180 - angle : angle, 1);
  if (body.car.seams) gap(body, `${x},${h} ${lerp(x, ex, 0.35)},${lerp(h, eh, 0.55)},90 ${ex},${eh}`);
}

export function headLamp(body: Body, shape: Shape, how: Lamp = {}): void {
  const seen = lamp(body, shape, 'head', how);
  body.marks.head ??= seen;
  if (body.marks.head === seen) seam(body, seen[12]);
}

export function tailLamp(body: Body, shape: Shape, how: Lamp = {}): void {
  const seen = lamp(body, shape, 'tail', how);
  body.marks.tail ??= seen;
  if (body.marks.tail === seen) seam(body, seen[8]);
}

/** A round lamp that stands proud of the nose, seen from its side; `lean` tips it back. */
export function roundLamp(body: Body, at: string, radius = 88, lean = 0, stops = EYE.fluted): Point[] {
  const [x, h] = body.point(at);
  const tipped = (points: Point[]) => turned(points, [x, h], lean);
  const lens = tipped(oval(x + 8, h, radius * 0.42, radius * 0.88));
  body.flat(body.area(tipped(oval(x - 10, h, radius * 0.5 + 6, radius + 6))), INK);
  piece(body, tipped(oval(x - 10, h, radius * 0.5, radius)), 'chrome', { rise: 14, round: 20 });
  body.picture(body.area(lens), (pen) => eye(pen, x + 10, h, radius * 0.8, radius, stops));
  return lens.filter((_, i) => i % 4 === 1);
}

export function roundHeadLamp(body: Body, at: string, radius?: number, lean?: number): void {
  body.marks.head = roundLamp(body, at, radius, lean);
}

/** Headlamps behind the grille: only the beam's origin is known. */
export function hiddenHeadLamp(body: Body, at: string): void {
  body.marks.head = [body.point(at)];
  body.marks.hiddenHead = true;
}

/** The lid of a pop-up lamp between two x; the game draws it raised. */
export function popup(body: Body, from: number, to: number): void {
  gap(body, `${from},u+5 ${from + 10},u-62,12 ${to - 20},u-52,12 ${to},u+5`);
  const [rear, front] = [body.top(from) - 10, body.top(to) - 10];
  const high = Math.max(rear + 80, front + 170);
  body.marks.popup = [
    [from, rear],
    [to, front],
    [to + 6, high],
    [from + 70, lerp(rear, high, 0.6)],
  ];
  // The lens wraps round the pod's corner, or too little of it would show from the side.
  body.marks.head = [
    [to - 56, front + 44],
    [to + 14, front + 26],
    [to + 20, high - 14],
    [to - 50, high - 26],
  ];
}

export function fogLamp(body: Body, at: string, radius = 42): void {
  const [x, h] = body.point(at);
  vent(body, oval(x, h, radius * 0.95, radius * 1.25), 'plain');
  body.picture(body.area(oval(x + 3, h, radius * 0.66, radius)), (pen) =>
    eye(pen, x + 3, h, radius * 0.66, radius, EYE.head),
  );
}

/** A small lamp or reflector: amber ahead of the rear axle, red behind it. */
export function marker(body: Body, at: string, width = 76, tall = 26, colour?: string): void {
  const [x, h] = body.point(at);
  const shape = box(x - width / 2, h - tall / 2, x + width / 2, h + tall / 2, Math.min(width, tall) / 2.4);
  body.flat(body.line(shape, 9, true).and(body.shell), INK, 0.9);
  const lens = body.flat(body.area(shape).and(body.shell), colour ?? (x < 0 ? '#b81612' : AMBER));
  body.shade(lens.not(body.shifted(lens, 0, tall * 0.35)), 0.66);
}
