import { MPL } from '../drive/netRace';
import { prizeCarChanged } from '../garage/hooks';
import { prizeSaveProactive, prizeSyncCancel } from './hooks';
import { PRIZE } from './state';

prizeCarChanged.define(function prizeCarChanged(): void {
  if (!MPL.showPrize) return;
  prizeSyncCancel();
  PRIZE.proactiveSig = '';
  prizeSaveProactive();
});
