/** Rippled water, as a strip. */

import type { Rgb } from '../../core/color';
import { clamp01, lerp } from '../../core/math';
import { box } from '../../shell/draw/shapes';
import { isikPisir, texel } from '../lights/textures';
import { litChannel } from './air';
import { roughNoise, terrainNoise } from './noise';
import type { Strip } from './strips';

const PERIOD = 512;
const DEEP_WATER: Rgb = [48, 128, 180];
const TOWN_LIGHTS: Rgb = [255, 200, 124];

/**
 * Far off the water mirrors the haze; nearer, its ripples open and show its own colour. Before a `town` the lights
 * lie on it at night. `nearness` is that of its upper edge: 0 at the far shore, 1 at the viewer's feet.
 */
export function waterStrip(height: number, town: boolean, nearness = 0): Strip {
  return {
    period: PERIOD,
    height,
    paint(c, air, left, right) {
      const picture = isikPisir(c.canvas.width, c.canvas.height, (across, v) => {
        const down = (v + 1) / 2;
        const near = lerp(nearness, 1, down);
        const u = lerp(left, right, across) / PERIOD;
        const ripple = roughNoise(u, (0.02 - 0.012 * nearness) * height * down ** 0.7, nearness ? 16 : 32, 3);
        const mirror = clamp01(0.66 - 0.62 * near + 0.3 * ripple);
        const glint = 0.9 * Math.max(0, ripple - 0.42) * air.sun[0];
        const column = town && air.dark ? terrainNoise(u + 0.004 * ripple, 0, nearness ? 32 : 128) : 0;
        const lights = clamp01(1.7 * (column - 0.16)) * clamp01(0.55 + 1.3 * ripple) * (1 - 0.6 * near);
        const channel = (i: number) =>
          lerp(lerp(litChannel(air, i, DEEP_WATER[i], 0.5, mirror), 255, glint), TOWN_LIGHTS[i], lights);
        return texel(channel(0), channel(1), channel(2), 1);
      });
      c.resetTransform();
      c.drawImage(picture, 0, 0);
    },
  };
}

/** The open sea under rain, from the horizon to the shore, and the light line in which it meets the sky. */
export const OPEN_SEA = {
  day: { far: [74, 84, 97], near: [44, 51, 60], line: 'rgba(190,200,212,0.35)' },
  night: { far: [26, 32, 41], near: [13, 17, 22], line: 'rgba(120,135,160,0.25)' },
} as const;

/** The rain beats it flat: only long pale slicks lie on it. */
export function openSeaStrip(height: number, { far, near, line }: (typeof OPEN_SEA)['day' | 'night']): Strip {
  return {
    period: PERIOD,
    height,
    paint(c, _air, left, right) {
      const picture = isikPisir(c.canvas.width, c.canvas.height, (across, v) => {
        const down = (v + 1) / 2;
        const u = lerp(left, right, across) / PERIOD;
        const slick = 1 + (0.1 + 0.22 * down) * roughNoise(u, 0.05 * height * down ** 0.6, 8, 4);
        const channel = (i: number) => slick * lerp(far[i], near[i], down);
        return texel(channel(0), channel(1), channel(2), 1);
      });
      c.save();
      c.resetTransform();
      c.drawImage(picture, 0, 0);
      c.restore();
      box(line, left - 1, -height - 1, right - left + 2, 2);
    },
  };
}
