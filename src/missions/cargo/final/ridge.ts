/** The ridge's colours on this map and in this weather. */

import { clamp01 } from '../../../core/math';
import { curMap } from '../../../drive/maps/current';
import { EU_MAP } from '../../../maps/europe/module';
import { EU_SRC } from '../../../maps/europe/pictures';
import { missions } from '../../state';
import { kuHavaEnv } from '../sky/weather';
import { KU_ZC_HAVA, KU_ZC_TEMA, type RidgeTheme, type RidgeWeather } from './ridge.data';

export function kuZcTemaAd(): keyof typeof KU_ZC_TEMA {
  const { key } = curMap();
  if (key === 'jp' || key === 'jp3d') return 'jp';
  return key === 'us3d' ? 'us' : 'alp';
}

export const kuZcTema = (): RidgeTheme => KU_ZC_TEMA[kuZcTemaAd()];

/** Null for clear weather. */
export const kuZcHava = (): RidgeWeather | null => KU_ZC_HAVA[missions.KU_HV?.id ?? 'acik'];

/** A colour "#rrggbb" in this weather. */
export function kuZcRenk(hex: string, look: RidgeWeather | null): string {
  if (!look) return hex;
  const channels = look.k.map((factor, i) => Math.round(factor * Number.parseInt(hex.slice(1 + 2 * i, 3 + 2 * i), 16)));
  return `rgb(${channels.join(',')})`;
}

/** How bright the lightning is, 0 to 1. */
export const kuZcFlas = (look: RidgeWeather | null): number => (look?.flas ? clamp01(kuHavaEnv()) : 0);

/** A picture of the Europe map, whose rock and trees the ridge borrows; null until it has come. */
export const kuEuIm = (key: string) => (Object.hasOwn(EU_SRC, key) ? EU_MAP.store.img(key) : null);
