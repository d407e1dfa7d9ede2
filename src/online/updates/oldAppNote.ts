/** The strip that an app too old for online play shows in the banner's place. It cannot be dismissed. */

import { inRect, type Point, type Rect } from '../../core/geometry';
import { _L } from '../../i18n/text';
import { framed } from '../../shell/draw/panels';
import { fittedFont, write, writeCentred } from '../../shell/draw/text';
import { onScreen } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { GATE } from '../state';
import { updDurum } from './banner';
import { gateEski, updOpenStore } from './store';

/** Its switch, and the first build that no longer shows it. */
const AAB_NOTE = { on: true, target: 397 };

export const aabNoteOn = (): boolean =>
  AAB_NOTE.on && onScreen('menu') && !GATE.kapi && gateEski(AAB_NOTE.target) && !updDurum();

export function aabNoteGeo(): Rect & { btn: Rect } {
  const w = Math.min(480, shell.DW - 80);
  const x = (shell.DW - w) / 2;
  return { x, y: 96, w, h: 40, btn: { x: x + w - 122, y: 103, w: 112, h: 26 } };
}

export function drawAabNote(): void {
  if (!aabNoteOn()) return;
  const strip = aabNoteGeo();
  const text = _L('Güncelleme mevcut. Lütfen bağlantıdan güncelle.');
  const room = strip.btn.x - strip.x - 22;
  shell.ctx.save();
  framed(strip, 12, 'rgba(18,40,44,0.94)', INK.teal, 2);
  write(text, strip.x + 14, strip.y + strip.h / 2, fittedFont(text, room, 13, 9, 1), '#bff3ee', 'left', room);
  framed(strip.btn, 8, INK.teal);
  writeCentred(_L('GÜNCELLE'), strip.btn, 11, '#06201e');
  shell.ctx.restore();
}

/** True when a tap on the strip has opened the store. */
export function aabNoteTap(g: Point): boolean {
  const hit = aabNoteOn() && inRect(g, aabNoteGeo());
  if (hit) updOpenStore();
  return hit;
}
