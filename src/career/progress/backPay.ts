/** Levels won before rewards were raised are reported once, and the server pays the difference. */

import { markUnsaved } from '../../account/unsaved';
import { isRecord } from '../../core/json';
import { career } from '../../drive/level';
import { getS, putS } from '../../shell/storage';
import { DONE } from '../state';
import { sortedLists } from './progress';

/** The version of the career's rewards. */
export const SP_ECON_VER = 2;
/** The name under which levels won before the rewards rose are paid anew. */
export const SP_RETRO_CAMPAIGN = 'sp2_20260923';

/** Needs the won levels to be loaded. */
export function loadBackPay(): void {
  const stored = getS('zq_spretro2');
  const current = isRecord(stored) && stored.c === SP_RETRO_CAMPAIGN ? stored : {};
  if (current.ack) career.SP_RETRO = null;
  else if (isRecord(current.done)) career.SP_RETRO = { c: SP_RETRO_CAMPAIGN, done: current.done, ack: 0 };
  else {
    career.SP_RETRO = { c: SP_RETRO_CAMPAIGN, done: getS('zq_econ2') ? {} : sortedLists(DONE), ack: 0 };
    putS('zq_spretro2', career.SP_RETRO);
  }
  putS('zq_econ2', 1);
}

/** Takes the `retroAck` of a save's reply; until it names the campaign, the claim is sent again. */
export function spRetroReply(acknowledged: unknown): void {
  if (acknowledged === SP_RETRO_CAMPAIGN) {
    career.SP_RETRO = null;
    putS('zq_spretro2', { c: SP_RETRO_CAMPAIGN, done: null, ack: 1 });
  } else if (career.SP_RETRO) markUnsaved();
}
