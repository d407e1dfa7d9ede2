/** What a mode can add to the race's picture, or change in it. */

import type { Car } from '../vehicle/cars';
import type { Traffic } from './types/traffic';

/** The places in the race's picture that a mode can draw into, back to front. */
export type Slot =
  /** Over the map's sky, fixed to the screen. */
  | 'sky'
  /** Paints nothing, but may add entries to `RCARS`, which are then sorted by depth with the cars. */
  | 'amongCars'
  /** In camera space, on the lane road: under oil and smoke, between those and the cars, and over the cars. */
  | 'onRoad'
  | 'underCars'
  | 'overCars'
  /** Fixed to the screen and clipped to the road band: over the speedometer, under the rain. */
  | 'gauges'
  /** Over the road band, under the controls. */
  | 'overWorld'
  /** Over everything, result cards included. */
  | 'hud';

/** The view stands in `scene` of the renderer. */
export type Layer = () => void;

/** A mode's hand on the camera. Lengths are design units. */
export interface ModeCamera {
  /** Whether it directs the zoom just now: faster than usual, and whatever the player's setting. */
  directs?(): boolean;
  /** The zoom to head for, in place of the usual one. */
  zoom?(usual: number): number;
  shiftX?(): number;
  shiftY?(): number;
  /** This frame's vertical shake. */
  shake?(): number;
  /** It slides the picture far to the right itself: the car is not centred at a standstill. */
  slides?: boolean;
  /** The height of the bars over the road band's upper and lower edge. Nothing is painted under them. */
  bars?(): number;
  /** Widens the left margins of the world, which have just been given their usual values. */
  widenView?(): void;
  /** Go round all drawing of the world, also while the mode is off, and also when that fails. */
  open?(): void;
  close?(): void;
}

/** What a mode does with the own car on the lane road. (x, y) is the car's anchor. */
export interface OwnCarLook {
  /** Whether it is rolling over: it must not blink after a hit, and its wheels throw up nothing. */
  rolling?(): boolean;
  /** Transforms the context before anything of the car is drawn. */
  transform?(groundY: number): void;
  /** True when it has drawn the car itself. */
  draw?(x: number, y: number, groundY: number, scale: number): boolean;
  /** Behind the car and over it; a map's jump does not lift them. */
  behind?(x: number, y: number): void;
  over?(x: number, y: number): void;
}

/** What a mode does to the car's instruments. */
export interface Instruments {
  /** Draw the speedometer, the tachometer, and the column of fuel and temperatures, each by `draw`. */
  speedometer(draw: () => void): void;
  tachometer(draw: () => void): void;
  column(draw: () => void): void;
  /** What the dial at `x` shows for a value, on a scale from `lo` to `hi`. */
  reading(x: number, value: number, lo: number, hi: number): number;
}

/** How a mode draws its own vehicles. Every mode is asked about every vehicle, and knows its own by their records. */
export interface CastLook {
  /** True when it has drawn the vehicle itself. */
  draw?(vehicle: Traffic, x: number, position: number): boolean;
  /** In the car's own frame: before its body, and over it. `body` is the picture that was drawn. */
  transform?(vehicle: Traffic, scale: number, car: Car): void;
  dress?(vehicle: Traffic, scale: number, car: Car, body: HTMLCanvasElement): void;
  /** In camera space, over the car. */
  effects?(vehicle: Traffic, x: number, y: number, scale: number, car: Car): void;
}
