/** The light and the haze in which the scenery stands. Pictures are baked for one of them. */
import type { Rgb } from '../../core/color';
import { shell } from '../../shell/state';
import { fx } from '../fx/state';
import { scene } from '../state';

export interface Air {
  /** What far things fade to, 0..255. */
  haze: Rgb;
  /** Factors on a colour that faces the light, and on one that faces away from it. */
  sun: Rgb;
  shade: Rgb;
  /** Laid over a prop that was painted in its day colours. */
  tint: string;
  snowy?: boolean;
}

/** The night's are brighter than they show: the veil still comes over them. */
// biome-ignore format: a table
export const AIRS = {
  day: { haze: [172, 203, 230], sun: [1.2, 1.14, 1], shade: [0.46, 0.56, 0.76], tint: 'rgba(0,0,0,0)' },
  overcast: { haze: [146, 154, 164], sun: [0.92, 0.92, 0.92], shade: [0.56, 0.6, 0.66], tint: 'rgba(96,104,116,0.22)' },
  rain: { haze: [96, 106, 119], sun: [0.64, 0.68, 0.72], shade: [0.34, 0.39, 0.46], tint: 'rgba(44,54,68,0.42)' },
  night: { haze: [44, 58, 102], sun: [0.42, 0.52, 0.76], shade: [0.12, 0.17, 0.33], tint: 'rgba(14,24,58,0.42)' },
  murk: { haze: [36, 43, 57], sun: [0.3, 0.35, 0.46], shade: [0.13, 0.16, 0.24], tint: 'rgba(14,20,34,0.48)' },
  winter: { haze: [92, 107, 136], sun: [0.88, 0.93, 1], shade: [0.42, 0.51, 0.66], tint: 'rgba(64,80,116,0.24)', snowy: true },
} as const satisfies Record<string, Air>;

/** The air of the race; menus show their scenery by day. */
export function currentAir(): Air {
  if (shell.SCREEN !== 'game') return AIRS.day;
  if (scene.WIN) return AIRS.winter;
  if (!scene.DAY) return scene.RAIN || fx.KAPALI ? AIRS.murk : AIRS.night;
  return scene.RAIN ? AIRS.rain : fx.KAPALI ? AIRS.overcast : AIRS.day;
}

/** One channel of a colour that gets the share `light` of the sun and stands behind the share `fog` of haze. */
export function litChannel(air: Air, channel: number, value: number, light: number, fog: number): number {
  const shade = air.shade[channel];
  return value * (shade + (air.sun[channel] - shade) * light) * (1 - fog) + air.haze[channel] * fog;
}

export function litColour(air: Air, colour: Rgb, light: number, fog = 0): string {
  return `rgb(${colour.map((value, channel) => Math.round(litChannel(air, channel, value, light, fog)))})`;
}

export const hazeColour = (air: Air, alpha: number): string => `rgba(${air.haze},${alpha})`;
