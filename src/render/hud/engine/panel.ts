/** The engine panel: the running engine on the left, its dials on the right. */

import { turboVarMu } from '../../../audio/sfx/turbo';
import { ofMode } from '../../../drive/mode';
import { _L } from '../../../i18n/text';
import { framed } from '../../../shell/draw/panels';
import { plate, standAt } from '../../../shell/draw/shapes';
import { caption, label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { ENG_W } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { ENGBOX } from '../../../vehicle/controlLayout';
import { airCooled, engLayout, engTitle, hasRotary } from '../../../vehicle/engineLayout';
import { S, UPG, vehicle } from '../../../vehicle/state';
import { particles } from '../../fx/state';
import { drawBoostMini, drawMiniGauge } from '../dials';
import { blink, DANGER, GREY, ORANGE, OUTLINE, RED, TEAL, WELL } from '../style';
import { drawTach } from '../tachometer';
import { drawBoxerCutaway, engShell } from './boxer';
import { drawInlineCutaway } from './inline';
import { CUTAWAY_FRAME, NOS_CUT } from './nitroBottle';
import { PANEL_LAYOUT } from './panelLayout';
import { drawRotaryCutaway } from './rotary';
import { drawTurboUnit } from './turbo';
import { drawVCutaway } from './vee';

/** Ends of the scale and start of the red zone, °C. */
const COOLANT = { lo: 15, hi: 135, warn: 115 };
const OIL_TEMP = { lo: 15, hi: 150, warn: 130 };
/** Between the binnacle's lip and the cylinder head. */
const TURBO = { x: 152, y: 18, scale: 0.68 };
const LEFT = 22;
const PISTON_BREAKS = 0.5;
const DAMAGE_BAR = { x: 88, y: 300, w: 136, h: 11 };

/** The oldest car is shown without a turbo, whatever has been fitted to it. */
const showsTurbo = (): boolean => vehicle.CAR !== 'sahin' && turboVarMu();

function drawEngineCutaway(x: number, y: number): void {
  const ctx = standAt(x, y);
  const layout = engLayout();
  const casting = engShell();
  ctx.lineCap = 'round';
  if (hasRotary()) drawRotaryCutaway();
  else if (layout.type === 'V') drawVCutaway(layout);
  else if (casting) drawBoxerCutaway(casting);
  else drawInlineCutaway(layout.n);
  ctx.restore();
}

function drawRevs(): void {
  const { x, y, r } = PANEL_LAYOUT.tach;
  drawTach(x, y, r);
}

function drawHeat(x: number, y: number, name: string, value: number, { lo, hi, warn }: typeof COOLANT): void {
  const shown = ofMode('instruments')?.reading(x, value, lo, hi) ?? value;
  drawMiniGauge(x, y, PANEL_LAYOUT.heat.r, name, shown, lo, hi, warn);
}

function drawGauges(): void {
  const withBoost = showsTurbo() && UPG.turbo >= 1;
  const { tach, heat, boost } = PANEL_LAYOUT;
  const spread = withBoost ? heat.spreadWithBoost : heat.spread;
  const heatY = heat.y + (withBoost ? 0 : PANEL_LAYOUT.heatDrop);
  const coolant = airCooled() ? _L('KAFA') : _L('SU');
  const spoilt = ofMode('instruments');
  if (spoilt) spoilt.tachometer(drawRevs);
  else drawRevs();
  drawHeat(tach.x - spread, heatY, coolant, S.waterT, COOLANT);
  if (withBoost) drawBoostMini(tach.x, boost.y, boost.r);
  drawHeat(tach.x + spread, heatY, _L('YAĞ'), S.oilT, OIL_TEMP);
}

function drawDamage(): void {
  if (S.dmg <= 0.02 && !S.pistonBroken && !S.blockCracked) return;
  const { x, y, w, h } = DAMAGE_BAR;
  const colour = S.dmg > PISTON_BREAKS && blink(10) ? RED : GREY;
  label(_L('HASAR'), LEFT, y + h / 2, boldFont(PANEL_LAYOUT.textSize - 2), colour, 'left', x - LEFT - 5);
  framed(DAMAGE_BAR, 4, WELL, OUTLINE, 1);
  plate(S.dmg < PISTON_BREAKS ? ORANGE : DANGER, x + 1, y + 1, Math.max(3, (w - 2) * Math.min(1, S.dmg)), h - 2, 3);
}

function faultText(): string {
  if (S.blockCracked) return _L('⚠ BLOK ÇATLAK');
  if (!S.pistonBroken) return '';
  return hasRotary() ? _L('⚠ APEX KEÇESİ KIRIK') : _L('⚠ PİSTON KIRIK');
}

function drawTexts(): void {
  const status = S.running ? _L('● ÇALIŞIYOR') : S.cranking > 0 ? _L('● MARŞ...') : _L('● KAPALI');
  const fault = faultText();
  const { h, tach, titleY, textSize, linesAtLeft } = PANEL_LAYOUT;
  const text = boldFont(textSize);
  const colour = S.running ? TEAL : RED;
  caption(engTitle(), LEFT, titleY, text, GREY, 'left', showsTurbo() ? 124 : 210);
  caption(_L('KADRANLAR'), tach.x, titleY, text, GREY);
  if (linesAtLeft) {
    const line = 1.4 * textSize;
    const top = DAMAGE_BAR.y + DAMAGE_BAR.h;
    caption(status, LEFT, top + line, text, colour, 'left', 210);
    if (fault) caption(fault, LEFT, top + 2 * line, text, RED, 'left', 210);
  } else {
    caption(status, 468, h - 5, text, colour, 'right', 96);
    if (fault) caption(fault, 248, h - 5, text, RED, 'left', 120);
  }
}

/** In whole pixels, so that the baked parts and the moving ones stay together. */
function shakeOffset(swing: number): number {
  const pixels = shell.RS * ENGBOX.s;
  return Math.round(0.6 * Math.min(1.7, S.shake * 1.6 + S.shudder * 0.9) * swing * pixels) / pixels;
}

export function drawEngineSection(): void {
  const { h } = PANEL_LAYOUT;
  if (S.stallFlash > 0) plate(`rgba(220,60,60,${S.stallFlash * 0.25})`, 0, 8, ENG_W, 2 * h, 26);
  const ctx = standAt(shakeOffset(Math.sin(23 * S.time)), shakeOffset(Math.cos(19 * S.time)));
  standAt(CUTAWAY_FRAME.x, CUTAWAY_FRAME.y, CUTAWAY_FRAME.scale);
  drawEngineCutaway(NOS_CUT.cx, NOS_CUT.cy);
  ctx.restore();
  if (showsTurbo()) drawTurboUnit(TURBO.x, TURBO.y, TURBO.scale);
  drawGauges();
  drawDamage();
  drawTexts();
  ctx.restore();
}

/** Grey puffs in the engine panel. */
export function puff(count: number): void {
  for (let i = 0; i < count; i++) {
    particles.push({
      x: 60 + 30 * Math.random(),
      y: 268,
      vx: -20 - 30 * Math.random(),
      vy: -30 - 30 * Math.random(),
      life: 0,
      max: 0.7 + 0.5 * Math.random(),
      r: 4 + 5 * Math.random(),
      col: '120,125,135',
      sec: 'eng',
    });
  }
}
