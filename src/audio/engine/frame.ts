/** One frame of an engine, as the synthesiser, its events and its layers hear it. One record serves every frame. */
export function newEngineFrame() {
  return {
    /** The audio clock and the step since the last frame, s. */
    t: 0,
    dt: 0,
    /** The game's frame in sixtieths of a second. Unlike `dt` it does not move in the device's blocks. */
    pace: 1,
    /** The heard speed, and the same as a share of the rev ceiling (0 to 1.2). */
    rpm: 0,
    n: 0,
    /** The smoothed firing frequency, Hz. */
    f: 0,
    gas: 0,
    clutch: 0,
    boost: 0,
    load: 0,
    /** Wheelspin, 0 to 2. */
    spin: 0,
    /** The limiter: 1 running free, 0.15 or less cut. */
    lim: 1,
    running: false,
    /** The starter turns the engine, and no recording of it plays. */
    crank: false,
    /** 0 when muted or standing still. */
    audible: 0,
    /** Upgrade levels. */
    motor: 0,
    exhaust: 0,
    turbo: 0,
    /** Factors on the turbo's whistle and air, and on its blow-off; 0 without a turbo. */
    turboScale: 0,
    blowOffScale: 0,
    /** Levels of the blow-off burst and the pop noise, and the pop's band (0: the profile's own). */
    bov: 0,
    pop: 0,
    popHz: 0,
    /** Seconds since the last upshift that dips the low-pass. */
    sinceShift: Number.POSITIVE_INFINITY,
    /** Weight of the gear drop's dip in level, 0 to 1. */
    dropDip: 0,
    /** No filter is sent higher. */
    maxHz: 14000,
  };
}

export type EngineFrame = ReturnType<typeof newEngineFrame>;
