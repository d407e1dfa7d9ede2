/** The one line of the cockpit that tells what is wrong. */

import { _L } from '../../../../i18n/text';
import { plate } from '../../../../shell/draw/shapes';
import { label, widthOf } from '../../../../shell/draw/text';
import { boldFont } from '../../../../shell/fonts';
import { KMH_PER_MS } from '../../../../vehicle/constants';
import { blink } from '../../../chase/view';
import { kuVr } from '../../flight/aero';
import { KU } from '../../state';
import type { Plane } from '../../types';
import { KU_DUZEN, KU_RENK, PANEL_Y } from './layout';
import { COCKPIT } from './places';

const TOP = PANEL_Y + KU_DUZEN.kadranY + KU_DUZEN.kadranR - 4;
/** Degrees below the stall at which it is announced. */
const STALL_NEAR = 2;
/** Below this height the gear should be out, m. */
const GEAR_HEIGHT = 15;

const urgent = (text: string): string => (blink(14) ? `⚠ ${text}` : text);

export const gearTravels = ({ gearPos }: Plane): boolean => gearPos > 0.001 && gearPos < 0.999;

/** The gravest first; empty while all is well. */
export function warningOf(P: Plane): string {
  const { ph } = KU;
  if (P.tail) return urgent(_L('KUYRUK SÜRTÜYOR!'));
  if (P.stall || P.yavasUy || (!P.gnd && P.alpha > P.aS - STALL_NEAR)) return urgent(_L('HIZ KAYBI!'));
  if (P.uyari === 'hiz') return `${_L('Hız yetersiz — kalkış eşiği')} ${Math.round(kuVr(P.flap) * KMH_PER_MS)} km/h`;
  if (ph === 'kalkis' && P.ramp > 0.01) return _L('RAMPA AÇIK — sürükleme!');
  if (gearTravels(P)) return P.gear === 1 ? _L('TAKIM AÇILIYOR') : _L('TAKIM TOPLANIYOR');
  return ph === 'inis' && P.gear === 0 && P.h < GEAR_HEIGHT ? _L('TAKIM KAPALI!') : '';
}

export function drawWarning(P: Plane): void {
  const text = warningOf(P);
  if (!text) return;
  const { x, w } = COCKPIT.middle;
  const face = boldFont(12);
  const width = widthOf(text, face) + 18;
  plate('rgba(20,4,4,0.85)', x + (w - width) / 2, TOP, width, 18, 6);
  label(text, x + w / 2, TOP + 9, face, KU_RENK.kirmizi);
}
