/** A search that goes on while the player is elsewhere. */

import { MP } from '../../drive/racers';
import { _L } from '../../i18n/text';
import { onScreen } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import type { ScreenName } from '../../shell/state';
import { showMsg } from '../../vehicle/message';
import { LIG_ONAY, LIG3Q } from '../state';
import { lig3SearchCancel } from './search';

/** Where it may not go on ("yasak": forbidden). */
const LIG3_BG_YASAK: readonly ScreenName[] = ['game', 'dyno', 'intro'];

const lig3BgOk = (): boolean => !onScreen(...LIG3_BG_YASAK);

/** Ends it once the queue has let go of the player, or he drives. */
export function lig3BgTick(): void {
  if (!LIG3Q.bg) return;
  if (!MP.searching && !LIG_ONAY.on) {
    LIG3Q.bg = false;
  } else if (MP.active) {
    lig3SearchCancel();
  } else if (!lig3BgOk()) {
    lig3SearchCancel();
    showMsg(_L('Lig araması durduruldu — araç sürmeye geçtin.'), INK.orange, 2.6);
  }
}
