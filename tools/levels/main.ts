/** `npm run levels`: plays the career and tells how each level went. Fails if one is never won. */
import '../../tests/bench/node';
import { monoNow } from '../../src/core/clock';
import { CHAPTERS } from '../../src/drive/level';
import { MAP_MODULES } from '../../src/drive/maps/current';
import { loadGame } from '../../src/load';
import { loadMapCode } from '../../src/maps/code';
import { YIK_ACIK } from '../../src/missions/cargo/demolition/plan';
import { GOREV_SEVLER } from '../../src/missions/chase/difficulty';
import { loadMissionCode } from '../../src/missions/code';
import { S } from '../../src/vehicle/state';
import { known, readArguments } from '../usage';
import { surveyDailyCargo } from './dailyCargo';
import { surveyDailyChase } from './dailyChase';
import { HEIST_CARS, surveyDailyHeist } from './dailyHeist';
import type { Verdict } from './survey';
import { surveyLevel } from './survey';

/** The daily missions, each as easy and as hard as it comes. */
const DAILY: [name: string, surveys: (() => Verdict)[]][] = [
  ['daily', GOREV_SEVLER.map((sev) => () => surveyDailyChase(sev))],
  ['heist', HEIST_CARS.map((car) => () => surveyDailyHeist(car))],
  ['flight', GOREV_SEVLER.map((sev) => () => surveyDailyCargo(sev))],
];

/**
 * Lays one verdict out in columns. With 61.5 seconds and a limit of 90 the time reads "61.5 s of
 * 90", with a limit of 0 just "61.5 s". The remark stays empty for a level that was both won and
 * lost; a lost one without a reason "never ended". Longer values are not cut but push the rest to
 * the right.
 */
function line(name: string, { won, reason, seconds, limit, rank, fuel, ride, style, lostBy }: Verdict): string {
  const time = `${seconds.toFixed(1)} s${limit ? ` of ${limit}` : ''}`;
  const result = won ? `won ${rank ?? ''}` : 'LOST';
  const remark = won ? (lostBy ? '' : 'cannot be lost') : reason || 'never ended';
  const tank = fuel === null ? '' : `${fuel.toFixed(2)} L left`;
  return [
    name.padEnd(11),
    result.padEnd(5),
    time.padEnd(15),
    tank.padEnd(11),
    ride.padEnd(18),
    style.padEnd(18),
    remark,
  ]
    .join('  ')
    .trimEnd();
}

loadGame();
/**
 * Chapters and daily missions are both pairs of a key and a list. Only the lists' lengths matter
 * here, so no daily survey runs yet.
 */
const PLAYED = [...CHAPTERS.map(({ key, levels }) => [key, levels] as const), ...DAILY];
const USAGE = `npm run levels -- [CHAPTER, or CHAPTER:NUMBER …]

Chapters: ${PLAYED.map(([key]) => key).join(' ')}`;
/**
 * A key may stand alone or with a number counted from 1: the two heist cars are heist:1 and
 * heist:2.
 */
const asked = known(
  USAGE,
  readArguments(USAGE, {}).positionals,
  PLAYED.flatMap(([key, levels]) => [key, ...levels.map((_, idx) => `${key}:${idx + 1}`)]),
);
/**
 * Without arguments everything is played. The index counts from 0, the argument from 1.
 */
const isAsked = (key: string, idx: number) =>
  !asked.length || asked.includes(key) || asked.includes(`${key}:${idx + 1}`);

// The maps' bridges and tunnels move a level's stations and lights. Their pictures need a browser.
await loadMapCode();
for (const module of MAP_MODULES.values()) module.preload = undefined;
await loadMissionCode();
// What falls beside the road needs its pictures too.
YIK_ACIK.on = false;
/**
 * Taken after loading, so the speed reported at the end covers the surveys alone.
 */
const began = monoNow();
const verdicts = new Map<string, Verdict>();
// Skipped levels still count, so `ch` and `idx` remain the positions that surveyLevel looks up.
CHAPTERS.forEach(({ key, levels }, ch) => {
  levels.forEach((_, idx) => {
    if (!isAsked(key, idx)) return;
    const verdict = surveyLevel(ch, idx);
    verdicts.set(`${key}:${idx + 1}`, verdict);
    console.log(line(`${key}:${idx + 1}`, verdict));
  });
});
for (const [name, surveys] of DAILY) {
  // The entries are functions, so a mission that is not asked for costs no playing time.
  for (const [idx, survey] of surveys.entries()) {
    if (!isAsked(name, idx)) continue;
    const verdict = survey();
    verdicts.set(`${name}:${idx + 1}`, verdict);
    console.log(line(`${name}:${idx + 1}`, verdict));
  }
}

const namesOf = (test: (verdict: Verdict) => boolean) =>
  [...verdicts].filter(([, verdict]) => test(verdict)).map(([name]) => name);
const unwon = namesOf(({ won }) => !won);
/**
 * The clock gives milliseconds. If S.time has reached 7200 after 60 real seconds, the line below
 * says 120 times.
 */
const realSeconds = (monoNow() - began) / 1000;
console.log(
  `\n${verdicts.size - unwon.length} of ${verdicts.size} levels won in ${realSeconds.toFixed(0)} s, ${Math.round(S.time / realSeconds)} times as fast as real time`,
);
console.log(`never won: ${unwon.join(' ') || 'none'}`);
console.log(`never lost: ${namesOf(({ lostBy }) => !lostBy).join(' ') || 'none'}`);
// Only an unwon level makes the run fail; one that is never lost is merely listed.
process.exit(unwon.length ? 1 : 0);
