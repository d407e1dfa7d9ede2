/** What a level brings down, and where it is set up. */

import { prepareStructures, ykbTekle } from '../../../crash3d/collapse/structures';
import { kuEv } from '../../../crash3d/state';
import { curMap } from '../../../drive/maps/current';
import { yasakVar } from '../../../drive/maps/zones';
import { S } from '../../../vehicle/state';
import type { FugitiveRun } from '../series/types';
import { KU } from '../state';
import { pocketOf } from './pocket';
import { kuYkAtlas, kuYkAtlasHata, kuYkAtlasHazir } from './strips';
import { PLACES, YK_CEP, YK_CFG, YK_TUR } from './tuning.data';
import type { Demolition, PlannedStructure, StandingStructure, StructureName } from './types';

/** No structure falls anywhere while it is off. */
export const YIK_ACIK = { on: true };

const HALFWAY = 0.5;
/** What takes the place of a structure that cannot stand here. */
const FALLBACK = 'Y1';

const kuYkHaritaOk = (type: StructureName): boolean => YK_TUR[type].h?.includes(curMap().key) ?? true;

const canStand = (type: StructureName): boolean =>
  !YK_TUR[type].kapali && kuYkHaritaOk(type) && kuYkAtlas(type) !== null;

function planOf({ Y }: FugitiveRun): PlannedStructure[] {
  const plan: PlannedStructure[] = [];
  for (const { t: ilk, f, x } of (YIK_ACIK.on && Y.yik) || []) {
    const t = canStand(ilk) ? ilk : FALLBACK;
    if (!YK_TUR[ilk].kapali && canStand(t)) plan.push({ t, f: f || HALFWAY, x, ok: false, ilk });
  }
  ykbTekle(plan);
  return plan;
}

/** Plans what falls beside the road in a run. */
export function kuYkKur(run: FugitiveRun): void {
  const plan = planOf(run);
  run.yk = { plan, list: [], parca: [], pat: [], fb: [], cin: null, sayac: 0, isabet: 0, hata: '' };
  for (const { t } of plan) kuYkAtlasHazir(t);
  prepareStructures(plan.map(({ t }) => t));
}

/** The road that a structure takes up, from its sign to the end of its pocket. */
const takesFrom = (x: number): number => x - Math.max(YK_CFG.totemMes, YK_CEP.once) - PLACES.before;
const takesTo = (x: number, length: number): number => x + length + Math.max(PLACES.after, YK_CEP.sonra);

function isFree({ list }: Demolition, x: number, length: number): boolean {
  const [from, to] = [takesFrom(x), takesTo(x, length)];
  if (yasakVar(from - PLACES.margin, to + PLACES.margin)) return false;
  return list.every((other) => to < takesFrom(other.x0) || from > takesTo(other.x0, other.T.uz));
}

function placeFor(yk: Demolition, { t, x: fixed }: PlannedStructure): number | null {
  const first = fixed ?? S.dist + YK_CFG.onMes;
  for (let i = 0; i < PLACES.tries; i++) {
    const x = first + i * PLACES.step;
    if (isFree(yk, x, YK_TUR[t].uz)) return x;
  }
  return null;
}

/** Where no place is free, none is set up. */
export function kuYkDogur(yk: Demolition, planned: PlannedStructure): StandingStructure | null {
  const x0 = placeFor(yk, planned);
  if (x0 === null) return null;
  const { t } = planned;
  const T = YK_TUR[t];
  const x1 = x0 + T.uz;
  const cep = pocketOf(T, x0, x1);
  const y: StandingStructure = {
    ...{ id: ++yk.sayac, t, T, x0, x1, sr: T.sr, tF: T.tF, tI: T.tI, cep, kenar: cep?.l ?? T.kenar, hit: 0 },
    ...{ st: 'bekle', zT: 0, eT: 0, zam: false, gs: 0, sesBek: false, bos: false, bosGor: false, kesinL: [] },
    ...{ kacisSerit: null, bek: false, tut: 0, etki: false, onToz: false, onKv: 0, puddle: null, su: null },
  };
  yk.list.push(y);
  kuEv(`yk:kur:${t}`);
  return y;
}

/** Sets up what has come due. What still waits for its pictures comes later. */
export function stepPlan(run: FugitiveRun, yk: Demolition): void {
  for (const planned of yk.plan) {
    if (planned.ok || KU.tPh < planned.f * run.Y.kacisT) continue;
    if (kuYkAtlasHata(planned.t)) planned.ok = true;
    else if (kuYkAtlasHazir(planned.t)) {
      planned.ok = true;
      kuYkDogur(yk, planned);
    }
  }
}
