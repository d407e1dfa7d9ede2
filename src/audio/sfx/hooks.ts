import type { Point, Rect } from '../../core/geometry';
import { hook } from '../../core/hook';

/** Pauses the device's music player on entering a race and resumes it afterwards. */
export const musScreenTick = hook((): void => {});

/** The tape player's panel. */
export const drawMusUI = hook((): void => {});

/** Whether the device has a music player for the stereo. */
export const musAvail = hook((): boolean => false);

/** Whether this race hides the stereo. */
export const musHiddenForRace = hook((): boolean => false);

/** The stereo's buttons in the top bar. */
export const musRects = hook((): Record<'prev' | 'btn' | 'next', Rect> => {
  const none = { x: 0, y: 0, w: 0, h: 0 };
  return { prev: none, btn: none, next: none };
});

/** The stereo's next or previous track. */
export const musSkip = hook((_direction: 1 | -1): void => {});

/** A tap on the stereo's open window. */
export const musUiTap = hook((_g: Point, _pointerId: number): void => {});

/** Whether tunnels use the filter echo, and that echo's own watch on new dropouts (time in ms, events, seconds). */
export const tsfOn = hook((): boolean => false);
export const tskGozle = hook((_w: number, _events: number, _seconds: number): void => {});

/** The stereo's state; `p` while it plays. */
export const musSt = hook((): { p: boolean } => ({ p: false }));

/** The send into the echo of the tunnel that the car is in, if any. */
export const tpsAc = hook((): AudioNode | null => null);

/** Whether the device's music player lets its volume be set. */
export const musVolOk = hook((): boolean => false);

/** Sets that volume, 0 to 1. */
export const musSetVol = hook((_volume: number): void => {});
