/** What a drag level has in place of the roadside: grandstands, the start line and the start tree. */
import { GREEN_LAMP, lampsAfter } from '../../career/run/startLights';
import { curLevel, LS } from '../../career/state';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { hash } from '../hash';
import { HORIZON } from '../layout';
import { box, disc, line, plate, strokePath } from '../paint';
import { render } from '../state';
import { leftReach, rightEdge, roadX } from './scene';

const STAND = { w: 252, h: 34, rows: 3, seats: 20, everyMetres: 18 };
const FACE_TONE = '#e8b98f';
const SHIRTS = ['#e05548', '#4ea3cd', '#ffd166', '#54c47a', '#c86bd8', '#e8eef6'];

/** A grandstand with its left end at `x`; `seed` fixes its crowd. */
export function drawTribune(x: number, y: number, seed: number): void {
  const { ctx } = shell;
  box('#1c2430', x, y - STAND.h, STAND.w, STAND.h);
  box('#141a23', x, y - STAND.h - 6, STAND.w, 6);
  for (let row = 0; row < STAND.rows; row++) box('#303b4d', x, y - 5 - 10 * row, STAND.w, 2.5);
  for (let seat = 0; seat < STAND.seats; seat++) {
    const bob = 1.2 * Math.sin(S.time * (2 + 3 * hash(seed + seat)) + seat);
    for (let row = 0; row < STAND.rows; row++) {
      const shirt = SHIRTS[Math.floor(SHIRTS.length * hash(7 * seed + 31 * row + seat))];
      const seatX = x + 9 + 12.2 * seat;
      const seatY = y - 7 - 10 * row + bob;
      disc(shirt, seatX, seatY, 2.6);
      box(FACE_TONE, seatX - 1.3, seatY - 5, 2.6, 2.8);
    }
  }
  ctx.strokeStyle = '#0c0f15';
  ctx.lineWidth = 1.5;
  ctx.strokeRect(x, y - STAND.h, STAND.w, STAND.h);
}

export function drawDragTree(x: number, y: number): void {
  const { ctx } = shell;
  ctx.lineCap = 'round';
  line('#39465c', 4, x, y + 66, x, y - 24);
  ctx.lineCap = 'butt';
  plate('#10151f', x - 9, y - 30, 18, 64, 6);
  strokePath('#2c3648', 1.5);
  const lit = LS.stageT === null ? 0 : lampsAfter(LS.t - LS.stageT);
  for (let lamp = 0; lamp < GREEN_LAMP; lamp++) {
    const lampY = y - 22 + 15.5 * lamp;
    const green = lamp === GREEN_LAMP - 1;
    disc(lamp >= lit ? '#232b38' : green ? '#54c47a' : '#ffd166', x, lampY, 5.5);
    if (lamp < lit) disc(green ? 'rgba(84,196,122,0.25)' : 'rgba(255,209,102,0.2)', x, lampY, 10);
  }
}

export function drawDragStrip(): void {
  const lastStand = ((curLevel().goalDist || 400) + 54) / STAND.everyMetres;
  for (let stand = -2; stand <= lastStand; stand++) {
    const x = roadX(stand * STAND.everyMetres);
    if (x + STAND.w > -leftReach() - 20 && x <= rightEdge() + 20) drawTribune(x, HORIZON, stand);
  }
  const start = roadX(0);
  if (start <= -render.MSN3_BGX || start >= rightEdge() + 40) return;
  for (let block = 0; block < 7; block++) box('rgba(230,236,244,0.85)', start, HORIZON + 6 + 16 * block, 5, 9);
  drawDragTree(start - 34, HORIZON);
}
