/** Pulling away, coached pedal by pedal: throttle, find the bite, hold it, let go. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import { _L } from '../../i18n/text';
import { BITE_BAND, PED_H } from '../../vehicle/controlLayout';
import { kmh } from '../../vehicle/motion';
import { S } from '../../vehicle/state';
import { ONB } from '../state';
import { clutchFloored, STANDING, SUB } from './steps';

/** The light throttle that is asked for. */
export const ONB_GAS_LO = 0.15;
/** The most throttle that the tutorial's launch asks for. */
export const ONB_GAS_HI = 0.55;
/** As far as the key presses it then, which else floors it. */
export const KEY_THROTTLE = 0.5;
const NO_THROTTLE = 0.08;
/** Travels a second; a clutch that comes up faster is dumped. */
const DUMP_RATE = -1.6;
const BOGGING_RPM = 900;
const ROLLING_KMH = 3;
const SECONDS = { throttle: 0.5, bite: 0.4, correction: 1.4 };

const pedalValueAt = (share: number): number => (share * PED_H - 12) / (PED_H - 48);

/** The clutch's values while a finger is on the bite band. */
export const BITE = { lo: pedalValueAt(BITE_BAND.from), hi: pedalValueAt(BITE_BAND.to) };

/** Why the engine no longer runs. */
export function stallReason(): string {
  if (!S.launchStalled) return `${_L('Kontak kapatıldı')} ·`;
  if (ONB.cRate < DUMP_RATE) return _L('Motor durdu — debriyajı biraz hızlı bıraktın.');
  if (S.gas < NO_THROTTLE) return _L('Motor durdu — kalkışta biraz gaz gerekiyor.');
  return _L('Motor durdu — sorun değil, tekrar deneyelim.');
}

function correct(text: string): void {
  ONB.fix = text;
  ONB.fixT = SECONDS.correction;
}

function goTo(sub: number): void {
  ONB.sub = sub;
  ONB.subT = 0;
}

function advance(): void {
  goTo(ONB.sub + 1);
  upgradeBlip();
}

function watchThrottle(dt: number): void {
  ONB.subT = S.gas >= ONB_GAS_LO && S.gas <= ONB_GAS_HI ? ONB.subT + dt : 0;
  if (S.gas > ONB_GAS_HI) correct(_L('Gazı biraz azalt'));
  if (ONB.subT > SECONDS.throttle) advance();
}

function watchClutch(dt: number): void {
  if (S.gas < NO_THROTTLE) correct(_L('Biraz gaz ekle — gazı bırakma'));
  else if (ONB.cRate < DUMP_RATE) correct(_L('Debriyajı DAHA YAVAŞ bırak'));
  else if (S.rpm < BOGGING_RPM && S.clutch < BITE.hi) correct(_L('Motor boğuluyor — debriyaja tekrar bas'));

  if (ONB.sub === SUB.findBite) {
    if (S.clutch >= BITE.lo && S.clutch <= BITE.hi) advance();
  } else if (ONB.sub === SUB.holdBite) {
    ONB.subT += dt;
    if (kmh() > ROLLING_KMH && ONB.subT > SECONDS.bite) advance();
    else if (S.clutch > BITE.hi + 0.06) goTo(SUB.findBite);
  }
}

/** One frame of the tutorial's step in which the car pulls away. */
export function onbLaunchTick(dt: number): void {
  ONB.cRate = dt > 0 ? (S.clutch - ONB.cPrev) / dt : 0;
  ONB.cPrev = S.clutch;
  // The clutch has sprung up during the pause; in gear, the engine would die the moment time went on.
  if (ONB.held && S.gear !== 'N' && kmh() < STANDING && !clutchFloored()) return;
  ONB.held = false;

  if (kmh() > ROLLING_KMH && ONB.sub < SUB.holdBite) goTo(SUB.holdBite);
  if (ONB.fixT > 0) ONB.fixT -= dt;
  else ONB.fix = '';
  if (ONB.sub === SUB.throttle) watchThrottle(dt);
  else watchClutch(dt);
}
