import type { Hit } from '../../../crash3d/body/body';
import type { Pose } from '../../../crash3d/pose';
import type { SideRoll } from '../../../crash3d/timeline/sideRoll';
import type { Traffic } from '../../../drive/types/traffic';

/** The head-on crash that has ended a chase. */
export interface HeadOn {
  /** Seconds since then; the closing speed and the patrol car's own, m/s. */
  t: number;
  dv: number;
  v0: number;
  /** It is thrown about, or crushed. */
  tip: 'dik' | 'ezil';
  geo: Hit;
}

/** How that crash is shown. It stays when it is over, so that the wreck lies behind the result. */
export interface PlayerCrash {
  /** A scripted flip, a rigid body, a crush, or a police wreck. */
  readonly tip: 'dik' | 'fizik' | 'ezil' | 'ku';
  /** It still moves. */
  on: boolean;
  /** It is drawn in place of the car. */
  readonly vis: boolean;
  step(dt: number): void;
  /** The car's anchor, its lane's ground and its scale there. False if it can no longer be drawn. */
  draw(x: number, y: number, ground: number, scale: number): boolean;
}

/** The thief's rollover. */
export interface ThiefRoll {
  on: boolean;
  t: number;
  st: SideRoll;
  pz: Pose;
  tr: Traffic;
  /** The times of its landings, and the next of them; the smoke that it owes. */
  tem: number[];
  ti: number;
  smT: number;
  /** It is drawn in 3D. */
  d3: boolean;
}
