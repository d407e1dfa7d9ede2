/** What the fjord has made ahead ("ısıt") besides its pictures. */

import { S } from '../../vehicle/state';
import { bakeRipples, ripplePicture } from '../pictures/finishes';
import { isDark, moonlit } from '../pictures/mode';
import { bakeMoonHalo, moonHalo } from './night';
import { fjordPictures, lowTier } from './pictures';
import { FJ_LOOP, FJ_SEC, type FjordSection, fjLapBase } from './route';
import { sunFan } from './sunbeam';
import { fjUst, lightPool } from './tunnel';
import { flowGaps, flowStreaks } from './waterfall';

/**
 * `bolge` warms each section's layers once more as it comes near, looking ahead by `sn` seconds and at least `minM`
 * metres. It is off: warming what is warm already cost long frames.
 */
export const FJ_ISIT = { bolge: false, sn: 2, minM: 60 };
/** A section's pieces come into view up to this far before it, m. */
const FJ_ISIT_ON = 250;

const FJ_ISIT_SEC: Readonly<Record<FjordSection, readonly string[]>> = {
  kiyi: ['kiyi', 'ada0', 'ada1', 'tekne'],
  burun: ['burunT', 'burunK'],
  tunel: ['tgiris', 'tcikis', 'tici', 'ticiIsik', 'perdeG', 'perdeC'],
  koy: ['koyP', 'koyGeceP'],
  kopru: ['burunK', 'ada0', 'ada1', 'tekne'],
  orman: ['ormanP'],
  selale: ['selaleP', 'selaleW'],
  ada: ['ada0', 'ada1', 'tekne'],
};

function fjIsitPlan(vd: number, speed: number): void {
  const reach = vd + FJ_ISIT_ON + Math.max(FJ_ISIT.minM, Math.abs(speed) * FJ_ISIT.sn);
  for (const lap of [fjLapBase(vd), fjLapBase(vd) + FJ_LOOP]) {
    for (const [name, from, to] of FJ_SEC) {
      if (lap + to < vd || lap + from > reach) continue;
      for (const key of FJ_ISIT_SEC[name]) {
        if (key !== 'koyGeceP' || isDark(fjordPictures.mode)) fjordPictures.warm(key);
      }
    }
  }
}

/** Queues the sprites that are painted in code. */
export function fjIsitHazirla(): void {
  fjordPictures.bakeAhead('flowGaps', flowGaps);
  fjordPictures.bakeAhead('flowStreaks', flowStreaks);
  if (lowTier()) return;
  fjordPictures.bakeAhead('pool', lightPool);
  fjordPictures.bakeAhead('ripples', ripplePicture, bakeRipples);
  if (moonlit()) fjordPictures.bakeAhead('halo', moonHalo, bakeMoonHalo);
  if (fjordPictures.mode === 'g') sunFan();
}

/** Asking for the tunnel's rock queues it as soon as its pictures have come, long before it is in view. */
export function fjIsitKare(vd: number): void {
  fjUst.tici.get();
  fjUst.tgiris.get();
  fjUst.tcikis.get();
  if (FJ_ISIT.bolge) fjIsitPlan(vd, S.speed);
}
