/** Five other looks of the slipstream, which only a test switch shows. */

import { clamp01, lerp, smoothstep } from '../../../core/math';
import { cached } from '../../../shell/cache';
import type { Stops } from '../../../shell/draw/shapes';
import { box, radialGradient } from '../../../shell/draw/shapes';
import { PXM } from '../../../shell/raceLayout';
import { bake } from '../../bake';
import { hash } from '../../hash';
import { aroundOwnCar, draFrac, draTop, GOLDEN, NO_DASH, strokeAt } from './outline';

const STEP = 14;
/**
 * With STEP this limits a path to 78 steps of 14, or 1092 units, so one laid from lead + 130
 * reaches the end at -90 only for leads up to 872.
 */
const MOST_POINTS = 79;
/** The ends of a car's flat roof, and its height. */
const ROOF = { rear: 32, front: 85, y: -1 };
const NOSE = 153;

/** This frame's wake: the car ahead, both ends, intensity and speed as 0..1, effects level and game time. */
const wake = { lead: 0, from: 0, to: 0, power: 0, pace: 0, level: 0, t: 0 };
/** The path in hand, as x, y, x, y… */
const path = { pts: new Float32Array(2 * (MOST_POINTS + 1)), n: 0 };
const dash = [0, 0];

function draBlob(rgb: string, softStop: number): HTMLCanvasElement {
  const stops: Stops = [
    [0, `rgba(${rgb},1)`],
    [softStop, `rgba(${rgb},0.45)`],
    [1, `rgba(${rgb},0)`],
  ];
  return bake(64, 64, 1, () => box(radialGradient(32, 32, 0, 32, stops), 0, 0, 64, 64));
}

const draInit = () => ({
  puff: draBlob('255,255,255', 0.35),
  dark: draBlob('40,44,52', 0.5),
  gold: draBlob('255,170,40', 0.25),
  cyan: draBlob('120,255,255', 0.2),
});
type Blobs = ReturnType<typeof draInit>;
const blobs = cached('lasting', draInit);

function blob(
  c: CanvasRenderingContext2D,
  name: keyof Blobs,
  alpha: number,
  x: number,
  y: number,
  rx: number,
  ry = rx,
): void {
  c.globalAlpha = clamp01(alpha * wake.power);
  c.drawImage(blobs()[name], x - rx, y - ry, 2 * rx, 2 * ry);
}

/**
 * Lays a path from `startX` to the wake's end: `over` above the car ahead (or from `startY` behind it), waving by
 * `wave` through the gap, and `overOwn` above the own roof.
 */
function draPath(
  over: number,
  overOwn: number,
  startX: number,
  startY: number | null,
  wave: number,
  phase: number,
): void {
  // A path that starts behind the car ahead has left it at once, so its exit is its start.
  // drawDraftAlt demands a lead over 120, which keeps even the lowest start, lead - 16, ahead of
  // ROOF.front and the divisor below positive.
  const exitX = startY === null ? wake.lead + ROOF.rear : startX;
  const exitY = startY ?? ROOF.y - over;
  const roofY = ROOF.y - overOwn;
  // A start already behind `wake.to` leaves the path empty, as happens to the two lower stripes
  // while the wake is still short. draStroke then finds no points to join.
  path.n = 0;
  for (let x = startX; x >= wake.to && path.n < MOST_POINTS; x -= STEP) {
    const along = (exitX - x) / (exitX - ROOF.front);
    // The default is the own roof, from which the path sinks behind x = 32 by 0.16 a unit: at x =
    // -68 it lies 16 lower.
    let y = roofY + 0.16 * Math.max(0, ROOF.rear - x);
    // `along` runs from 0 at the exit to 1 at the front of the own roof. The factor sin(π · along)
    // is therefore 0 at both ends of the gap, and the wave cannot tear the path from what lies
    // before or after it.
    if (x > exitX) y = draTop(x - wake.lead) - over;
    else if (x > ROOF.front)
      y =
        lerp(exitY, roofY, smoothstep(along)) +
        wave * Math.sin(Math.PI * along) * Math.sin(0.05 * x - 9 * wake.t + phase);
    path.pts[2 * path.n] = x;
    path.pts[2 * path.n++ + 1] = y;
  }
}

/** Strokes the part of the path between two shares of its length, moved down by `dy`. */
function draStroke(
  c: CanvasRenderingContext2D,
  colour: string,
  alpha: number,
  width: number,
  from = 0,
  to = 1,
  dy = 0,
): void {
  // Shares count points, which stand evenly in x. They are cut to the path's ends, and a stretch
  // wholly outside draws nothing, which wind needs for threads that enter and leave.
  const last = path.n - 1;
  c.beginPath();
  for (let i = Math.max(0, Math.round(from * last)); i <= Math.min(last, Math.round(to * last)); i++)
    c.lineTo(path.pts[2 * i], path.pts[2 * i + 1] + dy);
  strokeAt(c, colour, alpha * wake.power, width);
}

