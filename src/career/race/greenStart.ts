/**
 * Every bot sets off on green, as waiting out a reaction time would look dull. Instead it gets the pace
 * at which it finishes just when it would have with the delay. The search is spread over the countdown.
 */

import { roundTo } from '../../core/math';
import { curChapterKey, LS } from '../../drive/level';
import type { CameraZone, Level } from '../../drive/types/level';
import type { Bot, GreenStart } from '../../drive/types/run';
import { caughtSpeed } from '../lanes/cameras';
import { botAccK, speedForCamera, speedsIn } from './botPace';

const STEP = 0.05;
const LONGEST_RUN = 900;
/** The least share of its top speed that a bot keeps; beyond that its acceleration gives way. */
const SLOWEST = 0.85;
const SPEED_HALVINGS = 16;
const ACCELERATION_HALVINGS = 14;

/** How a simulated run treats the cameras. */
const IGNORES = 0;
const GETS_CAUGHT = 1;
const BRAKES = 2;

/** Seconds that a bot needs from `start` to `finish` on an empty road. */
export function botRunT(
  vmax: number,
  acc: number,
  start: number,
  finish: number,
  zones: readonly CameraZone[] | null,
  mode: 0 | 1 | 2,
): number {
  let d = start;
  let v = 0;
  let steps = 0;
  let uncaught = mode === GETS_CAUGHT;
  for (; d < finish && steps * STEP < LONGEST_RUN; steps++) {
    v = Math.min(vmax, v + acc * botAccK(v, vmax) * STEP);
    for (let i = 0; zones && i < zones.length; i++) {
      if (mode === BRAKES && d <= zones[i].b) v = Math.min(v, speedForCamera(zones[i], d + v * STEP));
      else if (uncaught && speedsIn(zones[i], d, v)) {
        uncaught = false;
        v = caughtSpeed(zones[i].lim);
      }
    }
    d += v * STEP;
  }
  return steps * STEP;
}

function newSearch(): GreenStart {
  return {
    ph: 0,
    dist: 0,
    zones: null,
    mode: IGNORES,
    d0: 0,
    T: 0,
    lo: SLOWEST,
    hi: 1,
    k: 0,
    v1: 0,
    al: 0.3,
    ah: 1,
    done: false,
    res: null,
  };
}

function settle(search: GreenStart, result: GreenStart['res']): void {
  search.done = true;
  search.res = result;
}

function setTarget(level: Level, bot: Bot, search: GreenStart): void {
  const fixedBots = level.y2 !== undefined;
  // In the race week the time lost to a camera is not made up.
  const zones = level.radar?.length && curChapterKey() !== 'yaris' ? level.radar : null;
  if (!(bot.vmax > 0 && bot.acc > 0) || (bot.react <= 0 && !zones)) {
    settle(search, null);
    return;
  }
  search.ph = 1;
  search.dist = Math.max(100, level.goalDist ?? 1000);
  search.d0 = bot.d;
  search.zones = zones;
  search.mode = zones ? BRAKES : IGNORES;
  if (zones) search.hi = fixedBots ? 1.5 : 1.2;
  search.T =
    botRunT(bot.vmax, bot.acc, bot.d, search.dist, zones, fixedBots ? GETS_CAUGHT : IGNORES) + Math.max(0, bot.react);
}

const scaled = (bot: Bot, factor: number) => ({ v: bot.vmax * factor, a: bot.acc * Math.max(1, factor) });

/** Takes the search one simulated run further. */
export function botGsStep(level: Level, bot: Bot, search: GreenStart): GreenStart {
  const lateBy = ({ v, a }: { v: number; a: number }) =>
    roundTo(botRunT(v, a, search.d0, search.dist, search.zones, search.mode) - search.T, 6);
  if (search.ph === 0) setTarget(level, bot, search);
  else if (search.ph === 1) {
    if (lateBy(scaled(bot, search.hi)) > 0) settle(search, scaled(bot, search.hi));
    else search.ph = 2;
  } else if (search.ph === 2) {
    search.v1 = bot.vmax * search.lo;
    search.ph = lateBy(scaled(bot, search.lo)) >= 0 ? 3 : 4;
  } else if (search.ph === 3) {
    const middle = (search.lo + search.hi) / 2;
    search[lateBy(scaled(bot, middle)) > 0 ? 'lo' : 'hi'] = middle;
    if (++search.k === SPEED_HALVINGS) settle(search, scaled(bot, (search.lo + search.hi) / 2));
  } else {
    const middle = (search.al + search.ah) / 2;
    search[lateBy({ v: search.v1, a: bot.acc * middle }) > 0 ? 'al' : 'ah'] = middle;
    if (++search.k === ACCELERATION_HALVINGS)
      settle(search, { v: search.v1, a: (bot.acc * (search.al + search.ah)) / 2 });
  }
  return search;
}

/** Names the inputs of a bot's search. */
export const botGsKey = (bot: Bot): string => `${bot.vmax}|${bot.acc}|${bot.react}|${bot.d}`;

/** The bot's search so far, or a new one if the bot has changed since it began. */
function searchOf(bot: Bot): GreenStart {
  const key = botGsKey(bot);
  if (!bot.gst || bot.gstK !== key) bot.gst = newSearch();
  bot.gstK = key;
  return bot.gst;
}

/** Finishes the bot's search at once. */
export function botGsCalc(level: Level, bot: Bot): GreenStart['res'] {
  const search = searchOf(bot);
  while (!search.done) botGsStep(level, bot, search);
  return search.res;
}

/** A countdown frame's share of the work: one run, for all bots together. */
export function botGreenPrep(level: Level): void {
  const bot = LS.bots.find(({ gs, gst }) => !gs && !gst?.done);
  if (bot) botGsStep(level, bot, searchOf(bot));
}

export function botGreenStart(level: Level): void {
  for (const bot of LS.bots) {
    if (bot.gs) continue;
    const pace = botGsCalc(level, bot);
    bot.gs = true;
    bot.react = -0.001;
    bot.vmax = pace?.v ?? bot.vmax;
    bot.acc = pace?.a ?? bot.acc;
  }
}
