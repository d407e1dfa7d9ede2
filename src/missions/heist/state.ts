import { LONG_AGO } from '../../drive/lanes';
import type { Traffic } from '../../drive/types/traffic';
import type { MissionLog } from '../types';
import { MSN3_CFG } from './tuning.data';
import type {
  Anchor,
  Bot,
  Convoy,
  Cop,
  CrewEvent,
  DragSound,
  Dust,
  Figure,
  HeistResult,
  HookCond,
  HookPress,
  Member,
  Phase,
  Scaling,
  SirenVoice,
  Spark,
  Throw,
} from './types';

/** What every heist begins with. */
export function freshHeist() {
  return {
    ph: 'off' as Phase,
    /** The mission clock, which stands in the radio call and once it is won, and the time since the start. */
    t: 0,
    tAll: 0,
    radioT: 0,
    res: null as HeistResult | null,
    /** The cut-scene of the win: its seconds, the player's lane, and the result that it will end with. */
    winCine: null as { t: number; lane: number; res: HeistResult } | null,
    log: { ph: [], ev: [] } as MissionLog,
    /** Jobs for the next frames, one each. */
    dq: [] as (() => void)[],

    /** Top speeds of the player's car and of the crew, m/s. */
    vL: 0,
    vT: 0,
    vPrevP: null as number | null,
    K: null as Convoy | null,
    tirBoosted: false,
    /** No new civilians. */
    noTrf: false,

    // Crew; the player is its first member
    ekip: [] as Member[],
    bots: [] as Bot[],
    /** How far the foremost bot's tail is ahead of the player's. */
    frontRel: null as number | null,
    sync: { q: [] as CrewEvent[], n: 0 },
    /** The player's braking in this frame, which the bot shares. */
    syncB: null as CrewEvent | null,

    // Hook and brake
    hookOwner: null as number | null,
    hook: null as HookPress | null,
    hookCool: 0,
    /** The hook waits (bekle) for a stretch of road without bridge or tunnel. */
    gyzBek: false,
    hookWin: null as HookCond | null,
    miss: 0,
    perfect: 0,
    /** The finger on the heist's button; 'x' for any. */
    press: null as { id: number | 'x'; mode: 'hook' } | null,
    /** Seconds in which to brake, and of braking. */
    fren: null as { t: number; hold: number } | null,
    /** The hooks of the player's car and of the partner's, and the figures that throw them. */
    hk: null as Throw | null,
    hkB: null as Throw | null,
    crew: { out: 0, t: 0, seen: LONG_AGO } as Figure,
    crewB: { out: 0, t: 0, seen: LONG_AGO } as Figure,

    // Drop and pull
    /** The scene of the drop, and the lane in which the player passes the container. */
    cine: null as { t: number; lane: number } | null,
    ropeTaut: 0 as 0 | 1,
    creakT: 0,
    /** Progress, 0 to 1; where the pull began, and for how long it has gone on. */
    prog: 0,
    pullStart: 0,
    pullT: 0,
    stumbles: [] as { at: number; bot: number; done: boolean }[],
    stumbleN: 0,
    slowWarn: false,
    warnT: 0,
    slowSaid: LONG_AGO,
    lastDorseHit: LONG_AGO,
    lastLane: null as number | null,
    /** Civilians removed from the road ahead, and sent on. */
    civClear: 0,
    civGo: 0,

    // Police
    cops: [] as Cop[],
    copSeq: 0,
    copMade: 0,
    copMax: 0,
    /** Game time from which the next may come. */
    copNext: 0,
    copRespawn: 0,
    /** The catch alarm: on, its count, the count of the whole heist, the seconds without pressure, and how often. */
    catchOn: false,
    catchT: 0,
    catchTotal: 0,
    catchFree: 0,
    catchCnt: 0,
    atakN: 0,
    blokN: 0,
    blokHit: 0,
    blokMsgT: LONG_AGO,
    polHits: 0,
    pushN: 0,
    pushHit: 0,
    pushNext: 0,
    /** The player's pace across the road, lanes a second, and his lane in the last frame. */
    latVP: 0,
    lvPrev: null as number | null,

    // Crashes
    copCrash: 0,
    copChain: 0,
    civCrash: 0,
    wrecks: [] as Traffic[],
    /** Game times: until when the camera follows a crash, the last swing that hit, the last ram. */
    camKick: 0,
    savurAt: LONG_AGO,
    lastRam: LONG_AGO,
    ramN: 0,
    ramCrash: 0,
    ramOk: 0,
    civHits: 0,
    /** Crash particles that this frame still may make. */
    pBud: 0,

    hp: MSN3_CFG.hp0,
    hitFlash: 0,
    /** Strength of the camera shake, and the offset that the renderer made of it. */
    shk: 0,
    shkY: 0,
    slowK: 1,
    /** The radio balloon. */
    pm: null as { t: number; dur: number; text: string; label: string; lines: string[] | null } | null,
    /** The load's sparks and dust, and the sparks of its slide off the trailer. */
    fx: { sp: [] as Spark[], sm: [] as Dust[], sd: [] as Spark[] },

    // Camera, in design units: the shift that the phase asks for, what is in force, its pace, and the rest of the shift
    cam: 0,
    camApplied: 0,
    camV: 0,
    camMaxF: null as number | null,
    wBase: null as number | null,

    // The crew cuts the container loose
    relWin: null as { t: number; dur: number } | null,
    rel: null as { t: number; lane: number; pLane: number; crash: number; dl0: number; said: boolean } | null,
    relNext: 0,
    relMissed: 0,
    scrT: 0,

    // Sound
    /** The player has switched the sirens off. */
    sirOff: false,
    muzBitti: false,
    muzN: 0,
    sesN: 0,
  };
}

/** What outlasts a heist. */
const LASTING = {
  on: false,
  zqrS: null as Scaling | null,
  /** The hints that have been shown since the launch. */
  hintSeen: new Set<string>(),
  /** Where the last frames have drawn the ends of the ropes, and the number of the frame. */
  anc: { hook: null, hook2: null, handB: null } as Record<'hook' | 'hook2' | 'handB', Anchor | null>,
  frame: 0,
  /** What sounds until it is stopped. */
  sir: [] as SirenVoice[],
  drag: null as DragSound | null,
};

/** The container heist. */
export const MSN3 = { ...freshHeist(), ...LASTING };
