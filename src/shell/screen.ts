/** What a screen is, and what a window over it is. `app/screens.ts` and `app/windows.ts` list them all. */

import type { Point } from '../core/geometry';
import type { ScreenName } from './state';

/** One screen is on show at a time. It gets what no window has taken. */
export interface Screen {
  /** Called by `go`, on every way in and out, when `shell.SCREEN` is already the new screen. */
  enter?(): void;
  leave?(): void;
  /** Polls, timers and motion, before each drawing. */
  step?(dt: number): void;
  draw(): void;
  /** What it shows of itself, such as a tab: each opens as a screen does, with its pictures made before it is seen. */
  view?(): string;
  /** True when the finger has taken hold of something to drag; it then taps only if it lifts where it landed. */
  grab?(at: Point, finger: number): boolean;
  tap(at: Point, finger: number): void;
  /** The mouse wheel has turned. */
  scroll?(turn: WheelEvent, at: Point): void;
  /** What keys do here, by their lower-case names. */
  keys?: Record<string, () => void>;
  /** The phone's back button. Unless this answers true, it leads to the screen before. */
  back?(): boolean;
}

/**
 * Something that lies over one or more screens: a dialog, a notice, a banner. Each answer to an input tells whether
 * the window has used it up; if not, it goes on to the windows below and to the screen.
 */
export interface Window {
  /** The screens that it can lie over; all, unless given. */
  over?: readonly ScreenName[];
  /** Unless this is given, the window is always asked, and its functions test for themselves. */
  open?(): boolean;
  /** Polls, timers and the check that opens it: runs on its screens, open or not. Like `draw`, never in a race. */
  step?(dt: number): void;
  draw?(): void;
  grab?(at: Point, finger: number): boolean;
  tap?(at: Point): boolean;
  scroll?(turn: WheelEvent): boolean;
  key?(name: string): boolean;
  back?(): boolean;
  /** Whether the wheel and the keys, except Escape, are kept from all that lies below. */
  covers?(): boolean;
  /** What it takes never reaches the game: a key is not held, a touch is not counted and wakes no sound. */
  barrier?: true;
  /** There is no way round it: a back press that it does not use is the native shell's, which may close the app. */
  compulsory?: true;
}

/** The member of a window that swallows every such input, or covers whenever it is open. */
export const always = (): true => true;

/** Makes an action the member of a screen or window that uses up every such input. */
export function taking<A extends unknown[]>(act: (...input: A) => unknown): (...input: A) => true {
  return (...input) => {
    act(...input);
    return true;
  };
}
