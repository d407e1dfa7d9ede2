/** Gradient stops from the top of the sky to the horizon. */
export type SkyColours = readonly [string, string, string, string];
/** Far hills, near hills. */
export type HillColours = readonly [string, string];
export type TreeKind = 'green' | 'pine' | 'sakura';

/** Layers of the plain renderer that a map or a Karma region switches on (`turb`: wind turbines, `dense`: a pine row). */
export type SceneFlag = 'city' | 'water' | 'bigMountain' | 'turb' | 'forest' | 'dense' | 'animals' | 'leaves';

/** The keys of the 3D maps; each is also the flag that marks its entry. */
export type Map3DKey = 'fjord' | 'bogaz3d' | 'jp3d' | 'us3d' | 'eu3d';
/** The short ids of the 3D map modules. The id `jp` is the map `jp3d`; the map key `jp` is the base Japan map. */
export type ModuleId = 'fj' | 'b3' | 'jp' | 'us' | 'eu';

export interface MapEntry extends Partial<Record<Map3DKey | Exclude<SceneFlag, 'city'>, boolean>> {
  key: 'karma' | 'jp' | 'bogaz' | Map3DKey;
  /** Already in the player's language, like `city`. */
  name: string;
  flag: string;
  /** Subtitle of the map card; off the Karma route it also switches the city silhouette on. */
  city: string;
  day: boolean;
  /** Absent on the Karma route, like `hill` and `tree`: the region blend gives them. */
  sky?: SkyColours;
  hill?: HillColours;
  tree?: TreeKind;
  land?: 'tokyo';
  mountain?: 'fuji';
  karma?: boolean;
  bridge?: boolean;
  petals?: boolean;
  village?: boolean;
}

/** What placing a level or mission on a map needs to know of it. Distances in metres from the start. */
export interface Placement {
  stations?: readonly number[];
  /** The stations as authored, kept when they are first moved. */
  _st0?: readonly number[];
  goalDist?: number;
  grade?: number;
  /** Points of [distance, grade]. */
  profile?: readonly (readonly number[])[];
  taxi?: { fares?: readonly { pick: number; drop: number }[] };
  lights?: readonly { d: number }[];
  peds?: readonly { d: number }[];
  radar?: readonly { a: number; b: number }[];
  /** The opening stretch that must be free of bridges and tunnels. */
  gyBas?: number;
  /** The window in which the heist's container is hooked. */
  gyAra?: readonly [number, number];
  /** A level of the police series ("pursuit"), which names its map in `harita`. */
  takip?: unknown;
  harita?: string;
  night?: boolean | number;
  rain?: boolean | number;
  overcast?: boolean | number;
}

/** A stretch of a route, in metres from the start of its period; `tip` is its kind. */
export interface RouteSection {
  tip: string;
  a: number;
  b: number;
}

/** The repeating route that a 3D map module publishes for placement and suspension bumps. */
export interface Route {
  /** Length of one period, m. */
  period: number;
  /** Run distance at which the period that holds `d` begins. */
  periodStart(d: number): number;
  /** Bridges are `kopru` (`gg` in the USA, `rkp` in Europe), tunnels `tunel`. */
  sections: readonly RouteSection[];
  /** Maps with a seeded start: the start offsets (m), and the hash that picks one of them from a seed. */
  starts?: { slots: readonly number[]; hash32(seed: number): number };
}

/** What every map module shows of itself to the rest of the game. */
export interface ModuleState {
  /** How far the view is inside a tunnel ("inside"), 0..1. */
  ici: number;
  route: Route | null;
  /** Loaded pictures and baked sprites; null until the module is loaded. */
  img: Record<string, unknown> | null;
  spr: Record<string, unknown> | null;
  /** The night-light canvas. */
  lc: HTMLCanvasElement | null;
  /** The warm-up context and the timer that works through its queue outside races. */
  itv: CanvasRenderingContext2D | null;
  isitT: number;
  /** Lets go of the queues, pools and light lists that only the module knows. */
  releaseOwn: (() => void) | null;
}

