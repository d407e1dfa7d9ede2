/** The window that explains championship 150's rating gate. */
export const Y2W = { on: false };

/** `on` is 1 while the dynamometer plays the engine. */
export const DYSND = { on: 0 };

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
  /** Whether the device is short of memory; -1 until asked. */
  mem: -1,
  /** 1 while the car park is being painted as the still picture, and when that was last done. */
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

export const screens = {
  /** Seconds for which the main menu still says that the link was copied. */
  COPY_T: 0,
  /** The chapter whose list is shown and on which the carousel opens. */
  LCH: 0,
  /** The career is yet to be entered for the "first" time in this launch. */
  LV_ILK: true,
  /** The level list's page, and the chapter that it was set up for; -1 has it set up afresh. */
  LV_PAGE: 0,
  LV_PGCH: -1,
  /** The selected race of championship 100. */
  Y100SEL: 0,
};
