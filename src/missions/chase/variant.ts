import type { Point } from '../../core/geometry';
import type { Car } from '../../vehicle/cars';
import type { Decision, Situation } from './thief/mind';
import type { Brain, ChaseCar } from './types';

/** How a slow thief who is held close is arrested, if not by the cuff button. */
export interface CuffRules {
  /** He must be slower than this for the countdown to begin, m/s, and may then gain so much. */
  below: number;
  gain: number;
  /** Whether he can be arrested now, and whether he can be from any lane. */
  allowed(): boolean;
  anyLane(): boolean;
  /** The countdown is over. */
  caught(): void;
}

/**
 * What a series of levels does in its own way. The chase's shared code never asks which one is played. It asks
 * `MSN.variant` for a member, and does the usual where there is none.
 */
export interface Variant {
  /** The last step of the frame. */
  step?(dt: number): void;
  /** It can change what the thief sees, and then what he has decided. */
  seen?(situation: Situation, th: Brain): void;
  decided?(decision: Decision, thief: ChaseCar, th: Brain): void;
  cuffs?: CuffRules;

  /** Called while the patrol car is drawn, in its units from its anchor. */
  onPatrolCar?(own: Car): void;
  /** Lies over the chase's other gauges. */
  hud?(): void;
  /** True when it takes a touch, or the move of a finger. */
  tap?(at: Point, finger: number | 'x'): boolean;
  move?(event: PointerEvent): boolean;
  /** The finger that it holds has lifted, or its touch was called off. */
  release?(calledOff: boolean): void;
}
