/** Crashes that are heard from where they happen on the road. */

import { clamp } from '../../core/math';
import { S } from '../../vehicle/state';
import { STAGE } from '../state';
import { ClipBank, type Heard } from './clipBank';
import { kuSesDarbe, kuSesLastik, kuSesPatla } from './synthetic';

/** A lane counts as so many metres; a sound is full within `near`, and half as loud `halving` further on. */
const EARSHOT = { lane: 6, near: 12, halving: 40, faintest: 0.08 };

function kuKzsSentez(name: string, strength: number): void {
  const k = Math.min(1.6, strength);
  if (name === 'lastik') kuSesLastik(k);
  else if (name === 'patlama') kuSesPatla(Math.min(1, k));
  else kuSesDarbe(k);
}

/** Impact, glass, squeal, a tumbling car's landing, explosion, scraping metal, a roof that falls. */
export const KU_KZS = new ClipBank(
  { carpma: 0.95, cam: 0.7, lastik: 0.55, takla: 0.8, patlama: 1, surtme: 0.8, yikim: 0.9 },
  kuKzsSentez,
);

export const kuKzsHazirla = (): void => KU_KZS.prepare();

export function kuKzsMesafe(x: number, lane = 1): [gain: number, pan: number] {
  if (!Number.isFinite(x)) return [1, 0];
  const ahead = x - S.dist;
  const beyond = Math.max(0, Math.hypot(ahead, EARSHOT.lane * (lane - S.laneVis)) - EARSHOT.near);
  return [Math.max(EARSHOT.faintest, 1 / (1 + beyond / EARSHOT.halving)), clamp(ahead / 120, -0.6, 0.6)];
}

export function kuKzs(name: string, x: number, lane = 1, strength = 1): Heard {
  const [gain, pan] = kuKzsMesafe(x, lane);
  return KU_KZS.play(name, strength * gain * (name === 'yikim' ? 1 : STAGE.kzsK), pan);
}
