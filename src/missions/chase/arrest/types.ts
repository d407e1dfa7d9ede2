/** Where a car of the chase was last drawn, in camera space. */
export interface DrawnCar {
  /** Its middle, and the ground line of its lane. */
  gx: number;
  gy: number;
  /** Its scale against a car in the nearest lane. */
  k: number;
  left: number;
  right: number;
}

export interface ArrestScene {
  /** Seconds since it began, and their number when the patrol car stood. */
  t: number;
  a: number | null;
  /** The patrol car's last lane and its drawn lane on the way there; the lane along which its officer runs. */
  laneT: number;
  lv: number;
  wl: number;
  /** The standing patrol car in camera space: its driver's door, its nose, and the scale of a figure beside it. */
  own: { dx: number; nx: number; sc: number } | null;
  /** The handcuffs have clicked; "caught" (yakalandı) has been shown. */
  clk: boolean;
  yak: boolean;
}
