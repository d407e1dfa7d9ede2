/** A scene car's small picture. `hoodImg`: it shows the open hood; `cached`: it came from the store. */
export interface Thumbnail {
  cv: HTMLCanvasElement | HTMLImageElement;
  hoodImg: boolean;
  cached: boolean;
}

/** A puff of smoke: its place in the front row's world, its velocity, and its age in seconds. */
interface Puff {
  x: number;
  y: number;
  vx: number;
  vy: number;
  t: number;
}

export interface Walker {
  x: number;
  y: number;
  speed: number;
  dir: 1 | -1;
  phase: number;
  jacket: number;
}

/** A neon sign of the sky layer: centre, radius of its glow, colour, and the phase of its flicker. */
export interface Sign {
  x: number;
  y: number;
  r: number;
  c: string;
  ph: number;
}

/** The phases of the drag race. */
export const WAITING = 0;
export const APPROACH = 1;
export const RUN = 2;

/** The living car park behind the menus. */
export const MEET = {
  /** Thumbnails by car index. */
  th: [] as (Thumbnail | undefined)[],
  /** Game time of the last frame. */
  lt: 0,
  /** Seconds until the next rev, the revving car, and the seconds that its rev still lasts. */
  revT: 7,
  revI: -1,
  revA: 0,
  /** Seconds until the next idle puff. */
  puffT: 0,
  parts: [] as Puff[],
  peds: null as Walker[] | null,
  /** The sky layer, what it was made for, and its signs. */
  bg: null as HTMLCanvasElement | null,
  bgKey: '',
  signs: [] as Sign[],
  /**
   * The race: seconds until the next, phase and the seconds in it, the line's x; then for the far (1) and the near (2)
   * racer its scene index, left edge on the screen, speed and acceleration.
   */
  drag: { t: 8, ph: WAITING, pt: 0, sx: 0, i1: 0, i2: 0, x1: 0, x2: 0, v1: 0, v2: 0, a1: 0, a2: 0 },
};

/**
 * The light menu's still picture and its context. `q` names what it was painted for and is empty when it must be painted
 * again; it shows `n` cars and, with `dk`, the main menu's darkening.
 */
export const MEETSC = {
  cv: null as HTMLCanvasElement | null,
  cx: null as CanvasRenderingContext2D | null,
  q: '',
  n: 0,
  dk: false,
};

/** A car that flashes past in the light menu: scene index, left edge, ground line, width, direction and speed. */
export interface PassingCar {
  i: number;
  x: number;
  y: number;
  w: number;
  dir: 1 | -1;
  v: number;
}

/** The light menu. Times are monotonic, in ms. */
export const MLITE = {
  /** 1 while a part of the still picture is being painted, and when the last picture was done. */
  statik: 0,
  t: 0,
  /** The stored switch: "1" on, "0" off, else automatic. */
  force: null as string | null,
  /** The cars that are passing ("geçen"), when the next will, and when they last moved. */
  gec: [] as PassingCar[],
  next: 0,
  lt: 0,
  /** The parked cars that flash, once they are chosen. */
  fl: null as number[] | null,
  /** The last touch. */
  wake: 0,
  /** When the next idle frame is due, and the seconds of the frames skipped since the last. */
  nxt: 0,
  acc: 0,
  /** Counts of frames skipped and drawn, and of flashing cars drawn. */
  skip: 0,
  drawn: 0,
  flDrawn: 0,
};
