import type { Rank } from '../../drive/types/level';

/** The career screen's colours. */
export const HUE = {
  night: '#0b0e13',
  sunken: '#10151e',
  button: '#141a24',
  panel: '#161d2b',
  /** Behind what is completed. */
  won: '#11292a',
  track: '#2a3446',
  dim: '#39465c',
  grey: '#8593a8',
  pale: '#c8d2e0',
  white: '#e8eef7',
  teal: '#4ecdc4',
  green: '#54c47a',
  blue: '#4ea3cd',
  purple: '#c86bd8',
  red: '#ff6b6b',
} as const;

/** The ranks' colours. */
export const KAR_RC: Readonly<Record<Rank, string>> = { S: HUE.green, A: HUE.teal, B: HUE.blue, C: HUE.grey };
