/** Every number of the EMP series. Metres along the road, m/s, seconds; touches and drawing in design units. */

import type { ButtonLook, FireMode } from './types';

type Range = readonly [from: number, to: number];
type ByHit = readonly [first: number, second: number, third: number];

export const P2EMP = {
  /** How it is fired (kip: mode), and the look of its button. */
  kip: 'K' as FireMode,
  buton: 'A' as ButtonLook,
  /** Hits in a chase. */
  max: 3,
  /** The gaps that the harpoon bridges, and those at which the firing bar can be held. */
  menzil: [-6, 40] as Range,
  dugme: [5, 40] as Range,
  /** Until the next shot, after a hit (isabet) and a miss (ıska). */
  cdIsabet: 4,
  cdIska: 2.5,
  /** How long each hit's cable holds until it is cut, and how long he then needs to recover. */
  tut: [5, 10, Number.POSITIVE_INFINITY] as ByHit,
  top: [2, 2, 0] as ByHit,
  /** He is down at the cap within `inSn`, and brakes at least by `dec`. */
  dec: 22,
  inSn: 0.5,
  /**
   * The stun's curve: it would reach the end speed after `refSn`, and `yavK` is each hit's share of the drop. The end
   * speed is `vSon`, or for a slow thief the share `kSon` of his own. The cutter is seen for `kesSn` before his cut.
   */
  yav: { refSn: 20, us: 1.6, vSon: 100 / 3.6, kSon: 0.92, yavK: [0.7, 0.45, 1] as ByHit, kesSn: 1.4 },

  /** The firing bar: the cursor's period, half widths of green and perfect, pauses, longest hold, feedback. */
  kes: { T: 2.6, yesil: 0.28, mukem: 0.12, cd: 1.1, cdMenzil: 1.2, tutMax: 4.5, fxSn: 0.35 },
  /** The harpoon's flight: speed, shortest and longest time, reach; then how long it holds on, falls and comes back. */
  kanca: { hiz: 120, uMin: 0.1, uMax: 0.4, menzilM: 40, okMin: 6, bagliSn: 0.55, dusSn: 0.16, geriSn: 0.22, yay: 26 },
  /** The flash of a shot. */
  isinSn: 0.35,

  /** Crew cars come from the hit `gecN` on, at these distances behind the thief; `m` is where one counts as near him. */
  ekip: { gecN: 2, yerM: [32, 40, 26, 48, 56], m: [-60, 8] as Range },
  /** How an escort and the replaced car follow: the pull per metre, and the choice of a lane. */
  takip: { kp: 0.8, dec: 9, lcSn: 1, eskiLc: 0.8 },
  /** Distance behind the thief, m/s faster or slower than he at most, and acceleration. */
  refakat: { arka: { m: 32, dv: 8, acc: 6 }, yan: { m: 3, dv: 12, acc: 7 }, eski: { m: 19, dv: 8, acc: 6 } },
  /** The car swap (takas): where a crew car must be from the thief; then no head-on crash for a moment. */
  takas: { m: [-10, 10] as Range, muafSn: 1 },

  /** The breakdown (arıza): its deceleration rises over `rampSn`, while he drifts to the shoulder (banket). */
  ariza: { dec0: 1.2, dec1: 4, rampSn: 3, lcHiz: 0.55, banket: 0.95, smSn: 0.06, durV: 0.3 },
  /** The runaway (firar): slower than the patrol car by `vEksik`, with his own nitro. */
  fz: {
    vEksik: 15 / 3.6,
    aK: 1,
    nitA: 1.35,
    nitHak: 3,
    nitSn: 2.5,
    nitCd: 8,
    nitIlk: 3,
    /** After a stun he may fire for so long, up to this gap; else when the player closes in by `kapan`. */
    empPen: 1.6,
    empM: 45,
    yanM: -7,
    yakinM: 12,
    kapan: 1.5,
  },
  /** A partner cuts him off (kes): the time it has, its lead over his nose, the reach and length of the block. */
  ai: { sn: 7, gecM: 6, kesM: 5, blkSn: 0.6, blkM: 11 },

  /** The round button, and how far beside it a touch still counts. */
  tus: { r: 38, dokunPay: 12 },
  /** Lane aim: the charge, the finger's way for a lane, the time of a lane by itself, the tolerance in lanes. */
  serit: { sarj: 0.6, adimPx: 30, oto: 0.6, tol: 0.5 },
  /** The net (mayın): its length, its lead behind the tail, throw, life, end, pause, and the room beyond it. */
  mayin: { boy: 7, arkaM: 1, atSn: 0.22, sn: 5, sonSn: 0.5, cd: 1.2, tol: 0.5, gecM: 12 },
  /** The lock (kilit): where it fills, and the seconds to full and to empty. */
  kilit: { m: [6, 30] as Range, tol: 1.25, dolSn: 0.8, bosSn: 0.5 },
  /** The side arc: the lanes and the gaps at which it reaches him. */
  yakin: { serit: [0.55, 1.45] as Range, m: [-11, 3] as Range, arkSn: 0.45 },
};
