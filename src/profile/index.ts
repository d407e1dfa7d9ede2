import { trophyCheck } from '../account/hooks';
import { statDayTick } from '../account/stats';
import './trophies';

const DAY_COUNTED_AFTER_MS = 1500;

export function startProfile(): void {
  setTimeout(() => {
    statDayTick();
    trophyCheck(true);
  }, DAY_COUNTED_AFTER_MS);
}
