/** The air that leaves the roof of the car ahead, falls through the gap as a wake, and parts round the own car. */

import { finite } from '../../../core/json';
import { clamp, clamp01, lerp, smoothstep } from '../../../core/math';
import { cached } from '../../../shell/cache';
import type { Stops } from '../../../shell/draw/shapes';
import { box, fillPath, strokePath, verticalGradient, withStops } from '../../../shell/draw/shapes';
import { bake } from '../../bake';
import { aroundOwnCar, draFrac, GOLDEN, strokeAt } from './outline';

/** Just ahead of the own car's nose, and where the flow ends behind it. */
const NOSE = 160;
const TAIL = -110;
/** The flow's height at the tail of the car ahead. */
const WAKE_Y = 7;
const CONE = { w: 512, h: 128, tipY: 39 };

/** By effects level. */
const LINES = [2, 3, 4];
const MOTES = [12, 18, 24];
const CURLS = [1, 2, 2];

// biome-ignore format: a table
const LAYERS = [
  { shift: 3, length: 26, stretch: 32, shade: 0.18, shadeWidth: 1.7, colour: '#89BEDB', light: 0.31, width: 0.62,
    mote: '#9FD3EF', moteSpeed: 0.94, moteSize: 0.55, moteLight: 0.38 },
  { shift: 0, length: 34, stretch: 42, shade: 0.34, shadeWidth: 2.8, colour: '#E1F5FF', light: 0.64, width: 1.12,
    mote: '#EAF9FF', moteSpeed: 1.04, moteSize: 0.85, moteLight: 0.76 },
];

/** This frame's flow. */
const flow = {
  /** Its x at the windscreen of the car ahead, at that car's tail, and where it has parted. */
  source: 0,
  rear: 0,
  mouth: 0,
  /** Its whole length, and how much of it shows. */
  span: 0,
  shown: 0,
  /** Speed as 0..1 and in units/s. */
  pace: 0,
  speed: 0,
  /** Factor on all widths, opacity, and game time. */
  thin: 0,
  alpha: 0,
  t: 0,
};

/** The streamline in hand: over or under the own car, how far out, and its wave's phase. */
const stream = { above: true, offset: 0, phase: 0 };

function takeStream(index: number, offset: number, phase: number): void {
  stream.above = index % 2 === 0;
  stream.offset = offset;
  stream.phase = phase;
}

/** The streamline's y at a distance from the source. */
function streamY(distance: number): number {
  const { source, rear, mouth } = flow;
  const x = source - distance;
  if (x >= rear) {
    const along = clamp01(distance / (source - rear));
    return 12 - 5 * along + along * (1 - along) * (2.4 * Math.sin(stream.phase + 0.035 * distance) - 70);
  }
  const beside =
    (stream.above ? -14 - stream.offset : 61 + stream.offset) + 1.35 * Math.sin(stream.phase + 0.028 * distance);
  return lerp(WAKE_Y, beside, smoothstep((rear - x) / (rear - mouth)));
}

function paintCone(c: CanvasRenderingContext2D): void {
  const { w, h, tipY } = CONE;
  const across = (stops: Stops) => withStops(c.createLinearGradient(0, 0, w, 0), stops);
  c.moveTo(0, 9);
  c.bezierCurveTo(w / 3, 9, (2 * w) / 3, tipY, w, tipY);
  c.bezierCurveTo((2 * w) / 3, tipY, w / 3, 102, 0, 102);
  fillPath(
    verticalGradient(5, 108, [
      [0, 'rgba(112,192,235,0)'],
      [0.14, 'rgba(89,170,220,0.065)'],
      [0.34, 'rgba(151,215,246,0.02)'],
      [0.57, 'rgba(151,215,246,0.008)'],
      [0.83, 'rgba(89,170,220,0.055)'],
      [1, 'rgba(112,192,235,0)'],
    ]),
  );
  c.lineCap = c.lineJoin = 'round';
  strokePath('rgba(24,55,77,0.24)', 3);
  strokePath(
    across([
      [0, 'rgba(185,232,255,0)'],
      [0.18, 'rgba(185,232,255,0.23)'],
      [0.65, 'rgba(213,242,255,0.32)'],
      [1, 'rgba(185,232,255,0.04)'],
    ]),
    1,
  );
  c.globalCompositeOperation = 'destination-in';
  box(
    across([
      [0, 'rgba(0,0,0,0)'],
      [0.18, 'rgba(0,0,0,0.85)'],
      [0.65, '#000'],
      [1, 'rgba(0,0,0,0)'],
    ]),
    0,
    0,
    w,
    h,
  );
}

const cone = cached('lasting', () => bake(CONE.w, CONE.h, 1, paintCone));

function drawCone(c: CanvasRenderingContext2D): void {
  const { rear, thin } = flow;
  const left = Math.max(NOSE, flow.source - flow.shown);
  const width = rear - left;
  if (rear <= NOSE + 4 || width <= 0.001) return;
  const slice = (width * CONE.w) / (rear - NOSE);
  c.globalAlpha = flow.alpha * (0.65 + 0.15 * flow.pace);
  c.drawImage(cone(), CONE.w - slice, 0, slice, CONE.h, left, WAKE_Y - CONE.tipY * thin, width, CONE.h * thin);
}

