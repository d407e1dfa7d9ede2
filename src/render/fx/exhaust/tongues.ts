/** The pictures of exhaust flames: the tongue, and its glow on the ground. */

import { guard } from '../../../core/guard';
import { cached } from '../../../shell/cache';
import type { Stops } from '../../../shell/draw/shapes';
import { disc, fillPath, oval, radialGradient, standAt, withStops } from '../../../shell/draw/shapes';
import { bake, keptGradient } from '../../bake';
import type { Particle } from '../state';

/** The flame's colours (renk) from core to tip. */
export const EGZF_RENK = ['255,250,225', '255,214,110', '255,150,45', '214,62,20', '120,24,10'] as const;

/**
 * `tone` is an index into `EGZF_RENK`, from 0 at the core to 4 at the tip.
 */
const flame = (tone: number, alpha: number): string => `rgba(${EGZF_RENK[tone]},${alpha})`;
const PLAIN_FLAME = flame(2, 0.9);
const FAINTEST = 0.004;
/** Shares of their lives at which a tongue is longest and a glow brightest. */
const TONGUE_PEAK = 0.22;
const GLOW_PEAK = 0.2;

/** How far a tongue bulges, where along its length, and how its tip curls. */
const SHAPES = [
  { bulge: 9, at: 0.34, curl: 0 },
  { bulge: 10.5, at: 0.28, curl: -3 },
  { bulge: 8, at: 0.4, curl: 3 },
];

/**
 * The root lies on the picture's left edge and the axis at y = 24, half its height. `drawTongue`
 * relies on both to put the flame on the pipe's end.
 */
function bakeTongue({ bulge, at, curl }: (typeof SHAPES)[number]): HTMLCanvasElement {
  return bake(128, 48, 1, (c) => {
    const lengthwise = (end: number, stops: Stops) => withStops(c.createLinearGradient(0, 0, end, 0), stops);
    c.save();
    // Flattens the halo to 0.42 of its height about y = 24, which stays where it is (0.42 * 24 +
    // 13.92 = 24). The radius of 46 becomes about 19 upwards and downwards, which fits into the 48
    // pixels.
    c.transform(1, 0, 0, 0.42, 0, 24 * (1 - 0.42));
    disc(
      radialGradient(34, 24, 2, 46, [
        [0, flame(2, 0.38)],
        [1, flame(3, 0)],
      ]),
      34,
      24,
      46,
    );
    c.restore();

    // For the first shape these control points lie at about 43 and 83 of 126. The nearer one
    // stands out by twice the bulge, so the flame is fattest towards its root.
    const [near, far] = [126 * at, 126 * (at + 0.32)];
    c.beginPath();
    c.moveTo(0, 21.5);
    // Out along the upper edge to the tip, then back along the lower one; the curl shifts the tip
    // and the far control points together.
    c.bezierCurveTo(near, 24 - 2 * bulge, far, 24 - bulge + curl, 126, 24 + curl);
    c.bezierCurveTo(far, 24 + bulge + curl, near, 24 + 2 * bulge, 0, 26.5);
    fillPath(
      lengthwise(126, [
        [0, flame(0, 1)],
        [0.16, flame(1, 0.96)],
        [0.42, flame(2, 0.88)],
        [0.74, flame(3, 0.6)],
        [1, flame(4, 0)],
      ]),
    );
    oval(
      lengthwise(64, [
        [0, flame(0, 0.95)],
        [0.55, flame(1, 0.55)],
        [1, flame(1, 0)],
      ]),
      24,
      24,
      22,
      3.6,
    );
  });
}

const bakeTongues = () => SHAPES.map(bakeTongue);

/** The three tongues; false where they cannot be made. */
const egzSpr = cached('lasting', () => guard(bakeTongues) ?? false);

/**
 * Painted on a circle of radius 1, so that one gradient serves glows of every size through the
 * scaling in `drawGlow`.
 */
const egzGrad = keptGradient('egzGrad', () =>
  radialGradient(0, 0, 0, 1, [
    [0, 'rgba(255,138,40,1)'],
    [0.4, 'rgba(255,110,30,0.4)'],
    [1, 'rgba(255,90,20,0)'],
  ]),
);

/**
 * The tongue shoots out from 0.55 of its length to all of it, then shrinks back while it fades. At
 * age 0.61 `fading` is 0.39 / 0.78 = 0.5, which gives half the opacity and a reach of 0.775.
 */
function drawTongue({ x, y, a = 1, ang = 0, L = 0, H = 0, v = 0, add }: Particle, age: number): void {
  const fading = Math.max(0, age - TONGUE_PEAK) / (1 - TONGUE_PEAK);
  const opacity = a * (1 - fading);
  if (opacity <= FAINTEST) return;
  const reach = age < TONGUE_PEAK ? 0.55 + (0.45 * age) / TONGUE_PEAK : 1 - 0.45 * fading;
  const length = L * reach;
  const height = H * (0.8 + 0.2 * reach);
  const tongues = egzSpr();
  const ctx = standAt(x, y);
  ctx.rotate(ang);
  // Multiplied, not set, so that the opacity given by the caller still counts.
  ctx.globalAlpha *= opacity;
  if (add) ctx.globalCompositeOperation = 'lighter';
  if (tongues) ctx.drawImage(tongues[v % tongues.length], 0, -height / 2, length, height);
  else oval(PLAIN_FLAME, 0.45 * length, 0, 0.5 * length, 0.3 * height);
  ctx.restore();
}

function drawGlow({ x, y, a = 1, rx = 1, ry = 1 }: Particle, age: number): void {
  // Rises in a straight line to the peak and falls to 0 at the end: half strength at age 0.1 and
  // again at 0.6.
  const opacity = a * (age < GLOW_PEAK ? age / GLOW_PEAK : (1 - age) / (1 - GLOW_PEAK));
  if (opacity <= FAINTEST) return;
  const ctx = standAt(x, y);
  ctx.scale(rx, ry);
  ctx.globalAlpha *= opacity;
  ctx.globalCompositeOperation = 'lighter';
  disc(egzGrad(), 0, 0, 1);
  ctx.restore();
}

/** Draws (çiz) a particle that is an exhaust's (egzoz) flame or glow. */
export function egzFlCiz(p: Particle): void {
  // Held at 1, since a greater age would make the opacities negative.
  const age = Math.min(1, p.life / p.max);
  if (p.fl === 1) drawTongue(p, age);
  else drawGlow(p, age);
}
