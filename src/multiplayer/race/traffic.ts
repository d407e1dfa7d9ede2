/**
 * The traffic of elimination, drag and rolling races. Every client draws the same numbers in the same order: one draw
 * more, or in another place, and it drives in another race than its rivals.
 */

import { mulberry32 } from '../../core/random';
import { LNS, newTraffic } from '../../drive/lanes';
import { MPR } from '../../drive/netRace';
import { pickOne } from '../../drive/traffic';
import type { Traffic } from '../../drive/types/traffic';
import { KMH_PER_MS } from '../../vehicle/constants';
import { trfPaint } from '../../vehicle/paints';

const MODELS = ['hatch', 'honda'];
/** No car stands so near a gate, m. */
const GATE_CLEARANCE = 120;
const DRAG_SEED = 0x51ab3d97;
/** By traffic level: metres between cars, and what they drive faster, km/h. */
const DENSITY = [null, { gap: 520, faster: 0 }, { gap: 300, faster: 0 }, { gap: 220, faster: 20 }];
/** Cars within this reach may together close all but two lanes; in one lane they keep this distance. */
const BLOCK = 120;
const SPACING = 95;

/** Draws a car, in the order that all clients share. It is faster, the nearer the finish. */
function drawCar(at: number, slowest: number, gain: number, draw: () => number): Traffic {
  const lane = Math.floor(draw() * LNS.lanes);
  const v = (slowest + (gain * at) / MPR.dist + 25 * draw()) / KMH_PER_MS;
  const car = pickOne(MODELS, draw());
  return newTraffic(at, lane, v, car, trfPaint(draw()));
}

export function buildEliminationTraffic(seed: number): void {
  const draw = mulberry32(seed);
  for (let at = 900 + 200 * draw(); at < MPR.dist - 350; at += 240 + 260 * draw()) {
    if (MPR.gates.some(({ d }) => Math.abs(d - at) < GATE_CLEARANCE)) continue;
    LNS.trf.push(drawCar(at, 60, 70, draw));
  }
}

/** The first lane from the wanted one upwards in which a car may stand at `at`, or null: two lanes stay free. */
function laneFor(at: number, wanted: number): number | null {
  const near = LNS.trf.filter(({ d0 }) => at - d0 < BLOCK);
  if (new Set(near.map(({ lane }) => lane)).size >= LNS.lanes - 2) return null;
  for (let step = 0; step < LNS.lanes; step++) {
    const lane = (wanted + step) % LNS.lanes;
    if (!near.some((car) => car.lane === lane && at - car.d0 < SPACING)) return lane;
  }
  return null;
}

export function buildDragTraffic(seed: number): void {
  const density = DENSITY[MPR.trfLvl];
  if (!density) return;
  const draw = mulberry32(seed ^ DRAG_SEED);
  for (let at = 230 + 130 * draw(); at < MPR.dist - 120; at += density.gap * (0.8 + 0.4 * draw())) {
    const car = drawCar(at, 55 + density.faster, 65, draw);
    const lane = laneFor(at, car.lane);
    if (lane !== null) LNS.trf.push({ ...car, lane });
  }
}