/** Continues the path along the streamline, through its point halfway. */
function curveAlong(c: CanvasRenderingContext2D, from: number, to: number): void {
  const half = (from + to) / 2;
  c.quadraticCurveTo(
    flow.source - half,
    2 * streamY(half) - (streamY(from) + streamY(to)) / 2,
    flow.source - to,
    streamY(to),
  );
}

function drawLine(c: CanvasRenderingContext2D, depth: number, number: number): void {
  const layer = LAYERS[depth];
  const index = number + 4 * depth;
  const length = layer.length + flow.pace * layer.stretch + 5 * (number % 3);
  const cycle = flow.span + length;
  const head = cycle * draFrac((flow.t * flow.speed) / cycle + index * GOLDEN);
  const from = Math.max(0, head - length);
  const to = Math.min(flow.shown, head);
  if (to - from < 0.05) return;
  const middle = (from + to) / 2;
  takeStream(number, 4 * (number >> 1) + layer.shift, 1.73 * index - 0.8 * flow.t);
  c.beginPath();
  c.moveTo(flow.source - from, streamY(from));
  curveAlong(c, from, middle);
  curveAlong(c, middle, to);
  const light = flow.alpha * Math.min(1, (to - from) / 12) * Math.min(1, (flow.shown - middle) / (24 + 0.5 * length));
  strokeAt(c, '#203F58', light * layer.shade, layer.shadeWidth * flow.thin);
  strokeAt(c, layer.colour, light * layer.light, layer.width * flow.thin);
}

function drawCurl(c: CanvasRenderingContext2D, index: number): void {
  const age = draFrac(flow.t * (2.2 + 2.4 * flow.pace) + 0.5 * index);
  const distance = 3 + 27 * age;
  takeStream(0, 0, 1.7 * index);
  const x = flow.source - distance;
  const y = streamY(distance) - 1;
  const z = (0.55 + 0.45 * age) * flow.thin;
  const light = flow.alpha * 16 * (age * (1 - age)) ** 2;
  c.beginPath();
  c.moveTo(x + 3 * z, y + z);
  c.bezierCurveTo(x - z, y - 8 * z, x - 12 * z, y - 7 * z, x - 7 * z, y - z);
  strokeAt(c, '#244B68', light * 0.19, 2.1 * flow.thin);
  strokeAt(c, '#CDEFFF', light * 0.37, 0.8 * flow.thin);
}

function drawMote(c: CanvasRenderingContext2D, index: number): void {
  const { t, span, shown } = flow;
  const layer = LAYERS[(index >> 1) % 2];
  const distance = span * draFrac((t * flow.speed * layer.moteSpeed) / span + index * GOLDEN);
  if (distance >= shown) return;
  takeStream(index, 4 * ((index >> 2) % 2) + layer.shift, 1.73 * index - 0.8 * t);
  const half = layer.moteSize * flow.thin;
  const fade = Math.min(1, distance / 16) * Math.min(1, (shown - distance) / 34);
  c.globalAlpha = flow.alpha * fade * (0.78 + 0.22 * Math.sin(7 * t + 2.3 * index)) * layer.moteLight;
  c.fillStyle = layer.mote;
  c.fillRect(flow.source - distance - half, streamY(distance) - half, 2 * half, 2 * half);
}

/** The flow grows backwards from its source as `strength` goes from 0 to 1. */
export function drawDraftFx(
  c: CanvasRenderingContext2D,
  strength: number,
  time: number,
  kmh: number,
  effects: number,
  lead: number,
): void {
  if (!(strength > 0 && lead > 15 && Number.isFinite(time + lead))) return;
  const k = Math.min(1, strength);
  const speed = clamp(finite(kmh), 100, 360);
  flow.source = lead + 108;
  flow.rear = lead - 15;
  flow.mouth = Math.min(NOSE, flow.rear - 1);
  flow.span = flow.source - TAIL;
  flow.shown = flow.span * smoothstep(k);
  flow.pace = (speed - 100) / 260;
  flow.speed = 165 + 0.95 * speed;
  flow.thin = 0.22 + 0.78 * k;
  flow.alpha = c.globalAlpha * k;
  flow.t = time;
  if (flow.shown <= 0.001) return;

  c.save();
  c.beginPath();
  c.rect(flow.source - flow.shown, -72, flow.shown + 16, 176);
  c.clip();
  aroundOwnCar(c, -164, -72, flow.source + 184, 176);
  drawCone(c);
  for (let depth = 0; depth < LAYERS.length; depth++) for (let i = 0; i < LINES[effects]; i++) drawLine(c, depth, i);
  for (let i = 0; i < CURLS[effects]; i++) drawCurl(c, i);
  for (let i = 0; i < MOTES[effects]; i++) drawMote(c, i);
  c.restore();
}
