// The wheel-nut (bijon) wrench that is heard when a part is fitted.

import { monoNow } from '../../core/clock';
import { finite } from '../../core/json';
import { between } from '../../core/random';
import { loadAsset } from '../../shell/assets';
import { audibleContext, sfxOut } from '../buses';
import { decode } from '../decoding';
import { chain, gain, player, releaseAfter, type Seconds } from '../nodes';

const BIJON_KLIP = ['wrench_1.ogg', 'wrench_2.ogg', 'wrench_3.ogg', 'wrench_4.ogg'];
const BIJON_K = 0.55;
/** A wrench that comes later than this after the tap no longer belongs to it. */
const PATIENCE_MS = 600;

const BIJON = {
  buf: [] as AudioBuffer[],
  /** The files that have come and are not yet decoded, and how many are being decoded. */
  files: [] as ArrayBuffer[],
  decoding: 0,
  /** The clip played last. */
  son: null as AudioBuffer | null,
  /** A request that waits for a clip. */
  bek: null as { since: number; delay: Seconds } | null,
};

/** Plays (çal) any clip but the last one, a little detuned; false when there is none. */
function bijonCal(ac: AudioContext, delay: Seconds): boolean {
  const others = BIJON.buf.filter((clip) => clip !== BIJON.son);
  if (!others.length) return false;
  BIJON.son = others[Math.floor(Math.random() * others.length)];
  const source = player(ac, BIJON.son);
  source.playbackRate.value = between(0.96, 1.04);
  const level = gain(ac, BIJON_K);
  chain(source, level, sfxOut());
  releaseAfter(source, level);
  source.start(ac.currentTime + delay + between(0, 0.02), between(0, 0.02));
  return true;
}

/** Fetches the clips at the start: a slow line would bring them too late for the first fitting. */
export function fetchWrench(): void {
  for (const file of BIJON_KLIP) loadAsset(file, (bytes) => BIJON.files.push(bytes));
}

/** Decodes ("yükle": load) the clips that have come, each once. */
function bijonYukle(ac: AudioContext): void {
  const decoded = (clip: AudioBuffer) => {
    BIJON.buf.push(clip);
    const waiting = BIJON.bek;
    BIJON.bek = null;
    if (waiting && monoNow() - waiting.since < PATIENCE_MS) bijonCal(ac, waiting.delay);
  };
  for (const file of BIJON.files.splice(0)) {
    BIJON.decoding++;
    decode(ac, () => file)
      .then(decoded, () => {})
      .finally(() => BIJON.decoding--);
  }
}

/** Plays the wrench after `wait`. False when it cannot, so that the caller may play `equipSound` instead. */
export function bijonSes(wait: Seconds = 0): boolean {
  const ac = audibleContext();
  if (!ac) return false;
  const delay = Math.max(0, finite(wait));
  bijonYukle(ac);
  if (bijonCal(ac, delay)) return true;
  if (BIJON.decoding === 0) return false;
  BIJON.bek = { since: monoNow(), delay };
  return true;
}
