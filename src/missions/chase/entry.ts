/** The police chase's code, which comes behind the first menu. */

import { loadHints } from './hints';
import { msnTtsVoice } from './sound/radio';

export { spPolisBasla } from './career';
export { chase, policeSeries } from './mode';
export { msnWin } from './outcome';
export { msnStart } from './start';

export function open(): void {
  msnTtsVoice();
  loadHints();
}
