/** The container dragged along the road. */

import { audibleContext, sfxOut } from '../../../audio/buses';
import { chain, filter, fromDb, gain, noise, player, retarget, type Seconds, sndTarget } from '../../../audio/nodes';
import { guard } from '../../../core/guard';
import { clamp01, lerp } from '../../../core/math';
import { KMH_PER_MS } from '../../../vehicle/constants';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { DragSound } from '../types';
import { MSN3_SESB, msn3SesHazir, msn3SesInit } from './clips';

/** Load speeds (m/s) at which it is fully heard, and at which the synthesised scrape is brightest. */
const FULL = { level: 30, pitch: 40 };
/** Lanes a second at which a swing adds its most, and that share. */
const SWING = { full: 0.8, adds: 0.6 };

/** The loops begin apart, so that their seams never meet. */
function msn3SesDragStart(ac: AudioContext): DragSound {
  const [sD, sY] = (['surD', 'surY'] as const).map((name) => player(ac, MSN3_SESB.get(name) ?? null, true));
  const [gD, gY, g] = [gain(ac, 1), gain(ac, 0), gain(ac, 0)];
  chain(sD, gD, g, sfxOut());
  chain(sY, gY, g);
  sD.start();
  sY.start(0, C.sesYOfs);
  return { file: 1, sD, sY, gD, gY, g, duck: 0 };
}

function startSynthetic(ac: AudioContext): DragSound {
  const [s, f, g] = [noise(ac, true), filter(ac, 'bandpass', 1500, 0.6), gain(ac, 0)];
  chain(s, f, g, sfxOut());
  s.start();
  return { file: 0, s, f, g };
}

export function msn3DragStart(): void {
  const ac = audibleContext();
  if (MSN3.drag || !ac) return;
  msn3SesInit();
  MSN3.drag = (msn3SesHazir() ? guard(msn3SesDragStart, ac) : undefined) ?? guard(startSynthetic, ac) ?? null;
}

const share = (value: number, [from, to]: readonly [number, number]): number => clamp01((value - from) / (to - from));

/** The mix of the slow loop and the fast one, equally loud at every speed, and their pace. */
export function msn3SesMix(kmh: number): { slow: number; fast: number; rate: number } {
  const turn = (Math.PI / 2) * share(kmh, C.sesSurKmh);
  return { slow: Math.cos(turn), fast: Math.sin(turn), rate: lerp(...C.sesRate, share(kmh, C.sesRateKmh)) };
}

function steer(drag: DragSound, v: number, strength: number): void {
  const t = drag.g.context.currentTime;
  if (!drag.file) {
    retarget(drag.g.gain, C.dragGain * strength, t, 0.12);
    retarget(drag.f.frequency, 1200 + 900 * Math.min(1, v / FULL.pitch), t, 0.2);
    return;
  }
  const { slow, fast, rate } = msn3SesMix(v * KMH_PER_MS);
  const ducked = t < drag.duck ? fromDb(C.sesDuckDb) : 1;
  retarget(drag.g.gain, C.sesSurGain * Math.min(1, strength / 1.3) * ducked, t, 0.05);
  retarget(drag.gD.gain, slow, t, 0.08);
  retarget(drag.gY.gain, fast, t, 0.08);
  retarget(drag.sD.playbackRate, rate, t, 0.2);
  retarget(drag.sY.playbackRate, rate, t, 0.2);
}

/** In every frame of the pull. Sound that was off when it began, or that a hidden page has ended, comes back. */
export function msn3DragTick(_dt: Seconds): void {
  if (!MSN3.drag) msn3DragStart();
  const { drag, K } = MSN3;
  if (!drag || !K) return;
  const swing = Math.min(1, Math.abs(K.latV) / SWING.full);
  steer(drag, K.v, clamp01(K.v / FULL.level) * (1 + SWING.adds * swing));
}

export function msn3DragStop(): void {
  const { drag } = MSN3;
  if (!drag) return;
  MSN3.drag = null;
  const t = drag.g.context.currentTime;
  sndTarget(drag.g.gain, 0, t, 0.15);
  for (const source of drag.file ? [drag.sD, drag.sY] : [drag.s]) source.stop(t + 0.6);
}
