import type { Tuning } from '../vehicle/fitted';
import type { Upgrades } from '../vehicle/state';

/** The player's own car, put aside while a mission lends another. */
export interface Loan {
  car: string;
  /** The lent (ödünç) car, and the gears that it came with. */
  ode: string;
  o: { gt?: Tuning };
  upg: Upgrades;
  /** The fitted variant of each body slot. */
  body: Record<string, number | undefined>;
  /** Damage, broken piston, cracked block, the damage last saved, and its warning. */
  dmg: number;
  pb: boolean;
  bc: boolean;
  dsa: number;
  dw: boolean;
  neon: number;
  /** The player's own tuning under the lent car's key. */
  gt: Tuning | undefined;
}

export type LogEntry = [name: string, time: number];

/** A mission's phases and events. */
export interface MissionLog {
  ph: LogEntry[];
  ev: LogEntry[];
}

/** How any mission has ended. */
export interface MissionResult {
  ok: 0 | 1;
  t: number;
  hp: number;
  rank: string;
  why?: string;
  how?: string;
  method?: string;
  P?: number;
  rear?: number;
  sqb?: number;
  civ?: number;
  miss?: number;
  perfect?: number;
  copCrash?: number;
  civCrash?: number;
  /** Seconds on the heist's catch timer. */
  catchT?: number;
}
