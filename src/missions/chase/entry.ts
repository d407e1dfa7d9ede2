/** The police chase's code, which comes behind the first menu. */

import * as careerHooks from '../../career/hooks';
import * as hooks from '../hooks';
import { asPatrolCar } from '../loan';
import { spPolisBasla, spPolisTick } from './career';
import { msnHitSoft, msnKafaKaza, msnYanSiyir } from './crash/collisions';
import { msnPlTaklaCiz } from './crash/rollover';
import { msnHit } from './damage';
import { loadHints } from './hints';
import { msnDrawHud } from './hud/hud';
import { msnRelease, msnTap } from './hud/touches';
import './looks';
import { msnLaneBlock } from './moves/nudge';
import { msnWin } from './outcome';
import { msnRadioStop, msnTtsVoice } from './sound/radio';
import { msnSirenStop } from './sound/siren';
import { msnLeave, msnStart } from './start';
import { MSN } from './state';
import { msnTick } from './tick';

careerHooks.spPolisBasla.define(spPolisBasla);
hooks.spPolisTick.define(spPolisTick);
hooks.msnStart.define(msnStart);
hooks.msnLeave.define(msnLeave);
hooks.msnTick.define(msnTick);
hooks.msnWinNow.define(msnWin);
hooks.msnHit.define(msnHit);
hooks.msnHitSoft.define(msnHitSoft);
hooks.msnYanSiyir.define(msnYanSiyir);
hooks.msnKafaKaza.define(msnKafaKaza);
hooks.msnPlTaklaCiz.define(msnPlTaklaCiz);
hooks.msnLaneBlock.define(msnLaneBlock);
hooks.msnDrawHud.define(msnDrawHud);
hooks.msnTap.define(msnTap);
hooks.msnRelease.define(msnRelease);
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
