// The second fuel station gives way at one end: its roof tips down there first, and the other end follows.
import { CANOPY_FALL, ykbH, ykbPoz } from '../../src/crash3d/collapse/canopy';
import type { Fall } from '../../src/crash3d/collapse/fall';
import { setNumbers, yk3MinY, yk3Rot } from '../../src/crash3d/collapse/rigid';

/** The end that holds longest, m; how steep the roof gets, radians; and its way towards the road, m. */
const HOLDS = 10.4;
const TIP = 0.24;
const SLIDE = 9;

export const SIDE_FALL: Fall = {
  ...CANOPY_FALL,
  seed: 23,
  pose(K, b, share) {
    if (b.p.tip !== 'cati') {
      // The columns go one after another.
      const late = (b.p.c[0] + HOLDS) / (2 * HOLDS);
      ykbPoz(K, b, Math.min(1, Math.max(0, share * 1.7 - 0.7 * late)));
      return;
    }
    const { h } = ykbH(K.set);
    const { c, R, p } = b;
    // Steepest halfway, and flat on the road at the end.
    const tip = TIP * Math.sin(Math.PI * share ** 1.4);
    R.set(p.R);
    yk3Rot(R, 0, 0, 1, tip);
    yk3Rot(setNumbers(c, p.c[0] - HOLDS, p.c[1] - h, p.c[2]), 0, 0, 1, tip);
    setNumbers(c, c[0] + HOLDS, c[1] + h * (1 - share ** 3), c[2] + SLIDE * share ** 2);
    c[1] -= Math.min(0, yk3MinY(b));
  },
};
