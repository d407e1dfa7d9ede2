export const firstrun = {
  /** "Replay session": the running tutorial was asked for again. */
  TEKRAR_OTURUMU: false,
  /** "Picker session": the choice of the first car was opened in this launch, and nothing is bought yet. */
  SECICI_OTURUMU: false,
  /** The decision about the first run waits ("bekle") for an account's recovery or the cloud. */
  ONB_BEKLE: false,
};

/** The tutorial. Timers are seconds. */
export const ONB = {
  on: false,
  /** Index in `ONB_STEPS`. */
  step: 0,
  /** Left of the pause before a step, and of the one after its goal. */
  wait: 0,
  ok: 0,
  /** The launch has not begun: time stands still until the clutch is down. */
  held: false,
  /** The launch's sub-step, 0 to 3, and its timer. */
  sub: 0,
  subT: 0,
  /** The clutch in the launch's previous frame, and its rate per second: negative while it comes up. */
  cPrev: 1,
  cRate: 0,
  /** A correction shown in place of the launch's instruction, and for how much longer. */
  fix: '',
  fixT: 0,
  /** The player's car before the tutorial lent its own. */
  carPrev: null as string | null,
  /** The car selected in the choice of the first car. */
  sel: null as string | null,
  /** Watching for a stuck player ("atla": skip): the step, whether skipping is suggested, and since when (ms). */
  atlaAdim: -1,
  atlaGor: false,
  atlaT: 0,
  /** Progress at that time, and km/h when the step began. */
  atlaP: 0,
  atlaV0: 0,
};
