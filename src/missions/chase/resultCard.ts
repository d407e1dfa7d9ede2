/**
 * Draws nothing, and gives every button the same rectangle of no size, far outside the screen.
 */
export function msnDrawResult(): void {}
export const msnCardBtn = (_index: number) => ({ x: -9999, y: -9999, w: 0, h: 0 });
