/** What the career costs: building its catalogue, a frame of its rules, and the text that every frame asks for. */

import { loadCatalogue } from '../../src/career/levels/catalogue';
import { botRunT } from '../../src/career/race/greenStart';
import { lvlSureAciklama } from '../../src/career/run/budgetText';
import { startLevel } from '../../src/career/run/start';
import { monoNow } from '../../src/core/clock';
import { CHAPTERS } from '../../src/drive/level';
import { loadGame } from '../../src/load';
import type { ChapterKey } from '../../src/rules/rewards';
import { playLevel } from '../levels/play';
import type { Figure } from './figure';

const CITY_LEVELS = 60;

const chapter = (key: ChapterKey) => CHAPTERS.findIndex((candidate) => candidate.key === key);

/** Milliseconds a call, once the code is warm. */
function timed(calls: number, work: () => unknown): number {
  // This call isn't timed, but it does run: `work` is called once more than `calls` says, and
  // callers whose `work` keeps count must allow for it.
  work();
  const began = monoNow();
  for (let call = 0; call < calls; call++) work();
  return (monoNow() - began) / calls;
}

function timesRealTime(key: ChapterKey, idx: number): number {
  let played = 0;
  const ms = timed(5, () => {
    played += playLevel(chapter(key), idx).seconds;
  });
  // Six runs have added to `played`, the five timed ones and the warming one, while `ms` is the
  // mean of one run. If each run plays 60 s and takes 20 ms, that is 1000 × 360 / 6 / 20 = 3000
  // times real time.
  return (1000 * played) / 6 / ms;
}

function levelsASecond(): number {
  let idx = 0;
  // The warming call plays level 0 and the 59 timed ones play 1 to 59, so each index below
  // `CITY_LEVELS` comes up exactly once.
  return 1000 / timed(CITY_LEVELS - 1, () => playLevel(chapter('sehir'), idx++));
}

export function measure(): Figure[] {
  loadGame();
  const longRoad = chapter('uzun');
  // The entries are worked out one after another from the top, so no two timings overlap. `timed`
  // gives milliseconds, hence the factor of 1000 for the text in µs.
  return [
    {
      name: 'building and balancing 596 levels',
      value: timed(10, loadCatalogue),
      unit: 'ms',
      reference: 'once a launch',
    },
    {
      name: 'starting a race',
      value: timed(50, () => startLevel(chapter('sokak'), 11)),
      unit: 'ms',
      reference: 'under a frame',
    },
    {
      name: "the countdown's longest search step",
      value: timed(50, () => botRunT(1, 1, 0, 6000, null, 0)),
      unit: 'ms',
      reference: 'one a frame',
    },
    {
      name: 'a goal text from its cache',
      value: 1000 * timed(1e5, () => lvlSureAciklama(longRoad, 9, 149)),
      unit: 'µs',
      reference: 'every frame',
    },
    {
      name: 'levels simulated',
      value: levelsASecond(),
      unit: 'a second',
      reference: "the city's, by the scripted driver",
    },
    { name: "playing the city's final", value: timesRealTime('sehir', 59), unit: '× real time' },
    { name: 'playing a race of five in traffic', value: timesRealTime('sokak', 11), unit: '× real time' },
  ];
}