function unloaded(): ModuleState {
  return { ici: 0, route: null, img: null, spr: null, lc: null, itv: null, isitT: 0, releaseOwn: null };
}

/** The fjord module. `bmpBek`: bitmap decodes under way. */
export const FJ = { ...unloaded(), bmpBek: 0 };
/** The Bosphorus 3D module. `egA`: this frame's visual grade of the tunnel ramps, written by the renderer. */
export const B3 = { ...unloaded(), egA: 0 };
/** The Japan 3D module. `ger`: its cached set of needed regions. */
export const JP = { ...unloaded(), ger: null as number | null };
/** The USA module. `bas`: where on the route the run starts, m. */
export const US = { ...unloaded(), bas: 0 };
/** The Europe module. */
export const EU = { ...unloaded(), bas: 0 };

export const maps = {
  /** Index into `MAPS`; every run reset chooses it again. */
  CUR_MAP: 0,
  /** One-shot choice for the next run reset: an index, or -2 for a random map. */
  MAP_FORCE: null as number | null,
  /** The level or mission about to start ("next"); set just before the run reset and cleared right after. */
  KOPRU_SONRAKI: null as Placement | null,
  /** The coming run's night flag while its map preloads. */
  HARITA_YUKLE_GECE: null as boolean | null,
  /** Single-player night runs avoid the Japan 3D map. */
  JP_GECE_KAPALI: true,
  /** Where on the Karma route this run began, m. */
  KARMA_OFF: 0,

  /** Remote switch: no 3D maps in networked races. */
  AG3D_KAPALI: false,
  /** Night decision of a networked race, left for the next run reset. */
  AG3D_GECE: null as boolean | null,
  /** Key of the last one-time preload. */
  AG3D_ONY: '',

  /** Whether each module registered its map. */
  HARITA_FJORD_TEST: false,
  HARITA_BOGAZ_TEST: false,
  HARITA_JP3D_TEST: false,
  HARITA_US3D_TEST: false,
  HARITA_EU3D_TEST: false,
  /** Device checks: every drive is forced onto this map. */
  HARITA_FJORD_ZORLA: false,
  HARITA_BOGAZ_ZORLA: false,
  HARITA_JP3D_ZORLA: false,
  HARITA_US3D_ZORLA: false,
  HARITA_EU3D_ZORLA: false,
  /** Each module's index in `MAPS`; -1 until it registers. */
  FJORD_IDX: -1,
  BOGAZ3D_IDX: -1,
  JP3D_IDX: -1,
  US3D_IDX: -1,
  EU3D_IDX: -1,

  /** Design y of the sun on the fjord map. */
  FJ_GUNES_Y: 0,
  /** The fjord moon: its distance below the top of the road band, and its radius. */
  FJ_AY_Y: null as number | null,
  FJ_AY_R: 0,
};

/** The base Bosphorus route, m: its period, and where its bridge begins and how long it is. */
export const BOGAZ_LOOP = 3000;
export const BOGAZ_START = 400;
export const BOGAZ_LEN = 900;

/** Where a distance lies with respect to the Bosphorus bridge of its period. */
export interface BridgeState {
  on: 0 | 1;
  /** Position along the bridge, 0..1. */
  t: number;
  /** Distance within the period, m. */
  local: number;
  cycle: number;
  startM: number;
  endM: number;
  towerT: readonly [number, number];
  towerM: readonly [number, number];
  /** Set when the 3D module answered. */
  b3?: 1;
}

/** The sea is in view this far before and after the base Bosphorus bridge, m. */
export const BOGAZ_YAKLASIM = 260;
/** Parallax of the fjord's two ridges. */
export const FJ3D_P = { L1: 0.04, L2: 0.1 };

/** The tunnel echoes of the maps: `hedef` is above 0 while the car is in a tunnel. */
export const EKO = { hedef: 0 };
export const USEKO = { hedef: 0 };
export const EUEKO = { hedef: 0 };
