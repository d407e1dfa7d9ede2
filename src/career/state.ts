import type { Peer } from '../multiplayer/state';
import type { ChapterCard } from '../screens/career/state';
import type { Chapter, ChapterKey, Level, LevelRef } from './types/level';
import type { ReplayClaim, RunState } from './types/run';
import type { Jam, Traffic, TrafficSettings } from './types/traffic';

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

/** Lanes: the multi-lane road. Lane 0 is the nearest, lowest on the screen. */
export const LNS = {
  on: false,
  lanes: 1,
  /** The traffic, in no order, and the index of the nearest entry ahead in the own lane, or -1. */
  trf: [] as Traffic[],
  trfA: -1,
  /** Game time from which the traffic moves. */
  t0: 0,
  /** The lane buttons show and lanes may be changed. */
  btns: false,
  /** Standing queues, and the index of the one to be warned of, or -1. */
  jams: [] as Jam[],
  jamA: -1,
  /** Game time at which a multiplayer race last removed passed traffic. */
  prune: 0,
  /** The paved lanes; the others are dirt. Null: all are paved. */
  asp: null as { lo: number; hi: number } | null,
};

/** A game time stamp that has long lapsed. */
export const LONG_AGO = -9;

/** A plain car of the traffic, to be pushed to `LNS.trf`. */
export function newTraffic(d0: number, lane: number, v: number, car: string, paint: number): Traffic {
  return {
    d0,
    lane,
    v,
    car,
    paint,
    warnT: LONG_AGO,
    rearT: LONG_AGO,
    hitT: LONG_AGO,
    blkT: LONG_AGO,
    q: 0,
    wreck: 0,
    cop: 0,
    siren: 0,
    noHit: 0,
    conv: 0,
    msn: 0,
    msn3: 0,
    vc: null,
    tir: 0,
    boya: 0,
    renk: 0,
    spr: null,
    len: ELIM.CARLEN,
    lenPx: 0,
    tkS: LONG_AGO,
    tkT: 0,
    lnT: null,
    yanT: LONG_AGO,
  };
}

/** Contacts and the reflex nitro: a car's length, the speed after a merge, offers, and the gaps that allow one. */
export const ELIM = { CARLEN: 5, MERGE_KMH: 60, RFN_USES: 2, RFN_GAP: 150, RFN_LAST: 300 } as const;

/** The multiplayer street race (sokak: street) and its queues, in metres. */
export const SOKAKMP = {
  DIST: 4000,
  LANES: 4,
  GAP: 145,
  WARN_D: 280,
  JAM_GAP: 650,
  JAM_DEEP: 3,
  JAM_STEP: 11,
} as const;

/** Free drive's settings. Traffic: 0 low, 1 normal, 2 heavy. Weather: 0 automatic, 1 dry, 2 rain. */
export const FD = { trf: 1, wx: 0 };

/** What free drive hands to the traffic spawner. */
export const FREE_TRF: { goalDist: number; traf: TrafficSettings } = {
  goalDist: 1e9,
  traf: { v0: 52, solo: true, gap: 2400, pair: 0, cap: 0 },
};

/** Every chapter that progress is kept for, those switched off included. */
export const PROG_KEYS: readonly ChapterKey[] = [
  'egitim',
  'sehir',
  'manevra',
  'kargo',
  'dag',
  'kis',
  'firtina',
  'ariza',
  'taksi',
  'yaris',
  'drag',
  'serit',
  'sokak',
  'polis',
  'uzun',
  'usta',
  'yuz',
  'yuz2',
  'takip',
  'kacak',
  'takip2',
];

export const isChapterKey = (key: string): key is ChapterKey => PROG_KEYS.some((known) => known === key);

/** A table with an entry for every chapter. */
export function perChapter<T>(make: (key: ChapterKey) => T): Record<ChapterKey, T> {
  return Object.fromEntries(PROG_KEYS.map((key) => [key, make(key)])) as Record<ChapterKey, T>;
}

/** Per chapter: the index up to which levels are open, the levels won, and those skipped with a pass. */
export const PROG = perChapter(() => 0);
export const DONE = perChapter(() => new Set<number>());
export const PASS = perChapter(() => new Set<number>());

/** Per chapter key, the best grade of each level as one letter, `.` for none. */
export const LVR: Record<string, string> = {};

/** Per chapter, how many of its levels the player has seen on the career screens. */
export const KARG: { g: Partial<Record<ChapterKey, number>> } = { g: {} };

/**
 * The career screens' cache: data version, version and time of the last rebuild, cards, chapters with news; whether the
 * system asks for reduced motion, and since when the sprite cache has been off.
 */
export const KAR = { v: 0, vS: -1, t: 0, d: [] as ChapterCard[], rozet: 0, ra: null as boolean | null, offT: 0 };

/** Paid replays used on a device day. */
export const SP_REPLAY = { day: '', used: 0 };

/** Replay claims that the server has not settled yet. */
export const SP_REPLAY_PENDING: ReplayClaim[] = [];

/** The daily challenge: switched on by the server, the ids paid on `day`, the day it last reported. */
export const SP_DAILY = { on: 0, day: '', sync: '', used: 0, ids: [] as string[] };

/** The daily challenge's window. */
export const DLYW = { on: false };

/** The free ride's online channel: the other drivers by id, and the own id. */
export const FRO = {
  on: false,
  you: '',
  peers: {} as Record<string, Peer>,
  /** 0 switched off, 1 over the channel, 2 with a test bot; and the choice of offline (0) or online (1). */
  flag: 0,
  mode: 0,
  /** The open channel, the friends' names, and the game time of the last own packet. */
  ch: null as BroadcastChannel | null,
  names: {} as Record<string, string>,
  lastTx: 0,
};
