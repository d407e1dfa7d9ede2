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
