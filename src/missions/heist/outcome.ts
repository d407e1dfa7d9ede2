/** Damage, and how the heist ends. It is reported once, when nothing can change it any more. */

import { vib } from '../../audio/sfx/haptics';
import { crashSnd } from '../../audio/sfx/impacts';
import { guard } from '../../core/guard';
import { _L, _T } from '../../i18n/text';
import { showMsg } from '../../vehicle/message';
import { S } from '../../vehicle/state';
import { CHASE_COL } from '../chase/helpers';
import { gorevMsnSonuc } from '../report';
import { kancaIpucuSonuc } from './hookHint';
import { msn3Ev, msn3Log } from './log';
import { msn3Res } from './rank';
import { msn3Chime } from './sound/cues';
import { msn3DragStop } from './sound/drag';
import { msn3SirenStop } from './sound/siren';
import { MSN3 } from './state';
import { MSN3_CFG as C } from './tuning.data';
import type { Failure, HeistResult } from './types';

const FLASH = 0.6;
/**
 * Looked up by the kind of hit. Kinds without an entry, such as 'dorse', fall back to LOAD_HIT.
 */
const HIT_TEXTS: Record<string, string | undefined> = { cop: _T('🚓 POLİS ÇARPTI'), civ: _T('HASAR') };
const LOAD_HIT = _T('💥 DORSE ÇARPTI');

/** Nothing hurts once the outcome is certain. */
export function msn3Hit(kind: string, damage: number): void {
  if (!MSN3.on || MSN3.ph === 'result' || MSN3.ph === 'release' || MSN3.winCine) return;
  // Stops at zero: 5 health less 10 damage leaves 0, while the message still shows the full 10.
  MSN3.hp = Math.max(0, MSN3.hp - damage);
  MSN3.hitFlash = FLASH;
  // The larger value wins, so a new hit can't cut short a stronger shake that is still running.
  S.shake = Math.max(S.shake, 0.6);
  MSN3.shk = Math.max(MSN3.shk, 0.5);
  if (kind === 'civ') MSN3.civHits++;
  showMsg(`${_L(HIT_TEXTS[kind] ?? LOAD_HIT)} −${damage}`, CHASE_COL.bad, 1.4);
  crashSnd(kind === 'civ' ? 0.6 : 0.45);
  vib(40);
  msn3Ev(`hit:${kind}`);
  // Comes last, so the hit is already counted and logged when the failure works out its result.
  if (MSN3.hp <= 0) msn3Fail('hasar');
}

/**
 * Both endings pass through here. Setting the phase to 'result' is what makes later calls of
 * msn3Win, msn3WinEnd and msn3Fail return at once, so the first outcome stands. Press and hook are
 * cleared so that a finger still down has nothing left to release.
 */
function report(result: HeistResult): void {
  MSN3.res = result;
  MSN3.ph = 'result';
  MSN3.press = null;
  MSN3.hook = null;
  msn3SirenStop();
  msn3Log(result.ok ? 'win' : `fail:${result.why}`);
  guard(gorevMsnSonuc, result, MSN3);
  guard(kancaIpucuSonuc, result.ok === 1);
}

function celebrate(): void {
  showMsg(_L('✅ GANİMET BİZDE!'), CHASE_COL.caught, 2);
  msn3Chime();
}

/** The crew drives on with its loot before the card comes. */
function startWinScene(): void {
  // The result is worked out now and kept, so nothing that happens during the scene alters it;
  // msn3WinEnd reports this very object.
  MSN3.winCine = { t: 0, lane: S.lane, res: msn3Res(true) };
  // biome-ignore format: one concern a line
  Object.assign(MSN3, {
    press: null, hook: null, hookWin: null, relWin: null, catchOn: false, catchT: 0, slowWarn: false,
  } satisfies Partial<typeof MSN3>);
  // msn3CatchTick does nothing while winCine is set, so these flags and the catch values above
  // have to be cleared here.
  for (const cop of MSN3.cops) cop.ahead = false;
  msn3Ev('win_cine');
  celebrate();
}

/**
 * The scene needs its setting, the 'pull' phase and a convoy that still has its load. Without any
 * one of these the win is reported directly.
 */
export function msn3Win(): void {
  if (MSN3.ph === 'result' || MSN3.winCine) return;
  if (C.winCine && MSN3.ph === 'pull' && MSN3.K?.load) startWinScene();
  else msn3WinEnd();
}

export function msn3WinEnd(): void {
  if (MSN3.ph === 'result') return;
  report(MSN3.winCine?.res ?? msn3Res(true));
  // After a scene the message and chime have already been given, so the rest is only for a win
  // without one.
  if (MSN3.winCine) return;
  msn3DragStop();
  S.gas = 0;
  S.brake = 0;
  celebrate();
}

export function msn3Fail(why: Failure): void {
  if (MSN3.ph === 'result') return;
  report(msn3Res(false, why));
  msn3DragStop();
  MSN3.hookWin = null;
  MSN3.relWin = null;
  MSN3.fren = null;
  // A container in the air lands at once.
  if (MSN3.K?.drop) Object.assign(MSN3.K, { drop: null, free: true, h: 0, rot: 0 });
  // Both pedals are let go, so the last input doesn't drive the car on behind the card.
  S.gas = 0;
  S.brake = 0;
}
