/** The light and the haze in which the scenery stands. Pictures are baked for one of them. */
import type { Rgb } from '../../core/color';
import { weather } from '../../drive/weather/state';
import { shell } from '../../shell/state';
import { scene } from '../state';

export interface Air {
  /** What far things fade to, 0..255. */
  haze: Rgb;
  /** Factors on a colour that faces the light, and on one that faces away from it. */
  sun: Rgb;
  shade: Rgb;
  /** Laid over a prop that was painted in its day colours. */
  tint: string;
  /** How much thicker than on a clear day the haze is in the middle distance, 0..1. */
  mist: number;
  snowy?: boolean;
  /** Lamps and windows are lit. */
  dark?: boolean;
}

/** The night's are brighter than they show: the veil still comes over them. */
// biome-ignore format: a table
export const AIRS = {
  day: { haze: [172, 203, 230], mist: 0, sun: [1.2, 1.14, 1], shade: [0.46, 0.56, 0.76], tint: 'rgba(0,0,0,0)' },
  overcast: { haze: [146, 154, 164], mist: 0.4, sun: [0.92, 0.92, 0.92], shade: [0.56, 0.6, 0.66], tint: 'rgba(96,104,116,0.22)' },
  rain: { haze: [122, 136, 154], mist: 0.8, sun: [0.74, 0.8, 0.84], shade: [0.38, 0.45, 0.53], tint: 'rgba(48,62,80,0.34)' },
  night: { haze: [64, 90, 152], mist: 0.45, sun: [0.46, 0.6, 0.88], shade: [0.09, 0.14, 0.3], tint: 'rgba(14,24,62,0.52)', dark: true },
  murk: { haze: [76, 90, 130], mist: 1, sun: [0.3, 0.39, 0.54], shade: [0.1, 0.14, 0.24], tint: 'rgba(12,20,42,0.58)', dark: true },
  winter: { haze: [104, 122, 158], mist: 0.3, sun: [0.9, 0.94, 1], shade: [0.42, 0.51, 0.68], tint: 'rgba(64,80,116,0.24)', snowy: true, dark: true },
} as const satisfies Record<string, Air>;

/** The air of the race; menus show their scenery by day. */
export function currentAir(): Air {
  if (shell.SCREEN !== 'game') return AIRS.day;
  if (scene.WIN) return AIRS.winter;
  if (!scene.DAY) return scene.RAIN || weather.KAPALI ? AIRS.murk : AIRS.night;
  return scene.RAIN ? AIRS.rain : weather.KAPALI ? AIRS.overcast : AIRS.day;
}

/** One channel of a colour that gets the share `light` of the sun and stands behind the share `fog` of haze. */
export function litChannel(air: Air, channel: number, value: number, light: number, fog: number): number {
  const shade = air.shade[channel];
  const hidden = fog + air.mist * fog * (1 - fog);
  return value * (shade + (air.sun[channel] - shade) * light) * (1 - hidden) + air.haze[channel] * hidden;
}

export function litColour(air: Air, colour: Rgb, light: number, fog = 0): string {
  return `rgb(${colour.map((value, channel) => Math.round(litChannel(air, channel, value, light, fog)))})`;
}

export const hazeColour = (air: Air, alpha: number): string => `rgba(${air.haze},${alpha})`;
