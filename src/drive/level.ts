/** The running career level and the state of its run. */

import type { ChapterKey } from '../rules/rewards';
import type { Chapter, Level, LevelOptions, LevelRef } from './types/level';
import type { RunState } from './types/run';

/** The career's lone shared values. They stand this low because picture, sound and physics ask for the level. */
export const career = {
  /** The running career level; null in free drive, multiplayer, missions and the tutorial. */
  LEVEL: null as LevelRef | null,
  /** 1 while the card of a won or of a lost level is up and the level is frozen. */
  lvlDoneT: 0,
  lvlFailT: 0,
  /** The level that was lost by driving away from a pocket behind the car. */
  PARK_HINT_LEVEL: null as LevelRef | null,
  /** The arrow that points back to that pocket shows. */
  PARK_HINT_ON: false,
  /** The server's replay table: it takes the extended claims, and its version is at least 2, 3, 4, 5. */
  SP_RX_OK: false,
  SP_RX2: false,
  SP_RX3: false,
  SP_RX4: false,
  SP_RX5: false,
  /** The levels won before the present economy, until the server has paid the difference. */
  SP_RETRO: null as { c: string; done: Record<string, unknown>; ack: 0 } | null,
};

/** The chapters in the order of the career map; filled once, at load. */
export const CHAPTERS: Chapter[] = [];

/** The running level's record, or null when there is none. */
export function activeLevel(): Level | null {
  const { LEVEL } = career;
  return LEVEL ? (CHAPTERS[LEVEL.ch]?.levels[LEVEL.idx] ?? null) : null;
}

/** The running level's record, for callers that know that one runs. */
export function curLevel(): Level {
  const level = activeLevel();
  if (!level) throw new Error('no level is running');
  return level;
}

/** The running level's chapter key, or null. */
export function curChapterKey(): ChapterKey | null {
  return career.LEVEL ? (CHAPTERS[career.LEVEL.ch]?.key ?? null) : null;
}

/** A level raced against bots from a green light. The first championship race is number 0. */
export const isBotRace = (level: LevelOptions): boolean => level.y100 !== undefined || level.race !== undefined;

/** A result card is up. */
export const levelOver = (): boolean => career.lvlDoneT > 0 || career.lvlFailT > 0;

/** Ends the running level without a result, and takes its card away. */
export function clearLevel(): void {
  career.LEVEL = null;
  career.lvlDoneT = 0;
  career.lvlFailT = 0;
}

function freshRun(): RunState {
  return {
    t: 0,
    clockOn: false,
    tlim: 0,
    bonusT: 0,
    gi: 0,
    ped: [],
    pd: 0,
    maxD: null,
    elev: null,
    ustaStart: false,
    fastW: [],
    oilWarned: false,
    dropWarn: false,
    pumpAcc: 0,
    fueling: false,
    wasFueling: false,
    trfD: 0,
    trfK: 0,
    trfPr: 0,
    radar: [],
    fare: 0,
    phase: 'pick',
    q: 100,
    ft: 0,
    fareT: [],
    taxiFast: false,
    wait: 0,
    qcd: 0,
    late: false,
    taxiEarn: 0,
    lit: 0,
    stageT: null,
    dragGo: null,
    bot: null,
    botD: null,
    dragEl: null,
    t0: null,
    lastGear: null,
    shiftT: null,
    shiftOk: false,
    good: 0,
    ph: 0,
    d0: 0,
    wasFast: false,
    hold: 0,
    green: false,
    foul: false,
    goT: null,
    t0y: null,
    bots: [],
    byName: {},
    pos: null,
    penW: null,
    penT: 0,
    penTow: false,
    pol: null,
    reason: '',
    adSay: false,
    perfect: false,
    doneAt: 0,
    cardMsg: '',
    rank: null,
    takipRank: null,
    pick: null,
    replay: false,
    daily: false,
    adBase: 0,
    rxYok: false,
    replayLimit: false,
    pay: null,
    replayPending: false,
    replayClaim: null,
    replayTx: 0,
    x3: 0,
    x3m: 0,
    evS: false,
    evT0: 0,
    evR: false,
    evF: false,
    evD: false,
    fltK: -1,
    fltT: '',
    fltW: 0,
  };
}

/** Level state: the running drive. Start a new one with `resetLS`. */
export const LS: RunState = freshRun();

let thisRun = { state: LS };

/** For an answer that may come late: `state` stays this run's state, also after another run has begun. */
export const holdRun = (): { readonly state: RunState } => thisRun;

export function resetLS(): void {
  thisRun.state = { ...LS };
  thisRun = { state: Object.assign(LS, freshRun()) };
}

/** The running level's time limit in seconds, 0 for none. */
export const lvlTlim = (): number => LS.tlim;
