/**
 * Every number that shapes the container heist. Read it live, and through `msn3Kv` where the car's rating scales it
 * (marked: s speeds and distances, z times). Speeds are m/s unless a key says km/h, distances metres, times seconds.
 */

import { _T } from '../../i18n/text';

type Range = [from: number, to: number];

// biome-ignore format: the keys of one rule share a line
const FRAME = {
  /** The crew's car, and whether the player keeps the own one. */
  car: 'ekip', ownCar: true, ekipVcal: 0.6, ekipN: 2, lanes: 4, carLen: 7,
  radioT: 3,
  /** (z) The time limit. */
  maxT: 240,
  /** Health at the start; below `heavy` its bar blinks. */
  hp0: 100, heavy: 35,
  /** The rolling start: speed (s), and the least revs of its gear. */
  startKmh: 90, startRpmMin: 2600,
};

// biome-ignore format: the keys of one rule share a line
const CONVOY = {
  /** Its lead (s), and its speed as a share of the crew's top speed, at most `tirMaxKmh` (s). */
  konvoyAhead: 400, tirK: 0.72, tirMaxKmh: 100,
  /** Faster after some missed hooks; after the drop up to this share of the top speed, by m/s² (s). */
  tirBoost: 1.1, tirEscK: 0.95, tirAcc: 3.5,
  /** Degrees: the most that the load sways, a lane's worth, and the steps of its target. */
  swayMax: 8, swayK: 10, swayStep: 2,
  /** Lanes farther away are drawn paler; wheels fill their arches. */
  konvoyDim: false, tekerYuva: true,
};

// biome-ignore format: the keys of one rule share a line
const TRAFFIC = {
  /** Speed (km/h) and its factor, spacing, chance of a second car, most cars ahead. */
  trfV0: 48, trfVx: 1.38, trfGap: 333, trfPair: 0, trfCap: 6,
  /** From the drop on none comes; what is ahead is cleared from this distance, or speeds off by m/s² (s). */
  noTrfAfterHook: true, trfClearFar: 30, trfGoK: 1.25, trfGoAcc: 14,
};

// biome-ignore format: the keys of one rule share a line
const HOOK = {
  /** The window between the trailer's rear and the nose, and the difference in speed (km/h). */
  hookMin: 5, hookMax: 17, hookDv: 15,
  /** One swing of the cursor, how far from its middle it still hooks, and does so perfectly. */
  hookBarT: 1.6, hookGreen: 0.22, hookPerfect: 0.1,
  hookHoldMax: 3.2, hookCool: 3,
  /** So many misses speed the lorry up, and so many fail the heist. */
  hookMissBoost: 3, hookMissFail: 5,
  /** Out of the window for so long, the press is a miss. */
  hookAbortMiss: true, hookAbortT: 0.4,
  /** Only people throw, and whoever presses first; the partner must be in place, and throws along. */
  hookRule: true, hookBothBehind: true, hookDual: true,
  /** The partner's place: from the trailer's rear to its nose, lanes, where it aims, and from when on. */
  hookZone: [1.5, 22] as Range, hookZoneLat: 1.1, hookZoneTgt: 8, hookZoneEnter: 45,
  /** The throw: the arm, the flight and its arc (pixels), and reeling a missed hook in. */
  throwT: 0.16, flyT: 0.38, flyArc: 30, missReelT: 0.7,
  /** The figure in the window: how fast it leans out, the crew car's sill (pixels of its picture), its size. */
  crewOutT: 0.25, crewSill: [470, 333] as [x: number, y: number], crewK: 17,
  hookCineT: 1.5,
};

// biome-ignore format: the keys of one rule share a line
const DROP = {
  /** The brake must be down this far for `frenHold`, within `frenMaxT` (z). */
  frenMaxT: 3, frenNeed: 0.5, frenHold: 0.15, frenSync: true,
  /** The container slides off the trailer, falls, and rubs along the road, m/s². */
  dropSlideDec: 8, dropFallT: 0.45, dropFric: 3, dropFloor: 8,
  /** The crew passes it by `passMargin`, within `passMaxT`. */
  dropPassWait: 0.4, passMaxT: 6, passMargin: 3,
  /** Meanwhile the player's brake matches the container, at this gap; the bot waits for him. */
  dropBrakeMatch: true, dropGap: 6, botDropPace: true,
};

