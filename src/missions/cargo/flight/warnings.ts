/** What the pilot is warned of: a tail on the road, and a stall. */

import { guard } from '../../../core/guard';
import { between } from '../../../core/random';
import { kuParc } from '../../../crash3d/particles';
import { kuEv, shakeStage } from '../../../crash3d/state';
import { _L } from '../../../i18n/text';
import { CARGO_COL, kuMsg } from '../messages';
import { kuKonus } from '../radio/dialogue';
import { KU } from '../state';
import { KU_CFG } from '../tuning.data';
import type { Plane } from '../types';
import { kuUyariSurtme } from './sound';

/** A warning is spoken once in so many seconds, and interrupts what plays. */
const URGENT = { cd: 9, ust: true };
const SPARKS = 7;

/** The tail has struck the road. */
function kuKuyrukOlayi({ x }: Plane): void {
  shakeStage(0, 0.9);
  KU.st.kuyruk++;
  kuEv('kuyruk');
  kuMsg(_L('KUYRUK SÜRTÜYOR!'), CARGO_COL.bad, 1.5);
  kuKonus('kuyruk', URGENT);
  for (let i = 0; i < SPARKS; i++) kuParc(x + between(0.5, 2.5), 0.15, 'kivilcim', KU_CFG.lnPl);
  guard(kuUyariSurtme);
}

export function stepWarnings(): void {
  const { P: plane, res } = KU;
  if (!plane || res) return;
  if (plane.tailNew) kuKuyrukOlayi(plane);
  const slow = plane.stall || plane.yavasUy;
  if (slow && !KU.stWas) {
    kuKonus('stall', URGENT);
    kuMsg(_L('HIZ KAYBI!'), CARGO_COL.bad, 1.4);
  }
  KU.stWas = slow;
}
