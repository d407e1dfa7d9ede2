// The metal is kept as its tilt at every pixel, not as a shape: lines along the side, rounded ends, arches, creases.
import { clamp, lerp, profile, RAD, smoothstep } from '../draw/curves';
import { blur } from '../draw/mask';
import type { Body, Hub } from './body';

/** How far a crease is rounded, mm: in the middle of the car and at its ends. */
const CREASE = 5;
const FADED = 26;
/** Radius of the body's bulge in plan, mm. */
const PLAN_RADIUS = 12000;

export function sculpt(body: Body): void {
  const { car } = body;
  sideLines(body);
  for (const [shape, above, below, reach] of car.creases ?? []) crease(body, shape, above, below, reach);
  for (const [shape, height, softness] of car.swells ?? []) swell(body, shape, height, softness);
  roundEnd(body, 1, car.noseRound);
  roundEnd(body, -1, car.tailRound);
  for (const hub of body.hubs) if (!(car.spat && hub === body.hubs[0])) flare(body, hub);
  roundEdge(body);
}

function sideLines(body: Body): void {
  const { full, car } = body;
  const lines = car.side.map(([place, below, above]) => ({
    height:
      typeof place === 'number'
        ? (x: number) => lerp(car.sill, body.belt(x), place)
        : profile(place, body.anchors, 500),
    below: profile(below, body.anchors),
    above: profile(above, body.anchors),
  }));
  const last = lines.length - 1;
  const tops = Float32Array.from({ length: full.w }, (_, i) => body.top(body.xOf(full.x + i)));
  const roof = tops.slice();
  blur(roof, full.w, 1, 40 * body.k);
  for (let column = full.x; column < full.x + full.w; column++) {
    const x = body.xOf(column);
    const heights = lines.map((line) => line.height(x));
    const [below, above] = [lines.map((line) => line.below(x)), lines.map((line) => line.above(x))];
    const belt = heights[last];
    const top = Math.max(roof[column - full.x], belt + 20);
    // The cabin's sides lean in a little; bonnet and boot lid lie nearly flat.
    const cabin = lerp(21, 2, smoothstep(60, 300, top - belt));
    const degrees = (h: number): number => {
      if (h >= belt) {
        const up = Math.min(1, (h - belt) / (top - belt));
        return cabin + 13 * up + 8 * up ** 6;
      }
      let i = last - 1;
      while (i > 0 && h < heights[i]) i--;
      const share = clamp((h - heights[i]) / Math.max(1, heights[i + 1] - heights[i]), 0, 1);
      // The shoulder turns up early, so that it mirrors the soft box clear of the window's edge.
      return lerp(above[i], below[i + 1], i === last - 1 && below[last] > above[i] ? share ** 0.55 : share);
    };
    const first = Math.max(full.y, Math.floor(body.row(tops[column - full.x] + 30)));
    const angles = Float32Array.from({ length: full.y + full.h - first }, (_, i) => degrees(body.hOf(first + i)));
    // Pressed lines are crisp along the doors and run out towards both ends.
    const away = Math.abs(x - car.wheelbase / 2) / car.wheelbase;
    blur(angles, 1, angles.length, lerp(CREASE, FADED, smoothstep(0.2, 0.75, away)) * body.k);
    angles.forEach((angle, i) => {
      const at = (first + i) * body.w + column;
      body.tiltX[at] = (x - car.wheelbase / 2) / PLAN_RADIUS;
      body.tiltY[at] = Math.tan(Math.min(angle, 75) * RAD);
    });
  }
}

function crease(body: Body, shape: string, above: number, below: number, reach: number): void {
  const points = body.points(shape, false);
  const height = profile(shape, body.anchors, 400);
  const [from, to] = [points[0][0], points[points.length - 1][0]];
  const fadeOver = Math.min(320, (to - from) / 3);
  for (let column = Math.ceil(body.column(from)); column < body.column(to); column++) {
    const x = body.xOf(column);
    const h = height(x);
    const strength = smoothstep(0, fadeOver, x - from) * smoothstep(0, fadeOver, to - x);
    for (let row = Math.ceil(body.row(h + reach)); row < Math.min(body.h, body.row(h - reach)); row++) {
      const off = body.hOf(row) - h;
      const angle = lerp(below, above, smoothstep(-6, 6, off));
      body.tiltY[row * body.w + column] += Math.tan(angle * RAD) * strength * (1 - Math.abs(off) / reach) ** 2;
    }
  }
}

