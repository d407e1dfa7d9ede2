/** The own car's landing after the tunnel: a jolt, sparks with their scrape, and a chirp of the tyres. */

import { sfxOut } from '../../audio/buses';
import { chain, filter, gain, noise } from '../../audio/nodes';
import { audio } from '../../audio/state';
import { attempt, errorText, guard } from '../../core/guard';
import { curModule } from '../../drive/maps/current';
import { airkScrape } from '../../render/cars/own/lowering';
import { shell } from '../../shell/state';
import { RTOP } from '../../vehicle/revs';
import { S } from '../../vehicle/state';
import { B3 } from '../state';
import { b3DevirGeri, b3HvDevir, endFreeRevs, FREE_REVS } from './freeRevs';
import { b3Inis, forgetFlight } from './jump';

const SPARK_SECONDS = 0.45;
const CHIRP_SECONDS = 0.28;
const JOLT = -0.12;
/** The scrape ("sürtme"): its level, its pitch, and the seconds after which it ends even if no frame follows. */
const SCRAPE = { level: 0.07 * 1.65, hz: 1900, longest: 1 };
/** A car that has moved further in one frame (m) has begun a new run. */
const LONGEST_STEP = 60;
const B3_KARE_HATA_MAX = 30;

export const LANDING = {
  /** The car's distance in the last frame. */
  zipP: null as number | null,
  /** Seconds left of the sparks and of the chirp, and the chirp's strength. */
  kivT: 0,
  ciyT: 0,
  ciyK: 0,
  srt: null as { source: AudioBufferSourceNode; band: BiquadFilterNode; level: GainNode } | null,
  /** Errors of `b3Kare`, which gives up at the last that it is allowed. */
  kareHataN: 0,
};

function b3SurtDur(): void {
  const scrape = LANDING.srt;
  if (!scrape) return;
  LANDING.srt = null;
  scrape.level.gain.value = 0;
  attempt(() => scrape.source.stop(), undefined);
  for (const node of Object.values(scrape)) node.disconnect();
}

function b3SurtBasla(): void {
  b3SurtDur();
  const { AC } = audio;
  if (!AC || !audio.noiseBuf) return;
  const scrape = { source: noise(AC, true), band: filter(AC, 'bandpass', SCRAPE.hz, 0.8), level: gain(AC, 0) };
  chain(scrape.source, scrape.band, scrape.level, sfxOut());
  scrape.source.start();
  scrape.source.stop(AC.currentTime + SCRAPE.longest);
  LANDING.srt = scrape;
}

function b3SurtTick(): void {
  if (LANDING.kivT <= 0) b3SurtDur();
  if (!LANDING.srt) return;
  LANDING.srt.level.gain.value = S.muted ? 0 : SCRAPE.level * Math.min(1, LANDING.kivT / SPARK_SECONDS / 0.4);
}

/** The tyres chirp the louder, the further the engine had run ahead of the road. */
function b3IniSes(): void {
  const excess = Math.max(0, (FREE_REVS.hvR ?? 0) - S.rpm) / Math.max(1, RTOP());
  LANDING.ciyT = CHIRP_SECONDS;
  LANDING.ciyK = 0.55 + 0.45 * Math.min(1, excess / 0.2);
  guard(b3SurtBasla);
}

function endAll(): void {
  LANDING.zipP = null;
  LANDING.kivT = LANDING.ciyT = 0;
  endFreeRevs();
  b3SurtDur();
}

function b3KareIc(frameTime: number): void {
  b3DevirGeri();
  if (curModule().state !== B3 || shell.SCREEN !== 'game') {
    endAll();
    return;
  }
  const dt = frameTime > 0 && frameTime < 0.2 ? frameTime : 1 / 60;
  if (LANDING.zipP === null || Math.abs(S.dist - LANDING.zipP) > LONGEST_STEP) {
    forgetFlight(S);
    endFreeRevs();
  }
  LANDING.zipP = S.dist;
  LANDING.ciyT = Math.max(0, LANDING.ciyT - dt);
  if (b3Inis(S, S.dist, S.speed)) {
    LANDING.kivT = SPARK_SECONDS;
    S.joltV += JOLT;
    b3IniSes();
  }
  if (LANDING.kivT > 0) {
    LANDING.kivT -= dt;
    guard(airkScrape, 1.2 * dt);
  }
  b3SurtTick();
  b3HvDevir(dt);
}

/** The map's step in each frame ("kare") of the sound. */
export function b3Kare(dt: number): void {
  if (LANDING.kareHataN >= B3_KARE_HATA_MAX) return;
  try {
    b3KareIc(dt);
  } catch (error) {
    if (++LANDING.kareHataN === 1) console.warn(`[B3] b3Kare hata: ${errorText(error).slice(0, 300)}`);
    if (LANDING.kareHataN < B3_KARE_HATA_MAX) return;
    b3DevirGeri();
    endAll();
    console.warn(`[B3] b3Kare kapatıldı (${LANDING.kareHataN} hata)`);
  }
}

/** Leaving the race in the midst of a landing. */
export function silenceLanding(): void {
  b3DevirGeri();
  endAll();
}

const raise = (param: AudioParam, least: number): void => {
  param.value = Math.max(param.value, least);
};

/** The chirp of the tyres ("lastik"), on top of what the skid's voices play in this frame. */
export function b3Lastik(audible: number): void {
  const { graph } = audio;
  if (LANDING.ciyT <= 0 || !graph) return;
  const gone = 1 - LANDING.ciyT / CHIRP_SECONDS;
  const envelope = LANDING.ciyK * (1 - gone) ** 1.6 * Math.min(1, 0.35 + gone / 0.08);
  graph.skidOsc.frequency.value = 1370 - 420 * gone + 70 * Math.sin(11 * S.time);
  raise(graph.skidFilt.frequency, 750 + 750 * envelope);
  raise(graph.skidToneGain.gain, envelope ** 1.25 * 0.082 * audible);
  raise(graph.noiseGain.gain, 0.1 * envelope * audible);
}
