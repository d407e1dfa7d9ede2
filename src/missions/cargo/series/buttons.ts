/** The escape's two buttons beside the car's controls: horn, and headlight flash. */

import { initAudio } from '../../../audio/init';
import { inRect, type Point, type Rect } from '../../../core/geometry';
import { guard } from '../../../core/guard';
import { _L } from '../../../i18n/text';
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
  ink: string;
  held: { fill: string; border: string };
}

const BLUE = '#8fd0ff';
const LABEL = '#c8d2e0';

function drawButton({ x, y, w, h }: Rect, isHeld: boolean, look: Look): void {
  plate(isHeld ? look.held.fill : 'rgba(10,13,19,0.78)', x, y, w, h, 10);
  strokePath(isHeld ? look.held.border : '#39465c', 1.5);
  write(look.icon, x + look.x, y + h / 2 + 1, font(look.size), look.ink, 'center');
  writeFitted(look.text, x + (look.free + w) / 2 - 2, y + h / 2, 10, LABEL, 'center', w - look.free);
}

function drawHold({ x, y, w, h }: Rect): void {
  const share = Math.min(1, KU.kornaSure / KC_KORNA.uzun);
  if (share > 0) plate(share >= 1 ? BLUE : 'rgba(232,238,247,0.6)', x + 8, y + h - 5, (w - 16) * share, 2.5, 1);
}

export function drawButtons(): void {
  if (!kuSpSelGorunur()) return;
  const { horn, sel } = airkRects();
  const beam = { fill: 'rgba(150,200,255,0.45)', border: '#9cc9ff' };
  const sound = { fill: 'rgba(78,163,205,0.55)', border: BLUE };
  const inks = { beam: KU.selBas ? '#eef6ff' : '#e8eef7', horn: '#e8eef7' };
  drawButton(sel, KU.selBas, {
    icon: '🔦',
    text: _L('SELEKTÖR'),
    size: 15,
    x: 16,
    free: 36,
    ink: inks.beam,
    held: beam,
  });
  drawButton(horn, KU.kornaBas, {
    icon: '📯',
    text: _L('KORNA'),
    size: 16,
    x: 18,
    free: 40,
    ink: inks.horn,
    held: sound,
  });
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
