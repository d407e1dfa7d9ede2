// Recorded loops give the player's engine its weight. They stand around the synthesiser's step; `README.md` has the ways.
import { guard } from '../../core/guard';
import { finite } from '../../core/json';
import { clamp01 } from '../../core/math';
import { host } from '../../host/bridges';
import { S, vehicle } from '../../vehicle/state';
import { synthesise } from '../engine/tick';
import { redLine, type SoundProfile } from '../profiles/profile';
import { cutLevel } from '../sfx/limiterGate';
import { audio, KTM } from '../state';
import { __ES_HARITA } from './cars.data';
import { aktif, istek, motorAd, verM } from './choice';
import { hybrid, hybridKey, hybridTick, removeHybrid } from './hybrid/tick';
import { anahtar, engineOf } from './keys';
import { coastK, hush } from './laws';
import { forgetMissedFiles } from './loader';
import { G, silenceOutput } from './output';
import { playerTick, yukle } from './player';
import { startPopGate } from './pops/gate';
import { dropPops, popTick } from './pops/planner';
import { sessizP, toneShare } from './quietProfile';
import { ES, heard } from './state';
import { SURUM } from './versions.data';
import { kompTick, silenceWhine } from './whine/tick';

/** Starts the load of the active car's bank, if it has one that has not been asked for. */
function askForBank(): void {
  const { AC } = audio;
  const engine = motorAd();
  if (!AC || !engine) return;
  const key = hybridKey();
  if (key && !ES.durum.has(key)) void yukle(engineOf(key), AC, 'a6a');
  else if (istek(engine) && !ES.durum.has(anahtar(engine, verM(engine)))) void yukle(engine, AC);
}

/** Before a race: the bank is fetched while the player waits anyway. In a browser, a file that failed may come this time. */
export function prepareEngineSound(): void {
  if (!host.native) forgetMissedFiles();
  askForBank();
}

/** How much softer a synthesiser without loops becomes after a lift, dB. */
const COASTING = -15;

/** Ends what would be heard again as soon as the motor bus is linked. */
export function silenceSamples(): void {
  const t = audio.AC?.currentTime ?? 0;
  silenceOutput(t);
  silenceWhine(t);
  dropPops();
}

function underSamples(P: SoundProfile, engine: string): SoundProfile {
  const version = verM(engine);
  return sessizP(P, version, toneShare(SURUM[version], audio._state?.rpmP ?? 0, __ES_HARITA.get(vehicle.CAR)));
}

function playLayers(P: SoundProfile, engine: string | undefined, load: number, lim: number, mute: number): void {
  const { AC, graph, _state } = audio;
  if (!AC || !graph || !_state) return;
  const dt = AC.currentTime - heard.t;
  heard.t = AC.currentTime;
  heard.rpm = _state.rpmP;
  heard.running = S.running;
  heard.gas = S.running && finite(lim, 1) >= 0.5 ? _state.gas : 0;
  hush(_state.gas, _state.clutch, heard.rpm / redLine(P), dt);
  heard.gate = cutLevel(P, finite(lim, 1));
  heard.load = clamp01(finite(load));
  heard.audible = S.running ? clamp01(finite(mute, 1)) : 0;
  heard.pitch = KTM.fMul > 0 ? KTM.fMul : 1;

  guard(playerTick, AC, engine);
  guard(kompTick, AC, engine !== undefined);
  hybridTick(AC, graph);
  heard.left = coastK(hybrid.g?.p.kapali ?? COASTING);
  guard(popTick, P, S, _state);
}

/** The recorded loops are played; else the synthesiser stands alone. */
let layered = false;

/** Wraps (sar) the layers around the synthesiser. */
export function sar(): void {
  startPopGate();
  layered = true;
}

/** One frame of a car's engine, by the synthesiser and for the player's car by its recorded loops; see `synthesise`. */
export function engineTick(...[P, car, upgrades, rpmN, load, lim, mute]: Parameters<typeof synthesise>): void {
  if (!layered || car !== S) {
    // Another car, as in the film, must not sound through the player's loops.
    if (layered) {
      removeHybrid(audio.AC?.currentTime ?? 0);
      silenceSamples();
      heard.left = 1;
    }
    synthesise(P, car, upgrades, rpmN, load, lim, mute);
    return;
  }
  askForBank();
  const engine = motorAd();
  const playing = engine && aktif(engine) ? engine : undefined;
  const covered = playing && G.m && (audio.AC?.currentTime ?? 0) >= G.full;
  synthesise(covered ? underSamples(P, playing) : P, car, upgrades, rpmN, load, lim, mute);
  playLayers(P, playing, load, lim, mute);
}
