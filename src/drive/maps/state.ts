/** What a map is, what placing a level on one needs to know, and which one is driven. */

/** Gradient stops from the top of the sky to the horizon. */
export type SkyColours = readonly [string, string, string, string];
/** Far hills, near hills. */
export type HillColours = readonly [string, string];
export type TreeKind = 'green' | 'pine' | 'sakura';

/** Layers of the plain renderer that a map or a Karma region switches on (`turb`: wind turbines, `dense`: a pine row). */
export type SceneFlag = 'city' | 'water' | 'bigMountain' | 'turb' | 'forest' | 'dense' | 'animals' | 'leaves';

/** The keys of the 3D maps; each is also the flag that marks its entry. */
export type Map3DKey = 'fjord' | 'bogaz3d' | 'jp3d' | 'us3d' | 'eu3d';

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
  winter?: boolean | number;
}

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
};
