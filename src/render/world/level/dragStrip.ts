/** What a drag level has in place of the roadside: grandstands, the start line and the start tree. */

import { mod } from '../../../core/math';
import { curLevel, LS } from '../../../drive/level';
import { GREEN_LAMP, lampsAfter } from '../../../drive/startLamps';
import { box, disc, line, plate, polygon, standAt, verticalGradient } from '../../../shell/draw/shapes';
import { HORIZON } from '../../../shell/raceLayout';
import { S } from '../../../vehicle/state';
import { hash } from '../../hash';
import { signalLamp } from '../../hud/materials';
import { bakedProp } from '../../scenery/props';
import { leftReach, rightEdge, roadX, tunnelsInSight } from '../scene';
import { paintBoard, paintPost, ROAD_PAINT, shining } from './furniture';
import { SURFACE } from './placing';

const STAND = { w: 252, h: 34, rows: 4, seats: 46, everyMetres: 18, pillars: 6 };
const FACES = ['#e8b98f', '#c8926a', '#8d5f42'];
const SHIRTS = ['#c9564b', '#4b8fb8', '#e0bd62', '#559a6c', '#9a6aae', '#e8eef6', '#2c3648', '#8593a8'];
const HOARDINGS = ['#c9403a', '#e9edf2', '#22508c'];
/** Times a second that the crowd changes between its two poses. */
const CHEER_RATE = 3;

function paintSpectator(x: number, y: number, who: number, pose: number): void {
  const shirt = SHIRTS[Math.floor(SHIRTS.length * hash(who))];
  const cheering = hash(who + 0.3) < 0.36 && (hash(who + 0.6) < 0.5 ? 0 : 1) === pose;
  const top = y - (cheering ? 6 : 4.6);
  plate(shirt, x - 1.9, top, 3.8, 7, 1.3);
  if (cheering) for (const side of [-1, 1]) line(shirt, 0.9, x + 1.5 * side, top + 1, x + 2.6 * side, top - 3);
  disc('#2c231c', x, top - 1.8, 1.35);
  disc(FACES[Math.floor(FACES.length * hash(who + 0.9) ** 2)], x, top - 1.2, 1.2);
}

function paintStand(crowd: number, pose: number): void {
  const { w, h, rows, seats, pillars } = STAND;
  box('#39414e', 0, -h, w, h);
  for (let row = rows - 1; row >= 0; row--) {
    const y = -6.5 - 5.8 * row;
    for (let seat = 0; seat < seats; seat++) {
      const who = 400 * crowd + 53 * row + seat;
      if (hash(who + 0.1) > 0.12)
        paintSpectator(4 + ((w - 9) * (seat + 0.5 * hash(who + 0.2))) / (seats - 1), y, who, pose);
    }
    box('#6b7584', 0, y, w, 2);
  }
  const underRoof = verticalGradient(-h, -12, [
    [0, 'rgba(8,12,22,0.7)'],
    [1, 'rgba(8,12,22,0)'],
  ]);
  box(underRoof, 0, -h, w, h);
  for (let i = 0; i <= pillars; i++) box('#a3adb9', (i * (w - 1.4)) / pillars, -h, 1.4, h);
  for (let i = 0; i < 2 * pillars; i++)
    box(HOARDINGS[(i + crowd) % HOARDINGS.length], (i * w) / (2 * pillars), -5.5, w / (2 * pillars), 5);
  box('#59616e', 0, -1, w, 2.5);
  const roof = verticalGradient(-h - 6, -h, [
    [0, '#eef2f6'],
    [1, '#8d97a5'],
  ]);
  polygon(roof, [0, -h - 6, w, -h - 6, w + 3, -h - 1, w + 3, -h, -3, -h, -3, -h - 1]);
}

/** The stands are floodlit: they keep their day colours. */
const CROWDS = [0, 1, 2].map((crowd) =>
  [0, 1].map((pose) => bakedProp([-3, -STAND.h - 6, STAND.w + 3, 2], () => paintStand(crowd, pose))),
);

/** A grandstand with its left end at `x`; `seed` fixes its crowd. */
export function drawTribune(x: number, y: number, seed: number): void {
  CROWDS[mod(seed, CROWDS.length)][Math.floor(CHEER_RATE * S.time + hash(seed)) % 2](x, y);
}

const TREE = { top: -22, pitch: 15.5, spread: 8, lamp: 5.5, foot: 52 };

function paintLampPair(lamp: number, y: number, lit: boolean): void {
  const colour = lamp === GREEN_LAMP - 1 ? '#1fe57a' : '#ffb61e';
  for (const x of [-TREE.spread, TREE.spread]) signalLamp(x, y, TREE.lamp, colour, lit);
}

const lampY = (lamp: number): number => TREE.top + TREE.pitch * lamp;

const drawDarkTree = bakedProp([-20, -34, 22, TREE.foot + 5], () => {
  paintPost(0, TREE.foot, 30, 4.5);
  plate('#2a303a', -11, TREE.foot - 2, 22, 3.5, 1.5);
  paintBoard({ x: -18, y: -33, w: 36, h: 69 }, '#171c24', '#8d97a5');
  for (let lamp = 0; lamp < GREEN_LAMP; lamp++) paintLampPair(lamp, lampY(lamp), false);
});

const TREE_LAMPS = Array.from({ length: GREEN_LAMP }, (_, lamp) =>
  shining([-22, lampY(lamp) - 14, 22, lampY(lamp) + 14], () => paintLampPair(lamp, lampY(lamp), true)),
);

export function drawDragTree(x: number, y: number): void {
  const ctx = standAt(x, y);
  const lit = LS.stageT === null ? 0 : Math.min(GREEN_LAMP, lampsAfter(LS.t - LS.stageT));
  drawDarkTree(0, 0);
  for (let lamp = 0; lamp < lit; lamp++) TREE_LAMPS[lamp]();
  ctx.restore();
}

/** The rubber that earlier starts have laid down in both lanes: how long it is, and the y of each track. */
const RUBBER = { length: 520, tracks: [HORIZON + 14, HORIZON + 19, HORIZON + 60, HORIZON + 68] };
const RUBBER_STEPS = 5;

function drawStartLine(x: number): void {
  for (const y of RUBBER.tracks) {
    for (let step = 1; step <= RUBBER_STEPS; step++)
      box('rgba(6,8,12,0.1)', x, y, (RUBBER.length * step) / RUBBER_STEPS, 3.5);
  }
  box(ROAD_PAINT, x, HORIZON + SURFACE.top, 6, SURFACE.height);
}

export function drawDragStrip(): void {
  const lastStand = ((curLevel().goalDist || 400) + 54) / STAND.everyMetres;
  for (let stand = -2; stand <= lastStand; stand++) {
    const x = roadX(stand * STAND.everyMetres);
    if (x + STAND.w <= -leftReach() - 20 || x > rightEdge() + 20) continue;
    // No crowd sits in a tunnel.
    if (tunnelsInSight(x, x + STAND.w).length === 0) drawTribune(x, HORIZON, stand);
  }
  const start = roadX(0);
  if (start + RUBBER.length <= -leftReach() || start >= rightEdge() + 40) return;
  drawStartLine(start);
  drawDragTree(start - 34, HORIZON);
}
