/**
 * Every number that shapes the police chase. Read it live: a difficulty or a career level overwrites keys for one
 * chase. Speeds are m/s unless a key says km/h, distances metres from body to body, times seconds.
 */

import type { TrafficSource } from '../../drive/types/traffic';
import type { Tuning } from '../../vehicle/fitted';
import { liveTraffic } from '../liveTraffic';

type Range = [from: number, to: number];
type ByGap = [gap: number, factor: number][];

// biome-ignore format: the keys of one rule share a line
const FRAME = {
  /** The lent car, and whether it gets `MSN_GT`. */
  car: 'devriye', gearTune: true,
  startGap: 90, radioT: 3, maxT: 300, carLen: 7,
  /** The thief must be within `range` by `chaseCap`, and stay there for `followNeed` before he may be stopped. */
  chaseCap: 35, range: 40, followNeed: 130,
  /** Out of range: the beep, the loss, and the time back in range that clears the count. */
  warnT: 5, loseT: 15, backT: 1,
  /** Health at the start; below `heavy` the car smokes. */
  hp0: 100, heavy: 35,
  /** The times that earn the best and the worst score. */
  rankFast: 55, rankSlow: 120,
  /** Cap on the top speed by which the thief's speeds are reckoned, km/h. */
  vLCap: 253,
  /** The rolling start: speed, least revs of its gear, and how long it loses at most `startDecel`. */
  startKmh: 60, startRpmMin: 2600, startHold: 3, startDecel: 0.5,
  /** The traffic: speed (km/h) and its factor, spacing, most cars ahead, chance of a second car. */
  trfV0: 48, trfVx: 1.38, trfGap: 200, trfCap: 8, trfPair: 0,
};

// biome-ignore format: the keys of one rule share a line
const THIEF = {
  /** Ceiling and cruising floor, as shares of the patrol car's top speed. */
  thCap: 0.98, thFloor: 0.7, thMinV: 6, thWob: 0.008,
  /** His speed as a share of the player's: while the player catches up, and afterwards by the gap. */
  thRelChase: 0.9,
  thRel: [[-14, 1.06], [-9, 1.03], [-7, 1.005], [-3, 0.995], [0, 0.985], [10, 0.968], [22, 0.952], [40, 0.942], [60, 0.915]] as ByGap,
  /** m/s²: by default, while he matches the player, and while the player's power is cut. */
  thAcc: 4, thDec: 2, thAccM: 7, thDecM: 6, thCoast: 1,
  /** He waits beyond a lead of `thLag`, and changes lane when the player is `thOver` ahead. */
  thLag: 120, thLagK: 0.75, thOver: 20,
  thBurstK: 1.3, thBurstDur: 3.5, thBurstMin: 10, thBurstMax: 16, thBurstBlockCd: 8,
  /** The turn signal, of which the body drifts during the last `sigDrift`. */
  sigT: 1.2, sigDrift: 0.3,
  /** A feint, and the real change to the other side that may follow it. */
  fakeP: 0.25, fakeSigT: 0.8, fakeEvery: 8, fakeRevP: 0.5, fakeRevT: 0.4,
  lcMin: 4, lcMax: 8, civAhead: 40, civFree: 25, edgeNear: 20,
  /** Brake checks. */
  fbR: 25, fbEvery: 10, fbRate: 0.5, fbLampT: 0.5, fbRealP: 0.4, fbRealDur: 1.3,
  /** His one answer to a PIT alignment: another lane, the brake, else the throttle. */
  evadeAfter: 0.6, evadeP: 0.65, evadeLaneP: 0.45, evadeBrakeP: 0.2,
  evadeK: 1.09, evadeDur: 2, evadeBurst: true, evadeDv: 5, evadeDec: 6, evadeBrakeT: 0.8,
  /** His answers to the squeeze, at these levels of its bar. */
  resistBars: [30, 65], resistDur: 1.1, resistDv: 4, resistDec: 6, resistK: 1.06,
  /** Aggressive driving, which never runs into anybody. */
  aggrOn: true, aggrLook: 70, aggrFree: 120, aggrGain: 25, aggrLcMin: 2.5, aggrLcMax: 5,
  aggrSigT: 0.35, aggrFakeP: 0.15, aggrLat: 8, aggrCalm: 10,
  /** Blocked behind the player, and his escape. */
  blkRange: 18, blkDec: 7, blkMin: 3, blkGuard: 0.3,
  blkSwP: 0.85, blkSigT: 0.3, blkRetry: 0.8, blkReset: 1, blkReroll: 3, blkBoost: 2,
  /** Behind a civilian, and the room that a lane change needs. */
  civDec: 7, civMin: 4, civGuard: 0.3, civBack: 8, civFront: 12, civTau: 1, civCut: 4,
  /** Nitro from `nitroLives` lives down; `nitroMax` has the shots for each number of lives. */
  nitroOn: true, nitroLives: 2, nitroMax: { 2: 2, 1: 1 } as Record<number, number | undefined>,
  nitroK: 1.1, nitroCapK: 1.04, nitroAcc: 1.4, nitroDur: [2.5, 4] as Range, nitroCd: [10, 15] as Range, nitroReact: 1,
  /** The dodge after a contact, and the recovery (toparlanma) from it. */
  dodgeOn: true, dodgeDelay: 0.35, dodgeCd: 2, dodgeDv: 6, dodgeDec: 9, dodgeLen: 7, dodgeMaxT: 1.8, dodgeRec: 1.2,
  toparOn: true, toparT: 2.5, toparVK: 1.04, toparAccK: 1.6,
};

