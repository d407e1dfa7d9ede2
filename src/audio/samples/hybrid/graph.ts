// The hybrid graph stands between the synthesiser's tone and its volume, so that cuts, cranking and mute act on the loops too:
//
//   engRes2 ┬→ above 300 Hz → notch → level → envelope ─┐
//           └→ below 300 Hz, only measured              │
//   loops ──┬→ below 300 Hz → notch → level ────────────┼→ extras → lope → speaker chain or limiter → engGain
//           ├→ torque band → level ─────────────────────┤
//           └→ texture band → level ────────────────────┘
import { attempt } from '../../../core/guard';
import { finite } from '../../../core/json';
import { chain, fromDb, type Seconds, sndTarget, steeredFilter, unlink } from '../../nodes';
import type { EngineGraph } from '../../state';
import type { Bank } from '../bank';
import { newCycle } from '../cycle';
import { type FilterRow, RESONANCE, rectifier, steep } from '../filters';
import { newPedals, newStand } from '../laws';
import { SIL, veriArac } from '../modes';
import { Parts } from '../parts';
import { heard } from '../state';
import { newLope } from './lope';
import { par } from './settings';
import { CROSSOVER, type HybridSettings, NO_BAND } from './settings.data';
import { ekKur, limKur, spkKur } from './stages';
import { type Bands, type HybridVoice, sesBitir } from './voice';

const WINDOW = 2048;
/** The meters' window, and the loops' fade-in. */
const SETTLING: Seconds = 0.1;
const NOTCH_Q = 8;
const BELOW = steep('lowpass', CROSSOVER);
const ABOVE = steep('highpass', CROSSOVER);
const TORQUE = [...ABOVE, ...steep('lowpass', 4500)];
const TEXTURE: FilterRow[] = [
  ['highpass', 1500, RESONANCE],
  ['lowpass', 6000, RESONANCE],
];

const samples = new Float32Array(WINDOW);

/** The level of what a meter has heard last. */
export function rmsOf(meter: AnalyserNode): number {
  meter.getFloatTimeDomainData(samples);
  let sum = 0;
  for (let i = 0; i < WINDOW; i += 2) sum += samples[i] * samples[i];
  return finite(Math.sqrt(sum / (WINDOW / 2)));
}

function mixer(parts: Parts, p: HybridSettings) {
  const [inp, sum, gO, gMod, sink] = [1, 1, fromDb(p.o), 1, 0].map((level) => parts.gain(level));
  // A meter that leads nowhere is not rendered.
  chain(sink, sum);
  const meterOn = (source: AudioNode) => {
    const meter = parts.add(parts.ac.createAnalyser());
    meter.fftSize = WINDOW;
    chain(source, meter, sink);
    return meter;
  };
  const band = (rows: FilterRow[], ...after: AudioNode[]) => {
    const [input, level] = [parts.gain(1), parts.gain(0)];
    const passed = parts.filtered(input, ...rows);
    chain(passed, ...after, level, sum);
    return { input, meter: meterOn(passed), level, r: null };
  };
  const notch = () => parts.add(steeredFilter(parts.ac, 'peaking', CROSSOVER, NOTCH_Q));
  const notches = { synth: notch(), loops: notch() };
  const follower = () => {
    const [input, level] = [parts.gain(1), parts.gain(0)];
    const rectified = parts.line(input, parts.gain(0.5), parts.add(rectifier(parts.ac)));
    chain(parts.filtered(rectified, ...steep('lowpass', 35), ['highpass', 5, RESONANCE]), level, gMod.gain);
    return { input, meter: meterOn(input), level, r: null };
  };

  const upper = parts.filtered(inp, ...ABOVE);
  chain(upper, notches.synth, gO, gMod, sum);
  const bands: Bands = {
    low: band(BELOW, notches.loops),
    torque: p.tork > NO_BAND ? band(TORQUE) : null,
    texture: Math.max(p.doku, p.dRol) > NO_BAND ? band(TEXTURE) : null,
    envelope: p.env > 0 ? follower() : null,
  };
  return { inp, sum, gO, notches, anO: meterOn(upper), anOL: meterOn(parts.filtered(inp, ...BELOW)), bands };
}

function build(parts: Parts, { engRes2, engGain }: EngineGraph, bank: Bank, car: string, mod: string) {
  const p = par(mod, car);
  const mix = mixer(parts, p);
  const cik = ekKur(parts, mix.sum, p);
  const lope = p.lope > 0 ? newLope(parts, cik) : null;
  const stage = (p.spk ? spkKur : limKur)(parts, lope?.gCev ?? cik, p);
  // The bank may come in the middle of a drive. The plain sound gives way once the loops have found their levels.
  const [plain, whole] = [parts.gain(1), parts.gain(0)];
  const settled = heard.t + SETTLING;
  sndTarget(plain.gain, 0, settled, 0.03);
  sndTarget(whole.gain, 1, settled, 0.03);
  chain(stage.sonD, whole, engGain);
  chain(engRes2, mix.inp);
  chain(engRes2, plain, engGain);
  unlink(engRes2, engGain);
  const ses: (HybridVoice | undefined)[] = [];
  const played = { car, mod, p, bank, cylinders: SIL(veriArac(car) ?? car) };
  const steps = { ...newPedals(), cycle: newCycle(), stand: newStand(), below: 0 };
  return { ...played, ...mix, ...stage, ...steps, settled, parts, lope, ses, src: engRes2, dst: engGain };
}
export type HybridGraph = ReturnType<typeof build>;

/** Builds (kur) a car's graph and splices it in. If that fails, the synthesiser's chain is left as it was. */
export function kur(ac: BaseAudioContext, synth: EngineGraph, bank: Bank, car: string, mode: string): HybridGraph {
  const parts = new Parts(ac);
  try {
    return build(parts, synth, bank, car, mode);
  } catch (error) {
    parts.releaseSoon();
    throw error;
  }
}

/** Takes it out (sök): the whole synthesiser is heard again at once. */
export function sok({ ses, src, dst, sonD, parts }: HybridGraph, t: Seconds): void {
  src.disconnect();
  chain(src, dst);
  sonD.disconnect();
  parts.releaseSoon();
  for (const voice of ses) if (voice) attempt(() => sesBitir(voice, t), undefined);
}
