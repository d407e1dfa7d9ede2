/** The strip on the road, and the tyres that it has burst. */

import { laneGroundY, laneOwnS } from '../../../render/lanes';
import { arc, box, fillPath, line, oval } from '../../../shell/draw/shapes';
import { OWN_X, PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import type { Car } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { CHASE_COL } from '../helpers';
import { MSN } from '../state';
import { screenXOf } from '../view';

/** It reaches this many lanes to either side, unrolls in so many seconds, and slants with the road. */
const HALF_WIDTH = 0.42;
const UNROLL = 0.25;
/**
 * Sideways shift for each pixel of height. As `rise` is negative, the far end lies to the left: a
 * rise of -50 moves it 11 pixels.
 */
const SLANT = 0.22;
const RUBBER = '#121316';

/** Fills a band that begins at (x, y) and rises by `rise`, which is negative. */
function band(colour: string, x: number, y: number, width: number, rise: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(x, y);
  ctx.lineTo(x + width, y);
  ctx.lineTo(x + width + SLANT * rise, y + rise);
  ctx.lineTo(x + SLANT * rise, y + rise);
  fillPath(colour);
}

function spikes(x: number, y: number, rise: number, scale: number, torn: boolean): void {
  const { ctx } = shell;
  // One spike for every 5 scaled pixels, and at least three while the strip is still short. A rise
  // of -60 at scale 1 gives 12.
  const count = Math.max(3, Math.round(Math.abs(rise) / (5 * scale)));
  ctx.beginPath();
  for (let i = 0; i < count; i++) {
    // A strip that was hit loses every third spike, starting with the second: of 12, numbers 1, 4,
    // 7 and 10 go and 8 remain.
    if (torn && i % 3 === 1) continue;
    const up = (rise * (i + 0.5)) / count;
    const root = x + SLANT * up;
    ctx.moveTo(root, y + up - 1.6 * scale);
    ctx.lineTo(root - 4 * scale, y + up);
    ctx.lineTo(root, y + up + 1.6 * scale);
  }
  fillPath('#dde4ee');
}

function endCap(x: number, y: number, width: number): void {
  box(CHASE_COL.caution, x - width / 2 - 1, y - 2, width + 2, 4);
  box('#1a1c20', x - 1, y - 2, 2, 4);
}

export function msnSpikeRoad(): void {
  // A strip that is only being armed is not on the road yet, so the ghost, if there is one, is
  // drawn in its place.
  const strip = MSN.spk && MSN.spk.st !== 'arm' ? MSN.spk : MSN.spkGhost;
  if (!MSN.on || !strip) return;
  const onScreen = screenXOf(strip.pos);
  if (onScreen < -60 || onScreen > shell.DW + 60) return;

  const hit = strip.st === 'hit';
  // A strip that was hit is shown at full length whatever its age. Otherwise 0.1 s after laying
  // gives 0.4 of the length.
  const unrolled = hit ? 1 : Math.min(1, strip.lt / UNROLL);
  const x = OWN_X + (strip.pos - S.dist) * PXM;
  // The end at the lower lane number stays fixed while the other moves away from it as `unrolled`
  // grows; a strip in lane 1 spans 0.58 to 1.42.
  const y = laneGroundY(strip.lane - HALF_WIDTH);
  const rise = (laneGroundY(strip.lane + HALF_WIDTH) - y) * unrolled;
  const scale = laneOwnS(strip.lane);
  const width = 5 * scale;
  band('rgba(0,0,0,0.3)', x - width, y + 2, 2 * width + 2, rise);
  band(hit ? '#1b1d22' : '#2f333b', x - width / 2, y, width, rise);
  spikes(x - width / 2, y, rise, scale, hit);
  endCap(x, y, width);
  // The far cap waits for the full length; `Math.min` yields exactly 1 by then, so the strict
  // comparison holds.
  if (unrolled === 1) endCap(x + SLANT * rise, y + rise, width);
}

function shreds(x: number, y: number, radius: number, speed: number, wheel: number): void {
  // The spin rate grows with speed up to 30 radians a second, reached at a speed of 37.5. The
  // shreds sit 2.09 radians apart, a third of a turn, and the wheel's index offsets one wheel from
  // the next.
  const spin = S.time * Math.min(30, 0.8 * speed);
  for (let shred = 0; shred < 3; shred++) {
    const angle = spin + 2.09 * shred + wheel;
    // The length flutters between 0.1 and 0.6 of the radius, and each shred trails to the left,
    // further at speed: the factor is 0.7 at rest and 1.7 from 20 upwards.
    const length = radius * (0.35 + 0.25 * Math.sin(23 * S.time + shred));
    const fromX = x + 0.9 * radius * Math.cos(angle);
    const fromY = y + 0.9 * radius * Math.sin(angle);
    const toX = fromX - length * (0.7 + Math.min(1, speed / 20));
    line(RUBBER, Math.max(1, 0.16 * radius), fromX, fromY, toX, fromY + 0.3 * length * Math.sin(2 * angle));
  }
}

/** In the car's own frame, over its wheels. */
export function msnFlatTires({ v }: { v: number }, scale: number, car: Car): void {
  // A missing or zero `tireR` falls back on `wr`.
  const radius = (car.tireR || car.wr) * scale;
  for (let wheel = 0; wheel < car.wheels.length; wheel++) {
    const x = (car.wheels[wheel][0] - car.ox) * scale;
    const y = (car.wheels[wheel][1] - car.oy) * scale;
    oval(RUBBER, x, y + 0.8 * radius, 1.08 * radius, 0.26 * radius);
    arc('#c5ccd6', Math.max(1, 0.1 * radius), x, y, 0.8 * radius, 0.25, 2.9);
    if (v > 0.3) shreds(x, y, radius, v, wheel);
  }
}
