import { type Job, WAITS } from '../core/job';
import { inSpareTime } from '../shell/spareTime';
import { motorBus } from './buses';
import { acDurumBagla, acYeni, detachEndedSources, discard } from './context';
import { engineGraph, whiteNoise } from './engine/graph';
import { acAnaCikis } from './outputChain';
import { loadCrankSamples } from './sfx/starter';
import { audio } from './state';

/** The engine's graph under way. */
let engine: Job | null = null;

/** Does a part of the work. If it fails, the device has no sound until the next tap or key, which tries again. */
function attemptSound(work: () => void): boolean {
  try {
    work();
    return true;
  } catch {
    if (audio.AC) discard(audio.AC);
    audio.AC = audio.AC_ANA = audio.AC_ANA_K = audio.noiseBuf = audio.MOTOR_BUS = null;
    engine = null;
    return false;
  }
}

function* makeEngine(ac: AudioContext): Job {
  // To open the context has taken a slow device half of this frame.
  yield WAITS;
  audio.graph = yield* engineGraph(ac, motorBus()!);
}

function openContext(): void {
  const ac = acYeni();
  audio.AC = ac;
  detachEndedSources(ac);
  acDurumBagla(ac);
  acAnaCikis(ac);
  audio.noiseBuf = whiteNoise(ac);
  engine = makeEngine(ac);
}

/** Builds a part of the engine's graph. Tells whether there is more. */
function buildPart(): boolean | typeof WAITS {
  let waits = false;
  attemptSound(() => {
    const step = engine?.next();
    waits = step?.value === WAITS;
    if (step?.done) engine = null;
  });
  return engine !== null && (!waits || WAITS);
}

/** Builds the engine's graph if it is still to come. */
export function buildEngine(): void {
  while (buildPart());
}

/**
 * Makes the context and the engine's graph, once. It needs a tap or a key. Both together take a slow device longer than
 * a frame, so the graph follows by itself, or with the first frame of a drive that has no loading screen.
 */
export function initAudio(): void {
  if (audio.AC || !attemptSound(openContext)) return;
  loadCrankSamples();
  inSpareTime(buildPart);
}
