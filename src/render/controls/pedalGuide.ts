/** Helps a new driver: the bite band, warnings while pulling away, and why the engine stalled. */

import { isOneOf } from '../../core/json';
import { _L, _T } from '../../i18n/text';
import { roundRect } from '../../shell/canvas';
import { fillPath, strokePath } from '../../shell/draw/shapes';
import { boldFont, setFont } from '../../shell/fonts';
import type { GuideMode } from '../../shell/state';
import { PEDG, shell } from '../../shell/state';
import { lsGet, lsRemove, lsSet } from '../../shell/storage';
import { BITE_BAND, PED_H, PED_Y, PEDALS, pedalKnobY, YLO } from '../../vehicle/controlLayout';
import { S } from '../../vehicle/state';

/** The automatic mode gives full help for so many launches. */
const PEDG_OTO_N = 15;
const MODES: readonly GuideMode[] = ['tam', 'sade', 'kapali'];
const REVS_FALLING = 1;
const BRAKE_HELD = 2;

const STALL_HINTS = {
  frenacik: _T("MOTOR STOP ETTİ! Fren açık — FREN'i yukarı kaydırıp bırak."),
  frenbasili: _T('MOTOR STOP ETTİ! Fren basılı — önce freni bırak.'),
  yuksekvites: _T('MOTOR STOP ETTİ! Vites çok yüksek — 1. vitese tak.'),
  hizli: _T('MOTOR STOP ETTİ! Debriyajı hızlı bıraktın — kavrama noktasında bekle.'),
  devir: _T('MOTOR STOP ETTİ! Devir çok düştü — yavaşlarken debriyaja bas.'),
  gazsiz: _T('MOTOR STOP ETTİ! Gaz vermedin — hafif gaz verip debriyajı yavaş bırak.'),
  genel: _T('MOTOR STOP ETTİ! Debriyajı daha yavaş bırak.'),
};
type StallReason = keyof typeof STALL_HINTS;

const kmhNow = () => Math.abs(S.speed) * 3.6;
const pullingInGear = () => S.running && S.gear !== 'N';

/** How much the pedal guide shows: all of it ("tam"), or little ("sade"). */
export function pedgMod(): GuideMode {
  // A chosen mode wins; '' is falsy and leaves the matter to the count: 14 launches still give
  // 'tam', 15 give 'sade'. 'kapali' comes only from a choice.
  return PEDG.ayar || (PEDG.kalkis < PEDG_OTO_N ? 'tam' : 'sade');
}

/** Chooses a mode; any other text is automatic. */
export function pedgAyarSet(mode: string): void {
  PEDG.ayar = isOneOf(MODES, mode) ? mode : '';
  // Automatic is stored as a missing key, which loadPedalGuide turns back into ''.
  if (PEDG.ayar) lsSet('zq_pedipu', PEDG.ayar);
  else lsRemove('zq_pedipu');
}

export function loadPedalGuide(): void {
  const mode = lsGet('zq_pedipu');
  PEDG.ayar = isOneOf(MODES, mode) ? mode : '';
  PEDG.kalkis = Math.max(0, Number.parseInt(lsGet('zq_pedkalkis') ?? '', 10) || 0);
}

/** "Brake left on" by the player. */
export function pedgFrenAcik(): boolean {
  return shell.FREN_MOD === 'acik' && PEDG.brkEl === 1 && S.brake > 0.04 && !PEDG.brkHeld;
}

/**
 * cHi is a sinking peak of the clutch position: it follows the clutch up to 0.85 and falls by 2.5
 * per second. A slow release stays within 0.25 of it, but a drop from 1 to 0.5 in a frame of 1/60
 * s leaves 0.81 - 0.5 = 0.31 and counts as a dump.
 */
function watchForDump(dt: number): void {
  PEDG.cHi = Math.max(Math.min(S.clutch, 0.85), PEDG.cHi - 2.5 * dt);
  const dumped = PEDG.cHi - S.clutch > 0.25;
  // A dump is remembered for 0.8 s, so that pedgStopMsj can still name it when the engine stalls
  // some frames later.
  PEDG.hizliT = dumped ? 0.8 : Math.max(0, PEDG.hizliT - dt);
  if (dumped) PEDG.cHi = S.clutch;
}

/**
 * A launch needs a stop below 1 km/h, then more than 10 km/h with the engine running. The flag
 * `durdu` makes each stop count once, however the speed wavers around 10.
 */
function countLaunch(kmh: number): void {
  if (kmh < 1) PEDG.durdu = 1;
  if (!PEDG.durdu || kmh <= 10 || !S.running) return;
  PEDG.durdu = 0;
  // Saving ends once the count has reached 16; the automatic mode has gone over to 'sade' by then.
  if (PEDG.kalkis <= PEDG_OTO_N) lsSet('zq_pedkalkis', String(++PEDG.kalkis));
}

function liveWarning(kmh: number): number {
  if (pedgMod() !== 'tam' || !pullingInGear() || kmh >= 15) return 0;
  // The brake takes precedence: with brake 0.5, clutch 0.6 and 600 rpm at 2 km/h both tests hold,
  // and the driver is told about the brake.
  if (S.brake > 0.3 && S.clutch < 0.7 && kmh < 3) return BRAKE_HELD;
  return S.clutch < 0.75 && S.rpm > 0 && S.rpm < 720 ? REVS_FALLING : 0;
}

