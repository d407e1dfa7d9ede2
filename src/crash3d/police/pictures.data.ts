/** The patrol car's files. Points are mesh units: the nose points to -x, and y is up. */

export const PATROL_FILES = { mesh: 'crash/patrol.json', atlas: 'crash/patrol_atlas' };

const HUB_Y = -0.1728;

/** The body without its wheels, and one wheel. */
export const KU_PLS_VERI = {
  govde: 'crash/patrol_body',
  teker: 'crash/patrol_wheel',
  /** The body picture's pixels in a unit, its size, and where its left and its top edge lie. */
  P: 300,
  W: 589,
  H: 197,
  xl: 0.98119,
  yt: 0.33028,
  tekerP: 480,
  tekerW: 163,
  tekerH: 163,
  tekerR: 0.135,
  /** The front and the rear hub, the headlight and the brake light. */
  hub: [
    [-0.61, HUB_Y],
    [0.505, HUB_Y],
  ],
  far: [-0.885, -0.03],
  stop: [0.915, 0.035],
  /** The light bar: x from and to, y from and to. */
  cakar: [0.045, 0.225, 0.266, 0.302],
} as const;
