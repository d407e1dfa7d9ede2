// The hybrid sound: the synthesiser above 300 Hz, the car's loops below. No band has a fixed gain; each is measured in
// every frame and held against the synthesiser, so that the loops follow all that it does.
import { errorText, report } from '../../../core/guard';
import { clamp, clamp01, lerp } from '../../../core/math';
import { ask } from '../../../shell/ask';
import { IDLE_RPM } from '../../../vehicle/constants';
import { vehicle } from '../../../vehicle/state';
import { type Hertz, retarget, type Seconds } from '../../nodes';
import { audio, type EngineGraph } from '../../state';
import { __ES_HARITA } from '../cars.data';
import { advance } from '../cycle';
import { anahtar } from '../keys';
import { eased, followPedals, GRACE, oran, secDar, takeOver, weightAt, weightsAt } from '../laws';
import { secim, veriArac, veriM } from '../modes';
import { ES, HB, heard } from '../state';
import { type HybridGraph, kur, rmsOf, sok } from './graph';
import { lopeTick } from './lope';
import { kazanc } from './settings';
import { CROSSOVER, SPK } from './settings.data';
import { RECTIFIER_ROOM } from './stages';
import { type Band, levelVoice, sesBitir, sesYeni, tuneVoice } from './voice';

/** Below this a meter hears nothing, and a band keeps the ratio that it had. */
const SILENCE = 1e-6;
const MOST_LOG_RATIO = 9.2;
const MOST_GAIN = 10_000;
/** The mean of a rectified loop at half its level, against its RMS. */
const MEAN_ENVELOPE = 0.4;
/** How deep the notches are, dB, and how far an order goes past the crossover before it changes hands. */
const NOTCH_DB = -18;
const SLACK = 0.02;

/** The graph that is spliced in. It outlasts a race, for the next with the same car. */
export const hybrid = { g: null as HybridGraph | null };

const newGraph = (...of: Parameters<typeof kur>) => ask(() => kur(...of), null);

/** Gives the synthesiser its plain chain back. */
export function removeHybrid(t: Seconds): void {
  const graph = hybrid.g;
  hybrid.g = null;
  audio.engineLag = 0;
  if (graph) sok(graph, t);
}

/** Brings the ratio (oran) of two levels up to date (güncel). */
export function oranGuncel(last: number | null, reference: number, band: number, dt: Seconds): number | null {
  if (reference <= SILENCE || band <= SILENCE) return last;
  const now = clamp(Math.log(reference / band), -MOST_LOG_RATIO, MOST_LOG_RATIO);
  return last === null ? now : lerp(last, now, eased(dt, 0.3));
}

/** Makes a band `factor` times as loud as `reference`. */
function match(band: Band | null, reference: number, factor: number, dt: Seconds, tau: Seconds = 0.04): void {
  if (!band) return;
  band.r = oranGuncel(band.r, reference, rmsOf(band.meter), dt);
  retarget(band.level.gain, band.r === null ? 0 : Math.min(MOST_GAIN, factor * Math.exp(band.r)), heard.t, tau);
}

/** Synthesiser and loops play one note, but not in step. So each order near the crossover is left to one of them. */
function shareOrders(graph: HybridGraph, firingHz: Hertz): void {
  const { notches } = graph;
  const place = CROSSOVER / firingHz;
  if (place < (1 - SLACK) * graph.below || place > (1 + SLACK) * (graph.below + 1)) graph.below = Math.floor(place);
  const { t } = heard;
  retarget(notches.synth.frequency, Math.max(1, graph.below) * firingHz, t, 0.01);
  retarget(notches.synth.gain, graph.below ? NOTCH_DB : 0, t, 0.01);
  retarget(notches.loops.frequency, (graph.below + 1) * firingHz, t, 0.01);
  retarget(notches.loops.gain, NOTCH_DB, t, 0.01);
}

