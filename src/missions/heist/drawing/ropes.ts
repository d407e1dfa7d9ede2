import type { Point } from '../../../core/geometry';
import { disc, strokePath } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { MSN3 } from '../state';
import { msn3BotRearXY, msn3OwnRearXY } from './anchors';

const TAUT = { colour: '#f0d79a', sag: 2 };
export const SLACK_ROPE = '#d9c38a';
const SHADE = 'rgba(40,30,16,0.55)';
const SHACKLE = '#c9ced6';
/** A car that is so many lanes farther away than the container ties its rope to the far corner. */
const FAR_SIDE = 0.25;

/** A rope from `start` that is paid out towards `end` by `out`, 0 to 1; at its end it has its shackle. */
export function msn3RopeDraw(start: Point, end: Point, out: number, taut: boolean, k: number): void {
  if (!(out > 0)) return;
  const x = start.x + out * (end.x - start.x);
  const y = start.y + out * (end.y - start.y);
  const sag = taut ? TAUT.sag : Math.min(26, 6 + 0.08 * Math.hypot(x - start.x, y - start.y));
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(start.x, start.y);
  ctx.quadraticCurveTo((start.x + x) / 2, (start.y + y) / 2 + sag, x, y);
  strokePath(SHADE, 3.2 * k);
  strokePath(taut ? TAUT.colour : SLACK_ROPE, 1.8 * k);
  if (out >= 1) disc(SHACKLE, x, y, 2.2 * k);
}

/** From the container's front corners to the crew's cars. */
export function drawTowRopes(near: Point, far: Point, containerLane: number, k: number): void {
  const ropes = MSN3.K?.ropes ?? [];
  for (let i = 0; i < ropes.length; i++) {
    const bot = i ? MSN3.bots[i - 1] : null;
    const lane = bot ? bot.tr.lane : S.laneVis;
    const corner = lane > containerLane + FAR_SIDE ? far : near;
    msn3RopeDraw(corner, bot ? msn3BotRearXY(bot) : msn3OwnRearXY(), ropes[i], !bot && MSN3.ropeTaut === 1, k);
  }
}
