import { hook } from '../core/hook';
import type { BridgeState } from './state';

// What the maps' shared code asks of one map alone.

/** The Bosphorus 3D map's answer to `bridgeAt`. */
export const b3BridgeAt = hook((_dist: number): BridgeState | null => null);
/** The Bosphorus 3D map's light: `g` day, `d` rain or overcast, `n` night; null without the module. */
export const b3Mod = hook((): 'g' | 'd' | 'n' | null => null);

/** Whether the fjord's moon may show: a night without rain or overcast. */
export const fjAyAcik = hook((): boolean => false);
/** A ridge of the fjord: make it ready, get its picture, get its heights. */
export const fjKat = hook((_key: 'L1' | 'L2'): void => {});
export const fjImg = hook((_key: 'L1' | 'L2'): CanvasImageSource | null => null);
export const fjProfil = hook((_key: 'L1' | 'L2'): ArrayLike<number> | null => null);
/** The y of a ridge at a camera-space x; 1e9 where there is none. */
export const fjSirt = hook(
  (
    _profile: ArrayLike<number> | null,
    _picture: CanvasImageSource | null,
    _parallax: number,
    _baseY: number,
    _px: number,
    _x: number,
  ): number => 1e9,
);
/** The fjord's cache of baked sprites; the renderer wraps it to fade the moon's reflection. */
export const fjSpr = hook(
  (_key: string, _w: number, _h: number, _paint: (c: CanvasRenderingContext2D) => void): HTMLCanvasElement | null =>
    null,
);
