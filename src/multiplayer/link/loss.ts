import { playNetNote } from '../../drive/cardMessage';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { _L } from '../../i18n/text';
import { PLAY_NET } from '../../shell/state';
import { anyMatch } from '../matches';
import { ligEndClearControls } from '../race/controls';
import { mpBackToLobby } from '../race/exit';
import { mpPayout } from '../race/pay';
import { MPN } from '../state';
import { racingOnline } from './quality';

/** Ends a race whose link is lost, once. */
export function mpNetLost(): void {
  if (MPN.lost || !racingOnline()) return;
  MPN.lost = MPN.warn = true;
  // The next start has to find the server first.
  PLAY_NET.at = Number.NEGATIVE_INFINITY;
  if (!anyMatch('linkLost')) {
    ligEndClearControls();
    mpPayout();
    MP.code = '';
    mpBackToLobby();
    MPL.err = _L('Bağlantı kesildi');
  }
  playNetNote(_L('Bağlantı kesildi'));
}
