/** Thunder: the six claps take turns. All their motion is scheduled at once, so they cost nothing per frame. */

import { guard, report } from '../../core/guard';
import { between } from '../../core/random';
import { sfxOut } from '../buses';
import type { Seconds } from '../nodes';
import { chain, glide } from '../nodes';
import { vib } from '../sfx/haptics';
import { audio } from '../state';
import type { Course, Roll, ThunderLayer } from './thunder.data';
import { CLAPS, TEAR } from './thunder.data';
import { killAll, VoicePack, WX4, wx4Ready } from './voicePack';

/** A clap is refused while more layers than this are sounding. */
const CROWDED = 3;
const LEAD: Seconds = 0.012;
const FADE: Seconds = 0.8;

/** The next clap. */
let THUNDER_I = 0;

/** One layer of a clap. It would roll on for up to 13 seconds, so it can be faded out. */
class ThunderPack extends VoicePack {
  readonly output = this.gain(1);
  private closing = false;

  override close(): void {
    if (this.closing) return;
    this.closing = true;
    const now = this.ac.currentTime;
    this.output.gain.setValueAtTime(1, now);
    this.output.gain.linearRampToValueAtTime(0, now + FADE);
    for (const source of this.sources) source.stop(now + FADE);
  }
}

function wx4Roll(length: Seconds, { attack, level, step }: Roll): Course {
  const points: [Seconds, number][] = [[attack, 0.8 * level]];
  for (let t = attack + step; t < length - 0.5; t += step * between(0.65, 1.5))
    points.push([t, level * (1 - t / length) ** 0.8 * between(0.22, 1)]);
  return [...points, [length, 0]];
}

function follow(param: AudioParam, start: Seconds, from: number, course: Course): void {
  param.setValueAtTime(from, start);
  for (const [at, value] of course) param.linearRampToValueAtTime(value, start + at);
}

/** The way from left to right; without a panner the tear stays in the middle. */
function travelling(pack: VoicePack, start: Seconds, out: AudioNode): AudioNode {
  if (!pack.ac.createStereoPanner) return out;
  const panner = pack.node(pack.ac.createStereoPanner());
  follow(panner.pan, start, TEAR.pan.from, TEAR.pan.course);
  panner.connect(out);
  return panner;
}

function wx4ThunderLayer(
  pack: ThunderPack,
  hiss: AudioBuffer,
  out: AudioNode,
  clapStart: Seconds,
  layer: ThunderLayer,
): void {
  const { length, highPass, lowPass, envelope, tear } = layer;
  const start = clapStart + layer.at;
  const source = pack.loop(hiss, start);
  const lowCut = pack.filter('highpass', highPass, 0.5);
  const highCut = pack.filter('lowpass', lowPass[0], tear ? TEAR.lowPassQ : 0.5);
  const level = pack.gain(0);
  highCut.frequency.setValueAtTime(lowPass[0], start);
  if (tear) {
    follow(source.playbackRate, start, TEAR.rate.from, TEAR.rate.course);
    glide(lowCut.frequency, start, highPass, TEAR.highPassEnd, length);
    highCut.frequency.exponentialRampToValueAtTime(TEAR.lowPassKnee.hz, start + TEAR.lowPassKnee.at);
  } else source.playbackRate.value = between(0.83, 1.17);
  highCut.frequency.exponentialRampToValueAtTime(lowPass[1], start + length);
  follow(level.gain, start, 0, 'attack' in envelope ? wx4Roll(length, envelope) : envelope);
  chain(source, lowCut, highCut, level, tear ? travelling(pack, start, pack.output) : pack.output);
  pack.output.connect(out);
  source.stop(start + length + 0.025);
}

/** One clap of thunder. */
export function thunder(): void {
  const ac = wx4Ready();
  const out = ac && sfxOut();
  if (!ac || !out || !audio.noiseBuf || WX4.thunder.size > CROWDED) return;
  const { layers, shake } = CLAPS[THUNDER_I];
  const start = ac.currentTime + LEAD;
  const packs = layers.map(() => new ThunderPack(ac, WX4.thunder));
  try {
    for (const [i, layer] of layers.entries()) wx4ThunderLayer(packs[i], audio.noiseBuf, out, start, layer);
  } catch (error) {
    killAll(packs);
    report(error);
    return;
  }
  THUNDER_I = (THUNDER_I + 1) % CLAPS.length;
  guard(vib, shake);
}
