// The layers that give some engines a character of their own: morph, clatter, resonance and overrun.
// A profile without them costs nothing. They play into the effects bus, beside the synthesiser.
import { guard } from '../../core/guard';
import { ask } from '../../shell/ask';
import type { EngineFrame } from '../engine/frame';
import type { SoundProfile } from '../profiles/profile';
import type { EngineGraph, HeardCar } from '../state';
import type { Layer } from './layer';
import { blendSound, nextMorphWeight, workingCopy } from './morph';
import { nailLayer } from './nail';
import { overrunLayer } from './overrun';
import { resonanceLayer } from './resonance';

const GZ = {
  /** The profile of the last frame. */
  lastP: null as SoundProfile | null,
  /** Its layers; none while the engine is silent. */
  layers: null as Layer[] | null,
  morph: { weight: 0 },
};

/** Working copies by profile, and the other way round. */
const GZ_YEREL = new WeakMap<SoundProfile, SoundProfile>();
const originals = new WeakMap<SoundProfile, SoundProfile>();

/** The profile to play. One whose layers rewrite its numbers gets a local (yerel) copy, the same one every time. */
export function gzYerel(P: SoundProfile): SoundProfile {
  if (!P.res && !P.morph) return P;
  let copy = GZ_YEREL.get(P);
  if (!copy) {
    copy = workingCopy(P);
    GZ_YEREL.set(P, copy);
    originals.set(copy, P);
  }
  return copy;
}

/** Gives a working copy its original's numbers again, morphed by `weight`. */
function rewrite(P: SoundProfile, weight: number): void {
  const original = originals.get(P);
  if (original) blendSound(P, original, original.morph?.B ?? original, weight);
}

function buildLayers(ac: AudioContext, { engOsc }: EngineGraph, P: SoundProfile): Layer[] {
  const layers = [
    P.nail && guard(nailLayer, ac, P, P.nail),
    P.res && guard(resonanceLayer, ac, engOsc, P, P.res, GZ.morph),
    P.ovr && guard(overrunLayer, ac, engOsc, P, P.ovr),
  ];
  return layers.filter((layer) => !!layer);
}

const newLayers = (ac: AudioContext, graph: EngineGraph, P: SoundProfile) => ask(() => buildLayers(ac, graph, P), null);

function stopLayers(): void {
  if (!GZ.layers) return;
  for (const layer of GZ.layers) guard(layer.stop);
  GZ.layers = null;
}

/** Stops the layers that give single cars their character. */
export function gzStopAll(): void {
  stopLayers();
  GZ.morph.weight = 0;
  if (GZ.lastP) rewrite(GZ.lastP, 0);
}

/** The last step of a frame: what it writes into the working copy is heard from the next. */
export function gzTick(ac: AudioContext, graph: EngineGraph, P: SoundProfile, car: HeardCar, now: EngineFrame): void {
  if (P !== GZ.lastP) gzStopAll();
  GZ.lastP = P;
  GZ.morph.weight = nextMorphWeight(GZ.morph.weight, P, now.rpm);
  rewrite(P, GZ.morph.weight);
  if (!now.running || now.audible <= 0) {
    stopLayers();
    return;
  }
  GZ.layers ??= newLayers(ac, graph, P);
  for (const layer of GZ.layers ?? []) guard(layer.tick, now, car);
}
