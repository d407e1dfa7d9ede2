/** The bang of a misfire. */

import { guard } from '../../core/guard';
import { between } from '../../core/random';
import { S } from '../../vehicle/state';
import { audibleContext, sfxOut } from '../buses';
import { carFades } from '../carFade';
import { tpsAc } from '../echo/popSend';
import { sndLfaSelected } from '../engine/activeProfile';
import type { Seconds } from '../nodes';
import { chain, filter, noise, play, strike } from '../nodes';
import { audio } from '../state';
import { popkCarpan, popkIzin } from './protection';

/**
 * The filtered noise goes to the effects output and, a second time, to the send from `tpsAc`.
 * `length` must exceed `decay`, so that the source stops only once the envelope is down at 0.001.
 */
function burst(
  ac: AudioContext,
  band: BiquadFilterNode,
  level: number,
  decay: Seconds,
  length: Seconds,
  offset = 0,
): void {
  const t = ac.currentTime;
  const source = noise(ac);
  const envelope = strike(ac, t, level, 0.001, decay);
  chain(source, band, envelope, sfxOut());
  chain(envelope, tpsAc());
  play(source, t, t + length, offset);
}

function bang(ac: AudioContext, level: number): void {
  // A random start makes bangs differ. At most 0.7 + 0.16 = 0.86 s is reached, within the one
  // second of noise, which is not looped here.
  burst(ac, filter(ac, 'bandpass', between(150, 320), 1.1), level, between(0.09, 0.14), 0.16, between(0, 0.7));
  burst(ac, filter(ac, 'highpass', 2200), 0.35 * level, 0.018, 0.025);
}

/** One bang from the exhaust. */
export function exhaustPop(loud: boolean): void {
  // While `sndLfaSelected` holds, only a broken piston or `fMis` lets a bang through.
  if (carFades() || (sndLfaSelected() && !S.pistonBroken && !S.fMis)) return;
  const ac = audibleContext();
  if (ac && audio.noiseBuf && popkIzin()) guard(bang, ac, (loud ? 0.55 : 0.4) * popkCarpan());
}
