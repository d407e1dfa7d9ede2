/** How the mountain ridge looks on each map and in each weather. */

export interface RidgeTheme {
  /** The far layer, and the ridge from top to foot. */
  uzak: string;
  g: readonly [string, string, string];
  kaya: string;
  /** Pines, cherry trees, or bare trees. */
  agac: 'cam' | 'sakura' | 'kuru';
  /** Has the Alps' rock on it, or a cap of snow. */
  doku: boolean;
  kar: boolean;
}

// biome-ignore format: a table
export const KU_ZC_TEMA: Record<'alp' | 'jp' | 'us', RidgeTheme> = {
  alp: { uzak: '#8aa49c', g: ['#3a4d33', '#243320', '#141c14'], kaya: '#4b4f52', agac: 'cam', doku: true, kar: false },
  jp: { uzak: '#97a59a', g: ['#55634a', '#35442e', '#1a251a'], kaya: '#585c5e', agac: 'sakura', doku: false, kar: true },
  us: { uzak: '#b49c88', g: ['#8a6446', '#644630', '#2f2117'], kaya: '#7a5038', agac: 'kuru', doku: false, kar: false },
};

export interface RidgeWeather {
  /** Factors on red, green and blue. */
  k: readonly [number, number, number];
  /** The crest's light, a dark wash, the rocks' light, and the far layer. */
  kenar: string;
  ort: string;
  isik: string;
  uzak: string;
  /** Lightning lights it up. */
  flas: boolean;
}

// biome-ignore format: a table
export const KU_ZC_HAVA: Record<'acik' | 'gece' | 'firtina', RidgeWeather | null> = {
  acik: null,
  gece: { k: [0.34, 0.4, 0.58], kenar: 'rgba(168,190,236,0.34)', ort: 'rgba(6,10,26,0.5)', isik: 'rgba(170,190,235,0.08)', uzak: '#2b3a50', flas: false },
  firtina: { k: [0.62, 0.66, 0.72], kenar: 'rgba(196,206,222,0.18)', ort: 'rgba(28,34,46,0.32)', isik: 'rgba(200,210,230,0.10)', uzak: '#6b7982', flas: true },
};
