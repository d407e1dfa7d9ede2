/** A crowd's applause, made of noise: a murmur and single claps. */

import { guard } from '../../core/guard';
import { between } from '../../core/random';
import { audibleContext, sfxOut } from '../buses';
import type { Seconds } from '../nodes';
import { ALMOST_SILENT, chain, filter, gain, noise, play, releaseAfter, sndTarget } from '../nodes';

const LENGTH: Seconds = 2.8;
const LIMITER = { threshold: -9, knee: 3, ratio: 20, attack: 0.001, release: 0.12 };
/** Cancels the make-up gain that the platform's compressor adds by itself. */
const UNDO_MAKE_UP = 10 ** ((0.6 * LIMITER.threshold * (1 - 1 / LIMITER.ratio)) / 20);

/** The applause's output (alkış çıkışı): a limiter of its peaks, which goes when `source` has ended. */
function alkisCikis(ac: AudioContext, source: AudioBufferSourceNode): AudioNode {
  const limiter = ac.createDynamicsCompressor();
  for (const name of ['threshold', 'knee', 'ratio', 'attack', 'release'] as const) limiter[name].value = LIMITER[name];
  const trim = gain(ac, UNDO_MAKE_UP);
  chain(limiter, trim, sfxOut());
  releaseAfter(source, limiter, trim);
  return limiter;
}

function clap(ac: AudioContext): void {
  const t = ac.currentTime;
  const source = noise(ac, true);
  const out = guard(alkisCikis, ac, source) ?? sfxOut();

  const murmur = gain(ac, 0);
  murmur.gain.setValueAtTime(ALMOST_SILENT, t);
  murmur.gain.linearRampToValueAtTime(0.05, t + 0.3);
  murmur.gain.linearRampToValueAtTime(0.03, t + LENGTH - 0.4);
  murmur.gain.linearRampToValueAtTime(ALMOST_SILENT, t + LENGTH);
  chain(source, filter(ac, 'bandpass', 1500, 0.7), murmur, out);

  const claps = gain(ac, 0);
  for (let at = 0.1; at < LENGTH - 0.2; at += between(0.05, 0.14)) {
    claps.gain.setValueAtTime(between(0.18, 0.32), t + at);
    sndTarget(claps.gain, 0, t + at + 0.008, 0.018);
  }
  chain(source, filter(ac, 'bandpass', 2400, 1.2), claps, out);
  play(source, t, t + LENGTH);
}

export function applause(): void {
  const ac = audibleContext();
  if (ac) guard(clap, ac);
}
