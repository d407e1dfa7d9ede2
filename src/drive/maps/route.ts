/** Where a map's bridges and tunnels lie. */

/** A stretch of a route, in metres from the start of its period; `tip` is its kind. */
export interface RouteSection {
  tip: string;
  a: number;
  b: number;
}

/** The repeating route that a map publishes for placement and for the suspension's bumps. */
export interface Route {
  /** Length of one period, m. */
  period: number;
  /** Run distance at which the period that holds `d` begins. */
  periodStart(d: number): number;
  /** A changed route needs a new list: what has been worked out from it is kept until then. */
  sections: readonly RouteSection[];
  /** Maps with a seeded start: the start offsets (m), and the hash that picks one of them from a seed. */
  starts?: { slots: readonly number[]; hash32(seed: number): number };
}

/** How a map's sections are to be read. */
export interface RouteKind {
  /** 1 to 5 the 3D maps in network order, 6 the base Bosphorus. */
  tip: number;
  /** The kinds of section that count as bridges, on which the road is flat, and as tunnels. */
  bridges: readonly string[];
  tunnels: readonly string[];
  /** Metres from a bridge's start and end to its end joints, where they lie further in than usual. */
  joints?: { entry: number; exit: number };
  /** Towers, as shares of a bridge's length: no expansion joint lies at their feet. */
  towers?: readonly number[];
}
