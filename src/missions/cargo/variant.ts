import type { Point } from '../../core/geometry';
import type { Wreck } from '../../crash3d/police/state';
import type { Traffic } from '../../drive/types/traffic';
import type { AttackSettings } from './police.data';
import type { Difficulty, PoliceCar } from './types';

/**
 * What a run does in its own way: the daily flight, or a level of the fugitive series. The mission's shared code never
 * asks which of them is played. It asks `KU.variant` for a member, and does the usual where there is none.
 */
export interface Variant {
  /** No plane comes: the escape ends on the road, and the radio is silent. */
  noPlane?: boolean;
  /** The police have no harpoon. */
  noHarpoon?: boolean;
  /** In place of the stored choice. */
  difficulty?: Difficulty;

  // The police
  /** What they are good for, in turn. */
  kinds?: readonly number[];
  /** How they attack the player's front, and the factor on the wait between two attacks, for the usual one. */
  attack?: AttackSettings;
  attackPause?(usual: number): number;
  /** Whether they overlook a civilian. */
  overlooked?(civilian: Traffic): boolean;
  /** They run into something only where they can be seen themselves. */
  crashInSight?: boolean;
  /** The lane that one of them takes, of the one that its role wants. */
  laneFor?(car: PoliceCar, lane: number, position: number): number;
  /** True when a hit that would crash one does not; `atOnce` is one that leaves no time for a skid. */
  spares?(car: PoliceCar, atOnce: boolean): boolean;
  /** One crashes. True when it does so at once, without a skid. */
  crashing?(car: PoliceCar): boolean;
  /** It has become a wreck, or has found no place among them. */
  wrecked?(car: PoliceCar, wreck: Wreck | null): void;

  // What lies over the road
  title?(): string;
  /** The card that ends the run, in place of the last message. */
  card?(): void;
  /** Whether it takes a touch; null leaves that to the mission. */
  tap?(at: Point, finger: number): boolean | null;
}
