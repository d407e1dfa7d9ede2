/** The light of a street lamp: in the air, on the road, and in the rain. */

import { mod } from '../../core/math';
import { oval, strokePath } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { RAINW } from '../fx/state';
import { hash } from '../hash';
import { scene } from '../state';
import { drawKeptLight, LIGHT_IDS, type Light } from './keptLight';
import { drawLight } from './textures';

/** The lamp's head, from its base. */
const HEAD = { x: 24, y: -68 };
const LIT_AIR = { x: -75, y: -30, w: 150, h: 104 };
const POOL = { x: -140, y: 0, w: 280, h: 86 };
const STREAK = { w: 62, top: 5 };
const LIT_DROPS = 14;

const CONE: Light = {
  id: () => LIGHT_IDS.lampCone,
  extent: () => LIT_AIR,
  paint: () => drawLight('lamp', 1, LIT_AIR.x, LIT_AIR.y, LIT_AIR.w, LIT_AIR.h),
};

/** A wet road scatters less of the light, and mirrors the lamp instead. */
const ON_ROAD: Light = {
  id: () => (scene.RAIN ? LIGHT_IDS.wetPool : LIGHT_IDS.dryPool),
  extent: () => POOL,
  paint() {
    drawLight('lampPool', scene.RAIN ? 0.26 : 0.46, POOL.x, POOL.y, POOL.w, POOL.h);
    if (scene.RAIN) drawLight('lampStreak', 0.9, -STREAK.w / 2, STREAK.top, STREAK.w, POOL.h - STREAK.top);
  },
};

/** The drops that fall through the cone under a head. */
function drawLitRain(x: number, y: number): void {
  const { ctx } = shell;
  const length = 7 / Math.hypot(1, RAINW.sl);
  ctx.beginPath();
  for (let i = 0; i < LIT_DROPS; i++) {
    const turn = hash(i + 5) + S.time * (5 + 2 * hash(i + 31));
    const down = 3 + 44 * mod(turn, 1);
    const dropX = x + (2 * hash(i + 17 * (Math.floor(turn) % 64)) - 1) * (5 + 0.5 * down) + 0.5 * RAINW.sl * length;
    ctx.moveTo(dropX, y + down);
    ctx.lineTo(dropX - RAINW.sl * length, y + down + length);
  }
  strokePath('rgba(255,232,184,0.6)', 0.55);
}

/** The lit head of the street light whose base is at (x, y), with its cone and its pool on the road. */
export function drawLampLight(x: number, y: number): void {
  const headX = x + HEAD.x;
  oval('#ffd166', headX, y + HEAD.y, 5, 2);
  drawKeptLight(ON_ROAD, headX, y);
  drawKeptLight(CONE, headX, y + HEAD.y);
  if (scene.RAIN && shell.EQN > 0) drawLitRain(headX, y + HEAD.y);
}
