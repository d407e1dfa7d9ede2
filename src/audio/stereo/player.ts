/** The car stereo: the player's own songs, which the phone's shell plays. The game only works its buttons. */

import { attempt } from '../../core/guard';
import { finite, listOf, parseRecord, textOf } from '../../core/json';
import { clamp01 } from '../../core/math';
import { MPR } from '../../drive/netRace';
import { bridges, type MusicBridge } from '../../host/bridges';
import { _L } from '../../i18n/text';
import { shell } from '../../shell/state';
import { showMsg } from '../../vehicle/message';
import { S } from '../../vehicle/state';
import { grind } from '../sfx/chimes';
import { STALE, TAPE } from './state';

/** A call into the shell is dear: its state and its list of songs are believed for so many seconds. */
const FRESH = { state: 0.8, names: 2 };
const WARNING_SECONDS = 3;

/** Whether the device has a music player. */
export const musAvail = (): boolean => Boolean(bridges.ZQMUS?.state);
/** Whether the device's music player lets its volume be set. */
export const musVolOk = (): boolean => Boolean(bridges.ZQMUS?.setVol);
const musPauseOk = (): boolean => Boolean(bridges.ZQMUS?.pause && bridges.ZQMUS.resume);

/** Prize races and league matches have no stereo. */
export const musHiddenForRace = (): boolean => MPR.on && (MPR.prize || MPR.lb5);

const isStale = (readAt: number, fresh: number): boolean => S.time - readAt > fresh || readAt > S.time;

/** Gives the music player an order; its effect shows in the next reading of the state. */
export function musDo(order: (player: MusicBridge) => void): void {
  attempt(() => bridges.ZQMUS && order(bridges.ZQMUS), undefined);
  TAPE.t = STALE;
}

/** The music player's state. */
export function musSt(): typeof TAPE.st {
  if (!musAvail() || !isStale(TAPE.t, FRESH.state)) return TAPE.st;
  TAPE.t = S.time;
  const told = parseRecord(attempt(() => bridges.ZQMUS?.state?.(), null));
  if (!Object.keys(told).length) return TAPE.st;
  const v = clamp01(finite(told.v, TAPE.vol));
  return Object.assign(TAPE.st, { n: finite(told.n), i: finite(told.i, -1), p: !!told.p, v, name: textOf(told.name) });
}

/** The names of the folder's songs, in its order. */
export function musNamesGet(): readonly string[] {
  if (!musAvail() || !isStale(TAPE.nT, FRESH.names)) return TAPE.names;
  TAPE.nT = S.time;
  TAPE.names = attempt(
    () => listOf(JSON.parse(bridges.ZQMUS?.names?.() ?? '')).map((name) => textOf(name)),
    TAPE.names,
  );
  return TAPE.names;
}

/** The volume to show, 0..1: the music player's own, unless a finger holds the knob. */
export function musVol(): number {
  if (!TAPE.volDrag) TAPE.vol = musSt().v;
  return TAPE.vol;
}

/** Sets the music player's volume, 0..1. */
export function musSetVol(volume: number): void {
  TAPE.vol = clamp01(volume);
  musDo((player) => player.setVol?.(TAPE.vol));
}

/** The top bar's next and previous song. They also start a player that stands still. */
export function musSkip(dir: 1 | -1): void {
  if (!musAvail()) return;
  const { p, n, i } = musSt();
  TAPE.t = STALE;
  if (p) musDo((player) => (dir > 0 ? player.next?.() : player.prev?.()));
  else if (n > 0) musDo((player) => player.play?.((Math.max(0, i) + dir + n) % n));
  else {
    TAPE.warnT = S.time + WARNING_SECONDS;
    grind();
    showMsg(_L('🎵 Önce müzik klasörü seç — 🎵 düğmesine dokun'), '#e2a7f0', 2.6);
  }
}

/** Outside races the deck is shut, and the songs make way for the menu's music until the next race. */
export function musScreenTick(): void {
  const racing = shell.SCREEN === 'game';
  if (!racing) TAPE.ui = false;
  if (!musPauseOk() || racing === TAPE.wasGame) return;
  TAPE.wasGame = racing;
  if (racing && TAPE.ap) musDo((player) => player.resume?.());
  TAPE.t = STALE;
  TAPE.ap = !racing && musSt().p;
  if (TAPE.ap) musDo((player) => player.pause?.());
}
