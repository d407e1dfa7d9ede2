/** The police and fugitive series, whose levels the missions run. */

import { clamp01, roundTo } from '../../core/math';
import type { Level } from '../../drive/types/level';
import type { ChaseOverrides } from '../../drive/types/police';
import { _L } from '../../i18n/text';
import { escapeRows } from './fugitive.data';
import { chaseRows, teamChaseRows } from './police.data';
import { mk } from './rows';

type SpeedByGap = NonNullable<ChaseOverrides['thRel']>;

/** The gaps, in metres, at which the fugitive's speed factors are given; negative with the player ahead. */
const GAPS = [-90, -45, -20, -14, -9, -7, -3, 0, 10, 22, 40, 60];
const byGap = (...factors: number[]): SpeedByGap => GAPS.map((gap, i) => [gap, factors[i]]);

function seriesDefaults(index: number, hard: boolean): ChaseOverrides {
  const fleeing = hard ? [1.18, 1.12, 1.08, 1.06, 1.03] : [1.12, 1.08, 1.04, 1.02, 1.01];
  return {
    rankFast: 50 + 7 * index,
    rankSlow: 150 + 7 * index,
    startGap: 55,
    thFloor: roundTo(0.3 + 0.025 * index, 3),
    spkLives: hard ? 4 : 3,
    thCap: 0.97,
    thBurstK: 1.2,
    vLCap: 215,
    thRel: byGap(...fleeing, 1, 0.99, 0.975, 0.955, 0.94, 0.93, 0.905),
    ...(hard ? {} : { spkLat: 0.7, spkArm: 1.5, spkDodgeOn: false, spkCd: 2 }),
  };
}

/** How the fugitive of the EMP variant gets away (kaçış: escape). */
export function P2_KACIS(sev: number): ChaseOverrides {
  const shared = { thRelChase: 0.93, thAcc: 6, thAccM: 9, thBurstDur: 3 };
  const near = [1.02, 1, 0.995, 0.99, 0.98, 0.97, 0.96, 0.94];
  // biome-ignore format: hard above easy
  return sev >= 2
    ? { ...shared, thFloor: 0.84, thCap: 1.03, thBurstK: 1.26, thBurstMin: 6, thBurstMax: 10, aggrLcMin: 1.6, aggrLcMax: 3.2, evadeP: 0.8, thRel: byGap(1.18, 1.12, 1.08, 1.06, ...near) }
    : { ...shared, thFloor: 0.78, thCap: 1.01, thBurstK: 1.22, thBurstMin: 8, thBurstMax: 12, aggrLcMin: 2, aggrLcMax: 4, evadeP: 0.6, thRel: byGap(1.12, 1.08, 1.05, 1.03, ...near) };
}

/** What grows harder from the first to the tenth level of the EMP series: firing bar, thief and traffic. */
export function P2_KESICI(index: number): ChaseOverrides {
  const u = clamp01(index / 9);
  return {
    p2kT: roundTo(2.8 - 0.5 * u, 2),
    p2kYesil: roundTo(0.34 - 0.1 * u, 3),
    p2kCd: roundTo(0.9 + 0.5 * u, 2),
    thFloor: roundTo(0.78 + 0.06 * u, 3),
    trfGap: Math.round(185 - 35 * u),
    trfCap: Math.round(9 + 2 * u),
    aggrGain: Math.round(18 - 8 * u),
    aggrLook: 90,
    aggrLcMin: roundTo(2 - 0.8 * u, 2),
    aggrLcMax: roundTo(4 - 1.4 * u, 2),
    civCut: 4,
    civMin: 5,
    dodgeDv: -3,
    dodgeMaxT: 0.3,
    dodgeDec: 3,
    evadeBrakeP: 0,
    resistDv: 1.5,
    toparVK: 1.06,
  };
}

export function chaseSeries(): Level[] {
  const levels = mk(chaseRows());
  levels.forEach(({ takip }, index) => {
    if (takip) takip.o = { ...seriesDefaults(index, takip.sev === 2), ...takip.o };
  });
  return levels;
}

/** Builds on the finished levels of the police series. */
export function teamChaseSeries(chases: Level[]): Level[] {
  const noSpikes = { spkOn: false, spkLives: -1, spkHudHint: false, npcOn: true, nudgeV: 0.97 };
  const levels = mk(teamChaseRows());
  levels.forEach(({ takip }, index) => {
    if (takip)
      takip.o = { ...chases[index].takip?.o, ...noSpikes, ...P2_KACIS(takip.sev), ...takip.o, ...P2_KESICI(index) };
  });
  return levels;
}

export function escapeSeries(): Level[] {
  return escapeRows().map(([title, goal, settings]) => ({
    t: _L(title),
    g: _L(goal),
    r: 0,
    kacak: { ad: _L(title), trafik: 'norm', ucak: false, tabana: 'zor', ...settings },
  }));
}
