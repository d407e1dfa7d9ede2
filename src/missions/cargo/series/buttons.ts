/** The escape's two buttons beside the car's controls: horn, and headlight flash. */

import { initAudio } from '../../../audio/init';
import { inRect, type Point, type Rect } from '../../../core/geometry';
import { guard } from '../../../core/guard';
import { _L, _T } from '../../../i18n/text';
import { airkRects } from '../../../render/hud/accessoryButtons';
import { plate, strokePath } from '../../../shell/draw/shapes';
import { write, writeFitted } from '../../../shell/draw/text';
import { font } from '../../../shell/fonts';
import { pointerMap } from '../../../shell/state';
import { KU } from '../state';
import { kuSpSelGorunur } from './controls';
import { kuSpSelBas } from './flash';
import { kuSpKornaBirak, pressHorn } from './horn';
import { KC_KORNA } from './tuning.data';

interface Look {
  icon: string;
  text: string;
  size: number;
  /** The icon's place from the left edge, and what the text leaves free. */
  x: number;
  free: number;
  held: { fill: string; border: string; ink: string };
}

const INK = '#e8eef7';
const BLUE = '#8fd0ff';

// biome-ignore format: one button a line
const LOOKS: Record<'horn' | 'sel', Look> = {
  horn: { icon: '📯', text: _T('KORNA'), size: 16, x: 18, free: 40, held: { fill: 'rgba(78,163,205,0.55)', border: BLUE, ink: INK } },
  sel: { icon: '🔦', text: _T('SELEKTÖR'), size: 15, x: 16, free: 36, held: { fill: 'rgba(150,200,255,0.45)', border: '#9cc9ff', ink: '#eef6ff' } },
};

function drawButton({ x, y, w, h }: Rect, isHeld: boolean, { icon, text, size, free, held, ...look }: Look): void {
  plate(isHeld ? held.fill : 'rgba(10,13,19,0.78)', x, y, w, h, 10);
  strokePath(isHeld ? held.border : '#39465c', 1.5);
  write(icon, x + look.x, y + h / 2 + 1, font(size), isHeld ? held.ink : INK, 'center');
  writeFitted(_L(text), x + (free + w) / 2 - 2, y + h / 2, 10, '#c8d2e0', 'center', w - free);
}

function drawHold({ x, y, w, h }: Rect): void {
  const share = Math.min(1, KU.kornaSure / KC_KORNA.uzun);
  if (share > 0) plate(share >= 1 ? BLUE : 'rgba(232,238,247,0.6)', x + 8, y + h - 5, (w - 16) * share, 2.5, 1);
}

export function drawButtons(): void {
  if (!kuSpSelGorunur()) return;
  const { horn, sel } = airkRects();
  drawButton(sel, KU.selBas, LOOKS.sel);
  drawButton(horn, KU.kornaBas, LOOKS.horn);
  if (KU.kornaBas) drawHold(horn);
}

/** True when the touch was on one of them. The finger holds it until it lifts, or the game goes to the background. */
export function tapButtons(at: Point, finger: number): boolean {
  if (!kuSpSelGorunur()) return false;
  const { horn, sel } = airkRects();
  if (inRect(at, horn)) {
    guard(initAudio);
    pressHorn();
    pointerMap.set(finger, { type: 'kckorna', release: kuSpKornaBirak });
    return true;
  }
  if (!inRect(at, sel)) return false;
  KU.selBas = true;
  guard(kuSpSelBas);
  pointerMap.set(finger, {
    type: 'kcsel',
    release() {
      KU.selBas = false;
    },
  });
  return true;
}
