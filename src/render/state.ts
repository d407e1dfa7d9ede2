import { cache } from '../shell/cache';
import { freeSoon } from '../shell/surface';

/** The renderer's lone shared values. Lengths are design units. */
export const render = {
  /** How far the zoomed view reaches beyond the left edge, measured from the car's slide. */
  FOVL: 0,
  /** How far the visible road reaches beyond the right edge, less the car's slide. */
  FOVR: 0,
  /** How far the zoomed view reaches beyond the right edge. */
  FOVRS: 0,
  /** Full-width fills of the world start this far left of the screen; the container heist widens it. */
  MSN3_BGX: 620,
  /** Extra left margin of the scenery rows during the container heist. */
  MSN3_BGL: 0,
  /** Opacity of the car-list entry being drawn: whoever sets an absolute alpha multiplies by it. */
  RC_GA: 1,
  /** Pivot y of the body's squash under torque, in car units; set by `trqRoll`. */
  TRQ_A: 0,
  /** Main switch of the light effects. */
  ISIK_ON: true,
  /** Switch of the tail-lamp halos that hug a car's silhouette. */
  HALE_ON: true,
  /** Whether the landmark being drawn stands in daylight. */
  _lmDay: false,
};

/** The race camera: closer at a crawl, wider at speed, shifted towards the centre at a standstill. */
export const FOV = {
  /** The player's setting. */
  on: true,
  /** Zoom; above 1 is closer. */
  z: 1,
  /** Seated for the current scene. Clear it and the next step jumps straight to its targets. */
  act: false,
  /** Shift of the picture to the right, its velocity per second and its filtered target. */
  dx: 0,
  vx: 0,
  px: 0,
  /** Speed after hysteresis, m/s. */
  vh: 0,
  /** Shift of the anchor towards a watched car. */
  ao: 0,
};

/** What the world being drawn looks like; worked out at the start of every race frame. */
export const scene = {
  /** Distance (m) and speed (m/s) that the view follows: the own car's, or the watched one's. */
  viewDist: 0,
  viewSpeed: 0,
  kmhF: 0,
  /** Scroll position in design units. */
  px: 0,
  /** 0, or a winter level's 1 (snow) or 2 (snow storm). */
  WIN: 0,
  RAIN: false,
  /** A drag strip. */
  DRG: false,
  /** The night sky: night outside winter. */
  NIGHT_ON: false,
  /** A night frame: gets the veil and the lamp queue, also on a winter level that asks for night. */
  isNight: false,
  DAY: true,
  /** Japan in rain: open sea without a coast. */
  JPR: false,
  /** The low scenery tier. */
  LOQ: false,
  /** This frame's vertical camera shake. */
  camShakeY: 0,
  /** How far the tow truck has pulled the own car to the right. */
  towOff: 0,
  /** Other cars drive with their headlamps on: at night and in rain. */
  nightNow: false,
  /** It rains or snows, and the mouth of a tunnel is in sight. */
  atMouth: false,
};

/** Left, top, right and bottom of a car's drawing in camera space. */
export type Box = [x0: number, y0: number, x1: number, y1: number];

/** One car of the lane view's draw list. */
export interface CarEntry {
  /** Depth key: the lane, fractional during a change. */
  ln: number;
  /** Set on the own car. */
  own?: boolean;
  /** Used to find the cars that cover the own car; without one a car never fades. */
  box?: Box | null;
  /** The car's lasting record, which keys its fade across frames. */
  st?: object | null;
  /** Opacity that it fades to while it covers the own car. */
  gA?: number;
  /** Opacity of this frame, written by the fade step. */
  ga?: number;
  /** Called on the entry, so pooled entries can share one function and read `this`. */
  draw(): void;
}

/** The cars of the lane view, rebuilt every frame. */
export const RCARS: CarEntry[] = [];

/** Opacity of traffic and of rivals by lane: no dimming with depth. */
export const LANE_DIM = [1, 1, 1, 1];
export const LANE_DIM2 = [1, 1, 1, 1];

/** The moon (ay) of this frame, in screen units before the zoom. */
export const AYG = {
  on: 0,
  x: 408,
  y: 0,
  r: 14,
  /** Share of the disc that the fjord's ridges leave visible. */
  v: 1,
  /** Ridge heights in five columns across the disc; 1e9 is no ridge. */
  t: [1e9, 1e9, 1e9, 1e9, 1e9],
};

/** What the storm sky (gök) is asked to show. */
export interface StormSky {
  /** Top, height and width of the sky band. */
  y0: number;
  h: number;
  w: number;
  /** Game time, s. */
  t: number;
  /** How far the nearest cloud deck has drifted. */
  drift: number;
  night: boolean;
  /** A storm rather than a plain overcast. */
  rain: boolean;
  /** 1 at a lightning strike, falling to 0. */
  fl: number;
  /** Screen x and shape seed of the bolt. */
  bx: number;
  seed: number;
  /** Effects level. */
  q: number;
}

/** Where and how the storm's sky ("gök") is drawn in this frame. */
export const gokO: StormSky = {
  y0: 0,
  h: 1,
  w: 1,
  t: 0,
  drift: 0,
  night: false,
  rain: false,
  fl: 0,
  bx: 0,
  seed: 0,
  q: 1,
};

/** Baked trees by type, variant and season; null marks a failed bake. Emptied when memory is short. */
export const TREE_SPR = cache<string, HTMLCanvasElement | null>({ scope: 'drive', free: freeSoon });

/** What the own car's visual suspension shows. Lengths are car units. */
export const TSUS = {
  /** Lift of the front and the rear wheel. */
  f: 0,
  r: 0,
  /** The body's bounce, down the screen, and its pitch in radians, nose up. */
  b: 0,
  p: 0,
  /** The body sits low, over (üst) the tyres. */
  ust: false,
};

/** The own car's bonnet on the screen, and the game time at which it was drawn there. */
export const CARSCR = { x: 0, y: 0, t: -9 };

/** The own car in camera space: where the rear and the front tyre touch the road, the rear bumper's x, the car's scale. */
export const CARWHL = { rx: 0, ry: 0, fx: 0, fy: 0, bx: 0, s: 1, t: -9 };
