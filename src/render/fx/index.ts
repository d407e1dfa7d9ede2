/*
 * Loads the stored skin effect choices, and calls `pfxKapat` on leaving the page.
 */
import { loadSkinEffects } from './skins/effects';
import { pfxKapat } from './skins/police';

export function loadEffects(): void {
  loadSkinEffects();
}

export function startEffects(): void {
  addEventListener('pagehide', () => pfxKapat());
}
