/** The ways in which a player can reach the game. The hour's steps know nothing else of them. */
import type { Point } from '../../src/core/geometry';
import type { Game } from '../../tests/bench';

export interface Input {
  /** The window that goes with it, unless another is asked for. */
  window: { width: number; height: number; ratio: number; phone?: boolean };
  /** The name in the page of the hands that drive (`tests/bench/hands.ts`). */
  hands: string;
  /** A press on a button and its end, in design units. */
  down(game: Game, at: Point): Promise<void>;
  up(game: Game, at: Point): Promise<void>;
}

export const TOUCH: Input = {
  window: { width: 844, height: 390, ratio: 2, phone: true },
  hands: 'FINGERS',
  down: (game, { x, y }) => game.down(x, y),
  up: (game, { x, y }) => game.up(x, y),
};

/** The buttons are pressed with the same pointer that drives. */
export const DESK: Input = {
  window: { width: 1600, height: 900, ratio: 1 },
  hands: 'KEYS_AND_MOUSE',
  down: (game, at) => game.eval(`KEYS_AND_MOUSE.mouseDown(${JSON.stringify(at)})`),
  up: (game) => game.eval('KEYS_AND_MOUSE.mouseUp()'),
};
