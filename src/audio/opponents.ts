// The engines of opponents nearby. Each has one small voice, steered by the packets that it sends:
//
//   wave of its profile → drive → shaper → formant → low-pass → level ─┬→ pan → shared bus
//   noise → band-pass → hiss of its tyres ─────────────────────────────┘
//
// Packets come from strangers. Whatever in them is no number counts as 0.

import { guard } from '../core/guard';
import { finite, own } from '../core/json';
import { clamp, clamp01, lerp, smoothstep } from '../core/math';
import { peerVel } from '../drive/extrapolation';
import { modeHas } from '../drive/mode';
import { MPR } from '../drive/netRace';
import { MP, PEER_VIS, type Peer } from '../drive/racers';
import { ask } from '../shell/ask';
import { PXM } from '../shell/raceLayout';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';
import { sfxOut } from './buses';
import {
  chain,
  curve,
  filter,
  gain,
  release,
  retarget,
  runningNoise,
  runningOscillator,
  type Seconds,
  shaper,
  sndTarget,
  steered,
  steeredFilter,
} from './nodes';
import { softenCut } from './outputChain';
import { popkL3 } from './pops/protection';
import { redLine, type SoundProfile } from './profiles/profile';
import { SND_PROF } from './profiles/table';
import { audio } from './state';

/** Metres within which an opponent has a voice, and how many may; less on a device that cannot keep up. */
const REACH = { metres: 62, voices: Number.POSITIVE_INFINITY };
const SHORT_REACH = { metres: 40, voices: 3 };
/** The sum of all voices is held under this. */
const BUDGET = 0.12;
const SPEED_OF_SOUND = 343;
const HARMONICS = 64;
/** No engine turns faster; it keeps a wild packet within what an oscillator can play. */
const FASTEST_RPM = 20000;

const PEER_SHP = curve(1024, (x) => Math.tanh(2 * x));
const PEER_WAVE = new Map<SoundProfile, PeriodicWave>();
let PEER_BUS: GainNode | null = null;

/** The player's six voices in one wave, whose fundamental is half the firing frequency. */
function peerWave(ac: AudioContext, P: SoundProfile): PeriodicWave {
  const sines = new Float32Array(HARMONICS);
  const saws = [2, 3, 4, 6];
  saws.forEach((base, i) => {
    const level = P.mix[i] + (base === 6 ? 0.5 * P.thirdRise : 0);
    for (let k = 1; base * k < HARMONICS; k++) sines[base * k] += Math.max(0, level) / k;
  });
  const [, sub] = P.sub;
  const [, half] = P.half;
  sines[1] = 0.8 * Math.max(0, sub) + 0.3 * Math.max(0, half);
  const wave = ac.createPeriodicWave(new Float32Array(HARMONICS), sines);
  PEER_WAVE.set(P, wave);
  return wave;
}

/** A level that ends at exactly 0, where the platform stops computing what lies behind it. */
const branch = (ac: AudioContext) => ({ node: gain(ac, 0), silent: false });

function peerGainTo(level: ReturnType<typeof branch>, value: number, t: Seconds): void {
  const param = level.node.gain;
  const silent = value <= 0.0005;
  if (!silent) {
    if (level.silent) param.cancelScheduledValues(t);
    sndTarget(param, value, t, 0.03);
  } else if (!level.silent) {
    sndTarget(param, 0, t, 0.005);
    param.setValueAtTime(0, t + 0.02);
  }
  level.silent = silent;
}

function buildVoice(ac: AudioContext, P: SoundProfile) {
  if (!PEER_BUS) {
    PEER_BUS = gain(ac, 1);
    chain(PEER_BUS, sfxOut());
  }
  const pan = ac.createStereoPanner();
  const [hz1, q1, db1, hz2, q2, db2] = P.formants;
  const [hz, q, db] = db1 >= db2 ? [hz1, q1, db1] : [hz2, q2, db2];
  const osc = steered(runningOscillator(ac, 'sawtooth', 20));
  osc.setPeriodicWave(PEER_WAVE.get(P) ?? peerWave(ac, P));
  const [drive, lp, engine, hiss] = [gain(ac, 1), steeredFilter(ac, 'lowpass', 600, 0.9), branch(ac), branch(ac)];
  const tone = [
    osc,
    drive,
    shaper(ac, PEER_SHP),
    filter(ac, 'peaking', hz, clamp(q, 0.7, 1.5), Math.min(db, 4)),
    lp,
    engine.node,
  ];
  const tyres = [runningNoise(ac), filter(ac, 'bandpass', 2300, 1.2), hiss.node];
  chain(...tone, pan, PEER_BUS);
  chain(...tyres, pan);

  const packet = { stamp: Number.NaN, speed: 0, gear: undefined as unknown, gas: 0.2 };
  const heard = { t: ac.currentTime, gas: 0.2, speed: 0, shiftUntil: 0, inReach: true };
  return { P, osc, drive, lp, engine, hiss, pan, nodes: [...tone, ...tyres, pan], packet, ...heard };
}
type Voice = ReturnType<typeof buildVoice>;

/** The engine voices of the other racers, by their id. */
export const PEER_AUD = new Map<string, Voice>();

export function peerAudioStop(uid: string): void {
  const voice = PEER_AUD.get(uid);
  PEER_AUD.delete(uid);
  if (voice) release(...voice.nodes);
}

export function peerAudioStopAll(): void {
  if (!PEER_AUD.size) return;
  softenCut();
  for (const uid of PEER_AUD.keys()) peerAudioStop(uid);
}

