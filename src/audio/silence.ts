import { guard } from '../core/guard';
import { silenceMaps } from '../drive/maps/sound';
import { S } from '../vehicle/state';
import { motorBusAyir } from './buses';
import { ekoSus } from './echo';
import { gzStopAll } from './layers/character';
import { ktmSessiz } from './layers/equaliser';
import { jump } from './nodes';
import { softenCut } from './outputChain';
import { stopPopVoice } from './pops/voice';
import { silenceSamples } from './samples';
import { frenCKapat } from './sfx/brake';
import { stopBumperScrape } from './sfx/bumperScrape';
import { nosSfxStop } from './sfx/nitroHiss';
import { stopStarter } from './sfx/starter';
import { stopTyreSpin } from './sfx/tyreSpin';
import { audio } from './state';

const VOICES = [
  stopPopVoice,
  silenceSamples,
  stopBumperScrape,
  gzStopAll,
  ktmSessiz,
  nosSfxStop,
  frenCKapat,
  stopTyreSpin,
];
const ENGINE_LEVELS = [
  'engGain',
  'engLfoG',
  'mechGain',
  'whineGain',
  'intakeGain',
  'turboAirGain',
  'popGain',
  'burAM',
  'burModG',
] as const;

/**
 * Stops every continuous sound of the player's car; every way out of a race calls it. One-shot effects end by
 * themselves, and opponents and music are left alone. It may be called at any time, again and again.
 */
export function silenceEngine(): void {
  if (audio.MOTOR_BAGLI) softenCut();
  for (const stop of VOICES) guard(stop);
  const { AC, graph } = audio;
  if (!AC || !graph) return;
  stopStarter();
  S.sampleUntil = 0;
  for (const name of ENGINE_LEVELS) jump(graph[name].gain, 0, AC.currentTime);
  graph.noiseGain.gain.value = graph.skidToneGain.gain.value = 0;
  motorBusAyir();
  // A fade that was under way is over.
  if (audio.MOTOR_BUS) jump(audio.MOTOR_BUS.gain, 1, AC.currentTime);
  ekoSus();
  silenceMaps();
}
