import type { Point, Rect } from '../../core/geometry';
import type { Drag } from '../../shell/state';

/** The finger that owns the screen's gestures. */
export interface Press extends Drag {
  pid: number;
  /** It began in the level list, not on the cards. */
  lv: boolean;
  /** Where it began, with the carousel's position and the pages' offset then. */
  x0: number;
  y0: number;
  p0: number;
  ofs0: number;
  /** It has become a drag. */
  moved: boolean;
  /** Its latest point; x and time (ms) of its latest move; its smoothed speed in units per ms. */
  g: Point;
  lx: number;
  lt: number;
  vx: number;
}

/** The fill that runs across level `j` on page `pg`, `p` of the way. */
interface Fill {
  j: number;
  pg: number;
  p: number;
}

/** A press on a level's row `r`, held since `t0` (ms). */
export interface Hold extends Fill {
  m: Press;
  r: Rect;
  t0: number;
}

/** The career screen's view. */
export const LVW = {
  /** The chapter cards, or the level list. */
  gor: 'kart' as 'kart' | 'seviye',
  /** The carousel's position, a fractional chapter index, and the chapter that it is heading for. */
  p: 0,
  hedef: 0,
  drag: null as Press | null,
  /** Game time at which the view opened. */
  t0: 0,
  /** How many of the chapter's levels had been seen when its list opened. */
  snap: 0,
  /** The page that is being looked at, for how many seconds, and whether it has counted as seen. */
  pgKey: '',
  listT: 0,
  listOk: false,
  /** The running hold, and the fill that drains after a cancelled one. */
  hold: null as Hold | null,
  holdVis: null as Fill | null,
  /** How far the pages are pulled sideways. */
  lpOfs: 0,
};

/** The nitro that the tube shows, on its way to the stock. */
export const LVNOS = { disp: null as number | null };
