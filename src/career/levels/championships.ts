/** The two championships: generated races in legs of ten, each ending with a final. */

import type { Level } from '../../drive/types/level';
import { withCount } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { camera } from './rows';

/** The least car rating for championship 150, and the base of its recommended ratings. */
export const Y2_ZQR_MIN = 800;

/**
 * Races count from 0, so the finals are races 9, 19, 29 and so on. Both championships have a
 * multiple of ten races; with another total the last leg would have no final.
 */
const LEG = 10;

/**
 * Halves round up: the second leg of championship 150 (leg 1) gives 817.5, which is 163.5 steps of
 * 5, so its recommended rating is 820.
 */
const nearest = (value: number, step: number) => Math.round(value / step) * step;
const isFinal = (race: number) => race % LEG === LEG - 1;

/** The recommended rating of a leg (from 0) of championship 150. */
export const y2RecZQR = (leg: number): number => nearest(Y2_ZQR_MIN + 17.5 * leg, 5);

/** What a race of championship 100 is like; `progress` runs from 0 to 1 through the championship. */
export function y100Race(race: number) {
  // Expects a race from 0 to 99. Every third race is an elimination, finals included (race 29 is
  // one). The field grows to 3 bots at race 25 and 4 at race 60, while from race 40 only a win
  // counts. The divisor 99 makes the last race reach a progress of exactly 1.
  return {
    progress: race / 99,
    elimination: race % 3 === 2,
    bots: race < 25 ? 2 : race < 60 ? 3 : 4,
    need: race < 40 ? 2 : 1,
  };
}

/**
 * Finals are numbered by leg and other races by their place in the whole championship: race 19 is
 * final 2, race 20 is titled 21.
 */
function title(race: number): string {
  return isFinal(race) ? _L('AYAK FİNALİ ') + (Math.floor(race / LEG) + 1) : _L('YARIŞ ') + (race + 1);
}

const styleText = (elimination: boolean) =>
  elimination ? _L('⚔ ELEME tarzı: trafik + süre kapıları') : _L('🏁 DRAG: saf hız');
const fieldText = (bots: number) => ` · ${withCount(_L('{n} bot'), bots)} · `;
const needText = (need: number) => (need === 1 ? _L('1. OLMALISIN') : _L("ilk 2'ye gir"));

export function championship100(): Level[] {
  return Array.from({ length: 100 }, (_, race) => {
    const { progress, elimination, bots, need } = y100Race(race);
    // The distance grows with progress and is rounded to 50 m: race 0 is a drag of 400 m, race 2
    // an elimination of 1250 m (from 1236), race 99 a drag of 1500 m. The reward of 0 is
    // overwritten by runLoadPasses().
    return {
      t: title(race),
      g: (isFinal(race) ? '🏆 ' : '') + styleText(elimination) + fieldText(bots) + needText(need),
      r: 0,
      goalDist: nearest(elimination ? 1200 + 1800 * progress : 400 + 1100 * progress, 50),
      y100: race,
    };
  });
}

function race150(race: number): Level {
  const leg = Math.floor(race / LEG);
  const progress = race / 149;
  const final = isFinal(race);
  // Counted within the leg, unlike championship 100: slots 2, 5 and 8 are eliminations, and the
  // final in slot 9 is always a drag.
  const elimination = (race % LEG) % 3 === 2;
  const bots = final || leg >= 5 ? 4 : 3;
  const need = final || leg >= 6 ? 1 : 2;
  const goalDist = nearest(elimination ? 3000 + 1000 * progress : 1500 + 500 * progress, 50);
  const goal = final
    ? _L('🏆 AYAK FİNALİ — kalabalık grid, 1. OLMALISIN') + fieldText(bots) + _L('BİRİNCİ')
    : styleText(elimination) + fieldText(bots) + needText(need);

  // `y100` counts from 1 here but from 0 in championship100(), while `y2` holds the race counted
  // from 0. Code that reads `y100` must look at `y2` too before it takes the number as an index.
  const level: Level = {
    t: title(race),
    g: goal,
    r: 0,
    goalDist,
    y100: race + 1,
    y2: race,
    rec: y2RecZQR(leg),
    y2bots: bots,
    y2elim: elimination,
    y2need: need,
  };
  // Counted from 0, legs 2, 6, 10 and 14 are at night and legs 4, 8 and 12 in rain. The test for
  // `leg > 0` keeps the first leg dry, since 0 % 4 is 0 as well.
  if (leg % 4 === 2) {
    level.night = true;
    level.g += ' · 🌙';
  } else if (leg > 0 && leg % 4 === 0) {
    level.rain = true;
    level.g += ' · 🌧';
  }
  // The camera zone starts a little past half-way and is 200 m long. Race 52 is the first to get
  // one: its road is 3350 m, so the zone runs from 1850 to 2050 m with the figure 130; from leg 10
  // on it is 135.
  if (elimination && leg >= 5) {
    const start = nearest(0.55 * goalDist, 50);
    level.radar = [camera(start, start + 200, leg >= 10 ? 135 : 130)];
    level.g += ' · 📸';
  }
  return level;
}

export const championship150 = (): Level[] => Array.from({ length: 150 }, (_, race) => race150(race));
