/** What the player is in the middle of, and so what the cloud save must leave for later. */

import { garCekErtele } from '../../account/hooks';
import { levelOver } from '../../drive/level';
import { MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { INV, LIG_ONAY, LIG3Q, PRIZE } from '../../league/state';
import { gorevGecis } from '../../missions/daily/gates';
import { gorevKalkan } from '../../missions/shield';
import { onScreen } from '../../shell/navigation';
import { pinvPopupActive } from '../presence/invitation';

/** A mission is under way, or about to be. */
export const inMission = (): boolean => gorevKalkan() || gorevGecis();

const playsOnline = (): boolean => MP.active || MP.searching || LIG3Q.on || LIG_ONAY.on || PRIZE.active;
const racesOrMeets = (): boolean => onScreen('game', 'mplobby', 'mproom', 'mplb') || playsOnline();

/** Too busy ("meşgul") for a quick push. A level's save leaves from its result card. */
export const cloudHizliMesgul = (): boolean => playsOnline() || MPR.on || (onScreen('game') && !levelOver());

/** A restart would cut a race, a room or an invitation short. */
export const restartWouldDisturb = (): boolean => racesOrMeets() || pinvPopupActive() || INV.list.length > 0;

garCekErtele.define(() => inMission() || racesOrMeets() || onScreen('ghost') || MPR.on);
