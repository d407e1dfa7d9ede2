import { isRecord } from '../core/json';
import { getS } from '../shell/storage';
import { NICK } from './state';

const STAND_IN = 'PILOT';
const LONGEST = 20;

/** Nothing asks for a name without a server, but the first run waits for one: the stored name, or a stand-in. */
export function loadStandInName(): void {
  const stored = getS('zq_nick');
  NICK.n ||= (isRecord(stored) && typeof stored.n === 'string' && stored.n.slice(0, LONGEST)) || STAND_IN;
}
