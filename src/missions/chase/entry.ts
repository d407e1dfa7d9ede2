/** The police chase's code, which comes behind the first menu. */

import * as hooks from '../hooks';
import './career';
import { bumpInto, crashInto, scrapeCar } from './crash/collisions';
import { drawRollingPatrolCar } from './crash/rollover';
import './damage';
import { moveEmpAim } from './emp/touches';
import { loadHints } from './hints';
import './hud/hud';
import './hud/touches';
import './looks';
import './moves/nudge';
import { msnWin } from './outcome';
import { msnRadioStop, msnTtsVoice } from './sound/radio';
import { msnSirenStop } from './sound/siren';
import './start';
import './tick';

hooks.msnWinNow.define(msnWin);
hooks.msnHitSoft.define(bumpInto);
hooks.msnYanSiyir.define(scrapeCar);
hooks.msnKafaKaza.define(crashInto);
hooks.p2EmpMove.define(moveEmpAim);
hooks.msnPlTaklaCiz.define(drawRollingPatrolCar);
hooks.silenceChase.define(() => {
  msnSirenStop();
  msnRadioStop(true);
});

export function open(): void {
  msnTtsVoice();
  loadHints();
}
