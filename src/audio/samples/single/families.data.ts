export interface FamilySettings {
  /** Engines of one family (aile) share a bank. */
  aile: string;
  /** Brightness and presence from -1 to 1, jitter and openness from 0 to 1. */
  p: readonly [brightness: number, jitter: number, presence: number, openness: number, trimDb: number];
  /** The share that is kept of the differences between the recorded levels. */
  k: number;
  /** Added to the idle loop. */
  rolDb?: number;
}

/** How an engine shapes its family's bank. */
export const __ES_GK = new Map<string, FamilySettings>([
  ['C_sahin', { aile: 'G_I4', p: [0.15, 0.25, 0.15, 0.6, 7], k: 0.45 }],
  ['C_corsac', { aile: 'G_I4', p: [-0.2, 0.1, -0.1, 0.35, 9], k: 0.45 }],
  ['C_camaro69', { aile: 'G_V8C', p: [0, 0.3, -0.3, 0.75, 1], k: 0.7, rolDb: -8 }],
  ['C_rs6c8', { aile: 'G_TI4', p: [-0.3, 0.1, -0.4, 0.45, 2.5], k: 0.6 }],
]);

/** Each family's file. None has been recorded. */
export const __ES_GK_DIS = new Map<string, string>();
