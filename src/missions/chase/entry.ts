/** The police chase's code, which comes behind the first menu. */

import * as hooks from '../hooks';
import { asPatrolCar } from '../loan';
import './career';
import { msnHitSoft, msnKafaKaza, msnYanSiyir } from './crash/collisions';
import { msnPlTaklaCiz } from './crash/rollover';
import './damage';
import { p2EmpMove } from './emp/touches';
import { loadHints } from './hints';
import './hud/hud';
import './hud/touches';
import './looks';
import './moves/nudge';
import { msnWin } from './outcome';
import { msnRadioStop, msnTtsVoice } from './sound/radio';
import { msnSirenStop } from './sound/siren';
import './start';
import { MSN } from './state';
import './tick';

hooks.msnWinNow.define(msnWin);
hooks.msnHitSoft.define(msnHitSoft);
hooks.msnYanSiyir.define(msnYanSiyir);
hooks.msnKafaKaza.define(msnKafaKaza);
hooks.p2EmpMove.define(p2EmpMove);
hooks.msnPlTaklaCiz.define(msnPlTaklaCiz);
hooks.silenceChase.define(() => {
  msnSirenStop();
  msnRadioStop(true);
});

export function open(): void {
  msnTtsVoice();
  loadHints();
  // A won level gives the car back before it is left, but the picture still shows the arrest.
  hooks.kuIzDraw.wrap(
    (inner) => (drawRace) => (MSN.on && !MSN.loan ? asPatrolCar(() => inner(drawRace)) : inner(drawRace)),
  );
}
