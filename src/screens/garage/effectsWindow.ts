/** The garage's chip that shows a skin's effects, and the window in which they are switched. */

import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { garage } from '../../garage/state';
import { _L, _T } from '../../i18n/text';
import type { SkinEffect } from '../../render/fx/skins/effects';
import { kfxF, kfxOn, kfxTog, SKIN_EFFECTS } from '../../render/fx/skins/effects';
import { framed, veil } from '../../shell/draw/panels';
import { write } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import type { Window } from '../../shell/screen';
import { shell } from '../../shell/state';
import { airkHpBtn } from './hornPicker';
import { airkGarRect } from './layout';

const NAMES: Record<SkinEffect, string> = { duman: _T('Lastik dumanı'), kalkis: _T('Ön kalkış') };
const DARK = '#1a212d';
const DARK_TEAL = '#1d3a35';
const ROW_STEP = 84;

/** The window is open. */
let KFX_HP = false;

const title = (): string => `✨ ${_L('ÖZEL EFEKT')}`;
const kfxChipOn = (): boolean => shell.SCREEN === 'garage' && garage.GTAB === 'body' && !!kfxF();

/** The window goes when its chip does. */
export function kfxHpOn(): boolean {
  KFX_HP &&= kfxChipOn();
  return KFX_HP;
}

/** Below the horn's card. */
export function kfxChipRect(): Rect {
  const horn = airkGarRect();
  return { ...horn, y: horn.y + 54 };
}

/** The layout of the window of a skin's effects. */
export function kfxHpRects() {
  const effects = SKIN_EFFECTS.filter((effect) => kfxF()?.[effect]);
  const h = 150 + ROW_STEP * effects.length;
  const x = Math.round((shell.DW - 500) / 2);
  const y = Math.round((shell.DH - h) / 2);
  return {
    frame: { x, y, w: 500, h },
    close: { x: x + 444, y: y + 8, w: 44, h: 44 },
    confirm: { x: x + 274, y: y + h - 60, w: 210, h: 44 },
    rows: effects.map((effect, i) => ({
      effect,
      row: { x: x + 16, y: y + 64 + ROW_STEP * i, w: 468, h: 76 },
      toggle: { x: x + 348, y: y + 80 + ROW_STEP * i, w: 128, h: 44 },
    })),
  };
}

/** The garage's chip of a skin's special effect. */
export function kfxChipDraw(): void {
  if (!kfxChipOn()) return;
  const r = kfxChipRect();
  const active = SKIN_EFFECTS.filter((effect) => kfxOn(effect)).map((effect) => _L(NAMES[effect]));
  framed(r, 8, 'rgba(8,13,20,0.9)', active.length ? INK.violet : INK.line, 1.5);
  write(title(), r.x + 10, r.y + 15, boldFont(12), INK.white, 'left', r.w - 36);
  write(active.join(' · ') || _L('KAPALI'), r.x + 10, r.y + 31, font(10), INK.grey, 'left', r.w - 36);
  write('›', r.x + r.w - 10, r.y + r.h / 2 + 1, boldFont(16), INK.teal, 'right');
}

function drawRow(effect: SkinEffect, row: Rect, toggle: Rect): void {
  const on = kfxOn(effect);
  const about = effect === 'duman' ? _L(kfxF()?.m ?? '') : _L('Kalkışta ön kalkar — yalnız görüntü');
  framed(row, 10, on ? '#17262e' : '#121924', on ? INK.teal : INK.faintLine, on ? 2 : 1);
  write(_L(NAMES[effect]), row.x + 12, row.y + 24, boldFont(13), on ? INK.white : '#b8c4d6', 'left', row.w - 170);
  write(about, row.x + 12, row.y + 50, font(10), INK.grey, 'left', row.w - 170);
  if (on) airkHpBtn(toggle, _L('✓ AÇIK'), INK.teal, DARK_TEAL);
  else airkHpBtn(toggle, _L('KAPALI'), INK.white, DARK);
}

/** The window that it opens. */
export function kfxHpDraw(): void {
  if (!kfxHpOn()) return;
  const { frame, close, confirm, rows } = kfxHpRects();
  veil('rgba(0,0,0,0.62)');
  framed(frame, 16, 'rgba(14,19,27,0.98)', INK.line, 1.5);
  write(title(), frame.x + 16, frame.y + 30, boldFont(18), INK.white, 'left', frame.w - 84);
  airkHpBtn(close, '✕', INK.grey, DARK);
  for (const { effect, row, toggle } of rows) drawRow(effect, row, toggle);
  airkHpBtn(confirm, `✓ ${_L('ONAYLA')}`, INK.teal, DARK_TEAL);
}

/** A press in the garage; true when that chip or window took it. */
export function kfxTap(g: Point): boolean {
  if (!kfxHpOn()) {
    KFX_HP = kfxChipOn() && inRect(g, kfxChipRect());
    return KFX_HP;
  }
  const { close, confirm, rows } = kfxHpRects();
  if (inRect(g, close) || inRect(g, confirm)) KFX_HP = false;
  for (const { effect, toggle } of rows) if (inRect(g, toggle)) kfxTog(effect);
  return true;
}

/** It is asked also while it is shut, for the tap on its chip. */
export const skinEffectsWindow: Window = { over: ['garage'], draw: kfxHpDraw, tap: kfxTap };
