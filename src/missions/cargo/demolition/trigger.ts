/** The moment at which a structure is brought down: when it takes the most police cars along. */

import { kuKzs } from '../../../crash3d/sound/placed';
import { kuEv } from '../../../crash3d/state';
import { _L } from '../../../i18n/text';
import { S } from '../../../vehicle/state';
import { CARGO_COL, kuMsg } from '../messages';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { kuYkGuvenliSerit, kuYkKilitle, kuYkTahmin } from './forecast';
import { kuYkSinBasla } from './slowMotion';
import { kuYkSeritIc, middleLane, middleOf } from './structure';
import { YK_CEP, YK_CFG, YK_ZAM } from './tuning.data';
import type { StandingStructure } from './types';

const ROUNDING = 1e-6;
/** A fall that begins later than this has its sound later too. */
const AT_ONCE = 0.02;
const NOTICE = 1.2;
const LOUDNESS = 0.9;

/** The player's rear end has passed the last place from which it is triggered. */
export const kuYkSon = ({ x0, T }: StandingStructure): number => x0 + Math.max(YK_CFG.kacirMes, T.uz - YK_CFG.tetikSon);

/** What the player must have passed when it hits the road: its end, or a falling tower's marked column. */
const kuYkGecX = ({ t, T }: StandingStructure): number => (YK_ZAM.tur[t]?.temas && T.isaret ? T.isaret[0] : T.uz);

const nose = (): number => S.dist + C.carLen;

const kuYkGecT = (y: StandingStructure): number => Math.max(0, (y.x0 + kuYkGecX(y) - nose()) / Math.max(1, S.speed));

export const isInTriggerLane = ({ cep, kenar }: StandingStructure): boolean =>
  Math.abs(S.laneVis - kenar) < (cep ? YK_CEP.tol : YK_CFG.kenarTol);

/** For a fast player the window opens sooner, or the police behind him would be past before the roof is down. */
export function kuYkTetikOk(y: StandingStructure): boolean {
  const opens = y.x0 + Math.min(-YK_CFG.tetikOn, kuYkGecX(y) - YK_CFG.tetikSn * S.speed);
  return nose() >= opens && S.dist < kuYkSon(y) && S.speed >= YK_CFG.vMin && isInTriggerLane(y);
}

interface Decision {
  cars: PoliceCar[];
  /** The fall begins so long after the decision; null if it begins at once. */
  gs: number | null;
}

/** Null as long as waiting loses nobody: those further behind may still come under it. */
export function kuYkZamanSec(y: StandingStructure, empty: boolean): Decision | null {
  const timing = YK_ZAM.tur[y.t];
  const { tI } = y;
  if (!timing) return { cars: kuYkTahmin(y), gs: null };
  const toPass = kuYkGecT(y);
  const latest = tI - Math.min(YK_ZAM.dMin, tI);
  if (!empty && toPass > latest + ROUNDING) return null;
  const cars = kuYkTahmin(y);
  const spare = toPass - (tI - timing.dHedef);
  if (!empty && cars.length > 0 && spare > ROUNDING) {
    const later = kuYkTahmin(y, tI + Math.min(YK_ZAM.bak, spare));
    if (later.length >= cars.length) return null;
  }
  return { cars, gs: Math.min(toPass, latest) };
}

export function playFall(y: StandingStructure): void {
  kuKzs('yikim', middleOf(y), middleLane(y), LOUDNESS);
}

/** The player would still be under it: he is sent out, or it waits for him. */
function spareThePlayer(y: StandingStructure): void {
  y.kacisSerit = null;
  if (!kuYkSeritIc(y, S.laneVis) || S.dist + S.speed * y.tI >= y.x1 + 1) return;
  y.kacisSerit = kuYkGuvenliSerit(y);
  y.bek = y.kacisSerit === null;
}

/** Brings it down, if that is worth it; `empty` lets it fall on nobody. */
export function kuYkTetik(y: StandingStructure, empty = false): void {
  const decision = kuYkZamanSec(y, empty);
  if (!decision) return;
  const { cars, gs } = decision;
  if (!cars.length && !empty) {
    y.bosGor = true;
    return;
  }
  y.zam = gs !== null;
  y.gs = gs ?? 0;
  y.sesBek = y.gs > AT_ONCE;
  y.st = 'tetik';
  y.zT = 0;
  y.bos = empty;
  spareThePlayer(y);
  if (cars.length && !y.bek && !KU.res && !empty) {
    y.kesinL = cars;
    kuYkKilitle(y, cars);
    kuYkSinBasla(y, y.kacisSerit);
  }
  kuEv(`yk:kesin:${y.kesinL.length}`);
  kuMsg(_L('YAPI YIKILIYOR'), CARGO_COL.warn, NOTICE);
  if (!y.sesBek) playFall(y);
}
