/** A device that also runs the daily mission's service, from a menu and a screen that draw nothing. */
import { gorevKuyrukTick } from '../../../src/missions/daily/queue';
import { gorevDurumOto } from '../../../src/missions/daily/status';
import { onScreen } from '../../../src/shell/navigation';
import { start as startSaves } from './game';

export { takeAdResult } from '../../../src/ads/rewarded';
export { KU } from '../../../src/missions/cargo/state';
export { MSN } from '../../../src/missions/chase/state';
export { loadMissionCode } from '../../../src/missions/code';
export * from '../../../src/missions/daily/doubling';
export * from '../../../src/missions/daily/gates';
export * from '../../../src/missions/daily/queue';
export * from '../../../src/missions/daily/start';
export * from '../../../src/missions/daily/status';
export { FETCHED } from '../../../src/missions/fetched';
export * from '../../../src/missions/report';
export { GOREV } from '../../../src/missions/state';
export * from './game';

/**
 * Passing time in the world fires each frame in its turn, so a minute of it runs 240 of them.
 */
const FRAME_MS = 250;

/**
 * The menu runs both, the status before the queue. The mission's own screen runs the queue alone,
 * and other screens run neither.
 */
function frame(): void {
  if (onScreen('menu')) gorevDurumOto();
  if (onScreen('menu', 'gorev')) gorevKuyrukTick();
}

/**
 * The saves are loaded before the first frame, which comes only after a whole interval.
 */
export function start(): void {
  startSaves();
  setInterval(frame, FRAME_MS);
}
