/** The weather of a run, which picture and sound both follow. */

export const weather = {
  /** The run is at night. Scenes count a level's own `night` too. */
  NIGHT: false,
  /** It rains in this run. */
  RAINY: false,
  /** Overcast ("closed") sky without rain; never together with `RAINY`. */
  KAPALI: false,
};

/** How long the flash of a lightning lasts. */
export const FLASH_SECONDS = 0.28;

/** Lightning; times in seconds. */
export const WX = {
  /** Time left of the flash and of the visible bolt. */
  flashT: 0,
  boltT: 0,
  boltX: 0,
  /** Gives the bolt its shape for as long as it lasts. */
  boltSeed: 0,
  /** Until the next strike. */
  nextT: 7,
  /** Until the pending thunder; -1 when there is none. */
  thunderT: -1,
};

/** How tunnels fade the rain ("yağmur"), each 0..1. */
export const YAG = {
  /** Inside a tunnel, eased quickly. */
  t: 0,
  /** Inside a tunnel, eased as slowly as the road dries. */
  k: 0,
  /** Scale of falling rain and snow. */
  y: 1,
  /** Scale of wet road and spray. */
  w: 1,
  /** Scale of the rain's sound. */
  s: 1,
};
