/** Japan's picture files, and the size at which each is held. */

import type { Tier } from '../../shell/state';
import type { MapMode } from '../pictures/mode';
import { filesOf, isCoarse } from '../routes/files';
import { JP_BOLGE_K } from './route';
import { JP_BUILT } from './tunnel';

const UNLIT = ['fuji', 'kirU1'];
/** Its night picture has half the density. */
const JP_OSK = ['tkU1'];

export const JP_SRC = filesOf({
  layers: [...JP_BUILT, ...Object.values(JP_BOLGE_K).flat()],
  near: [...JP_BUILT, 'kopruKule', 'agac'],
  coarse: JP_OSK,
  unlit: UNLIT,
});

/** Shares of a file's size: on the middle ("orta") tier, there for a picture that is only tinted, and on the low tier. */
const JP_ORTA = { f: 0.75, ton: 0.5, lo: 0.5 };

/** The share of its size at which a file is decoded ("çöz"). */
export function jpCozF(file: string, mode: MapMode, tier: Tier): number {
  if (tier === 'hi' || isCoarse(file, JP_SRC)) return 1;
  if (tier === 'lo') return JP_ORTA.lo;
  return mode === 'd' ? JP_ORTA.ton : JP_ORTA.f;
}
