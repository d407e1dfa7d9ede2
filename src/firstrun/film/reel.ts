/** The state of the film in which the first car is driven away. */

/** The film's phases, in order. */
export const PHASE = {
  walk: 0,
  open: 1,
  getIn: 2,
  shut: 3,
  crank: 4,
  blip: 5,
  burnout: 6,
  launch: 7,
  rise: 8,
  float: 9,
};

/** Something that flies: tyre smoke, or a drop of water. */
export interface Speck {
  x: number;
  y: number;
  vx: number;
  vy: number;
  r: number;
}

export interface Puff extends Speck {
  /** Age and lifetime, s. */
  t: number;
  max: number;
}

/** Water that runs down the logo: its head's `y` from the logo's top, its speed `v` and its opacity `a`. */
export interface Stream {
  x: number;
  y: number;
  w: number;
  len: number;
  v: number;
  a: number;
}

/** A ring on the water: its age `t` and its first radius. */
export interface Ring {
  x: number;
  y: number;
  t: number;
  r0: number;
}

export function freshReel() {
  return {
    on: false,
    car: 'hatch',
    /** The phase, and the seconds spent in it. */
    ph: PHASE.walk,
    pt: 0,
    /** The man's feet, and his stride in radians. */
    px: -40,
    pph: 0,
    /** 0 shut, 1 wide open. */
    door: 0,
    /** The left edge of the car's picture, its speed, and the turn of its wheels. */
    carX: 0,
    carV: 0,
    wheelA: 0,
    /** Wheelspin and its noise, 0..1, and how far the body shakes. */
    spin: 0,
    skid: 0,
    shake: 0,
    /** The limiter's gate for the synthesiser, and the seconds to its next cut. */
    lim: 1,
    limT: 0,
    /** What the driver asks of the engine. */
    rpmT: 0,
    gasT: 0,
    /** Upshifts so far. */
    shifted: 0,
    parts: [] as Puff[],
    /** The filmed engine, heard in place of the player's. */
    S: {
      gas: 0,
      boost: 0,
      rpm: 0,
      running: false,
      cranking: 0,
      time: 0,
      sampleUntil: 0,
      gear: 'N',
      clutch: 1,
      spinVis: 0,
    },

    /** The logo: 0 sunk, 1 risen. */
    logoE: 0,
    /** The splash. The `y` of drops and rings counts from the water line, which moves on wide screens. */
    spl: [] as Speck[],
    sheets: [] as Stream[],
    rings: [] as Ring[],
    foamT: 0,
  };
}

export const INTRO = freshReel();

/** Moves everything in a list, and removes in place what `step` says is over. */
export function stepAll<T>(list: T[], dt: number, step: (item: T, dt: number) => boolean): void {
  let kept = 0;
  for (const item of list) if (step(item, dt)) list[kept++] = item;
  list.length = kept;
}
