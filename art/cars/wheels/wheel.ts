import { clamp, lerp, oval, type Point, RAD, smoothstep, steps } from '../draw/curves';
import type { Mask } from '../draw/mask';
import { type Pen, type Sheet, withStops } from '../draw/sheet';
import { coloured } from '../draw/studio';
import type { Rim } from './rims';

export interface WheelPlace {
  x: number;
  h: number;
  tyre: number;
}

export interface WheelUse {
  /**
   * `searched`: on a car, where the game finds it and draws another over it. `shown`: on a car that is used as it is.
   * `loose`: a picture of its own that the game turns, empty between the spokes.
   */
  kind: 'searched' | 'shown' | 'loose';
  /** Degrees from straight ahead over the top. */
  caliperAt?: number;
}

/** On a car, the game's search for the hub needs a plain tyre and a plain grey ring at this share of its radius. */
const SEARCH_RING = { at: 0.76, pixels: 4, colour: '#707276' };
const TYRE =
  '0:#0b0b0c 0.06:#2b2b2e 0.14:#18181a 0.3:#232326 0.52:#333337 0.6:#1e1e21 0.64:#2d2d30 0.8:#202023 0.93:#1a1a1c 1:#111113';

export function wheel(sheet: Sheet, { x, h, tyre }: WheelPlace, rim: Rim, { kind, caliperAt = 155 }: WheelUse): void {
  const { lip = 0.92, hub = 0.22, cap = 0.1, dish = 0.3 } = rim;
  const radius = tyre * (kind === 'searched' ? SEARCH_RING.at : (rim.size ?? 0.778));
  const centred = (draw: (pen: Pen) => void) => (pen: Pen) => {
    pen.translate(x, h);
    pen.scale(radius, radius);
    draw(pen);
  };
  const disc = (r: number, dx = 0, dh = 0) =>
    sheet.area(
      steps(0, 2 * Math.PI, 160).map(
        (t): Point => [x + radius * (dx + r * Math.cos(t)), h + radius * (dh + r * Math.sin(t))],
      ),
    );
  const ring = (from: number, to: number) => disc(to).not(disc(from));
  const out = (column: number, row: number) => Math.hypot(sheet.xOf(column) - x, sheet.hOf(row) - h) / radius;
  const sloped =
    (slope: (r: number) => number) =>
    (column: number, row: number): Point => {
      const r = out(column, row) || 1;
      return [((sheet.xOf(column) - x) / radius / r) * slope(r), ((sheet.hOf(row) - h) / radius / r) * slope(r)];
    };
  const metal = (mask: Mask, colour: string, slope: (r: number) => number, rise = 0) => {
    const finish = { ...coloured(colour, 0.5), weave: rim.weave && colour === rim.colour ? 0.14 : 0 };
    sheet.lit(mask, finish, {
      follow: 0,
      turning: true,
      tilt: sloped(slope),
      rise: radius * rise,
      round: radius * 0.05,
    });
  };

  const rubber = sheet.flat(disc(tyre / radius), '#252527');
  if (kind !== 'searched')
    sheet.picture(
      rubber,
      centred((pen) => sidewall(pen, tyre / radius, rim)),
    );
  const well = sheet.flat(disc(0.985), '#0c0c0d');
  if (kind !== 'loose')
    sheet.picture(
      well,
      centred((pen) => brake(pen, caliperAt)),
    );

  const arms = sheet.stencil(
    oval(x, h, radius),
    2,
    centred((pen) => spokes(pen, rim, hub)),
  );
  const blurred = arms.soft(radius * sheet.k * 0.014);
  const face = blurred.map((v) => smoothstep(0.38, 0.62, v)).and(well);
  const curved = (r: number) => -dish * 0.55 * r * r;
  metal(blurred.map((v) => smoothstep(0.04, 0.16, v)).and(well), rim.flank ?? '#666b72', curved);
  metal(face, rim.colour, curved, 0.03);
  if (rim.shift)
    metal(
      face.fade((u, v) => smoothstep(0.35, 0.85, out(u, v))),
      rim.shift,
      curved,
      0.03,
    );
  sheet.shade(
    face.fade((u, v) => 1 - smoothstep(0.15, 0.75, out(u, v))),
    0.8,
  );

  // The hub is sunk behind the spokes.
  if (cap < 0.2) sheet.shade(ring(hub * 0.92, hub * 1.02).soft(radius * sheet.k * 0.012), 0.72);
  sheet.shade(ring(lip - 0.035, lip), 0.66);
  metal(ring(lip, 1), rim.lipColour ?? rim.colour, (r) =>
    lerp(lip < 0.87 ? -1.7 : -0.9, 0.7, clamp((r - lip) / (1 - lip), 0, 1) ** 0.8),
  );
  if (lip < 0.87) sheet.shade(ring(lerp(lip, 1, 0.56), lerp(lip, 1, 0.7)).soft(radius * sheet.k * 0.008), 0.56);
  if (cap < 0.2) {
    for (let i = 0; i < 5; i++) {
      const [dx, dh] = [Math.sin((i + 0.5) * 72 * RAD), Math.cos((i + 0.5) * 72 * RAD)].map(
        (v) => v * lerp(cap, Math.min(hub, 0.3), 0.55),
      );
      sheet.flat(disc(0.032, dx, dh), '#1b1c1f');
      sheet.flat(disc(0.017, dx, dh), '#a9aeb5');
    }
  }
  sheet.flat(disc(cap + 0.012), '#1b1c1f');
  metal(disc(cap), rim.capColour ?? '#53585f', (r) => (r / cap) ** 2 * 0.8);
  if (kind === 'searched') sheet.flat(ring(1 - (SEARCH_RING.pixels * sheet.pixel) / radius, 1), SEARCH_RING.colour);
}

