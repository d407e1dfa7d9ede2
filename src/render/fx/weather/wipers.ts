/** Two wipers that sweep the windscreen in step. */

import { clamp } from '../../../core/math';
import { weather, YAG } from '../../../drive/weather/state';
import { line, standAt } from '../../../shell/draw/shapes';
import { img, imgOk } from '../../../shell/images';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';

/** At rest they lie below the glass, rad. */
const REST = -3.08;
const END = -0.62;
const SPEED = (END - REST) / 0.75;
const LENGTH = 1.3 * ROAD_H;
/** The pivots: shares of the width, and their y. */
const PIVOTS = [0.24, 0.68];
const PIVOT_Y = ROAD_Y + ROAD_H + 44;
/** The picture: its pivot in shares of its size, and its height over its width. It is drawn thinner. */
const WIPER_IMG = 'wiper';
const WIPER_PIV = { x: 0.03, y: 0.53 };
const WIPER_AR = 118 / 900;
const THINNED = 0.38;

/** The angle now and in the last frame, the direction (1 out, −1 back, 0 resting), and the seconds left to rest. */
export const WIPER = { ang: REST, prev: REST, dir: 0, pause: 2 };

export function moveWipers(dt: number): void {
  WIPER.prev = WIPER.ang;
  if (!weather.RAINY) {
    WIPER.ang = REST;
    WIPER.dir = 0;
    return;
  }
  const parking = !S.running || YAG.t > 0.5;
  if (WIPER.dir === 0) {
    if (!parking) WIPER.pause -= dt;
    if (WIPER.pause <= 0) WIPER.dir = 1;
    return;
  }
  if (parking) WIPER.dir = -1;
  WIPER.ang = clamp(WIPER.ang + WIPER.dir * SPEED * dt, REST, END);
  if (WIPER.ang === END) WIPER.dir = -1;
  else if (WIPER.ang === REST && WIPER.dir < 0) {
    WIPER.dir = 0;
    WIPER.pause = parking ? 0.8 : 3.5;
  }
}

/** Whether a blade has passed over a point in this frame. */
export function bladePassed(x: number, y: number): boolean {
  if (WIPER.dir === 0) return false;
  for (const share of PIVOTS) {
    const dx = x - share * shell.DW;
    const reach = Math.hypot(dx, y - PIVOT_Y);
    const angle = Math.atan2(y - PIVOT_Y, dx);
    const passed = angle >= Math.min(WIPER.ang, WIPER.prev) - 0.02 && angle <= Math.max(WIPER.ang, WIPER.prev) + 0.02;
    if (passed && reach >= 0.12 * LENGTH && reach <= LENGTH) return true;
  }
  return false;
}

export function drawWipers(): void {
  const w = LENGTH / (1 - WIPER_PIV.x);
  const h = w * WIPER_AR * THINNED;
  const picture = img(WIPER_IMG);
  for (const share of PIVOTS) {
    const ctx = standAt(share * shell.DW, PIVOT_Y);
    ctx.rotate(WIPER.ang);
    ctx.lineCap = 'round';
    if (imgOk(WIPER_IMG)) ctx.drawImage(picture, -WIPER_PIV.x * w, -WIPER_PIV.y * h, w, h);
    else {
      line('#14171c', 6, 0.05 * LENGTH, 0, 0.62 * LENGTH, 0);
      line('#0c0e12', 4, 0.3 * LENGTH, 4, LENGTH, 4);
    }
    ctx.restore();
  }
}
