import { cache } from '../shell/cache';
import { freeSoon } from '../shell/surface';
import type { Pixels } from './pixels/image';

// Lengths are base pixels, the pixels of a car's own side picture, unless a line says otherwise.

/** The parts that a car's picture is made of, by their variant; 0 is stock. */
type PartVariants = Record<
  'kit' | 'trunk' | 'rfender' | 'shell' | 'skirt' | 'hood' | 'ffender' | 'rbump' | 'fbump' | 'wheels',
  number
>;

/** Everything that decides how a car looks. */
export interface Look extends PartVariants {
  car: string;
  /** Index into `PAINTS`; 0 is the factory paint. */
  paint: number;
  /** Which of the car's three factory colours paint 0 is; null leaves the body as white as its picture. */
  factoryColour: number | null;
  wing: number;
  exhaust: number;
  skin: string | null;
  /** The engine runs, so pop-up lamps are raised. */
  running: boolean;
}

/** A wheel of a finished sprite. */
export interface WheelGeo {
  cx: number;
  cy: number;
  /** Radius of the tyre, and of the rim disc that turns; 0 for no disc. */
  rT: number;
  rS: number;
  /** A skin's own wheel: its caliper is split off the disc and stands still. */
  kal?: boolean;
}

/** A rim with the gaps between its spokes punched out. */
export interface HoledRim {
  cv: HTMLCanvasElement;
  /** The rim's radius, and the brake disc's as a share of it. */
  hr: number;
  dr: number;
}

/** A round cut-out of a wheel, drawn as a square of half side `r` around the hub. */
export interface Disc {
  cv: HTMLCanvasElement;
  r: number;
  /** Its holed copy; null when it can't have one, absent until that was tried. */
  kd?: HoledRim | null;
}

/** A piece of fender that is drawn over a turning wheel. */
export interface FenderPatch {
  cv: HTMLCanvasElement;
  x0: number;
  y0: number;
  w: number;
  h: number;
}

/** A car's picture at the size at which it is drawn, with a disc for each tyre and rim. */
export interface SpriteSet {
  /** Its pixels per base pixel. */
  k: number;
  body: HTMLCanvasElement;
  tires: (Disc | null)[];
  rims: (Disc | null)[];
  /** The fixed calipers of a skin's own wheels. */
  kals: (Disc | null)[];
  /** The value of `SPR_USE` at its last use, and the bytes it holds. */
  used: number;
  b: number;
  /** Its fender patches, once they are made. */
  _fo: FenderPatch[] | null;
}

/** The finished picture of a car other than the player's. */
export interface PeerComposite {
  /** Car id, "@" and look string; null when it is to be composed again. */
  key: string | null;
  /** Tells its sprite sets from those of another picture with the same key. */
  spriteKey: string;
  /** `PEER_W` wide, traffic often less; without background. */
  cv: HTMLCanvasElement;
  /** A bigger copy, for the showroom only; may be released at any time. */
  hi: HTMLCanvasElement | null;
  ok: true;
  /** The radius around each hub that is clear of the body. The paints of one traffic car share the list, and their rims. */
  ws: readonly number[];
  /** It wears a skin with wheels of its own. */
  gt: boolean;
  /** The value of `PEER_USE` at its last use. */
  u: number;
}

/** A traffic car cut out but not yet painted. */
export interface TrafficBase {
  pixels: Pixels;
  ws: readonly number[];
}

export const carart = {
  /** The pictures that the player's car was last composed from. */
  COMP_USES: null as ReadonlySet<string> | null,
  /** Wall time at which the first and the latest of them arrived late, ms; 0 when none has. */
  COMP_DIRTY: 0,
  COMP_DIRTY_T: 0,
  /** Compose again although the key is the same. */
  COMP_RETRY: false,

  /** The drive sprite: the player's car at full size, without background; there once `composeRoad()` has answered true. */
  RCOMP: null! as HTMLCanvasElement,

  /** Use counters of `SPR_CACHE` and `PEER_COMP`. */
  SPR_USE: 0,
  PEER_USE: 0,
  /** Wall time of the last composition of another car, ms. */
  PEER_LAST_T: 0,
  /** When any car was last worked on, monotonic ms; null once the workshop has been cleared. */
  composedAt: null as number | null,
  /** For the performance log: depth of compositions under way, and of those that run outside a frame. */
  CMP_NEST: 0,
  CMP_OUT: 0,
  /** Zoom of the garage photo; below 1 the car is drawn smaller and in slight perspective. */
  VIEW_ZOOM: 1,
};

/** Width of other cars' pictures, pixels. */
export const PEER_W = 480;

/** An entry that has gone unused for this many uses of its cache is one that the race has left behind. */
const STALE = { sprites: 256, composites: 600 };

/** Sprite sets by their key, "|" and their scale. */
export const SPR_CACHE = cache<string, SpriteSet>({
  scope: 'drive',
  // The collector would free hundreds of them in one frame.
  free({ body, tires }) {
    freeSoon(body);
    for (const tyre of tires) if (tyre) freeSoon(tyre.cv);
  },
  spare: (set) => carart.SPR_USE - set.used > STALE.sprites,
});
/** Other cars by uid. */
export const PEER_COMP = cache<string, PeerComposite>({
  scope: 'lasting',
  spare: (peer) => carart.PEER_USE - peer.u > STALE.composites,
});
/** Traffic bases by car, oldest first. */
export const TRF_TAB = cache<string, TrafficBase>({ scope: 'offChip', limit: 10 });
/** Kits with their colours flattened, by picture name, oldest first. */
export const KIT_DUZ_C = cache<string, HTMLCanvasElement>({ scope: 'offChip', limit: 4 });
