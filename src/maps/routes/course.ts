/** An endless route of regions, tunnels and overpasses. Its tables hold route metres; its lookups answer in run distance. */

import { mod } from '../../core/math';
import type { ModuleState } from '../../drive/maps/module';

/** A kind of section and its length, m. */
export type Leg = readonly [tip: string, length: number];

/** A section: its kind, its start and end (m), and its place in the route. */
export interface Section {
  tip: string;
  a: number;
  b: number;
  i: number;
}

export const newSection = (): Section => ({ tip: '', a: 0, b: 0, i: -1 });

/** The transitions ("geçiş") between regions: they have no pictures and no start slots. `ust` is an overpass. */
export const isTransition = (tip: string): boolean => tip === 'tunel' || tip === 'ust';

/** Where a route with start slots begins until a seed has chosen one, m. */
const FIRST_START = 200;

/** A region's pictures are held from so far before it, or that share of the region in between, to so far after it, m. */
const AHEAD = { metres: 1000, share: 0.6 };
const BEHIND = 160;
/** So far into a tunnel, the region before it gives way to the one after it, m. */
const TUN_TUT = 40;

/** The seed's hash that picks a start slot. Whole-number arithmetic only, so every device agrees. */
export function hash32(seed: number): number {
  let x = seed ^ 0x9e3779b9;
  x = Math.imul(x ^ (x >>> 16), 0x85ebca6b);
  x = Math.imul(x ^ (x >>> 13), 0xc2b2ae35);
  return (x ^ (x >>> 16)) >>> 0;
}

interface CourseSettings {
  state: ModuleState;
  rota: readonly Leg[];
  /** For a seeded start: each region's start slots, m from its own start. */
  starts?: Readonly<Record<string, { bas: readonly number[] }>>;
  /** For a fixed start: how far into the first section it lies, m. */
  ofs?: number;
}

export class Course {
  /** The route ("rota") and what is built from it: its period, its sections, its start slots and its kinds of region. */
  ROTA: readonly Leg[] = [];
  PER = 0;
  BOL: readonly Section[] = [];
  BAS: readonly number[] = [];
  /** A kind's place in this list is its bit in a mask of regions. */
  TIPLER: readonly string[] = [];
  /** The mask of the regions whose pictures are held; -1 has it applied anew. */
  gsig = -1;
  readonly state: ModuleState;
  private readonly starts: CourseSettings['starts'];
  private readonly ofs: number;
  private readonly scratch = newSection();

  constructor({ state, rota, starts, ofs = 0 }: CourseSettings) {
    this.state = state;
    this.starts = starts;
    this.ofs = ofs;
    this.rotaKur(rota);
    if (starts) this.basAyarla(FIRST_START);
  }

  /** Builds ("kur") all tables anew from a route, and publishes them for placement and suspension. */
  rotaKur(rota: readonly Leg[]): void {
    let period = 0;
    this.ROTA = rota;
    this.BOL = rota.map(([tip, length], i) => {
      period += length;
      return { tip, a: period - length - this.ofs, b: period - this.ofs, i };
    });
    this.PER = period;
    this.BAS = this.BOL.flatMap(({ tip, a, b }) =>
      (this.starts?.[tip]?.bas ?? []).map((offset) => a + offset).filter((slot) => slot < b),
    );
    this.TIPLER = [...new Set(rota.map(([tip]) => tip).filter((tip) => !isTransition(tip)))];
    this.gsig = -1;
    const starts = this.starts && { slots: this.BAS, hash32 };
    this.state.route = { period, periodStart: (d) => this.per(d), sections: this.BOL, starts };
  }

  /** Starts ("başlat") the route at the slot that a seed picks, and returns that slot; -1 when there is none. */
  baslat(seed: number): number {
    if (this.BAS.length === 0) return -1;
    const slot = hash32(seed) % this.BAS.length;
    this.basAyarla(this.BAS[slot]);
    return slot;
  }

  /** Sets the route metre at which a run begins. */
  basAyarla(metre: number): number {
    this.state.bas = mod(Number.isFinite(metre) ? metre : FIRST_START, this.PER);
    this.gsig = -1;
    return this.state.bas;
  }

  /** The run distance at which the period that holds `d` begins. */
  per(d: number): number {
    const { bas } = this.state;
    return Math.floor((d + bas + this.ofs) / this.PER) * this.PER - bas;
  }

  /** The section ("bölüm") at a distance. Without `out` the answer lasts until the next lookup. */
  bolum(dist: number, out = this.scratch): Section {
    const d = Number.isFinite(dist) ? dist : 0;
    const start = this.per(d);
    let found = this.BOL[0];
    for (const section of this.BOL) if (section.a <= d - start && d - start < section.b) found = section;
    return place(found, start, out);
  }

  /** The kind of section at a distance. */
  sec(d: number): string {
    return this.bolum(d).tip;
  }

  /** The section of a kind whose middle is nearest ("yakın"); null when the route has none. */
  yakin(d: number, tip: string, out = this.scratch): Section | null {
    let least = Number.POSITIVE_INFINITY;
    for (let turn = -1; turn <= 1; turn++) {
      const start = this.per(d) + turn * this.PER;
      for (const section of this.BOL) {
        const away = Math.abs(start + (section.a + section.b) / 2 - d);
        if (section.tip !== tip || !(away < least)) continue;
        least = away;
        place(section, start, out);
      }
    }
    return Number.isFinite(least) ? out : null;
  }

  /** The kind of the section so many places after another, or before it. */
  beside({ i }: Section, places: number): string {
    return this.BOL[mod(i + places, this.BOL.length)].tip;
  }

  /** How far through a tunnel a distance lies, 0..1; -1 outside. */
  tunelU(d: number): number {
    const { tip, a, b } = this.bolum(d);
    return tip === 'tunel' && a <= d && d < b ? (d - a) / (b - a) : -1;
  }

  /** The mask of the regions whose pictures are needed ("gerekli"). A `tight` one never reaches across a tunnel. */
  gerekli(d: number, tight: boolean): number {
    const here = this.bolum(d);
    const { tip, a, b } = here;
    if (isTransition(tip)) {
      const swaps = tight && tip === 'tunel';
      const next = !swaps || d - a >= TUN_TUT ? this.regionBit(here, 1, true) : 0;
      return next | (d - a < (swaps ? TUN_TUT : BEHIND) ? this.regionBit(here, -1, true) : 0);
    }
    const next = b - d < Math.min(AHEAD.metres, AHEAD.share * (b - a)) ? this.regionBit(here, 1, !tight) : 0;
    const previous = d - a < BEHIND ? this.regionBit(here, -1, false) : 0;
    return this.bitOf(tip) | next | previous;
  }

  bitOf(tip: string): number {
    return 1 << this.TIPLER.indexOf(tip);
  }

  /** The bit of the first region in a direction; 0 when a tunnel that may not be crossed comes first. */
  private regionBit(from: Section, direction: 1 | -1, acrossTunnels: boolean): number {
    for (let places = 1; places <= this.BOL.length; places++) {
      const tip = this.beside(from, direction * places);
      if (!isTransition(tip)) return this.bitOf(tip);
      if (tip === 'tunel' && !acrossTunnels) break;
    }
    return 0;
  }
}

function place({ tip, a, b, i }: Section, periodStart: number, out: Section): Section {
  out.tip = tip;
  out.a = a + periodStart;
  out.b = b + periodStart;
  out.i = i;
  return out;
}