// biome-ignore format: the keys of one rule share a line
const MOVES = {
  /** PIT: the window (m, km/h), the time to hold it, the grace after losing it, the pause after a vain press. */
  pitWin: 1.5, pitDv: 15, pitReady: 0.25, pitTol: 0.15, pitCool: 0.4, pitPlayerK: 0.9,
  /** The announcement before it, the hold after that, and the loss of alignment that cancels both. */
  annDur: 1.8, annHold: 0.3, annLoss: 0.35,
  /** Squeeze: the window (m, km/h, lanes), the help with the speed, and bar and health by the second. */
  sqDm: 3.5, sqDv: 8, sqLat: 0.35, sqAssist: 2.5, sqFill: 25, sqDrain: 15, sqFric: 1.5, sqPlayerK: 0.9,
  /** A nudge takes one of `nudgeMax` lives; with `nudgeCapFollow` never the last before permission is given. */
  nudgeMax: 8, nudgeCd: 0.8, nudgeWin: 1e9, nudgeV: 0.9, nudgeSway: 0.22, nudgeSwayT: 0.9, nudgeCapFollow: true,
  slipMin: 6, slipMax: 30, slipAcc: 1.12, slipTop: 1.04,
};

// biome-ignore format: the keys of one rule share a line
const SPIKE = {
  /** Authorised from `spkLives` lives down, or after a time when that is not negative. */
  spkOn: true, spkLives: 3, spkAuthT: -1, spkAuthTFollow: -1, spkAuthPh: 'any' as 'any' | 'go',
  spkAnnWait: false, spkHudReady: true,
  spkArm: 1.5, spkLat: 1, spkMinAhead: 0, spkLayMin: 4, spkThrowM: 14,
  /** From near to far, the thief has ever more time to panic and wobble. */
  spkNear: 3, spkFar: 30, spkWob0: 0.05, spkWobK: 0.25, spkPanic0: 1.5, spkPanicK: 3,
  spkCd: 5, spkMaxT: 8, spkDodgeCd: 5,
  spkDecel: 6.5, spkSlideK: 0.8, spkRotK: 1.2, spkRevV: 7,
  /** He never dodges a strip at `spkNearM`, and always one at `spkFarM`. */
  spkDodgeOn: true, spkNearM: 18, spkFarM: 45, spkDodgeReact: 0.2, spkDodgeT: 0.6,
};

