import { bridges } from './bridges';

/**
 * In a plain browser its own back button, or a phone's back gesture, stands in for the native shell's: one spare
 * entry in the history catches it. Call it before the stand-ins exist, since it tells the native shell by its bridges.
 */
export function lendBackButton(): void {
  if (bridges.ZQUPD || bridges.ZQDIAG) return;
  const keepSpareEntry = () => {
    if (history.state !== 'game') history.pushState('game', '');
  };
  // Browsers skip an entry that was added without the player's doing.
  for (const type of ['pointerup', 'keyup']) window.addEventListener(type, keepSpareEntry);
  window.addEventListener('popstate', () => {
    if (history.state === 'game') return;
    if (bridges.zqBack?.()) history.forward();
    else history.back();
  });
}
