import { loadAvatar } from './avatars';
import { loadFavourites } from './favourites';
import { trophyCheck } from './hooks';
import './legacyPlayer';
import { loadNick } from './nickname';
import './saveWait';
import './screens/card';
import './screens/picker';
import './screens/trophyList';
import './settings/screen';
import { loadStats, statDayTick } from './stats';

const DAY_COUNTED_AFTER_MS = 1500;

/** Before the garage, which starts the count of earnings. */
export function loadProfile(): void {
  loadNick();
  loadAvatar();
  loadStats();
  loadFavourites();
}

export function startProfile(): void {
  setTimeout(() => {
    statDayTick();
    trophyCheck(true);
  }, DAY_COUNTED_AFTER_MS);
}