// biome-ignore format: the keys of one rule share a line
const DAMAGE = {
  /** A contact above `contactDv` is a hard hit; after one on the thief the range rules pause for `recoverT`. */
  contactDv: 8, hitCivil: 20, hitThief: 10, hitThiefV: 0.85, recoverT: 2,
  /** Light (hafif) contacts: the pause, and the closing speeds that hurt with the thief and with a civilian. */
  hafifCd: 1.2, hafifDvK: 3, hafifDvS: 2,
  /** Scrapes along the side (yan). */
  yanOn: true, yanLat: 0.5, yanHasar: 5,
  /** Head-on (kafa) crashes: closing speed, warning time, and the grace after the start and after a cut-in. */
  kafaOn: true, kafaDv: 15, kafaTtc: 2, kafaIlkSn: 3, kafaMuafSn: 0.8,
  /** The rollovers (takla) of the thief and of the patrol car. */
  taklaOn: false, kafaTakla: true,
};

// biome-ignore format: the keys of one rule share a line
const ENDING = {
  /** The wreck's deceleration ramps in, and tapers below `crashTaperV` to the share `crashTail`. */
  crashDecel: 8.5, crashDecelSq: 8.5, crashRamp: 0.7, crashTaperV: 7, crashTail: 0.12, crashMaxT: 20,
  slideT: 1.8, shoulderL: 1.05,
  cineOn: true, cineBack: 9, cuffClickVol: 0.16,
  /** The automatic brake. */
  apbOn: true, apbA: 9, apbAMax: 12, apbMargin: 0.97, apbRamp: 0.25, apbLane: 2, apbLaneDelay: 0.5,
  /** The end positioner, which lengthens the slide until the patrol car can stop `endGapM` behind it. */
  endPosOn: true, endGapM: 6, endAP: 9, endAMin: 4.5, endAFloor: 1.2, endLat: 0.8,
  /** Without the cut-scene: the marked zone, and the standstill that it asks for. */
  cuffMin: 18, cuffMax: 55, cuffStopKmh: 1, cuffStopT: 1, handsT: 2.5, cuffAssist: 3,
};

// biome-ignore format: the keys of one rule share a line
const PARTNERS = {
  /** The escorts' places from the thief, trailing and leading. */
  npcOn: true, npcSlots: [-26, -46], npcAhead: [32, 58],
  npcPre: 24, npcLeadOut: 100, npcBack: 18, npcWin: 55, npcMinThief: 7,
  npcAcc: 5, npcDec: 9, npcLc: 3.2, npcLcCd: 0.5, npcGuard: true, npcGuardGap: 4,
  /** Keeping clear of civilians (sivil); on screen (ekran) a car is moved back by at most `npcSivEkranM` a frame. */
  npcSivOn: true, npcSivGap: 2, npcSivA: 9, npcSivSerit: 0.9, npcSivEkranM: 1.2,
  /** Pushing police cars apart (ayır). */
  ayirOn: true, ayirGap: 1.4, ayirSerit: 0.9,
  /** The second car of the arrest, which comes from ahead (önden), and the third. */
  cop2On: true, cop2Onden: true, cop2Behind: 90, cop2V: 42, cop2A: 9, cop2Gap: 3, cop2Len: 3.1,
  cop2LaneRange: [18, 1] as Range, cop2Skew: 0.16,
  cop3On: false, cop3Off: 6.4, cop3Behind: 110, cop3Skew: 0.1, cop3Back: 7.5, cop3dOn: true,
};

// biome-ignore format: the keys of one rule share a line
const RADIO = {
  /** The megaphone calls within `apRange`, and again after `apOutMin` outside it. */
  apRange: 20, apOutMin: 1.5,
  chatOn: true, chatFirst: 4, chatEvery: 10, chatJit: 1, chatGap: 0.35,
};

const BASE = { ...FRAME, ...THIEF, ...MOVES, ...SPIKE, ...DAMAGE, ...ENDING, ...PARTNERS, ...RADIO };

/** With the keys that only a level brings. */
export type ChaseTuning = typeof BASE & { spkHudHint?: boolean; p2kT?: number; p2kYesil?: number; p2kCd?: number };

export const MSN_CFG: ChaseTuning = BASE;

/** The patrol car's gears: sixth reaches about 253 km/h. */
export const MSN_GT: Tuning = { g: { 1: 3.9, 2: 2.5, 3: 1.75, 4: 1.28, 5: 0.98, 6: 0.76 }, f: 4 };

/** What the chase hands to the traffic spawner. */
export const MSN_TRF: TrafficSource = { goalDist: 1e9, traf: liveTraffic(MSN_CFG) };
