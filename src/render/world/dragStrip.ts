/** What a drag level has in place of the roadside: grandstands, the start line and the start tree. */

import { GREEN_LAMP, lampsAfter } from '../../career/run/startLights';
import { curLevel, LS } from '../../career/state';
import { mod } from '../../core/math';
import { box, disc, line, plate, polygon, strokePath, verticalGradient } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { hash } from '../hash';
import { HORIZON } from '../layout';
import { dayProp } from '../scenery/props';
import { render } from '../state';
import { leftReach, rightEdge, roadX } from './scene';

/**
 * Sizes are in drawing units, but `everyMetres` is a distance along the road that goes through
 * `roadX`.
 */
const STAND = { w: 252, h: 34, rows: 4, seats: 46, everyMetres: 18, pillars: 6 };
const FACES = ['#e8b98f', '#c8926a', '#8d5f42'];
const SHIRTS = ['#c9564b', '#4b8fb8', '#e0bd62', '#559a6c', '#9a6aae', '#e8eef6', '#2c3648', '#8593a8'];
const HOARDINGS = ['#c9403a', '#e9edf2', '#22508c'];
/** Times a second that the crowd changes between its two poses. */
const CHEER_RATE = 3;

/**
 * Everything about a spectator comes from hashes of `who`, so the two poses of a crowd show the
 * same people in the same clothes. Those whose hash is under 0.36 raise their arms, each in just
 * one of the poses, so changing the picture makes them jump up and sit down.
 */
function paintSpectator(x: number, y: number, who: number, pose: number): void {
  const shirt = SHIRTS[Math.floor(SHIRTS.length * hash(who))];
  const cheering = hash(who + 0.3) < 0.36 && (hash(who + 0.6) < 0.5 ? 0 : 1) === pose;
  const top = y - (cheering ? 6 : 4.6);
  plate(shirt, x - 1.9, top, 3.8, 7, 1.3);
  if (cheering) for (const side of [-1, 1]) line(shirt, 0.9, x + 1.5 * side, top + 1, x + 2.6 * side, top - 3);
  disc('#2c231c', x, top - 1.8, 1.35);
  // Squaring favours the start of the list: a hash of 0.5 gives 0.25 * 3 = 0.75, so index 0, and
  // it takes about 0.58 to reach index 1.
  disc(FACES[Math.floor(FACES.length * hash(who + 0.9) ** 2)], x, top - 1.2, 1.2);
}

function paintStand(crowd: number, pose: number): void {
  const { w, h, rows, seats, pillars } = STAND;
  box('#39414e', 0, -h, w, h);
  // From the top row (y -23.9) down to the bottom one (y -6.5), so that nearer people cover those
  // behind.
  for (let row = rows - 1; row >= 0; row--) {
    const y = -6.5 - 5.8 * row;
    for (let seat = 0; seat < seats; seat++) {
      // No two seats share a number while a row has at most 53 seats and a crowd stays below 400;
      // the highest offset now is 53 * 3 + 45 = 204.
      const who = 400 * crowd + 53 * row + seat;
      if (hash(who + 0.1) > 0.12)
        paintSpectator(4 + ((w - 9) * (seat + 0.5 * hash(who + 0.2))) / (seats - 1), y, who, pose);
    }
    // The step comes after its row and hides the lower edge of the bodies.
    box('#6b7584', 0, y, w, 2);
  }
  // Painted over the people, so the upper rows sink into the shade of the roof.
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

/**
 * By crowd, then by pose. The bounds must hold the roof, which juts out 3 at each side and 6 above
 * `h`.
 */
const CROWDS = [0, 1, 2].map((crowd) =>
  [0, 1].map((pose) => dayProp([-3, -STAND.h - 6, STAND.w + 3, 2], () => paintStand(crowd, pose))),
);

/** A grandstand with its left end at `x`; `seed` fixes its crowd. */
export function drawTribune(x: number, y: number, seed: number): void {
  // `mod` keeps the index valid for the stands before the start: seeds -2 and -1 take crowds 1 and
  // 2. The hash shifts the beat, so the stands do not all change pose at once.
  CROWDS[mod(seed, CROWDS.length)][Math.floor(CHEER_RATE * S.time + hash(seed)) % 2](x, y);
}

export function drawDragTree(x: number, y: number): void {
  const { ctx } = shell;
  ctx.lineCap = 'round';
  line('#39465c', 4, x, y + 66, x, y - 24);
  ctx.lineCap = 'butt';
  plate('#10151f', x - 9, y - 30, 18, 64, 6);
  strokePath('#2c3648', 1.5);
  // A count of lamps from the top down, 0 until the run is staged. The green one is last, so it
  // burns once the count reaches `GREEN_LAMP`.
  const lit = LS.stageT === null ? 0 : lampsAfter(LS.t - LS.stageT);
  for (let lamp = 0; lamp < GREEN_LAMP; lamp++) {
    const lampY = y - 22 + 15.5 * lamp;
    const green = lamp === GREEN_LAMP - 1;
    disc(lamp >= lit ? '#232b38' : green ? '#54c47a' : '#ffd166', x, lampY, 5.5);
    if (lamp < lit) disc(green ? 'rgba(84,196,122,0.25)' : 'rgba(255,209,102,0.2)', x, lampY, 10);
  }
}

export function drawDragStrip(): void {
  // From 36 m before the start to a little past the goal: for 400 m, 454 / 18 = 25.2, so the last
  // stand begins at 450 m.
  const lastStand = ((curLevel().goalDist || 400) + 54) / STAND.everyMetres;
  for (let stand = -2; stand <= lastStand; stand++) {
    const x = roadX(stand * STAND.everyMetres);
    if (x + STAND.w > -leftReach() - 20 && x <= rightEdge() + 20) drawTribune(x, HORIZON, stand);
  }
  const start = roadX(0);
  // The 40 beyond the right edge allow for the tree, which stands 34 to the left of the line.
  if (start <= -render.MSN3_BGX || start >= rightEdge() + 40) return;
  for (let block = 0; block < 5; block++) box('rgba(230,236,244,0.85)', start, HORIZON + 6 + 16 * block, 5, 9);
  drawDragTree(start - 34, HORIZON);
}