function circle(pen: Pen, radius: number, x = 0, y = 0): void {
  pen.beginPath();
  pen.arc(x, y, radius, 0, 7);
}

function sidewall(pen: Pen, outer: number, rim: Rim): void {
  pen.fillStyle = withStops(pen.createRadialGradient(0, 0, 1, 0, 0, outer), TYRE);
  pen.fillRect(-2, -2, 4, 4);
  pen.fillStyle = '#121214';
  for (let i = 0; i < rim.spokes * Math.round(64 / rim.spokes); i++) {
    pen.rotate((2 * Math.PI) / (rim.spokes * Math.round(64 / rim.spokes)));
    pen.fillRect(outer * 0.962, -0.008, 0.1, 0.016);
  }
  if (!rim.whitewall) return;
  circle(pen, 1.1 + rim.whitewall / 2);
  pen.lineWidth = rim.whitewall;
  pen.strokeStyle = '#dedbd2';
  pen.stroke();
}

function brake(pen: Pen, degrees: number): void {
  circle(pen, 0.74);
  pen.fillStyle = withStops(
    pen.createRadialGradient(0, 0, 0, 0, 0, 0.74),
    '0:#15171a 0.5:#1b1d21 0.54:#33373c 0.92:#42464c 1:#24272b',
  );
  pen.fill();
  pen.beginPath();
  pen.arc(0, 0, 0.68, (degrees - 20) * RAD, (degrees + 20) * RAD);
  for (const [width, style] of [
    [0.28, '#08080a'],
    [0.24, '#c01818'],
  ] as const) {
    pen.lineWidth = width;
    pen.strokeStyle = style;
    pen.stroke();
  }
}

function spokes(pen: Pen, rim: Rim, hub: number): void {
  for (let i = 0; i < rim.spokes; i++) {
    for (const [from, to, offFrom, offTo, wideFrom, wideTo] of rim.arms) {
      pen.beginPath();
      for (const along of steps(-1, 1, 22)) {
        const t = 1 - Math.abs(along);
        const half = lerp(wideFrom, wideTo, smoothstep(0, 1, t)) * (1 - 0.12 * Math.sin(t * Math.PI));
        pen.lineTo(lerp(offFrom, offTo, t) + Math.sign(along) * half, lerp(from, to + 0.05, t));
      }
      pen.fill();
    }
    pen.rotate((2 * Math.PI) / rim.spokes);
  }
  circle(pen, hub);
  pen.fill();
}
