/** Looks after the 3D context in the escape, which may be lost just before a police car crashes. */

import { guard } from '../../../../core/guard';
import { KU_GL, kuGlKur, sharedContext } from '../../../../crash3d/gl/context';
import { kuPlOnar } from '../../../../crash3d/hooks';
import { kuPlKur } from '../../../../crash3d/police/renderer';
import { KU_PL } from '../../../../crash3d/police/state';
import { S } from '../../../../vehicle/state';
import { KU } from '../../state';
import { KC_KZ } from '../tuning.data';
import type { FugitiveRun } from '../types';

function kuSpGlOnar(run: FugitiveRun): void {
  if (S.time - run.glOnT < KC_KZ.glOnarT) return;
  run.glOnT = S.time;
  if (!KU_GL.ok || !sharedContext()) {
    run.glOnar++;
    KU_GL.ok = false;
    if (KU_GL.izin) guard(kuGlKur);
  }
  // Its one attempt in this generation of the context has failed.
  if (KU_GL.ok && !KU_PL.painter && KU_PL.hataGen === KU_GL.kurN && run.plDene < KC_KZ.plDene) {
    run.plDene++;
    KU_PL.hataGen = -1;
  }
}

kuPlOnar.define(() => {
  const run = KU.sp;
  if (!run || !globalThis.document) return false;
  kuSpGlOnar(run);
  // Until its paint has come the car is grey, which is better than flat.
  if (!kuPlKur()) return false;
  run.glGri++;
  return true;
});
