// The uneven breath of a large engine with a sharp cam: the whole sound swings once a cycle, and no two cycles are equally loud.
import { clamp, clamp01, lerp } from '../../../core/math';
import { spread } from '../../../core/random';
import { chain, fromDb, retarget, runningOscillator, sndTarget, steered } from '../../nodes';
import { cycleTime } from '../laws';
import type { Parts } from '../parts';
import { heard } from '../state';
import type { HybridSettings } from './settings.data';

export function newLope(parts: Parts, input: AudioNode) {
  const lopeO = parts.add(steered(runningOscillator(parts.ac, 'sine', 6)));
  const [lopeD, gLope, gCev] = [0, 1, 1].map((level) => parts.gain(level));
  chain(lopeO, lopeD, gLope.gain);
  chain(input, gLope, gCev);
  // `lopeF` is the drift of its rate, and `cevT` the time of the last cycle's (çevrim) step.
  return { lopeO, lopeD, gCev, lopeF: 0, cevT: Number.NEGATIVE_INFINITY };
}
type Lope = ReturnType<typeof newLope>;

export function lopeTick(lope: Lope, p: HybridSettings, rn: number, gs: number): void {
  const { t, rpm } = heard;
  const left = clamp01(1 - rn / p.lopeR) ** 1.5;
  lope.lopeF = lerp(lope.lopeF, spread(1), 0.1);
  sndTarget(lope.lopeO.frequency, clamp((rpm / 120) * p.lopeK * (1 + p.lopeJ * lope.lopeF), 2, 60), t, 0.03);
  retarget(lope.lopeD.gain, clamp(p.lope, 0, 0.6) * left * (1 - 0.5 * gs), t, 0.08);

  const cycle = cycleTime(rpm);
  if (t < lope.cevT + cycle) return;
  lope.cevT = t;
  const reach = clamp(p.lopeC, 0, 4) * left * (1 - 0.6 * gs);
  retarget(lope.gCev.gain, fromDb(spread(reach)), t, Math.min(0.03, cycle / 4));
}
