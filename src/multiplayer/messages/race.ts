/** What the other racers tell of themselves. */

import { dragBeep } from '../../audio/sfx/chimes';
import { finite } from '../../core/json';
import { MPR } from '../../drive/netRace';
import { mpName } from '../../drive/racerName';
import { MP } from '../../drive/racers';
import { TONE } from '../../drive/tone';
import { _L } from '../../i18n/text';
import { PUSH_GAIN } from '../../physics/lanes/peerContact';
import { showMsg } from '../../vehicle/message';
import { shakeAtLeast } from '../../vehicle/motion';
import { S } from '../../vehicle/state';
import type { Heard } from '../matches';
import { outLast, putOut } from '../race/gates';
import { REM } from '../state';
import { remCoz, remSayac } from '../votes/rematch';

/** No car is faster, m/s. */
export const FASTEST = 120;

/** Whether a packet is of the running race and from one of its racers. */
export function mprPacketCurrent({ rid, uid }: { rid?: unknown; uid: unknown }): boolean {
  return MPR.on && rid === MPR.rid && MPR.racers.some((racer) => racer === uid);
}

export function finish(message: Heard<'finish'>, from: string): void {
  const time = finite(message.time);
  if (!mprPacketCurrent(message) || time <= 0) return;
  // Of equal times the first that the server has told of is ahead, on every board.
  delete MPR.fins[from];
  MPR.fins[from] = time;
  if (from !== MP.you) {
    if (message.u) MPR.oppFoul = true;
  } else if (MPR.fin !== null) {
    // The server has the last word, so that all boards agree.
    MPR.fin = time;
    MPR.foul = Boolean(message.u);
  }
}

/** Somebody has been the first to pass a gate. */
export function gate(message: Heard<'gate'>): void {
  const index = finite(message.i, -1);
  const opened = MPR.gates[index];
  if (!mprPacketCurrent(message) || MPR.mode !== 'elim' || !opened || opened.openT) return;
  opened.openT = S.time;
  if (MPR.elim || MPR.fin !== null || S.dist >= opened.d) return;
  dragBeep();
  showMsg(`${_L('KAPI ')}${index + 1}${_L(' KAPANIYOR — ')}${opened.pay}${_L(' sn!')}`, TONE.warn, 2);
}

export function elim(message: Heard<'elim'>, from: string): void {
  const index = finite(message.gi, -1);
  if (!mprPacketCurrent(message) || !MPR.gates[index]) return;
  if (from === MP.you) {
    outLast(from);
    return;
  }
  if (MPR.elims[from]) return;
  putOut(from, index);
  showMsg(`${mpName(from)}${_L(' ELENDİ! (Kapı ')}${index + 1})`, TONE.warn, 2);
}

/** Somebody has run into the player's car from behind. */
export function bump({ to, v }: Heard<'bump'>, from: string): void {
  const speed = finite(v);
  const racing = MPR.on && MPR.mode === 'elim' && !MPR.elim && MPR.fin === null;
  if (!racing || to !== MP.you || !MPR.racers.includes(from) || speed <= S.speed || speed > FASTEST) return;
  S.speed += PUSH_GAIN * (speed - S.speed);
  shakeAtLeast(0.5);
  showMsg(mpName(from) + _L(' arkadan çarptı — İTİLDİN! 🚀'), TONE.success, 1.6);
}

/** Somebody has run out of fuel. */
export function dry(_: Heard<'dry'>, from: string): void {
  if (MPR.on && from !== MP.you) showMsg(mpName(from) + _L(' YAKITI BİTTİ! ⛽'), TONE.info, 2.4);
}

export function remreq(_: Heard<'remreq'>, from: string): void {
  if (!MPR.racers.includes(from)) return;
  // It is told again whenever the host's settings come.
  const isNews = REM.oy[from] !== 'rem';
  REM.oy[from] = 'rem';
  if (isNews && MPR.on && MPR.over && from !== MP.you) {
    showMsg(`${mpName(from)}${_L(' RÖVANŞ istiyor ✓ · ')}${remSayac()}`, TONE.go, 2);
  }
  remCoz();
}

export function remlobi(_: Heard<'remlobi'>, from: string): void {
  if (!MPR.racers.includes(from)) return;
  REM.oy[from] = 'lobi';
  remCoz();
}
