// The player's car in one frame of a race or on the dynamometer: engine, brakes and tyres.

import { guard } from '../core/guard';
import { ML } from '../drive/loading';
import { playMapTyres, stepMapSounds } from '../drive/maps/sound';
import { MODES, modeFactor, modeHas } from '../drive/mode';
import { ask } from '../shell/ask';
import { shell } from '../shell/state';
import { RTOP } from '../vehicle/revs';
import { S, UPG } from '../vehicle/state';
import { motorBusBagla } from './buses';
import { carVolume } from './carFade';
import { ekoTick } from './echo';
import { sesProfil } from './engine/activeProfile';
import { vdTick } from './engine/gearDrop';
import { buildEngine } from './init';
import { jump, sndTarget } from './nodes';
import { mod4P } from './pops/levels';
import { engineTick } from './samples';
import { frenAltTick } from './sfx/brake';
import { kesKapi, limiterHold } from './sfx/limiterGate';
import { KES } from './sfx/state';
import { patAltTick } from './sfx/tyreSpin';
import { silenceEngine } from './silence';
import { audio, DYSND, type EngineGraph, VD } from './state';

const MISFIRE = 0.15;
/** A skid dies away without ever reaching 0. */
const FAINTEST_SKID = 0.001;

/** With a gate, the sound follows the gate and not the physics' longer fuel cut. */
function limiterState(t: number): number {
  if (S.misCut > 0) return MISFIRE;
  if (kesKapi()) return t < KES.gateEnd ? 0 : 1;
  return S.limCut > 0 ? MISFIRE : 1;
}

function playEngine(t: number, audible: number): void {
  const heard = VD.on ? VD.r / RTOP() : Math.max(S.rpm / RTOP(), limiterHold());
  const load = 0.5 * S.shudder + (S.gear !== 'N' && S.clutch < 0.5 ? 0.25 : 0);
  engineTick(
    mod4P(sesProfil()),
    S,
    UPG,
    heard,
    load,
    limiterState(t),
    audible * modeFactor('engineVolume') * carVolume(),
  );
}

function braking(): number {
  if (S.lockup) return 1.2;
  return Math.abs(S.speed) > 2.5 ? Math.max(0, (S.brake - 0.55) * 2) : 0;
}

/** Wheels locked by engine braking. Brakes and wheelspin have voices of their own. */
function playSkid(graph: EngineGraph, audible: number): void {
  const squeal = 0.9 * S.dragVis;
  const skidding = squeal * audible > FAINTEST_SKID;
  // A map's landing chirp raises the same voices, and counts on their being set anew.
  if (!skidding && graph.skidToneGain.gain.value === 0 && graph.noiseGain.gain.value === 0) return;
  const level = skidding ? audible : 0;
  const tremolo = 0.55 + 0.45 * Math.abs(Math.sin(S.time * (14 + 16 * squeal)) * Math.sin(6.1 * S.time));
  graph.skidOsc.frequency.value = 750 + 620 * squeal + 70 * Math.sin(11 * S.time);
  graph.skidToneGain.gain.value = squeal ** 1.25 * 0.082 * tremolo * level;
  graph.skidFilt.frequency.value = 750 + 750 * squeal;
  graph.noiseGain.gain.value = 0.1 * squeal * level;
}

let fading = false;

/** Fades the car as the drive's mode wants; false while it is silent. */
function fadeCar(): boolean {
  const volume = carVolume();
  const level = audio.MOTOR_BUS?.gain;
  if (volume <= 0) {
    if (audio.MOTOR_BAGLI) silenceEngine();
    return false;
  }
  const t = audio.AC?.currentTime ?? 0;
  if (level && volume < 1) {
    level.cancelScheduledValues(t);
    sndTarget(level, volume, t, 0.03);
  } else if (level && fading) jump(level, 1, t);
  fading = volume < 1;
  return true;
}

/** Turns the car's state into sound, once a race frame. */
export function updateAudio(): void {
  for (const { beforeSound } of MODES) beforeSound?.();
  vdTick(shell.FDT);
  if (!fadeCar()) return;
  if (shell.SCREEN === 'game' || DYSND.on) {
    // Behind a loading screen it follows by itself, in a frame of its own.
    if (!audio.graph && !ML.on) ask(buildEngine, null);
    motorBusBagla();
  }
  const { AC, graph } = audio;
  if (!AC || !graph) return;
  const audible = S.muted ? 0 : 1;
  ekoTick(shell.FDT);
  stepMapSounds(shell.FDT);
  playEngine(AC.currentTime, audible);
  // While the tutorial holds time still, a tyre that was sliding would scream until the player reads on.
  const tyres = modeHas('frozen') ? 0 : audible;
  guard(frenAltTick, braking(), tyres);
  guard(patAltTick, tyres);
  playSkid(graph, tyres);
  playMapTyres(audible);
}
