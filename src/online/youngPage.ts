/** A page counts as "young" for its first `ms`, unless the player has acted; `n` counts his actions. */
export const GENC = { ms: 10_000, n: 0 };

/** Notes an "action" of the player: a touch, a key, the back button. */
export function gencEylem(): void {
  GENC.n++;
}

/** Listens on the whole page and before everybody else, since splash and overlays keep their touches from the game. */
export function countActions(): void {
  for (const type of ['pointerdown', 'touchstart', 'keydown']) {
    window.addEventListener(type, gencEylem, { capture: true, passive: true });
  }
}
