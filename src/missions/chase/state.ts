import { LONG_AGO } from '../../drive/lanes';
import type { PlacedSiren } from '../placedSiren';
import type { MissionLog } from '../types';
import type { ArrestScene, DrawnCar } from './arrest/types';
import type { HeadOn, PlayerCrash, ThiefRoll } from './crash/types';
import type { Emp } from './emp/types';
import type { RadioLine } from './sound/types';
import { MSN_CFG } from './tuning';
import type {
  Alignment,
  ArrestCar,
  AutoBrake,
  Brain,
  CareerRun,
  ChaseCar,
  ChaseResult,
  Debris,
  HintKey,
  Partner,
  Phase,
  RadioItem,
  Smoke,
  Spark,
  Strip,
  Sway,
  Takedown,
} from './types';
import type { Variant } from './variant';

/** What every chase begins with. */
export function freshChase() {
  return {
    ph: 'off' as Phase,
    /** The mission clock, which stands in the radio call and after the takedown, and its twin for the chatter. */
    t: 0,
    tAll: 0,
    /** Game time of the start. */
    t0S: 0,
    /** The career level that it is played for, and whether that has been shown (göster) the result. */
    sp: null as CareerRun | null,
    spGoster: 0,
    /** Game time of the last PIT or squeeze that counted in a career chase. */
    spHitT: LONG_AGO,
    res: null as ChaseResult | null,
    log: { ph: [], ev: [] } as MissionLog,

    // The thief
    tr: null as ChaseCar | null,
    th: null as Brain | null,
    /** The patrol car's top speed, its smoothed speed, and its speed after the last step. */
    vL: 53,
    avg: 0,
    vPrev: 0,
    /** How often each position guard has acted, and the game time at which it was last logged. */
    guard: {} as Record<string, { n: number; t: number } | undefined>,

    // Pursuit, seconds
    radioT: 0,
    chaseT: 0,
    followT: 0,
    /** The range has been reached. */
    inR: false,
    outT: 0,
    backT: 0,
    warned: false,
    recT: 0,
    /** A takedown waits (bekle) for a stretch of road that can take it. */
    gyzBek: 0,

    // Damage
    /** The patrol car's health, 0 to 100. */
    hp: MSN_CFG.hp0,
    rearHits: 0,
    civHits: 0,
    hafifN: 0,
    hitFlash: 0,
    lastRear: LONG_AGO,

    // Takedown
    method: '' as Takedown | '',
    mode: '' as Takedown | '',
    pitHow: '',
    /** Seconds since it began, and the thief's speed and lanes. */
    ct: 0,
    v0: 0,
    lane0: 1,
    laneEnd: 1,
    /** The sliding car's angle, and the timers of its smoke and its scraping. */
    rot: 0,
    smT: 0,
    scrT: 0,
    /** Strength of the camera shake. */
    shk: 0,
    spkSlideT: 0,
    spkRot: 0,
    noCol: false,
    fx: { sp: [] as Spark[], sm: [] as Smoke[], db: [] as Debris[] },
    apb: null as AutoBrake | null,
    /** Factor on the wreck's deceleration, once the end positioner has taken over. */
    endK: 1,
    endPos: null as { on: 0 | 1 } | null,
    /** The arrest in a marked zone. */
    cuffHold: 0,
    behind: 0,
    handsT: 0,

    // PIT, squeeze, nudges and slipstream
    al: null as Alignment | null,
    /** Seconds in the PIT position, and the game time at which that was last enough. */
    okT: 0,
    okLast: LONG_AGO,
    safe: true,
    cool: 0,
    alLoss: 0,
    sqOn: false,
    sqBar: 0,
    sqPeak: 0,
    sqBroken: 0,
    sqVibT: 0,
    sqSndT: 0,
    /** The finger on the squeeze button, and the one press that the chase's buttons hold; 'x' for any finger. */
    sqHold: null as number | 'x' | null,
    press: null as { id: number | 'x'; mode: 'sq' | 'emp' } | null,
    nudges: 0,
    nudgeT: -99,
    nudgeCd: 0,
    nudgeCapN: 0,
    sway: null as Sway | null,
    swayRot: 0,
    slip: false,
    slipT: 0,
    slowK: 1,
    /** The countdown of the arrest (yakalama) by the cuff button. */
    yk: null as { t: number } | null,
    /** In a level of the EMP series. */
    emp: null as Emp | null,
    variant: {} as Variant,

    // Spike strip
    spk: null as Strip | null,
    /** A dodged strip that still lies on the road. */
    spkGhost: null as Pick<Strip, 'st' | 'lt' | 'pos' | 'lane' | 't'> | null,
    spkCd: 0,
    spkAuth: 0,
    spkAnnPend: 0,
    /** Seconds with permission, and since the range was reached. */
    goT: 0,
    chT: 0,

    // Partners
    npc: [] as Partner[],
    /** The partner that is kept to be the second car of the arrest. */
    npcP2: null as ChaseCar | null,
    p2: null as ArrestCar | null,
    p3: null as ArrestCar | null,

    // Radio
    /** The announcement before a PIT. */
    ann: null as { t: number; dur: number } | null,
    pm: null as RadioItem | null,
    /** The megaphone. */
    ap: { n: 0, in: false, outS: 0 },
    chat: { n: 0, st: 0, t: 0, next: MSN_CFG.chatFirst, dur: 0 },

    // Arrest scene
    cn: null as ArrestScene | null,
    /** Where the thief's car and the second patrol car were last drawn, and the transform of camera space. */
    cs: null as DrawnCar | null,
    cs2: null as DrawnCar | null,
    B: null as DOMMatrix | null,

    // Crashes
    /** The player's head-on crash, the player's rollover (`vis` while it is drawn in place of the car), the thief's. */
    kaza: null as HeadOn | null,
    pk: null as PlayerCrash | null,
    tk: null as ThiefRoll | null,
    /** It has set the shared 3D context up, and must release it. */
    kuOwn: false,
    /** Seconds to the nearest collision, game time of the last warning, and their number. */
    ttc: 1e9,
    ttcT: LONG_AGO,
    ttcN: 0,
  };
}

/** What outlasts a chase. */
const LASTING = {
  on: false,
  /** Chases since the launch. */
  seq: 0,
  /** The hints that have been seen, and the one that shows. */
  tut: { pit: 0, sq: 0, slip: 0, live: null as { key: HintKey; t: number; text: string } | null },
  smokeT: 0,
  /** The health bar's lagging value, and the game time of its last step. */
  hpG: null as number | null,
  hpGT: null as number | null,
  /** The player has switched the siren off. */
  sirOff: false,
  /** What sounds until it is stopped: the own siren, a partner's, and the radio. */
  sir: null as PlacedSiren | null,
  sir2: null as PlacedSiren | null,
  radio: null as RadioLine | null,
};

/** The police chase. */
export const MSN = { ...freshChase(), ...LASTING };

/** The arrest camera. */
export const MSN_KAM = {
  on: true,
  pan: true,
  zoom: 1.25,
  zoomMax: 1.5,
  /** Seconds in and out, and the height of a band. */
  inT: 0.6,
  outT: 0.5,
  bant: 26,
  /** How far it has eased in, 0 to 1, and whether its zoom is in force for the drawing. */
  e: 0,
  act: false,
  /** It pans by the speed camera's shift, or without that camera by the world's: from `d0` or `w0` to `hT`. */
  mod: null as 'fov' | 'w' | null,
  d0: 0,
  w0: 0,
  hT: null as number | null,
};