/** Dashes that run backwards with the speed. */
function runDashes(c: CanvasRenderingContext2D, length: number, gap: number, shift: number): void {
  dash[0] = length;
  dash[1] = gap;
  c.setLineDash(dash);
  // The path is laid from front to rear, so a falling offset moves the dashes backwards, at 260
  // units/s for pace 0 and 680 for pace 1. Taking the remainder by one period changes nothing
  // visible.
  c.lineDashOffset = -(wake.t * (260 + 420 * wake.pace) + shift) % (length + gap);
}

/** Where, from 0 to 1, the thing of this number is on its way. */
const travelled = (index: number, perSecond: number): number =>
  draFrac(wake.t * perSecond * (1 + wake.pace) + index * GOLDEN);

// biome-ignore format: a table
const STRIPES = [
  { over: 6, overOwn: 7, x: 130, y: null }, { over: 2.5, overOwn: 4, x: 130, y: null }, { over: -0.5, overOwn: 1.5, x: 130, y: null },
  { over: 0, overOwn: 10, x: -12, y: 11 }, { over: 0, overOwn: 13, x: -16, y: 19 },
];

function stripes(c: CanvasRenderingContext2D): void {
  for (let i = 0; i < (wake.level === 0 ? 4 : 5); i++) {
    const { over, overOwn, x, y } = STRIPES[i];
    draPath(over, overOwn, wake.lead + x, y, 1.5, i);
    c.setLineDash(NO_DASH);
    draStroke(c, '#e0ffff', 0.22, 1.6);
    runDashes(c, 16 + 34 * wake.pace, 46 + 20 * (1 - wake.power), 37 * i);
    draStroke(c, '#fff', 0.8, 1.1);
  }
}

const SMOKE = { lines: [4, 6, 7], puffs: [6, 10, 14] };

function smoke(c: CanvasRenderingContext2D): void {
  const { lead, level } = wake;
  // The shade reaches 20 units past both the own nose and the tail of the car ahead: at a lead of
  // 300 its half-width is 93.5.
  blob(c, 'dark', 0.3, (lead + NOSE) / 2, 26, Math.max(20, (lead - NOSE) / 2 + 20), 26);
  for (let i = 0; i < SMOKE.lines[level]; i++) {
    draPath(1 + 2.2 * i, 2 + 2.6 * i, wake.from, null, 3 + i, 1.3 * i);
    draStroke(c, '#a8def5', 0.6, 0.8, 0, 0.45);
    draStroke(c, '#a8def5', 0.25, 0.8, 0.45, 1);
  }
  for (let i = 0; i < SMOKE.puffs[level]; i++) {
    const way = travelled(i, 0.7);
    const x = lerp(lead - 10, 120, way);
    if (x < wake.to) continue;
    const y = 16 + 16 * way * Math.sin(2.4 * i + 3 * wake.t);
    const radius = 5 + 12 * way;
    const fade = Math.sin(Math.PI * way);
    blob(c, 'puff', 0.3 * fade, x, y, radius);
    c.beginPath();
    c.arc(x, y, 0.6 * radius, i - 7 * wake.t, i - 7 * wake.t + 3.6);
    strokeAt(c, '#fff', 0.35 * fade * wake.power, 0.7);
  }
}

const HEAT = { bands: [3, 5, 5], sparks: [20, 32, 46] };

function heat(c: CanvasRenderingContext2D): void {
  const { lead, level, t } = wake;
  blob(c, 'gold', 0.6 + 0.15 * Math.sin(23 * t), lead - 18, 41, 26, 12);
  for (let i = 0; i < HEAT.bands[level]; i++) {
    c.beginPath();
    for (let x = lead - 15; x > Math.max(wake.to, NOSE - 30); x -= 6)
      c.lineTo(x, 6 + 8 * i + 2.2 * Math.sin(0.16 * x + 17 * t + 2 * i));
    strokeAt(c, i % 2 ? '#000' : '#fff', 0.1 * wake.power, 5);
  }
  // A weaker wake has fewer sparks as well as fainter ones: at level 0 and power 0.5 the bound is
  // 13.5, which gives 14.
  for (let i = 0; i < HEAT.sparks[level] * (0.35 + 0.65 * wake.power); i++) {
    const way = travelled(i, 0.6 + 0.5 * hash(i));
    const x = lerp(lead - 18, wake.to, way);
    const y = 41 + (22 - 84 * hash(i + 50)) * Math.sqrt(way);
    c.beginPath();
    c.moveTo(x, y);
    c.lineTo(x + 5 + 12 * wake.pace, y + 0.5);
    strokeAt(c, i % 2 ? '#ff8a2a' : '#ffd166', (1 - way) * wake.power, 1.1);
  }
}