/** One frame of the pedal guide. */
export function pedgTick(dt: number): void {
  const kmh = kmhNow();
  watchForDump(dt);
  countLaunch(kmh);
  const warning = liveWarning(kmh);
  if (warning) PEDG.uyarK = warning;
  // The notice outlasts its cause by 0.5 s, which keeps it from flickering; uyarK holds the last
  // kind for that time.
  PEDG.uyarT = warning ? 0.5 : Math.max(0, PEDG.uyarT - dt);
}

/** "Reason for the stall". */
export function pedgStopNeden(at: {
  brake: number;
  brkHeld: boolean;
  gear: string;
  kmh: number;
  gas: number;
  hizli: boolean;
}): StallReason {
  // The first match wins, so the order ranks the causes: a stall at 20 km/h with brake 0.5 is
  // 'devir', while at 5 km/h the same brake gives one of the two brake hints.
  if (at.kmh >= 15) return 'devir';
  if (at.brake > 0.2) return at.brkHeld ? 'frenbasili' : 'frenacik';
  // Number('N') is NaN and fails the comparison, so neutral falls through to the later tests.
  if (Number(at.gear) >= 2 && at.kmh < 8) return 'yuksekvites';
  if (at.hizli) return 'hizli';
  return at.gas < 0.05 ? 'gazsiz' : 'genel';
}

/** The pedal guide's line on why ("neden") the engine stalled. */
export function pedgNedenYazi(reason: StallReason): string {
  return _L(STALL_HINTS[reason]);
}

/** The hint for the stall that has just happened. */
export function pedgStopMsj(): string {
  if (pedgMod() === 'kapali') return pedgNedenYazi('genel');
  const { brake, gear, gas } = S;
  const hizli = PEDG.hizliT > 0 || S.asDump > 0;
  return pedgNedenYazi(pedgStopNeden({ brake, gear, gas, hizli, brkHeld: PEDG.brkHeld, kmh: kmhNow() }));
}

function drawNotice(text: string, x: number, width: number, radius: number, textWidth: number): void {
  const { ctx } = shell;
  roundRect(x, PED_Y - 27, width, 20, radius);
  ctx.fillStyle = 'rgba(58,14,14,0.94)';
  ctx.fill();
  ctx.strokeStyle = '#ff6b6b';
  ctx.lineWidth = 2;
  ctx.stroke();
  ctx.fillStyle = '#ffe1e1';
  setFont(ctx, boldFont(10));
  ctx.textAlign = 'center';
  ctx.textBaseline = 'middle';
  ctx.fillText(text, x + width / 2, PED_Y - 17, textWidth);
}

function drawOpenBrake(): void {
  const { ctx } = shell;
  const { x, w } = PEDALS.brake;
  const forcing = S.gas > 0.15 && kmhNow() < 3 && S.gear !== 'N';
  if (forcing) ctx.globalAlpha = 0.55 + 0.45 * Math.abs(Math.sin(8 * S.time));
  drawNotice(_L('🔒 FREN AÇIK'), x - 4, w + 8, 7, w + 2);
  // This outline relies on the red stroke colour that drawNotice left on the context, and pulses
  // with the same alpha.
  if (forcing) {
    roundRect(x - 3, PED_Y - 3, w + 6, PED_H + 6, 13);
    ctx.lineWidth = 3;
    ctx.stroke();
  }
  ctx.globalAlpha = 1;
}

function drawBiteBand(): void {
  const top = PED_Y + BITE_BAND.from * PED_H;
  const bottom = PED_Y + BITE_BAND.to * PED_H;
  const knob = pedalKnobY(S.clutch);
  if (!pullingInGear() || kmhNow() >= 20 || knob < top || knob > bottom) return;
  const { x, w } = PEDALS.clutch;
  roundRect(x + 1, top, w - 2, bottom - top, 4);
  fillPath('rgba(78,255,230,0.22)');
  strokePath('rgba(78,205,196,0.35)', 6);
  strokePath('#b5fff8', 2);
}

function drawLiveWarning(): void {
  const { x, w } = PEDALS.clutch;
  const width = Math.max(w, Math.min(260, YLO.eng - 8 - x));
  const text = PEDG.uyarK === BRAKE_HELD ? _L('Fren basılı — önce freni bırak') : _L('Devir düşüyor — debriyaja bas');
  // The first factor fades the notice over its last 0.2 s (0.1 s left gives 0.5); the second
  // pulses between 0.75 and 1.
  shell.ctx.globalAlpha = Math.min(1, PEDG.uyarT / 0.2) * (0.75 + 0.25 * Math.abs(Math.sin(9 * S.time)));
  drawNotice(text, x, width, 8, width - 8);
}

/** Draws the guide over the pedals. */
export function pedgCiz(): void {
  if (shell.SCREEN !== 'game') return;
  shell.ctx.save();
  // This notice does not depend on the mode, so it can appear with 'kapali' too.
  if (pedgFrenAcik()) drawOpenBrake();
  if (pedgMod() === 'tam') {
    drawBiteBand();
    if (PEDG.uyarT > 0) drawLiveWarning();
  }
  shell.ctx.restore();
}
