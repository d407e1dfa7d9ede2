/** The cockpit's stall horn. */

import { sfxOut } from '../../../audio/buses';
import { chain, filter, gain, releaseAfter, runningOscillator, sndTarget } from '../../../audio/nodes';
import { audio } from '../../../audio/state';
import { guard } from '../../../core/guard';
import { S } from '../../../vehicle/state';
import { KU } from '../state';
import type { WarningHorn } from '../types';

/** It beeps so many times a second, each time for this share of the beat. */
const BEEP = { hz: 4.6, on: 0.62, level: 0.075 };
/** Shaking before a stall that already warns. */
const BUFFET = 0.55;

function buildHorn(ac: AudioContext, out: AudioNode): WarningHorn {
  const o = [880, 1175].map((hz) => runningOscillator(ac, 'square', hz));
  const [soft, g] = [filter(ac, 'lowpass', 2400), gain(ac, 0)];
  for (const tone of o) chain(tone, soft);
  chain(soft, g, out);
  return { o, g };
}

function warns(): boolean {
  const { on, P, res } = KU;
  return on && P !== null && !res && !P.gnd && (P.stall || P.yavasUy || P.buf > BUFFET);
}

export function stopHorn(): void {
  const { horn } = KU;
  KU.horn = null;
  if (!horn) return;
  const t = horn.g.context.currentTime;
  sndTarget(horn.g.gain, 0, t, 0.02);
  for (const tone of horn.o) tone.stop(t + 0.12);
  releaseAfter(horn.o[0], horn.g);
}

export function kuUyariTick(): void {
  if (!warns()) {
    stopHorn();
    return;
  }
  const { AC } = audio;
  const out = sfxOut();
  if (AC && out) KU.horn ??= guard(buildHorn, AC, out) ?? null;
  if (!KU.horn || !AC) return;
  const beeping = (BEEP.hz * S.time) % 1 < BEEP.on;
  sndTarget(KU.horn.g.gain, beeping ? BEEP.level : 0, AC.currentTime, 0.008);
}
