import { motorBus } from './buses';
import { acDurumBagla, acYeni, detachEndedSources, discard } from './context';
import { buildEngineGraph, whiteNoise } from './engine/graph';
import { acAnaCikis } from './outputChain';
import { loadCrankSamples } from './sfx/starter';
import { audio } from './state';

/** Makes the context and the engine's graph, once. It needs a tap or a key; if it fails, the next one tries again. */
export function initAudio(): void {
  if (audio.AC) return;
  try {
    const ac = acYeni();
    audio.AC = ac;
    detachEndedSources(ac);
    acDurumBagla(ac);
    acAnaCikis(ac);
    audio.noiseBuf = whiteNoise(ac);
    audio.graph = buildEngineGraph(ac, motorBus()!);
  } catch {
    if (audio.AC) discard(audio.AC);
    audio.AC = audio.AC_ANA = audio.AC_ANA_K = audio.noiseBuf = audio.MOTOR_BUS = null;
    return;
  }
  loadCrankSamples();
}