// biome-ignore format: the keys of one rule share a line
const PULL = {
  /** (s) So far is won. */
  escapeDist: 4680,
  /** The container goes at the crew's mean speed, at most this over the slowest; m/s² (s). */
  avgCapK: 1.15, dorseAcc: 4, dorseDec: 6,
  /** The ropes; a taut one holds the player to so much more than the container (s). */
  ropeLen: 7.7, ropeMax: 9.9, ropeMin: 3.3, ropeHoldK: 0.5,
  /** The container runs into the player when it is so much faster (s). */
  dorseHitPlayer: 5, dorseHitDv: 3,
  /** It follows a lane change late, on a spring (rad/s and damping ratio). */
  dorseLaneDelay: 0.5, loadOmega: 2 * Math.PI * 0.55, loadZeta: 0.42, kontSync: true,
  /** How often the bot stumbles, in which stretches of the way, how long and how much. */
  stumbleN: [1, 2] as Range, stumbleAt: [[0.28, 0.45], [0.62, 0.8]] as Range[], stumbleT: 3, stumbleK: 0.9,
};

// biome-ignore format: the keys of one rule share a line
const YAW = {
  /** The turn follows the lane command, or the container's own drift. */
  yawDrive: 'cmd' as 'cmd' | 'latV', yawCmdK: 1.5,
  /** Radians for each lane a second, and at most; towards the camera and away; its spread, and its wobble. */
  yawK: 0.25, yawTgtMax: 0.26, yawAsym: [1.22, 0.95] as [near: number, far: number], yawRnd: 0.2, yawNoise: 0.035,
  yawBrakeK: 0.11, yawF: 0.8, yawZeta: 0.32, yawTgtTau: 0.22,
  /** Kicks, rad/s, and the time over which they are spread. */
  yawKickT: 0.15, yawCrashW: [1, 1.8] as Range, yawSpinW: 30, yawSpinP: 0, yawSpinLatV: 2.6,
  /** Degrees before another picture is chosen; or two are blended. */
  yawHyst: 1, yawInterp: true,
  yawLead: true, yawLeadKick: 0.6, yawLeadKickT: 0.1,
};

// biome-ignore format: the keys of one rule share a line
const SWING = {
  /** Lanes a second from which the container hits; the reach that counts as a chance. */
  savurLatV: 0.3, savurRange: 4,
  /** Sparks a second: always, for each m/s, for each m/s², for each lane a second. */
  sparkRate: 22, sparkV: 0.9, sparkA: 9, sparkLat: 34, sparkCap: 70,
  sparkBack: true, sparkK: 2, sparkCapK: 2, sparkLoK: 1,
  /** Degrees, and pixels a second squared. */
  sparkSpread: 7, sparkUp: 1, sparkG: 260,
  sparkVK: 1, sparkLifeK: 1.15, sparkLenK: 1.6, sparkBright: 1.45, sparkHaloK: 1.35, sparkCoreK: 1.45,
};

// biome-ignore format: the keys of one rule share a line
const BOT = {
  /** For each bot: its lane, paint, name, bias (s), and its lead while pulling and while catching up. */
  botLanes: [3], botPaints: [7], botNames: [_T('ÇEKİCİ')], botBias: [0.9], botOff: [4], botYetisOff: [15],
  /** (s) It stays this near the player's speed; with a taut rope it falls back less. */
  botBand: 1.4, botTautBand: 0.2, botAcc: 5, botDec: 8,
  botLc: 3.2, botSep: 9, botAheadMax: 7,
  /** (s) */
  botCatchV: 3,
};

// biome-ignore format: the keys of one rule share a line
const POLICE = {
  /** (s) Before the hook they hold back by this. */
  polBehind: 180,
  /** At most so many; from which progress on how many; the pause between two (z); where they appear (s). */
  copMax: 5, copWaves: [[0.04, 3], [0.14, 4], [0.25, 5]] as [progress: number, cars: number][],
  copSpawnGap: 1.6, copSpawnBehind: 200, copRespawnT: 6, copPocketP: 0.1,
  /** Top speed, as a share of the crew's and over the load's. */
  polCapK: 1, polCapRel: 5,
  /** How fast they close in from which gap on, and how much the rating counts in each step. */
  polClose: [[80, 14], [30, 6], [0, 2.2]] as [gap: number, closing: number][], polCloseW: [1, 1, 0.5],
  /** (s) */
  polAcc: 6, polDec: 9,
  polLc: 3, catchAhead: 3, polSlowRef: 0.75, polSlowK: 0.5,
  /** The container comes into their lane (s). */
  polStumbleT: 1.5, polStumbleDv: 3,
  /** Damage. */
  polHitPlayer: 10, polHitCivil: 20,
  /** The fast ones. */
  copAtak: true, copAtakP: 0.3, copAtakCapK: 1.1, copAtakClose: 1.2,
  /** Pushing the player aside. */
  copPush: true, copPushP: 1.5, copPushT: 0.9, copPushOff: 0.36, copPushDmg: 8, copPushDv: 3, copPushCd: 4, copPushGap: 2,
  winCopDrop: 6,
};

