// The engine synthesiser: once a frame, from the state of one car to the sound of its engine.
import { guard } from '../../core/guard';
import { finite } from '../../core/json';
import { clamp, clamp01 } from '../../core/math';
import { shell } from '../../shell/state';
import { RTOP } from '../../vehicle/revs';
import { gzTick, gzYerel } from '../layers/character';
import { ktmEqTick } from '../layers/equaliser';
import { ktmTick } from '../layers/liveliness';
import { loTick, wtTick } from '../layers/wavetable';
import { redLine, type SoundProfile } from '../profiles/profile';
import { kesKapi } from '../sfx/limiterGate';
import { turboSesAnahtar } from '../sfx/turbo';
import { audio, type EngineMemory, type HeardCar, type HeardUpgrades, KTM, VD } from '../state';
import { engineEvents } from './events';
import { newEngineFrame } from './frame';
import { hearCar, hearUpgrades, withBlower } from './listen';
import { steerEngine } from './steer';

/** After a longer pause, nothing is concluded from how the pedals have moved meanwhile. */
const LONGEST_GAP = 0.25;
const LONGEST_STEP = 0.05;

const now = newEngineFrame();

const firingHz = (P: SoundProfile): number => (now.rpm / 60) * P.firingsPerRev;

function newMemory(profile: SoundProfile): EngineMemory {
  const never = Number.NEGATIVE_INFINITY;
  const inputs = { gas: 0, boost: 0, clutch: 0, gear: 'N', rpmP: 0, wasRunning: false };
  const bursts = { bov: 0, pop: 0, popHz: 0, bovReady: 0, popReady: 0, overrunUntil: 0 };
  const clutchPop = { gh: 0, ga: false, clK: false, clT: 0, clS: never };
  const salvo = { bA: null, bN: 0, bT: 0, bL: 0, bI: 0, bG: 0, bS: 0, sdT: never };
  const downshift = { dsA: false, dsR: -1, dsR0: 0, dsG: 0, dsS: false, dsT: [], dsI: 0, dsP: -1 };
  const pitch = { f: Math.max(6, firingHz(profile)), jitter: 1 };
  return { profile, time: now.t, ...pitch, ...inputs, ...bursts, ...clutchPop, ...salvo, ...downshift };
}

/** The true speed, unless a gear drop or the limiter holds the heard one above it. */
function heardRpm(car: HeardCar, rpmN: number): number {
  const rpm = Math.max(0, finite(VD.on && VD.S === car ? VD.r : car.rpm));
  return kesKapi() ? Math.max(rpm, finite(rpmN) * RTOP()) : rpm;
}

/** Lets the bursts die away and answers the driver's moves. An edge frame only takes a fresh start. */
function advanceEvents(memory: EngineMemory, P: SoundProfile, car: HeardCar, edge: boolean): void {
  const heard = now.running && now.audible > 0;
  if (edge) memory.bovReady = memory.popReady = now.t;
  if (edge || !heard) memory.bov = memory.pop = memory.overrunUntil = 0;
  if (!heard) memory.bN = 0;
  const [, blowOffDecay] = P.bov;
  const { 2: popDecay } = P.pop;
  memory.bov *= Math.exp(-now.dt / blowOffDecay);
  memory.pop *= Math.exp(-now.dt / popDecay);
  if (heard && !edge) engineEvents(memory, P, car, now);
  now.bov = memory.bov;
  now.pop = memory.pop;
  now.popHz = memory.popHz;
  now.sinceShift = now.t - memory.sdT;
}

/** No engine runs quite evenly, and a heavily tuned one hunts at idle. */
function advancePitch(memory: EngineMemory, P: SoundProfile): void {
  const { t, dt, motor } = now;
  const { 5: motorJitter, 6: motorLope } = P.upgrade;
  const hunt = motor >= 2 && now.n < 0.22 ? Math.sin(11 * t) * motorLope * motor : 0;
  const stray = 1 + (Math.random() - 0.5) * (P.jitter + motor * motorJitter) + hunt;
  memory.jitter += (stray - memory.jitter) * (1 - Math.exp(-dt / 0.028));
  const wanted = Math.max(now.crank ? 6 : 14, firingHz(P)) * memory.jitter * KTM.fMul;
  memory.f += (wanted - memory.f) * (1 - Math.exp(-dt / 0.018));
  now.f = memory.f;
}

function remember(memory: EngineMemory, P: SoundProfile, car: HeardCar): void {
  memory.profile = P;
  memory.time = now.t;
  memory.gas = now.gas;
  memory.boost = now.boost;
  memory.clutch = now.clutch;
  memory.gear = car.gear;
  memory.rpmP = now.rpm;
  memory.wasRunning = now.running;
}

/**
 * One frame of the engine synthesiser; what it remembers is `audio._state`. `rpmN` is the heard speed as a share of
 * the rev ceiling, `lim` is 1 running free and 0.15 or less in a cut, and `mute` is the factor on everything.
 */
export function synthesise(
  profile: SoundProfile,
  car: HeardCar,
  upgrades: HeardUpgrades,
  rpmN: number,
  load: number,
  lim: number,
  mute: number,
): void {
  const { AC, graph } = audio;
  if (!AC || !graph) return;
  const P = gzYerel(withBlower(profile.kontak && !car.running ? profile.kontak : profile));

  now.t = AC.currentTime;
  now.pace = shell.FDT > 0 ? 60 * shell.FDT : 1;
  now.maxHz = Math.min(14000, 0.42 * AC.sampleRate);
  now.rpm = heardRpm(car, rpmN);
  now.n = clamp(finite(rpmN, now.rpm / redLine(P)), 0, 1.2);
  now.load = clamp01(finite(load));
  now.lim = finite(lim, 1);
  now.dropDip = VD.on && VD.S === car ? VD.w : 0;
  hearCar(now, P, car);
  hearUpgrades(now, P, turboSesAnahtar(profile), upgrades);
  now.audible = now.running || now.crank ? clamp01(finite(mute, 1)) : 0;

  const first = !audio._state;
  audio._state ??= newMemory(P);
  const memory = audio._state;
  const gap = Math.max(0, now.t - memory.time);
  now.dt = Math.min(gap, LONGEST_STEP);

  advanceEvents(
    memory,
    P,
    car,
    first || P !== memory.profile || gap > LONGEST_GAP || now.running !== memory.wasRunning,
  );
  guard(ktmTick, P, car, now);
  advancePitch(memory, P);
  steerEngine(graph, P, now);
  loTick(AC, graph, P, now);
  guard(wtTick, AC, graph, P, now);
  guard(ktmEqTick, AC, graph, now);
  gzTick(AC, graph, P, car, now);
  remember(memory, P, car);
}
