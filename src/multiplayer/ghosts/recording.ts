import { clamp01, lerp, roundTo } from '../../core/math';
import { MPR } from '../../drive/netRace';
import { SAMPLE_S } from '../../rules/ghostTrace';
import { S } from '../../vehicle/state';

const MOST_SAMPLES = 400;

/** Records the player's drag run, in each frame from green to the line. */
export function recordTrace(): void {
  if (MPR.mode !== 'drag' || !MPR.green || MPR.fin !== null || MPR.elim) return;
  if (MPR.trc0 === null) {
    MPR.trc0 = S.time;
    MPR.trace.push(roundTo(S.dist, 1));
  }
  for (; MPR.trace.length < MOST_SAMPLES; ) {
    const due = MPR.trc0 + SAMPLE_S * MPR.trace.length;
    if (S.time < due) break;
    const step = S.time - MPR.trcPT;
    MPR.trace.push(roundTo(lerp(MPR.trcPD, S.dist, step < 1e-6 ? 1 : clamp01((due - MPR.trcPT) / step)), 1));
  }
  MPR.trcPT = S.time;
  MPR.trcPD = S.dist;
}
