/** Rain on the windscreen: drops that land, grow, slide and merge until the wipers take them. */

import { lerp } from '../../../core/math';
import { between } from '../../../core/random';
import { weather, YAG } from '../../../drive/weather/state';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { GFX_DROPS } from '../../../shell/tiers.data';
import { KMH_PER_MS } from '../../../vehicle/constants';
import { S } from '../../../vehicle/state';
import { removeAt } from '../emit';
import type { GlassDrop } from './glassSprites';
import { DropTrail, RESTING, wxGlassDraw } from './glassSprites';
import { bladePassed, drawWipers, moveWipers } from './wipers';

/** The layer is switched off on every tier. */
export const WINDSCREEN = { on: false };

export const DROPS: GlassDrop[] = [];

const LARGEST = 6.5;
const BOTTOM = ROAD_Y + ROAD_H;
/** Drops merge in every third frame. */
let FRAME_N3 = 0;

/** Wipes the rain drops (`DROPS`) off the glass. */
export function clearScreenDrops(): void {
  DROPS.length = 0;
}

function land(): void {
  // One drop in twelve or so is large and above any `thr`, so it slides at once; a small one may
  // first have to grow.
  const r = Math.random() < 0.08 ? between(4, 6) : between(1.6, 3.4);
  DROPS.push({
    x: between(0, shell.DW),
    y: between(ROAD_Y, BOTTOM),
    r,
    vx: 0,
    vy: 0,
    t: 0,
    thr: between(2, 3.4),
    tr: new DropTrail(),
    ku: 0,
  });
}

/**
 * Joins a drop with at most one other, since after the removal `index` may no longer point at it.
 * The touch test compares boxes, not circles.
 */
function mergeWithEarlier(index: number): void {
  const a = DROPS[index];
  for (let i = index - 1; i >= 0; i--) {
    const b = DROPS[i];
    if (Math.max(Math.abs(a.x - b.x), Math.abs(a.y - b.y)) >= a.r + b.r) continue;
    const larger = a.r >= b.r ? a : b;
    // The areas add up: radii 3 and 4 give 5, while 4 and 6 would give 7.2 and stop at 6.5.
    larger.r = Math.min(LARGEST, Math.hypot(a.r, b.r));
    larger.x = (a.x + b.x) / 2;
    larger.y = Math.max(a.y, b.y);
    removeAt(DROPS, larger === a ? i : index);
    return;
  }
}

/** `wind` is 1 at 100 km/h. */
function accelerate(d: GlassDrop, wind: number, dt: number): void {
  const excess = d.r - d.thr;
  const fall = excess > 0 ? 22 + 34 * excess ** 2 : 0;
  // Wind pushes small drops harder: 90 at radius 2, 60 at radius 6. One below its threshold takes
  // only 35% of that up to 30 km/h.
  const blown = wind * (45 + 90 / d.r) * (excess <= 0 && wind <= 0.3 ? 0.35 : 1);
  const dx = -1.2 * wind;
  // Straight down at a standstill, almost sideways at 100 km/h. It stays at 0.15 or more, so the
  // direction never has zero length.
  const dy = 1 - 0.85 * Math.min(1, wind);
  const speed = (fall + blown) / Math.hypot(dx, dy);
  d.vx = lerp(d.vx, dx * speed, Math.min(1, 4 * dt));
  d.vy = lerp(d.vy, dy * speed, Math.min(1, 4 * dt));
}

function slide(d: GlassDrop, dt: number): void {
  const { tr } = d;
  const speed = Math.hypot(d.vx, d.vy);
  if (speed <= RESTING) {
    tr.shorten();
    return;
  }
  d.x += d.vx * dt;
  d.y += d.vy * dt;
  if (shell.EQN < 2) tr.length = 0;
  else if (!tr.length || Math.hypot(d.x - tr.x(tr.length - 1), d.y - tr.y(tr.length - 1)) >= 4) tr.add(d.x, d.y);
  // The radius check keeps a drop that has dried below 1.6 from being raised to it again.
  if (speed > 20 && d.r > 1.6) d.r = Math.max(1.6, d.r - 0.18 * dt);
}

/** A drop that has been in a tunnel goes on drying. */
function dry(d: GlassDrop, dt: number): void {
  // At `YAG.t` 1 a drop with `thr` 2 is gone after 1.4 s, one with 3.4 after about 2.7 s.
  d.ku += (dt * Math.max(YAG.t, 0.5)) / (1.4 + 0.9 * (d.thr - 2));
  d.r = Math.max(1.2, d.r - 0.6 * dt);
  if (Math.random() < 6 * dt) d.tr.shorten();
}

const offGlass = ({ x, y }: GlassDrop): boolean => y > BOTTOM + 6 || y < ROAD_Y - 8 || x < -8 || x > shell.DW + 8;

function moveDrops(dt: number): void {
  const wind = (Math.abs(S.speed) * KMH_PER_MS) / 100;
  const falling = weather.RAINY ? YAG.y : 0;
  // A rate per second turned into a chance per frame: at 100 km/h with `falling` 1 it is 7.5 * dt,
  // or 0.125 at 60 frames a second.
  if (DROPS.length < GFX_DROPS[shell.EQN] && Math.random() < (5 + 2.5 * wind) * falling * dt) land();
  if (++FRAME_N3 % 3 === 0) for (let i = DROPS.length - 1; i > 0; i--) mergeWithEarlier(i);
  // Backwards, because drops are removed on the way.
  for (let i = DROPS.length - 1; i >= 0; i--) {
    const d = DROPS[i];
    d.t += dt;
    if (d.r < LARGEST) d.r += (0.55 + 0.3 * wind) * falling * dt;
    accelerate(d, wind, dt);
    slide(d, dt);
    if (YAG.t > 0 || d.ku > 0) dry(d, dt);
    if (d.ku >= 1 || offGlass(d) || bladePassed(d.x, d.y)) removeAt(DROPS, i);
  }
}

export function drawRainScreen(): void {
  if (!WINDSCREEN.on || shell.EQN === 0) DROPS.length = 0;
  if (!WINDSCREEN.on) return;
  const { ctx, DW, FDT } = shell;
  // The wipers go first, so that `bladePassed` tests the drops against this frame's sweep.
  moveWipers(FDT);
  if (shell.EQN > 0) moveDrops(FDT);
  ctx.save();
  ctx.beginPath();
  ctx.rect(0, ROAD_Y, DW, ROAD_H);
  ctx.clip();
  // A new drop fades in over 0.2 s and a drying one fades out: age 0.1 and `ku` 0.2 give 0.4.
  for (const d of DROPS) wxGlassDraw(d, Math.min(1, 5 * d.t) * (1 - d.ku), shell.EQN === 0);
  if (weather.RAINY) drawWipers();
  ctx.restore();
}