const ION = { strands: [8, 12, 16], sparks: [5, 8, 12], colours: ['#4ef5ff', '#ff5ce1', '#5a8cff'] };

function ion(c: CanvasRenderingContext2D): void {
  const { lead, level } = wake;
  const width = 20 + 3 * Math.sin(9 * wake.t);
  // One path serves all strands; each is only shifted upwards by its share of `width`, which
  // pulses between 17 and 23.
  draPath(3, 3, wake.from, null, 2, 0);
  for (let i = 0; i < ION.strands[level]; i++) {
    runDashes(c, 20 + 50 * hash(i), 30 + 40 * hash(i + 20), 53 * i);
    draStroke(c, ION.colours[i % 3], 0.55, 0.7 + hash(i + 40), 0, 1, -width * draFrac(i * GOLDEN));
  }
  runDashes(c, 60, 90, 0);
  draStroke(c, '#e8ffff', 0.7, 1, 0, 1, -width);
  for (let i = 0; i < ION.sparks[level] && path.n > 0; i++) {
    const point = 2 * Math.floor(travelled(i, 0.9) * path.n);
    blob(c, 'puff', 0.95, path.pts[point], path.pts[point + 1] - width * hash(i + 60), 2.5);
  }
  blob(c, 'cyan', 0.45, lead + NOSE, 28, 22);
  blob(c, 'cyan', 0.8, lead + NOSE, 28, 9);
}

const WIND = { threads: [5, 6, 7], pieces: 6 };

function wind(c: CanvasRenderingContext2D): void {
  const { t } = wake;
  draPath(3, 5, wake.from, null, 4, 0);
  for (let i = 0; i < WIND.threads[wake.level]; i++) {
    const length = 0.25 + 0.2 * hash(i);
    // The start runs from -length up to 1, so a thread slides in at the front and has fully left
    // at the rear before it begins again.
    const start = travelled(i, 0.5 + 0.3 * hash(i + 12)) * (1 + length) - length;
    for (let piece = 0; piece < WIND.pieces; piece++) {
      // A stroke has a single width, so the thread is cut in six to thin out: the taper is 0.26
      // for the end pieces and 0.97 for the middle two.
      const taper = Math.sin((Math.PI * (piece + 0.5)) / WIND.pieces);
      const dy =
        0.5 * Math.sin(11 * t + i) + 0.3 * Math.sin(17 * t + 2 * i) + 1.5 * Math.sin(0.9 * t) - 14 * hash(i + 24);
      const from = start + (length * piece) / WIND.pieces;
      draStroke(c, '#f2fbff', 0.7 * taper, 0.3 + 1.3 * taper, from, from + length / WIND.pieces, dy);
    }
  }
}

/**
 * The order is that of the names in DRAFT_ALT_AD after its first, and drawDraftSec takes the
 * length as the highest style that belongs here.
 */
export const TRIAL_STYLES = [stripes, smoke, heat, ion, wind];

/** `style` counts from 1. */
export function drawDraftAlt(
  c: CanvasRenderingContext2D,
  style: number,
  strength: number,
  time: number,
  kmh: number,
  effects: number,
  lead: number,
): void {
  if (!(strength > 0 && lead > 120 && Number.isFinite(lead))) return;
  const k = Math.min(1, strength);
  // Stays 1 up to a lead of 175 and falls to 0 at 18 * PXM.
  const nearness = clamp01(1 - (lead - 175) / (18 * PXM - 175));
  wake.lead = lead;
  wake.from = lead + 130;
  // At full strength the end lies at -90, behind the own tail; near zero it almost meets the
  // start, so the wake grows backwards.
  wake.to = lerp(wake.from, -90, smoothstep(k));
  // Must be read before anything is drawn: blob and strokeAt overwrite globalAlpha, so the
  // caller's opacity lives on only in this product. Distance takes away at most 70 %.
  wake.power = c.globalAlpha * k * (0.3 + 0.7 * nearness);
  wake.pace = clamp01((kmh - 100) / 200);
  // Serves as an index into tables of three, so it must be 0, 1 or 2.
  wake.level = effects;
  wake.t = time;
  c.save();
  aroundOwnCar(c, -170, -90, wake.from + 200, 200);
  TRIAL_STYLES[style - 1](c);
  c.restore();
}
