/** The sirens of the two nearest police cars, through a limiter of their own. A crash breaks a siren's voice. */

import { sfxOut } from '../../../audio/buses';
import { sesHafif } from '../../../audio/lightProfile';
import { chain, fromDb, gain, type Seconds, sndTarget } from '../../../audio/nodes';
import { MSN_SIREN, msnSirBuild, msnSirCycleTick, msnSirKill } from '../../../audio/sfx/siren';
import { audio } from '../../../audio/state';
import { guard } from '../../../core/guard';
import { clamp } from '../../../core/math';
import { trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { type PlacedSiren, placeSiren, SIREN_STEERED_EVERY } from '../../placedSiren';
import { YK_SIN } from '../demolition/tuning.data';
import { KU, kuYkSinOn } from '../state';
import type { Phase, PoliceCar } from '../types';

export const KU_SIR = {
  /** Voices at a time; one in the light sound profile. */
  max: 2,
  /** How loud and dull a car is from afar, and its farthest distance (m). */
  ses: { gain: 0.1, d0: 12, lpMax: 6500, lpMin: 3000, lpD: 80, c: 343, vrMax: 25 },
  dMax: 170,
  panD: 90,
  panMax: 0.7,
  /** Seconds in which a crashed car's siren breaks down (bozul). */
  bozT: 0.6,
  /** Under a radio line, and while the car is inside the plane or that lands or takes off. */
  duckTel: 0.45,
  duckIc: 0.3,
  /** Threshold (dB), ratio, attack, release, and the factor on what stays below the threshold. */
  lim: { esik: -6, oran: 20, atak: 0.003, birak: 0.15, cikis: 0.8 },
  /** So long without police in earshot closes the bus. */
  bosKapat: 3,
};

interface Voice extends PlacedSiren {
  pan: StereoPannerNode;
  /** The car that it follows, and the one whose crash it has played. */
  c: PoliceCar | null;
  bozC: PoliceCar | null;
  /** What is left of its breakdown. */
  boz: Seconds;
}

interface Bus {
  v: (Voice | null)[];
  mix: GainNode;
  og: GainNode;
  /** For so long nothing has been in earshot. */
  bos: Seconds;
}

let KU_SIRS: Bus | null = null;

const SILENT_IN: readonly Phase[] = ['off', 'zafer', 'sonuc', 'cakilma'];

function kuSirKur(): Bus | null {
  const { AC } = audio;
  const out = sfxOut();
  if (KU_SIRS || !AC || !out) return KU_SIRS;
  const { esik, oran, atak, birak, cikis } = KU_SIR.lim;
  const limiter = AC.createDynamicsCompressor();
  limiter.threshold.value = esik;
  limiter.knee.value = 0;
  limiter.ratio.value = oran;
  limiter.attack.value = atak;
  limiter.release.value = birak;
  // The platform's compressor raises everything by 0.6 of its greatest reduction, which is taken back here.
  const [mix, og] = [gain(AC, 1), gain(AC, cikis * fromDb(0.6 * esik * (1 - 1 / oran)))];
  chain(mix, limiter, og, out);
  KU_SIRS = { v: [], mix, og, bos: 0 };
  return KU_SIRS;
}

/** The voice of a slot; the two begin a step of the cycle apart. */
function kuSirSes(bus: Bus, slot: number): Voice | null {
  bus.v[slot] ??=
    guard((): Voice | null => {
      const siren = msnSirBuild(MSN_SIREN.cycle[slot][0], slot);
      if (!siren) return null;
      const pan = siren.bus.context.createStereoPanner();
      siren.bus.disconnect();
      chain(siren.bus, pan, bus.mix);
      siren.lvl.gain.value = 0;
      return { ...siren, acc: 0, pd: -1, pan, c: null, bozC: null, boz: 0 };
    }) ?? null;
  return bus.v[slot];
}

/** A factor on the sirens' level. */
export function kuSirDuck(): number {
  const { on, res, ph, zc, wr, car, pm } = KU;
  if (!on || res || zc || wr || SILENT_IN.includes(ph)) return 0;
  const inside = car.st === 'icerde' || ph === 'kalkis' || ph === 'inis';
  return (inside ? KU_SIR.duckIc : 1) * (pm ? KU_SIR.duckTel : 1) * (kuYkSinOn() ? YK_SIN.sirenK : 1);
}

const distanceTo = (cop: PoliceCar): number => Math.abs(trfPos(cop.tr) - S.dist);

const heard: PoliceCar[] = [];

/** The police cars whose sirens are heard in this frame, nearest first. The list is the same at every call. */
function kuSirSec(most: number): readonly PoliceCar[] {
  heard.length = 0;
  for (const cop of KU.cops) {
    if (cop.st === 'kaza' || distanceTo(cop) > KU_SIR.dMax) continue;
    let place = heard.length;
    for (; place > 0 && distanceTo(heard[place - 1]) > distanceTo(cop); place--) heard[place] = heard[place - 1];
    heard[place] = cop;
    if (heard.length > most) heard.pop();
  }
  return heard;
}

function fade(voice: Voice, tau: Seconds): void {
  sndTarget(voice.lvl.gain, 0, voice.bus.context.currentTime, tau);
}

/** The siren of a crashed car sinks by an octave and dies. */
function kuSirBoz(voice: Voice): void {
  if (voice.boz > 0 || voice.bozC === voice.c) return;
  voice.boz = KU_SIR.bozT;
  voice.bozC = voice.c;
  KU.st.sirBoz++;
  sndTarget(voice.car.detune, -1200, voice.bus.context.currentTime, 0.12);
  fade(voice, 0.08);
}

function letGo(voice: Voice): void {
  voice.c = null;
  voice.pd = -1;
}

function stepBreakdown(voice: Voice, dt: Seconds): void {
  if (voice.c?.st === 'kaza') kuSirBoz(voice);
  if (voice.boz <= 0) return;
  voice.boz -= dt;
  if (voice.boz > 0) return;
  letGo(voice);
  sndTarget(voice.car.detune, 0, voice.bus.context.currentTime, 0.02);
}

const isFree = (voice: Voice | null | undefined, cops: readonly PoliceCar[]): boolean =>
  !voice || (voice.boz <= 0 && !(voice.c && cops.includes(voice.c)));

function isFollowed({ v }: Bus, cop: PoliceCar): boolean {
  for (const voice of v) if (voice?.c === cop && voice.boz <= 0) return true;
  return false;
}

/** Gives the cars that nobody follows yet to free voices. */
function assign(bus: Bus, cops: readonly PoliceCar[], most: number): void {
  for (const cop of cops) {
    if (isFollowed(bus, cop)) continue;
    let slot = 0;
    while (slot < most && !isFree(bus.v[slot], cops)) slot++;
    const voice = slot < most ? kuSirSes(bus, slot) : null;
    if (!voice) continue;
    letGo(voice);
    voice.c = cop;
  }
}

function follow(voice: Voice, cop: PoliceCar, dt: Seconds, duck: number): void {
  msnSirCycleTick(voice, dt);
  voice.acc += dt;
  if (voice.acc < SIREN_STEERED_EVERY) return;
  const ahead = trfPos(cop.tr) - S.dist;
  placeSiren(voice, Math.abs(ahead), KU_SIR.ses, duck);
  const side = clamp(ahead / KU_SIR.panD, -KU_SIR.panMax, KU_SIR.panMax);
  sndTarget(voice.pan.pan, side, voice.bus.context.currentTime, 0.08);
  voice.acc = 0;
}

function close(voices: readonly (Voice | null)[]): void {
  for (const voice of voices) if (voice) guard(msnSirKill, voice);
}

export function kuSirenDur(): void {
  const bus = KU_SIRS;
  KU_SIRS = null;
  if (!bus) return;
  close(bus.v);
  setTimeout(() => bus.og.disconnect(), 900);
}

export function kuSirenTick(dt: Seconds): void {
  if (!KU.on) return;
  const most = sesHafif() ? 1 : KU_SIR.max;
  if (KU_SIRS && KU_SIRS.v.length > most) close(KU_SIRS.v.splice(most));
  const cops = kuSirSec(most);
  const bus = cops.length ? kuSirKur() : KU_SIRS;
  if (!bus) return;
  bus.bos = cops.length ? 0 : bus.bos + dt;
  for (const voice of bus.v) if (voice) stepBreakdown(voice, dt);
  assign(bus, cops, most);
  const duck = kuSirDuck();
  for (const voice of bus.v) {
    if (!voice?.c || voice.boz > 0) continue;
    if (cops.includes(voice.c)) follow(voice, voice.c, dt, duck);
    else {
      letGo(voice);
      fade(voice, 0.1);
    }
  }
  if (bus.bos > KU_SIR.bosKapat) kuSirenDur();
}
