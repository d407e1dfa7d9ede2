import { msnWin } from '../outcome';

export function msnCineStart(): void {
  msnWin();
}
export function msnCineTick(_dt: number): void {}
export function msnCineHud(): void {}
export const msnCineSkip = (): boolean => false;
export const msnCineSkipRect = () => ({ x: 0, y: 0, w: 0, h: 0 });
