/** What the pilot does to the plane costs points, and so stars. */

import { KU_PUAN } from '../police.data';
import { KU, kuUcakHasar } from '../state';

/** Charges for new tail strikes and stalls. Only a run with a difficulty is graded. */
export function kuUcakOlay(): void {
  const { P, st } = KU;
  if (!KU.zorV || !P || KU.res) return;
  if (P.tailNew) {
    st.tailN++;
    kuUcakHasar('kuyruk', KU_PUAN.kuyruk);
  }
  if (P.stall && !KU.stallWas) {
    st.stallN++;
    kuUcakHasar('stall', KU_PUAN.stall);
  }
  KU.stallWas = P.stall;
}
