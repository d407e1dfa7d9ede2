/** The race screen's bottom row: its panel and the three pedals. */

import { hexA } from '../../core/color';
import { clamp01 } from '../../core/math';
import { percentText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { drawClutchAssembly } from '../../render/hud/clutchDiagram';
import { CTRL_Y } from '../../render/layout';
import { asmShown, R, roundRect } from '../../shell/canvas';
import { fillPath, standAt, strokePath } from '../../shell/draw/shapes';
import { boldFont, font } from '../../shell/fonts';
import { keptPicture } from '../../shell/keptPicture';
import { PEDG, shell } from '../../shell/state';
import {
  BITE_BAND,
  PED_H,
  PED_Y,
  PEDAL_KEYS,
  PEDALS,
  type PedalKey,
  paddleMode,
  pedalKnobY,
  YLO,
} from '../controlLayout';
import { gateSlots } from '../gate';
import { S } from '../state';
import { drawLever, drawLeverBox } from './drawLever';
import { pedgCiz } from './pedalGuide';
import { inscribe, shading } from './pen';

const KNOB_H = 30;
/** A pedal's travel as a text, by per cent; each is made when it is first shown. */
const PERCENTAGES: string[] = [];
const TRAVEL_COLOURS = PEDAL_KEYS.map((key) => hexA(PEDALS[key].color, 0.22));

const panelShading = shading('ctrl', () => [CTRL_Y, shell.DH], '#161c27', '#0b0e14');

const ROW = R(() => ({ x: 0, y: CTRL_Y, w: shell.DW, h: shell.DH - CTRL_Y }));

function drawPanel(): void {
  const { ctx } = shell;
  ctx.fillStyle = panelShading();
  // One more, as the canvas may end a fraction of a pixel beyond the design space.
  ctx.fillRect(0, ROW.y, ROW.w + 1, ROW.h + 1);
  ctx.fillStyle = '#2c3648';
  ctx.fillRect(0, ROW.y - 1, ROW.w + 1, 2);

  // The pedal guide's warning takes the hint's place.
  if (PEDG.uyarT > 0) return;
  ctx.textAlign = 'left';
  const hint = shell.FREN_MOD === 'tut' ? _L('DEBRİYAJ/GAZ/FREN yaylı') : _L('DEBRİYAJ/GAZ yaylı');
  inscribe(hint, 16, 336, font(9), '#5c6b80');
}

function drawBiteBand(x: number, w: number): void {
  const { ctx } = shell;
  const top = PED_Y + BITE_BAND.from * PED_H;
  const height = (BITE_BAND.to - BITE_BAND.from) * PED_H;
  ctx.fillStyle = 'rgba(78,205,196,0.16)';
  ctx.fillRect(x + 1, top, w - 2, height);
  inscribe(_L('KAVRAMA'), x + w / 2, top + 13, boldFont(9), '#4ecdc4', w - 12);
  inscribe(_L('NOKTASI'), x + w / 2, top + 24, boldFont(9), '#4ecdc4', w - 12);
}

function drawKnob(x: number, w: number, y: number, colour: string): void {
  const { ctx } = shell;
  roundRect(x + 8, y, w - 16, KNOB_H, 8);
  fillPath(colour);
  ctx.fillStyle = 'rgba(255,255,255,0.3)';
  ctx.fillRect(x + 15, y + 2, w - 30, 1);
  ctx.fillStyle = 'rgba(0,0,0,0.35)';
  ctx.fillRect(x + 20, y + 10, w - 40, 2);
  ctx.fillRect(x + 20, y + 18, w - 40, 2);
}

function drawSlot(key: PedalKey): void {
  const { x, w, label } = PEDALS[key];
  roundRect(x, PED_Y, w, PED_H, 12);
  fillPath('#0d1119');
  strokePath('#2c3648', 1.5);
  if (key === 'clutch') drawBiteBand(x, w);
  inscribe(_L(label), x + w / 2, PED_Y + PED_H + 18, boldFont(12), '#c8d2e0', w + 6);
}

/** All that stands still in the row. */
const drawRow = keptPicture(ROW, () => {
  drawPanel();
  shell.ctx.textAlign = 'center';
  PEDAL_KEYS.forEach(drawSlot);
  drawLeverBox();
});

function drawPedal(key: PedalKey, travelColour: string): void {
  const { x, w, color } = PEDALS[key];
  const value = clamp01(S[key]);
  roundRect(x + 5, PED_Y + 5, w - 10, 14 + value * (PED_H - 24), 8);
  fillPath(travelColour);
  drawKnob(x, w, pedalKnobY(value), color);
  const travel = Math.round(value * 100);
  PERCENTAGES[travel] ??= percentText(travel);
  inscribe(PERCENTAGES[travel], x + w / 2, PED_Y + PED_H + 32, font(10), '#8593a8');
}

export function drawControls(): void {
  const { ctx } = shell;
  drawRow(PEDG.uyarT > 0, shell.FREN_MOD, !paddleMode() && gateSlots());
  ctx.textBaseline = 'alphabetic';
  ctx.textAlign = 'center';
  for (let i = 0; i < PEDAL_KEYS.length; i++) drawPedal(PEDAL_KEYS[i], TRAVEL_COLOURS[i]);
  pedgCiz();
  drawLever();
  if (!asmShown()) return;
  standAt(YLO.asm + 70, 436, 1.05);
  drawClutchAssembly(-50, -10);
  ctx.restore();
}
