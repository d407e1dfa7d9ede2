/** The staged take-off's colours: at dusk, at night, and after a storm. */

import { missions } from '../../../state';

interface StagedPalette {
  /** From the top to the horizon. */
  gok: readonly [string, string, string, string];
  /** The disc of sun or moon, its halo, and the haze, both as red, green and blue. */
  gunes: string;
  hale: string;
  sis: string;
  /** The three ridges, the light on the crest of the near one, and the road. */
  uzak: string;
  orta: string;
  yakin: string;
  kenar: string;
  yol: string;
  /** The land below the horizon, down to its darkest. */
  yer: readonly [string, string];
}

const DUSK_LAND = ['#5a4638', '#3a2f2a'] as const;

// biome-ignore format: a table
const PALETTES: Record<'acik' | 'gece' | 'firtina', StagedPalette> = {
  acik: {
    gok: ['#22345d', '#6f5a7c', '#e08a5c', '#f6b27e'], gunes: '#fff0d6', hale: '255,170,100', sis: '255,170,120',
    uzak: '#8f6c82', orta: '#58435f', yakin: '#1b1722', kenar: '#f09a62', yol: '#2a2b30', yer: DUSK_LAND,
  },
  gece: {
    gok: ['#070d1f', '#14234a', '#3a3f6e', '#6a5f8a'], gunes: '#dfe6ff', hale: '210,220,255', sis: '90,100,170',
    uzak: '#2c3560', orta: '#1b2347', yakin: '#0a0d1a', kenar: '#7b8fd0', yol: '#14161c', yer: ['#1a2230', '#0f1520'],
  },
  firtina: {
    gok: ['#26323c', '#46545f', '#78838a', '#a9a39a'], gunes: '#f2e1c8', hale: '255,214,170', sis: '150,150,150',
    uzak: '#69727a', orta: '#454e56', yakin: '#14181c', kenar: '#d9a070', yol: '#1b1d20', yer: DUSK_LAND,
  },
};

export const kuSinPal = (): StagedPalette => PALETTES[missions.KU_HV?.id ?? 'acik'];
