/** The red glow that brake and tail lamps cast on the road in the dark. */

import { stopKaranlik } from '../../drive/weather/darkness';
import { weather, YAG } from '../../drive/weather/state';
import { disc, radialGradient } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { keptGradient } from '../bake';
import { drawKeptLight, LIGHT_IDS, type Light } from './keptLight';
import { easeLight, type TailLamp, tailX } from './tailLamp';
import { drawLight, FAINTEST } from './textures';

/** Strength while braking (fren), and of the tail (kuyruk) lamps alone. */
export const STOPHZ_FREN = 0.24;
/** The glow that the tail ("kuyruk") lamps alone lay on the road. */
export const STOPHZ_KUYRUK = 0.055;
/** The glow's centre behind the lamp and its radii, in car units. */
const GLOW = { behind: 16, rx: 56, ry: 10 };

/** The own car's smoothed strength, and those of other cars by their records. */
export const STOPHZ = { v: 0, W: new WeakMap<object, number>() };

/** Eases ("yumuşat") the brake lamps' glow on the road towards its target. */
export function stopHzYumusat(value: number, target: number): number {
  return easeLight(value, target, 16, 7);
}

/** The gradient of the brake lamps' glow on the road. */
export const stopHzGrad = keptGradient('stopHz', () =>
  radialGradient(0, 0, 0, 1, [
    [0, 'rgba(255,42,30,1)'],
    [0.38, 'rgba(255,42,30,0.42)'],
    [1, 'rgba(255,42,30,0)'],
  ]),
);

const RED_GLOW: Light = {
  id: () => LIGHT_IDS.redGlow,
  extent: () => ({ x: -GLOW.rx, y: -GLOW.ry, w: 2 * GLOW.rx, h: 2 * GLOW.ry }),
  paint() {
    shell.ctx.scale(GLOW.rx, GLOW.ry);
    disc(stopHzGrad(), 0, 0, 1);
  },
};

/** The lamp's reflection on a wet road, about the glow's centre, and how much stronger than the glow it shows. */
const STREAK = { x: GLOW.behind - 16, y: -2, w: 30, h: 34 };
const STREAK_GAIN = 12;

const RED_STREAK: Light = {
  id: () => LIGHT_IDS.redStreak,
  extent: () => STREAK,
  paint: () => drawLight('redStreak', 1, STREAK.x, STREAK.y, STREAK.w, STREAK.h),
};

/** Draws the brake lamps' glow on the road. */
export function stopHzCiz(x: number, groundY: number, k: number, alpha: number): void {
  if (alpha <= FAINTEST) return;
  const { ctx } = shell;
  const opacity = ctx.globalAlpha;
  ctx.globalAlpha = opacity * Math.min(1, alpha);
  drawKeptLight(RED_GLOW, x, groundY, k);
  if (weather.RAINY) {
    ctx.globalAlpha = opacity * YAG.w * Math.min(1, STREAK_GAIN * alpha);
    drawKeptLight(RED_STREAK, x, groundY, k);
  }
  ctx.globalAlpha = opacity;
}

/** Draws the own car's glow, in its frame; `lamp` is its lamp view. */
export const drawOwnGlow = (lamp: TailLamp, groundY: number, strength: number): void =>
  stopHzCiz(tailX(lamp) - GLOW.behind, groundY, 1, strength);

/** Steps and draws it. */
export function stopHzOwn(lamp: TailLamp, groundY: number): void {
  const darkness = shell.SCREEN === 'game' ? stopKaranlik() : 0;
  const strength = S.brake > 0.1 ? STOPHZ_FREN : S.running ? STOPHZ_KUYRUK : 0;
  STOPHZ.v = darkness > 0 ? stopHzYumusat(STOPHZ.v, darkness * strength) : 0;
  drawOwnGlow(lamp, groundY, STOPHZ.v);
}

/** The glow on the road behind another car with its origin at `x` and scale `k`; `hot` when its brake lights are bright. */
export function stopHzPeer(record: object, lamp: TailLamp, k: number, x: number, groundY: number, hot: boolean): void {
  if (shell.EQN === 0) return;
  const darkness = stopKaranlik();
  if (darkness <= 0) {
    STOPHZ.W.delete(record);
    return;
  }
  const target = darkness * (hot ? STOPHZ_FREN : STOPHZ_KUYRUK);
  const strength = stopHzYumusat(STOPHZ.W.get(record) ?? target, target);
  STOPHZ.W.set(record, strength);
  stopHzCiz(x + (tailX(lamp) - GLOW.behind) * k, groundY, k, strength);
}
