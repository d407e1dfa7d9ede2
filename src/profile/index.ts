/*
 * Starts the player's profile at launch: the name question, then the consent, and 1.5 seconds
 * later the day's count and a trophy check. The bare import of the feedback module is needed for
 * its effect, as loading it defines its hook.
 */
import { trophyCheck } from '../account/hooks';
import { statDayTick } from '../account/stats';
import { startConsent } from './consent/overlay';
import './feedback';
import { startNamePrompt } from './namePrompt';
import './trophies';

const DAY_COUNTED_AFTER_MS = 1500;

export function startProfile(): void {
  startNamePrompt();
  startConsent();
  setTimeout(() => {
    statDayTick();
    trophyCheck(true);
  }, DAY_COUNTED_AFTER_MS);
}
