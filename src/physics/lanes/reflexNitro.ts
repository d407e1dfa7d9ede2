/** A short free nitro that an elimination race offers, for a moment, to a player who has fallen far behind. */

import { blowOff } from '../../audio/sfx/blowOff';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { guard } from '../../core/guard';
import { ELIM } from '../../drive/lanes';
import { MPR } from '../../drive/netRace';
import { mpLeadGap } from '../../drive/standing';
import { TONE } from '../../drive/tone';
import { _L } from '../../i18n/text';
import { showMsg } from '../../vehicle/message';
import { S } from '../../vehicle/state';

const IDLE = 0;
const ARMED = 1;
const OFFERED = 2;
/** Seconds: for which the offer stands, for which the nitro burns, and until the next offer. */
const WINDOW = 0.7;
const BURN = 2;
const PAUSE_MISSED = 10;
const PAUSE_TAKEN = 6;

const farBehind = () => !S.nosOn && MPR.dist - S.dist > ELIM.RFN_LAST && mpLeadGap() > ELIM.RFN_GAP;

/** The offer stands. */
export const reflexNitroReady = (): boolean => MPR.on && MPR.green && MPR.rfn?.st === OFFERED;

/** One frame of the reflex nitro. */
export function rfnTick(dt: number): void {
  const { rfn } = MPR;
  if (!rfn) return;
  rfn.cool = Math.max(0, rfn.cool - dt);
  if (rfn.st === IDLE) {
    if (rfn.uses <= 0 || rfn.cool > 0 || !farBehind()) return;
    rfn.st = ARMED;
    rfn.t = 0.5 + Math.random();
    return;
  }
  rfn.t -= dt;
  if (rfn.t > 0) return;
  if (rfn.st === ARMED) {
    rfn.st = OFFERED;
    rfn.t = WINDOW;
    rfn.uses--;
    upgradeBlip();
  } else {
    rfn.st = IDLE;
    rfn.cool = PAUSE_MISSED;
    showMsg(_L('Kaçtı!') + (rfn.uses > 0 ? _L(' Yeni şans gelebilir…') : ''), TONE.muted, 1.2);
  }
}

/** Takes the offer; the nitro stock stays as it is. */
export function mpRfnTap(): void {
  const { rfn } = MPR;
  if (rfn?.st !== OFFERED) return;
  rfn.st = IDLE;
  rfn.cool = PAUSE_TAKEN;
  S.nosOn = 1;
  S.nosT = BURN;
  S.nosDelay = 0;
  S.waterT = Math.min(135, S.waterT + 6);
  S.oilT = Math.min(150, S.oilT + 5);
  guard(blowOff);
  showMsg(_L('REFLEKS NİTRO! ⚡ 2 sn'), TONE.nitro, 1.5);
}