// biome-ignore format: the keys of one rule share a line
const CATCH = {
  /** Caught by being blocked, or by police cars ahead of the load. The limit is (z). */
  catchMode: 'blok' as 'blok' | 'burun', catchT: 5, catchBlokK: 0.45, catchDecay: 1, catchMulti: 1.25,
  catchSlowK: 0.9, catchNearM: 20, catchNearN: 2,
  blokGap: 3, blokPassOff: 10, blokPassDv: 5, blokDv: 4, blokAtakDv: 6,
  blokT: 3.5, blokReT: 0.7, blokFollowM: 3, blokCd: 3, blokHoldM: 10, blokBackDv: 2,
  blokDmg: 15, blokHitCd: 1.2, blokHitDv: 2,
};

// biome-ignore format: the keys of one rule share a line
const CRASHES = {
  copSpinT: 1.3, copSlide: 0.75, copLift: 0.2, copReactT: 0.7,
  /** (s) */
  copCrashDec: 8, civWreckDec: 8,
  /** Sparks, glass, parts and smoke of a crash; in a frame, and on a car, at most. */
  copPartN: [10, 8, 6, 4], partPerFrame: 6, copPartCap: 36, copSmokeRate: 10, copSparkRate: 18,
  crashDefer: true, crashWarm: true, sndCache: true,
  /** Ramming: how near, and how fast from the side and from behind. */
  ramOn: true, ramLane: 0.6, ramOverlap: 1, ramLatV: 0.6, ramDvRear: 1,
  /** (s) */
  ramCrashDv: 10, ramDecel: 6, ramUnderMax: 6, ramPlayerDv: 1,
  ramCdT: 1.2, ramShove: 1, ramSlide: 0.4, ramSlideMaxT: 2, ramRollMaxT: 3.5, ramLevel: 0.5,
  ramYaw: 0.32, ramWobHz: 2, ramWobTau: 0.22, ramSmokeRate: 14, ramRecK: 0.7, ramRecT: 2, ramShk: 0.35,
};

// biome-ignore format: the keys of one rule share a line
const ENDING = {
  /** The crew cuts the container loose at the end. */
  relOn: false, relWinGap: [-8, 60] as Range, relWin: 4, relRetry: 15,
  relCineT: 4.2, relLat: 1.2, relSpinT: 1.4,
  relPolApproach: 13, relPolApproachT: 3, relPolDec: 9, relPolRot: 0.14, relCamShift: 680,
  winCine: true, winCineT: 2.5, winVK: 1,
  /** The times that earn the best and the worst score, and the points for a police car. */
  rankFast: 90, rankSlow: 200, rankCopBonus: 5,
};

// biome-ignore format: the keys of one rule share a line
const CAMERA = {
  /** Shifts in pixels. */
  dropCamShift: 120, pullCamShift: 204, crashCamShift: 0, crashCamT: 1.9,
  camLerp: 560, camSmooth: true, camW: 6, camMaxV: 240,
  camRightPad: 440, camEdge: 40, camBotCap: false, camMaxFix: true, camMaxTau: 0.3,
  /** It falls back so many times slower. */
  camBackK: 3.5,
  shkMode: 'sin' as 'sin' | 'rnd', shkAmp: 2, shkHz: 6,
  /** The scenery rows follow the camera to the left. */
  yolKapsa: true,
};

// biome-ignore format: the keys of one rule share a line
const SOUND = {
  /** Recorded scraping and impact. */
  sesDosya: true, sesSurGain: 0.35, sesDusmeGain: 0.8, sesSurKmh: [70, 120] as Range,
  sesRate: [0.92, 1.08] as Range, sesRateKmh: [50, 150] as Range, sesYOfs: 1.37, sesDuckDb: -4, sesDuckT: 0.15,
  dragGain: 0.05, sirenK: 0.9,
  muzik: true, muzikDb: 0, muzikStartM: 70,
};

// biome-ignore format: the keys of one rule share a line
const LOOKS = { copOpak: true, copBoyK: 1.15 };

/** A rating's factors on speeds and distances, on times, and on the pressure of the police. */
type ScaleRow = [rating: number, s: number, z: number, p: number];

const RATING = {
  zqrOn: true,
  zqrTeam: 'avg' as 'min' | 'max' | 'avg',
  botZqrK: 1,
  zqrScale: [
    [295, 0.85, 1, 0.97],
    [450, 0.97, 1, 0.97],
    [560, 1.15, 1, 0.97],
    [680, 1.42, 1, 1],
    [790, 1.52, 1, 1.4],
    [1000, 1.55, 1, 1.4],
    [1300, 1.75, 1, 1.4],
  ] as ScaleRow[],
};

export const MSN3_CFG = {
  ...FRAME,
  ...CONVOY,
  ...TRAFFIC,
  ...HOOK,
  ...DROP,
  ...PULL,
  ...YAW,
  ...SWING,
  ...BOT,
  ...POLICE,
  ...CATCH,
  ...CRASHES,
  ...ENDING,
  ...CAMERA,
  ...SOUND,
  ...LOOKS,
  ...RATING,
};
