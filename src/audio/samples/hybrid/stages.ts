// What the sum of synthesiser and loops goes through.
import { clamp } from '../../../core/math';
import { fromDb } from '../../nodes';
import { type Compression, type FilterRow, RESONANCE, rectifier, steep } from '../filters';
import type { Parts } from '../parts';
import { FULL_VOLUME, type HybridSettings, LIM, SPK } from './settings.data';

const MOST_DB = 12;
/** The bass is turned down by this before the rectifier, whose curve ends at 1, and up again after it. */
export const RECTIFIER_ROOM = 4;

const bounded = (db: number): number => clamp(db, -MOST_DB, MOST_DB);

/** Builds a car's extras (ek): low-pass, body peaks and fill compressor. */
export function ekKur(parts: Parts, sum: AudioNode, { lp, govde = [], dolgu }: HybridSettings): AudioNode {
  const peaks = govde.map(([hz, db, q]): FilterRow => ['peaking', hz, q, bounded(db)]);
  const shaped = parts.filtered(sum, ...(lp ? steep('lowpass', lp) : []), ...peaks);
  if (!dolgu) return shaped;
  const { esik, oran, diz = 6, atak = 0.002, birak = 0.04, kaz } = dolgu;
  return parts.compressed(shaped, FULL_VOLUME, [[esik, oran, diz, atak, birak]], 1 / FULL_VOLUME, fromDb(kaz));
}

/** The drive is not undone: it raises the level as well as the compression. */
function driven(parts: Parts, input: AudioNode, driveDb: number, stages: Compression[], trimDb: number): AudioNode {
  return parts.compressed(input, FULL_VOLUME * fromDb(bounded(driveDb)), stages, fromDb(trimDb) / FULL_VOLUME);
}

/** An output stage: its last (son) node, and the level of the bass's harmonics where it makes them. */
interface Stage {
  sonD: AudioNode;
  hG: GainNode | null;
}

/** Builds the speaker chain. */
export function spkKur(parts: Parts, input: AudioNode, { spkG, cikis }: HybridSettings): Stage {
  const [mix, hG] = [parts.gain(1), parts.gain(RECTIFIER_ROOM * SPK.harmK)];
  parts.line(parts.filtered(input, ...steep('highpass', SPK.hp, SPK.hpQ)), mix);
  const bass = parts.filtered(input, ...steep('lowpass', SPK.harmLp));
  const rectified = parts.line(bass, parts.gain(1 / RECTIFIER_ROOM), parts.add(rectifier(parts.ac)));
  parts.line(parts.filtered(rectified, ...steep('highpass', SPK.harmHp), ['lowpass', SPK.harmUst, RESONANCE]), hG, mix);
  return { sonD: driven(parts, mix, spkG, SPK.compressors, SPK.cikis + cikis), hG };
}

/** Builds the limiter stage. */
export function limKur(parts: Parts, input: AudioNode, { limG, cikis }: HybridSettings): Stage {
  return { sonD: driven(parts, input, limG, LIM.compressors, LIM.cikis + cikis), hG: null };
}
