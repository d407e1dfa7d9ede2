/** What a level of the series asks for, and the run that begins with it. */

import { attempt } from '../../../core/guard';
import { randomOf } from '../../../core/random';
import { MAPS } from '../../../drive/maps/current';
import type { Level } from '../../../drive/types/level';
import type { EscapeLevel } from '../../../drive/types/police';
import { _L } from '../../../i18n/text';
import { type AttackSettings, KU_ON, KU_ZOR } from '../police.data';
import { kuDuzIdx, kuHaritaBosluk } from '../road/start';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { Difficulty, DifficultyRow } from '../types';
import { KC_AGR, KC_YAK } from './tuning.data';
import type { FugitiveRun } from './types';

/** -1 for a map that is not there. */
export const kuSpHaritaIdx = (key: string): number => MAPS.findIndex((map) => map.key === key);

const mapsOf = ({ harita }: EscapeLevel): number[] => harita.map(kuSpHaritaIdx).filter((index) => index >= 0);

export const kuSpUygun = ({ kacak }: Level): boolean => kacak !== undefined && mapsOf(kacak).length > 0;

/** The plane lands on Europe's flat loop, or between two obstacles that are far enough apart. */
const canLand = (index: number): boolean => index === kuDuzIdx() || kuHaritaBosluk(index) >= C.korMin;

/** The map for a start; null if the plane can land on none. */
export function kuSpHaritaSec(level: EscapeLevel): number | null {
  const fit = mapsOf(level).filter((index) => !level.ucak || canLand(index));
  return fit.length ? randomOf(fit) : null;
}

const baseOf = ({ tabana }: EscapeLevel): Difficulty => (tabana === 'zor' ? 'zor' : 'kolay');

/** The level's police, on its base. The catch takes the same time everywhere. */
export function kuSpZorV(level: EscapeLevel): DifficultyRow {
  const { ad, cops, spd, dmg } = KU_ZOR[baseOf(level)];
  const { polis } = level;
  return { ad, cops: polis.cops ?? cops, spd: polis.spd ?? spd, dmg: polis.dmg ?? dmg, pin: KC_YAK.t };
}

const attackOf = ({ onTel, onGap }: EscapeLevel): AttackSettings => ({
  ...{ ...KU_ON, ...KC_AGR.fren },
  ...{ tel: onTel ?? KU_ON.tel, gap: onGap ?? KU_ON.gap },
});

export function kuSpAyar(L: Level, Y: EscapeLevel, ch: number, idx: number): FugitiveRun {
  return {
    ...{ ch, idx, L, Y, ucak: Y.ucak === true, tabana: baseOf(Y), zorV: kuSpZorV(Y) },
    ...{
      attack: attackOf(Y),
      atkK: Y.polis.atkK ?? null,
      tipler: Y.polis.tipler ?? null,
      emp: Y.emp,
      kacisT: Y.kacisT,
    },
    ...{ hava: Y.hava ?? 'acik', trafik: Y.trafik ?? 'norm', eski: [], maxW0: null },
    ...{ yakT: 0, yakBos: 0, kist: 0 },
    ...{ bitti: false, sonT: 0, bekle: 0, resGor: false, hasarYav: false, rank: null, tk: null },
    ...{ yvN: 0, selT: Number.NEGATIVE_INFINITY, kyv: new WeakMap(), kcSel: new WeakMap(), yk: null },
    ...{ glOnT: Number.NEGATIVE_INFINITY, glOnar: 0, plDene: 0, glGri: 0 },
  };
}

/** The title of the career level that is played. */
export const kuSpBaslik = () => attempt(() => _L(KU.sp?.Y.ad ?? ''), '');
