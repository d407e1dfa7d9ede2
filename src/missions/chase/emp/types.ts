// The records of the EMP series. Positions are metres along the road and mark a car's tail; speeds m/s, times seconds.

import type { Point } from '../../../core/geometry';
import type { Partner } from '../types';

/** The firing bar; aiming at a lane; dropping a net; locking on; an arc to the side. Only the first is in use. */
export type FireMode = 'K' | 'A' | 'B' | 'C' | 'D';
/** Lightning, wave, sight, harpoon. */
export type ButtonLook = 'A' | 'B' | 'C' | 'D';

/** A hit; out of range; the wrong lane; a wasted net; a wasted arc. */
export type ShotResult = 'tam' | 'menzil' | 'nisan' | 'mayin' | 'yakin';

/** What a hit does to the thief. */
export interface Stun {
  t: number;
  /** The number of the hit. */
  n: number;
  /** The ends of his speed's curve, and the lane that he must keep. */
  v0: number;
  vSon: number;
  lane: number;
  /** The cable holds so long, and he recovers over `top`. */
  tut: number;
  top: number;
  /** The player has changed cars; the cable is cut. */
  takas: 0 | 1;
  kesildi: 0 | 1;
}

/** The harpoon (kanca: hook): it flies, holds on, falls, or is reeled in. */
export interface Hook {
  t: number;
  ph: 'uc' | 'bagli' | 'dus' | 'geri';
  lane: number;
  s: ShotResult;
  /** Its way and time. */
  dM: number;
  uT: number;
  /** Where the dart was last drawn. */
  son0: Point | null;
}

/** The engine has died. `hedef` is the shoulder's lane, `smT` the smoke's timer, `dur` says that he stands. */
export interface Breakdown {
  t: number;
  v: number;
  hedef: number;
  smT: number;
  dur: 0 | 1;
  lane: number;
}

/** What his car can do, by the patrol car's measure. */
export interface Runaway {
  /** Greatest acceleration, by steps of speed. */
  A: number[];
  vTop: number;
  nit: {
    /** Shots fired, and the pause. */
    n: number;
    cd: number;
    /** The hits that have been answered, and the time left to answer the last. */
    empN: number;
    empT: number;
    /** One has just started. */
    yeni: 0 | 1;
  };
}

/** The firing bar: held for `hT`; `fx` fades from the feedback's length, below 0 after a bad release. */
export interface FiringBar {
  hold: 0 | 1;
  hT: number;
  fx: number;
}

/** A partner that cuts him off: since when, and for how long it has blocked him. */
export interface CutOff {
  p: Partner;
  t: number;
  blk: number;
}

/** Aiming at a lane: it steps on by itself until the finger moves from `y0`. */
export interface LaneAim {
  lane: number;
  t: number;
  dir: 1 | -1;
  y0: number;
  /** The lane when the finger began to move. */
  lane0: number | null;
}

/** The net: thrown, dragged along, burst, or fading. `pos` is its front. */
export interface Net {
  st: 'at' | 'yer' | 'patla' | 'son';
  t: number;
  pos: number;
  lane: number;
}

export interface Emp {
  /** Hits so far, and the time until the next shot. */
  n: number;
  cd: number;
  st: Stun | null;
  /** Car swaps so far. */
  takasN: number;
  /** Who has caught him: the player or a partner. */
  bitti: '' | 'oyuncu' | 'ai';
  ai: CutOff | null;
  /** The escort, the player's former car, and the car that the cable hangs from; null for the player's launcher. */
  ekip: Partner | null;
  eski: Partner | null;
  kancaKok: Partner | null;
  /** Until the escort may hand over. */
  devT: number;
  ariza: Breakdown | null;
  fz: Runaway | null;
  kes: FiringBar | null;
  kanca: Hook | null;
  /** The last shot. */
  isin: { t: number; lane: number; ok: 0 | 1 } | null;
  /** The other ways to fire: aim and charge, net, lock (0 to 1), arc. */
  nis: LaneAim | null;
  sarj: { t: number; lane: number } | null;
  mayin: Net | null;
  kilit: number;
  ark: { t: number; ok: 0 | 1 } | null;
}
