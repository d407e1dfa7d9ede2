import { guard } from '../../core/guard';
import { AIRK_HORN_IDS, type HornId } from '../../garage/horns';
import { AIRK, garage } from '../../garage/state';
import { shell } from '../../shell/state';
import { vehicle } from '../../vehicle/state';
import { sfxOut } from '../buses';
import { initAudio } from '../init';
import { airkHornLoad } from './recordings';
import { airkHornKill, airkHornSound, hasEnded, mayHonk, WATCHDOG_MS } from './voice';

/** The garage shows the horn card, from which the horn picker opens. */
export const airkGarOn = (): boolean => AIRK.on && shell.SCREEN === 'garage' && garage.GTAB === 'body';

/** Opens the garage's horn picker. */
export function airkHpOpen(): void {
  if (!airkGarOn()) return;
  airkPrevStop();
  AIRK.hp = { car: vehicle.CAR };
  initAudio();
  for (const id of AIRK_HORN_IDS) airkHornLoad(id);
}

/** Closes the garage's horn picker. */
export function airkHpClose(): void {
  AIRK.hp = null;
  airkPrevStop();
}

/** The picker is open. Asking closes it once the player has left the tab or the car. */
export function airkHpOn(): boolean {
  if (AIRK.hp && (!airkGarOn() || AIRK.hp.car !== vehicle.CAR)) airkHpClose();
  return AIRK.hp !== null;
}

/** Lets the player listen to a horn; false when nothing sounds. */
export function airkPrevPlay(id: HornId): boolean {
  airkPrevStop();
  if (!mayHonk() || AIRK.horn) return false;
  initAudio();
  const out = sfxOut();
  const voice = out && guard(airkHornSound, id, true, out);
  if (!voice) return false;
  voice.id = id;
  voice.iv = setInterval(() => {
    if (!airkHpOn() || !mayHonk() || hasEnded(voice, 0.15)) airkPrevStop();
  }, WATCHDOG_MS);
  AIRK.prev = voice;
  return true;
}

/** Ends the horn that is being tried out in the picker. */
export function airkPrevStop(): void {
  if (AIRK.prev) airkHornKill(AIRK.prev);
  AIRK.prev = null;
}