function swell(body: Body, shape: string, height: number, softness: number): void {
  const relief = body.area(body.points(shape, true, 120)).soft(softness * body.k);
  const gain = (height * body.k) / 2;
  for (let y = Math.max(0, relief.y); y < Math.min(body.h, relief.y + relief.h); y++) {
    for (let x = Math.max(0, relief.x); x < Math.min(body.w, relief.x + relief.w); x++) {
      body.tiltX[y * body.w + x] -= gain * (relief.at(x + 1, y) - relief.at(x - 1, y));
      body.tiltY[y * body.w + x] += gain * (relief.at(x, y + 1) - relief.at(x, y - 1));
    }
  }
}

/** The rounding in plan towards the nose (1) or the tail (-1). */
function roundEnd(body: Body, way: 1 | -1, length: number): void {
  const { full } = body;
  const end = way > 0 ? body.size.x1 : body.size.x0;
  const highest = body.belt(end - way * 120) - 30;
  const edge = Float32Array.from({ length: full.h }, (_, i) => {
    const h = clamp(body.hOf(full.y + i), body.car.sill + 170, Math.max(highest, body.car.sill + 180));
    return body.column(way > 0 ? body.nose(h) : body.tail(h));
  });
  blur(edge, 1, edge.length, 60 * body.k);
  const reach = length * body.k;
  edge.forEach((at, i) => {
    for (let d = -60; d < reach; d++) {
      const column = Math.round(at) - way * d;
      if (column < 0 || column >= body.w) continue;
      const t = clamp(1 - (way * (at - column)) / reach, 0, 1);
      body.tiltX[(full.y + i) * body.w + column] += way * (0.7 * t * t + 0.9 * t ** 7);
    }
  });
}

/** Near an arch the side's own lines give way to a swelling that ends in a flat lip. */
function flare(body: Body, hub: Hub): void {
  const [width, degrees, lip] = body.car.flare;
  const reach = (hub.arch + width + lip) * 1.2;
  for (let row = Math.ceil(body.row(hub.h + reach)); row < Math.min(body.h, body.row(0)); row++) {
    for (
      let column = Math.max(0, Math.ceil(body.column(hub.x - reach)));
      column < Math.min(body.w, body.column(hub.x + reach));
      column++
    ) {
      const [x, h] = [body.xOf(column), body.hOf(row)];
      const past = body.pastArch(hub, x, h);
      const t = (past - lip) / width;
      if (past < -10 || t >= 1) continue;
      const distance = Math.hypot(x - hub.x, h - hub.h);
      const [outX, outH] = [(x - hub.x) / distance, (h - hub.h) / distance];
      const onSlope = smoothstep(-4, 4, past - lip);
      const slope = Math.tan(degrees * RAD) * 1.25 * onSlope * (1 - 0.55 * Math.max(0, t));
      const share = (1 - smoothstep(0, 1, t)) * lerp(1, smoothstep(-0.1, 0.9, outH), onSlope);
      const i = row * body.w + column;
      body.tiltX[i] = lerp(body.tiltX[i], slope * outX, share);
      body.tiltY[i] = lerp(
        body.tiltY[i],
        lerp(-0.05 + 0.15 * outH, slope * outH + Math.min(0, body.tiltY[i]) * (1 - Math.abs(outH)), onSlope),
        share,
      );
    }
  }
}

/** Sheet metal turns away at the outline. */
function roundEdge(body: Body): void {
  const { inward, full } = body;
  const reach = body.car.edge * body.k;
  for (let y = full.y; y < full.y + full.h; y++) {
    for (let x = full.x; x < full.x + full.w; x++) {
      const depth = inward.at(x, y);
      if (depth <= 0.05 || depth >= reach) continue;
      const sine = 0.9 * (1 - depth / reach);
      const [gx, gy] = [inward.at(x + 4, y) - inward.at(x - 4, y), inward.at(x, y + 4) - inward.at(x, y - 4)];
      const slope = sine / Math.sqrt(1 - sine * sine) / (Math.hypot(gx, gy) || 1);
      body.tiltX[y * body.w + x] -= gx * slope;
      body.tiltY[y * body.w + x] += gy * slope * (gy > 0 ? 1 : 0.4);
    }
  }
}