/** Several opponents come into reach at once, as on a starting grid. */
const newVoice = (ac: AudioContext, P: SoundProfile) => ask(() => buildVoice(ac, P), null);

/** An opponent's voice. Null for one that a later frame will make. */
function peerVoice(ac: AudioContext, uid: string, P: SoundProfile): Voice | null {
  const voice = PEER_AUD.get(uid);
  if (voice?.P === P) return voice;
  peerAudioStop(uid);
  const made = newVoice(ac, P);
  if (made) PEER_AUD.set(uid, made);
  return made;
}

/** Older clients do not send their gas; it is guessed from how they gain speed. */
function readPacket(voice: Voice, peer: Peer, t: Seconds): void {
  const last = voice.packet;
  const stamp = finite(peer.ts ?? peer.rxT);
  if (stamp === last.stamp) return;
  const speed = finite(peer.v);
  const gap = stamp - last.stamp;
  if (peer.a !== undefined) last.gas = clamp01(finite(peer.a));
  else if (gap > 0.02 && gap < 0.3) last.gas = clamp01(0.18 + clamp((speed - last.speed) / gap, -12, 12) / 5);
  if (!Number.isNaN(last.stamp) && peer.g !== last.gear) voice.shiftUntil = t + 0.12;
  last.stamp = stamp;
  last.speed = speed;
  last.gear = peer.g;
}

/** The factor on the pitch of a car `ahead` metres in front, which passes 3 m to the side. */
function doppler(speed: number, ahead: number): number {
  const receding = ((speed - S.speed) * ahead) / Math.hypot(ahead, 3);
  return clamp(SPEED_OF_SOUND / (SPEED_OF_SOUND + clamp(receding, -80, 80)), 0.9, 1.1);
}

/** Steers one opponent's voice and gives its level. */
function steer(ac: AudioContext, uid: string, peer: Peer, ahead: number): number {
  const P = own(SND_PROF, peer.c) ?? SND_PROF.hatch;
  const voice = peerVoice(ac, uid, P);
  if (!voice) return 0;
  const t = ac.currentTime;
  const dt = clamp(t - voice.t, 0, 0.05);
  voice.t = t;
  voice.inReach = true;
  readPacket(voice, peer, t);
  voice.gas = lerp(voice.gas, voice.packet.gas, 1 - Math.exp(-dt / 0.06));
  voice.speed = lerp(voice.speed, clamp(finite(peerVel(peer)), 0, SPEED_OF_SOUND), 1 - Math.exp(-dt / 0.08));

  const { gas } = voice;
  const rpm = peer.e === undefined || peer.e === 1 ? clamp(finite(peer.r), 0, FASTEST_RPM) : 0;
  const n = Math.min(rpm / redLine(P), 1.2);
  const metres = Math.abs(ahead);
  const pitch = rpm ? (Math.max(8, (rpm / 60) * P.firingsPerRev) * doppler(voice.speed, ahead)) / 2 : 1;
  const throughAir = 700 + 5300 / (1 + (metres / 18) ** 2);
  const [lowPass, lowPassPerRpm, lowPassAtGas] = P.lp;
  const [drive, drivePerN, driveAtGas] = P.drive;
  const brightness = Math.min(lowPass + lowPassPerRpm * rpm + lowPassAtGas * gas, throughAir);
  sndTarget(voice.osc.frequency, pitch, t, t < voice.shiftUntil ? 0.012 : 0.035);
  retarget(voice.drive.gain, clamp(drive + drivePerN * n + driveAtGas * gas, 0.5, 3), t, 0.03);
  retarget(voice.lp.frequency, clamp(brightness, 120, Math.min(6000, 0.42 * ac.sampleRate)), t, 0.04);
  retarget(voice.pan.pan, clamp((ahead * PXM) / (0.5 * shell.DW), -0.85, 0.85), t, 0.06);

  const fresh = 1 - smoothstep((S.time - finite(peer.rxT, S.time) - 0.5) / 0.3);
  const nearness = ((1 - smoothstep((metres - 40) / 15)) / (1 + (metres / 12) ** 2)) * fresh;
  const [base, atGas, perN, perLoad] = P.volume;
  const volume = base + (atGas + perLoad) * gas + perN * n;
  const engine = rpm ? Math.min(0.075, 0.45 * volume) * nearness : 0;
  const hiss = peer.s ? 0.025 * nearness : 0;
  peerGainTo(voice.engine, engine, t);
  peerGainTo(voice.hiss, hiss, t);
  return engine + hiss;
}

/** Once in a race frame, before the player's own sound. */
export function peerAudioTick(): void {
  const { AC } = audio;
  // Under the end panel every car stands, and sends the revs with which it arrived.
  const decided = MPR.over && modeHas('held');
  if (!AC || S.muted || !MPR.on || decided) {
    peerAudioStopAll();
    return;
  }
  const reach = popkL3() ? SHORT_REACH : REACH;
  let voices = 0;
  let total = 0;
  for (const uid in MP.peers) {
    const peer = MP.peers[uid];
    const ahead = finite(own(PEER_VIS, uid)?.d ?? peer.d) - S.dist;
    if (uid === MP.you || Math.abs(ahead) > reach.metres || ++voices > reach.voices) continue;
    total += guard(steer, AC, uid, peer, ahead) ?? 0;
  }
  for (const [uid, voice] of PEER_AUD) {
    if (!voice.inReach) peerAudioStop(uid);
    voice.inReach = false;
  }
  if (!PEER_BUS) return;
  const share = Math.min(1, BUDGET / total);
  retarget(PEER_BUS.gain, share, AC.currentTime, share < PEER_BUS.gain.value ? 0.01 : 0.12);
}
