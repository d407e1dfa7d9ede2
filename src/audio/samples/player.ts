// The sample player, for the few cars whose loops are heard whole. The version says which of its three forms plays.
import { vehicle } from '../../vehicle/state';
import { verM } from './choice';
import type { FilterRow } from './filters';
import { anahtar, carKey } from './keys';
import { loadBank } from './loader';
import { _grafik, eqListe, fadeOutput, G } from './output';
import { __ES_GK } from './single/families.data';
import { gkTick, gkZincir, loadFamily, watchFamily } from './single/family';
import { THROTTLE_LOW_PASS, v7Tick } from './single/player';
import { v7Durdur } from './single/voice';
import { ES, heard, type LoadState } from './state';
import { stopTwoNodes, twoNodeTick } from './twoNode';
import { SURUM, type Version } from './versions.data';

/** Loads (yükle) an engine's bank. */
export function yukle(engine: string, ac: BaseAudioContext, version = verM(engine)): Promise<LoadState> {
  return version === 'gk' ? loadFamily(engine, ac) : loadBank(engine, ac, version);
}

const familyOf = (engine: string, version: Version) => version.gk && __ES_GK.get(engine);

function filtersFor(engine: string, version: Version): FilterRow[] {
  const family = familyOf(engine, version);
  if (family) return gkZincir(family);
  return version.v7 ? [THROTTLE_LOW_PASS, ...eqListe(engine, version)] : eqListe(engine, version);
}

function stopVoices(): void {
  stopTwoNodes();
  v7Durdur(heard.t);
}

/** Nothing plays on unheard, nor keeps a pruned bank in memory. */
function rest(): void {
  if (!G.m) return;
  G.m = '';
  fadeOutput();
  stopVoices();
}

/** One frame of an engine whose bank is ready; without an engine the player falls silent. */
export function playerTick(ac: AudioContext, engine: string | undefined): void {
  if (engine) watchFamily(ac, engine);
  const name = engine && verM(engine);
  const bank = name && ES.tampon.get(anahtar(engine, name));
  if (!bank) {
    rest();
    return;
  }
  const version = SURUM[name];
  const key = carKey(anahtar(engine, name), vehicle.CAR);
  if (G.m !== key) stopVoices();
  const out = G.out && G.m === key ? G.out : _grafik(ac, key, filtersFor(engine, version));

  const family = familyOf(engine, version);
  if (family) gkTick(out, bank, family, version);
  else if (version.v7) v7Tick(out, bank, engine, version);
  else twoNodeTick(out, bank, engine, version);
}
