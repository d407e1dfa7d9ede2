/*
 * Answers a change of car while `MPL.showPrize` is set: stops the waiting proof and clears
 * `proactiveSig` before calling `prizeSaveProactive`.
 */
import { MPL } from '../drive/netRace';
import { prizeCarChanged } from '../garage/hooks';
import { prizeSyncCancel } from './prizes/cancel';
import { prizeSaveProactive } from './prizes/info';
import { PRIZE } from './state';

prizeCarChanged.define(function prizeCarChanged(): void {
  if (!MPL.showPrize) return;
  prizeSyncCancel();
  PRIZE.proactiveSig = '';
  prizeSaveProactive();
});