function steerVoices({ bank, bands, ses, p, gs, cycle, stand }: HybridGraph, firingHz: Hertz, dt: Seconds): void {
  const { rpm, pitch } = heard;
  const place = takeOver(stand, secDar(bank.rsH, rpm, p.xf), dt);
  const sum = weightsAt(place);
  advance(cycle, heard.t, rpm * pitch);
  for (let i = 0; i < bank.nodes.length; i++) {
    const weight = weightAt(place, i) / sum;
    const rate = oran(rpm, bank.rsH[i]) * pitch;
    if (weight > 0) ses[i] ??= sesYeni(bands, bank.nodes[i], rate, firingHz, cycle);
    const voice = ses[i];
    if (!voice) continue;
    tuneVoice(voice, rate, firingHz);
    levelVoice(voice, weight, gs);
    voice.bos = weight > 0 ? 0 : voice.bos + dt;
    if (voice.bos <= GRACE) continue;
    sesBitir(voice, heard.t);
    ses[i] = undefined;
  }
}

function steer(graph: HybridGraph): void {
  const dt = followPedals(graph);
  const { car, p, bands, gs, ls, hG, lope, cylinders } = graph;
  const { t, rpm, pitch } = heard;
  const red = __ES_HARITA.get(car) ?? __ES_HARITA.get(veriArac(car) ?? '') ?? 7000;
  const rn = clamp01((rpm - IDLE_RPM) / (red - IDLE_RPM));
  const idling = gs < 0.05 && rpm < 1.15 * IDLE_RPM;
  const gains = kazanc(p, gs, ls, rn, idling);
  const firingHz = clamp((cylinders / 2) * (rpm / 60) * pitch, 20, 4000);
  shareOrders(graph, firingHz);
  steerVoices(graph, firingHz, dt);

  retarget(graph.gO.gain, gains.o, t, idling ? 0.25 : 0.04);
  const upper = rmsOf(graph.anO);
  // What the meters hear at first is only the loops' fade-in, and leaves no trace.
  const listened = t < graph.settled ? Number.POSITIVE_INFINITY : dt;
  match(bands.low, rmsOf(graph.anOL), gains.low, listened);
  match(bands.torque, upper, gains.tork, listened);
  match(bands.texture, upper, gains.doku, listened);
  match(bands.envelope, 1, clamp(p.env, 0, 0.8) / MEAN_ENVELOPE, listened, 0.05);
  if (hG) retarget(hG.gain, RECTIFIER_ROOM * SPK.harmK * lerp(SPK.harmRol, 1, gs), t, 0.05);
  if (lope) lopeTick(lope, p, rn, gs);
}

/** The key of the bank that the active car's hybrid mode plays; none in any other mode. */
export function hybridKey(): string | undefined {
  const engine = secim() && veriM(vehicle.CAR);
  return engine && anahtar(engine, 'a6a');
}

/** One frame. A graph that cannot be built is tried again in the next. */
export function hybridTick(ac: AudioContext, synth: EngineGraph): void {
  const { CAR } = vehicle;
  const mode = secim();
  const key = hybridKey();
  const bank = key && ES.tampon.get(key);
  const failed = HB.durum === 'hata';
  HB.durum = key ? (ES.durum.get(key) ?? 'yukleniyor') : 'yok';
  const { g } = hybrid;
  if (g && (g.bank !== bank || g.car !== CAR || g.mod !== mode)) removeHybrid(heard.t);
  if (!bank || !mode) return;
  try {
    hybrid.g ??= newGraph(ac, synth, bank, CAR, mode);
    if (hybrid.g) {
      audio.engineLag = hybrid.g.parts.lag;
      steer(hybrid.g);
    }
    // It has yet to be tried again.
    else if (failed) HB.durum = 'hata';
  } catch (error) {
    report(error);
    HB.hata = `${hybrid.g ? 'tick' : 'kur'} ${errorText(error)}`;
    if (!hybrid.g) HB.durum = 'hata';
    removeHybrid(heard.t);
  }
}
