import { NICK } from '../account/state';

const STAND_IN = 'PILOT';

/** Nothing asks for a name without a server, but the first run waits for one: without a stored name, a stand-in. */
export function loadStandInName(): void {
  NICK.n ||= STAND_IN;
}
