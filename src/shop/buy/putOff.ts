/** What was bought while a mission had lent a car arrives once the player's own is back. */

import { entsSenkron, ev } from '../../account/hooks';
import { account, CLOUD } from '../../account/state';
import { guard } from '../../core/guard';
import { deliverPutOff } from '../../missions/hooks';
import { GOREV } from '../../missions/state';
import { billGrant } from '../store/grant';
import { gemTeslimParca } from './gemDelivery';
import { gemBekYaz } from './gemMarks';

deliverPutOff.define(function deliverPutOff(): boolean {
  // Both queues are emptied and the flag is lowered before anything is delivered, so a call that
  // comes in meanwhile finds nothing to deliver a second time.
  const [parts, grants, syncWaits] = [GOREV.gemBek.splice(0), GOREV.billBek.splice(0), GOREV.entsBek];
  GOREV.entsBek = 0;
  let delivered = false;
  for (const { meta, hedef, coin, k } of parts) {
    if (!guard(gemTeslimParca, meta, hedef, coin)) continue;
    delivered = true;
    gemBekYaz(k, null);
    ev('gem_tes_sonra');
  }
  for (const grant of grants) if (guard(billGrant, grant)) CLOUD.dirty = true;
  if (syncWaits) {
    account.ENTS_SORULDU = false;
    guard(entsSenkron);
  }
  // True when at least one gem part went through; a bill grant or a sync by itself leaves it
  // false.
  return delivered;
});
