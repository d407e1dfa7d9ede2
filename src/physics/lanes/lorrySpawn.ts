/** Some of the slow cars become lorries as they are spawned. */

import { attempt } from '../../core/guard';
import { CAR_LENGTH, FREE_TRF } from '../../drive/lanes';
import { career } from '../../drive/level';
import { modeHas } from '../../drive/mode';
import { MPR } from '../../drive/netRace';
import { pickOne, placeTraffic, trfPos } from '../../drive/traffic';
import type { Traffic, TrafficSource } from '../../drive/types/traffic';
import {
  BOX_LORRY,
  lorryWidth,
  modelOf,
  TIR_SPR,
  TRACTOR_TRAILER,
  tirAbdMi,
  tirSprImg,
} from '../../render/cars/lorries/models';
import { KAMYON_KASA, TIR_RENK, TIR_TRF } from '../../render/roadUsers.data';
import { PXM } from '../../shell/raceLayout';
import { KMH_PER_MS } from '../../vehicle/constants';

type Chance = () => number;

function lorryShare(entry: Traffic, source: TrafficSource): number {
  if (!TIR_TRF.on || MPR.on || modeHas('ownCast')) return 0;
  if (entry.q || entry.siren || entry.cop || source.y2 !== undefined || source.traf?.noTir) return 0;
  if (source === FREE_TRF) return TIR_TRF.serbest;
  return career.LEVEL ? TIR_TRF.sp : 0;
}

/** Chooses (seç) a model of the lorry's type that belongs on this map. */
function tirSprSec(lorry: Traffic, chance: Chance): number | null {
  const region = tirAbdMi() ? 'us' : 'eu';
  const fitting = TIR_SPR.filter(({ set, tip }) => set === region && tip === lorry.tir);
  return fitting.length > 0 ? TIR_SPR.indexOf(pickOne(fitting, chance())) : null;
}

/** Gives a lorry the length (boy) at which it is drawn, so that it is hit where it is seen. */
function tirBoy(lorry: Traffic): void {
  lorry.lenPx = Math.round(lorryWidth(lorry));
  lorry.len = Math.max(CAR_LENGTH, lorry.lenPx / PXM - 1);
}

/** May turn a car that has just been spawned into a lorry. */
export function tirTrfBelirle(entry: Traffic, source: TrafficSource, chance: Chance, fast: boolean): void {
  const share = fast ? 0 : lorryShare(entry, source);
  if (share === 0 || chance() >= share) return;
  entry.tir = chance() < TIR_TRF.kamyonP ? BOX_LORRY : TRACTOR_TRAILER;
  const cruiseKmh = (TIR_TRF.vMin + TIR_TRF.vAra * chance()) * (source.traf?.vx ?? 1);
  placeTraffic(entry, trfPos(entry), Math.min(entry.v, cruiseKmh / KMH_PER_MS));
  entry.boya = Math.floor(KAMYON_KASA.length * chance());
  entry.renk = Math.floor(TIR_RENK.length * chance());
  entry.spr = tirSprSec(entry, chance);
  tirBoy(entry);
  // Asked for now, the picture is there before the lorry comes into view.
  const model = modelOf(entry);
  if (model) attempt(() => tirSprImg(model), null);
}
