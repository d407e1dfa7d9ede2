/** The fjord's rock tunnels: the wall, the mouths in their curtains ("perde") of spruce, and the lamps' light. */

import type { Job } from '../../core/job';
import { bake } from '../../render/bake';
import { fovInvY } from '../../render/camera';
import { scene } from '../../render/state';
import { shadeTunnel } from '../../render/world/night';
import { tiltWithGrade } from '../../render/world/road/roadway';
import { box, disc, radialGradient, verticalGradient } from '../../shell/draw/shapes';
import { ROAD_H, ROAD_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { drawPiece, drawRow, inView, view } from '../pictures/draw';
import { clipAround } from '../pictures/nearest';
import type { Outline } from '../pictures/outline';
import { pictureOf, type Sheet, sheetOf } from '../pictures/sheet';
import { FJ } from '../state';
import { fjImg, fjKat, fjordPalette, fjSpr, lowTier, WorkedOut } from './pictures';
import { fjTunelX } from './route';

/** The entrance curtain begins this far before its mouth, the exit curtain this far after its own. */
const FJ_PERDE_ON = 1100;
const FJ_PERDE_IC = 132;
/** Rock and curtain let nothing through for this far beyond a mouth; further out the trees thin. */
const DENSE_REACH = 640;
/** The mouth's edge in the picture of the entrance and in that of the exit. */
const FJ_TG_ORTA = 308;
const FJ_TC_ORTA = 440;
/** The rock goes on this far above ("üst") its pictures, for a camera that widens its view. */
const FJ_UST_T = 56;
const PLAIN_HEIGHT = 166;
/** From this depth of a tunnel on, its curtains close the view. */
const DEEP = 0.98;
/** How far the ground is filled below the horizon, for a road that slopes away. */
export const BELOW_HORIZON = 100;
/** The pools of light on the road, one under each lamp. */
const POOL = { w: 260, h: 52, every: 275, top: 30 };

/** Blocks of rock that can be kept at the size at which they show. */
const ROCK_BLOCK = 320;
const rockBlocks = (width: number, height: number): Outline =>
  Array.from({ length: Math.ceil(width / ROCK_BLOCK) }, (_, i) => [
    Math.min(width, (i + 1) * ROCK_BLOCK),
    0,
    height,
    0,
    0,
  ]);

/** Next to the picture the extension is its mirror image; higher up a straight copy hides the symmetry. */
function* extendRock(source: Sheet): Job<Sheet> {
  const { width, height } = source;
  const picture = pictureOf(source);
  const rows = Math.min(FJ_UST_T, height);
  const extended = bake(width, height + rows, 1, (c) => {
    c.drawImage(picture, 0, 0, width, rows, 0, 0, width, rows);
    c.globalCompositeOperation = 'destination-in';
    const mask = verticalGradient(0.78 * rows, rows, [
      [0, '#000'],
      [1, 'rgba(0,0,0,0)'],
    ]);
    box(mask, 0, 0, width, rows);
    c.globalCompositeOperation = 'destination-over';
    c.drawImage(picture, 0, rows);
    c.scale(1, -1);
    c.drawImage(picture, 0, 0, width, rows, 0, -rows, width, rows);
  });
  return { ...sheetOf(extended), outline: rockBlocks(extended.width, extended.height) };
}

const withRock = (key: string) => new WorkedOut(`rock over ${key}`, () => fjKat(key), extendRock);

/** The wall, the entrance and the exit with the rock above them. */
export const fjUst = { tici: withRock('tici'), tgiris: withRock('tgiris'), tcikis: withRock('tcikis') };

/** Whether the tunnel and its curtains hide all the land. */
export function landHidden(px: number): boolean {
  const { x0, x1 } = fjTunelX(px);
  return FJ.ici >= DEEP && x0 - DENSE_REACH <= view.vL && x1 + DENSE_REACH >= view.vR;
}

/** Whether the tunnel's wall is all that shows above the road. */
export function wallFillsView(px: number, horizon: number): boolean {
  const { x0, x1 } = fjTunelX(px);
  return x0 <= view.vL && x1 >= view.vR && fovInvY(ROAD_Y) > horizon - (fjUst.tici.now()?.h ?? 0) + 6;
}

function drawWall(x0: number, x1: number, groundY: number): void {
  const from = Math.max(view.vL, x0);
  const to = Math.min(view.vR, x1);
  if (to <= from) return;
  const { below, tunelDuz } = fjordPalette();
  if (S.grade !== 0) box(below.tunnel, from, groundY - 1, to - from, BELOW_HORIZON);
  const wall = fjUst.tici.now();
  const height = fjUst.tgiris.now()?.h ?? PLAIN_HEIGHT;
  if (wall) drawRow(wall, x0, groundY, from, to);
  else box(tunelDuz, from, groundY - height, to - from, height);
}

function stand(piece: Sheet | null, x: number, groundY: number): void {
  if (piece) drawPiece(piece, x, groundY);
}

export function fjordTunelArka(px: number, horizon: number): void {
  const { x0, x1 } = fjTunelX(px);
  if (!inView(x0, x1, FJ_PERDE_ON + 4)) return;
  const groundY = horizon + 3;
  drawWall(x0, x1, groundY);
  stand(fjKat('perdeG'), x0 - FJ_PERDE_ON, groundY);
  stand(fjKat('perdeC'), x1 + FJ_PERDE_IC, groundY);
  stand(fjUst.tgiris.now(), x0 - FJ_TG_ORTA, groundY);
  stand(fjUst.tcikis.now(), x1 - FJ_TC_ORTA, groundY);
}

const fjPaintHavuzYol = () =>
  bake(POOL.w, POOL.h, 1, (c) => {
    const radius = POOL.w / 2;
    c.scale(1, POOL.h / POOL.w);
    const glow = radialGradient(radius, radius, 4, radius, [
      [0, 'rgba(255,196,110,0.30)'],
      [0.55, 'rgba(255,180,90,0.11)'],
      [1, 'rgba(255,170,80,0)'],
    ]);
    disc(glow, radius, radius, radius);
  });

export const lightPool = (): HTMLCanvasElement | null => fjSpr('havuzYol', fjPaintHavuzYol);

/** The light on the wall is as level as that, and ends where a slope's road begins. */
function drawWallLight(light: Sheet, x0: number, groundY: number, from: number, to: number): void {
  if (S.grade === 0) {
    drawRow(light, x0, groundY, from, to);
    return;
  }
  const { ctx } = shell;
  ctx.save();
  clipAround(() => ctx.rect(from - ROAD_H, groundY, to - from + 2 * ROAD_H, 2 * ROAD_H));
  drawRow(light, x0, groundY, from, to);
  ctx.restore();
}

/** How dark a tunnel is before its lamps; at night the veil lies over it too. */
const GLOOM = { colour: 'rgb(3,5,10)', byDay: 0.42, byNight: 0.13 };

/** The tunnel's darkness, and its lamps' light ("ışık") over it. */
export function fjordTunelIsik(px: number, horizon: number): void {
  const { x0, x1 } = fjTunelX(px);
  const from = Math.max(view.vL, x0);
  const to = Math.min(view.vR, x1);
  if (to <= from) return;
  const { ctx } = shell;
  ctx.globalAlpha = scene.isNight ? GLOOM.byNight : GLOOM.byDay;
  shadeTunnel(GLOOM.colour, x0, x1);
  ctx.globalAlpha = 1;
  const light = fjImg('ticiIsik');
  ctx.save();
  ctx.globalCompositeOperation = 'lighter';
  if (light) drawWallLight(light, x0, horizon + 3, from, to);
  const pool = lowTier() ? null : lightPool();
  if (pool) {
    // They lie on the road, and lean with it.
    tiltWithGrade();
    for (let x = x0 + POOL.every / 2; x < Math.min(x1, to + POOL.w / 2); x += POOL.every) {
      if (x > from - POOL.w / 2) ctx.drawImage(pool, x - POOL.w / 2, horizon + POOL.top);
    }
  }
  ctx.restore();
}
