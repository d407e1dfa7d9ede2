/** The heist's crashes. Several can fall into one second, so their noise is made only once. */

import { crashSnd, crunchNoise } from '../../../audio/sfx/impacts';
import { audio } from '../../../audio/state';
import { guard } from '../../../core/guard';
import { seededNoise } from '../../../core/random';
import { MSN3_CFG } from '../tuning.data';

let MSN3_CRASHBUF: AudioBuffer | undefined;

/** The noise of every crash. Called before the first one, it spares that crash's frame. */
export function msn3CrashBuf(): AudioBuffer | undefined {
  const { AC } = audio;
  if (AC && MSN3_CRASHBUF?.sampleRate !== AC.sampleRate) MSN3_CRASHBUF = guard(crunchNoise, AC, seededNoise(12345));
  return MSN3_CRASHBUF;
}

export function msn3CrashSnd(strength: number): void {
  crashSnd(strength, MSN3_CFG.sndCache ? msn3CrashBuf() : undefined);
}
