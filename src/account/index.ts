import { loadAvatar } from './avatars';
import { loadNick } from './name';
import { loadStats } from './stats';

/** Before the garage, which starts the count of earnings. */
export function loadAccount(): void {
  loadNick();
  loadAvatar();
  loadStats();
}
