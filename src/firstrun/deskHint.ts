/** At a desk, a line names the keys for each exercise of the tutorial, and for what a key does worse than a finger. */

import { activeLevel } from '../career/state';
import { _L, _T } from '../i18n/text';
import { CTRL_Y } from '../render/layout';
import { slab } from '../shell/draw/panels';
import { widthOf, write } from '../shell/draw/text';
import { boldFont } from '../shell/fonts';
import { INK } from '../shell/palette';
import { keys, shell } from '../shell/state';
import { pedgFrenAcik, pedgMod } from '../vehicle/controls/pedalGuide';
import { forwardGears, gearNumber } from '../vehicle/gears';
import { kmh } from '../vehicle/motion';
import { RTOP } from '../vehicle/revs';
import { S } from '../vehicle/state';
import { ONB } from './state';
import { LAUNCH, STANDING, SUB } from './tutorial/steps';

/** With less grip than this, a clutch that its key lets go spins the wheels. */
const SLIPPERY = 0.62;
/** From this share of the rev ceiling on, a floored engine cooks. */
const SCREAMING = 0.96;

const HOLD_CLUTCH = _T('A tuşunu basılı tut');
const LET_GO = _T('Gazı tutarken A tuşunu bırak');

/** By step. */
const HINTS = [
  _T('Enter tuşuna bas'),
  HOLD_CLUTCH,
  _T('A basılıyken E tuşuna bas'),
  _T('A basılı kalsın · gaz pedalını fareyle yeşil bantta tut'),
  _T('A basılıyken E, sonra A tuşunu bırak ve gaz ver'),
  _T('Gaz: fareyle ölçülü, D tuşuyla sonuna kadar'),
  _T('A ve S birlikte · fren, W tuşuna basana kadar açık kalır'),
];

function exerciseHint(): string {
  if (ONB.wait > 0 || ONB.ok > 0) return '';
  if (ONB.step !== LAUNCH) return HINTS[ONB.step];
  if (ONB.held) return HOLD_CLUTCH;
  return ONB.sub === SUB.throttle ? HINTS[LAUNCH] : LET_GO;
}

function drivingHint(): string {
  const gear = gearNumber(S.gear);
  if (!S.running || gear < 1 || pedgMod() === 'kapali') return '';
  if (pedgFrenAcik() && S.gas > 0) return _T('Fren açık — W tuşuyla bırak');
  if (keys.a) {
    const onSnow = activeLevel() && S.grip < SLIPPERY && kmh() < STANDING;
    return onSnow ? _T('Kaygan zemin: debriyajı fareyle yavaşça bırak') : '';
  }
  const shouldChangeUp = keys.d && pedgMod() === 'tam' && S.rpm > SCREAMING * RTOP() && gear < forwardGears().length;
  return shouldChangeUp ? _T('D tam gazdır: vites büyüt (A + E) ya da gazı fareyle ver') : '';
}

/** Just above the controls, clear of the race's messages. */
export function drawDeskHint(): void {
  const hint = shell.atDesk && (ONB.on ? exerciseHint() : drivingHint());
  if (!hint) return;
  const text = _L(hint);
  const y = CTRL_Y - (ONB.on ? 28 : 17);
  const w = widthOf(text, boldFont(15)) + 32;
  slab((shell.DW - w) / 2, y - 14, w, 28, 8, 'rgba(11,18,32,0.92)', INK.teal, 1.5);
  write(text, shell.DW / 2, y, boldFont(15), INK.white, 'center');
}
