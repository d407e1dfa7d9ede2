/** What is drawn of the harpoon and lasts from frame to frame. */

import type { Rope } from '../drawing/harpoon/rope';

/** The passenger's arm with the bolt cutter: shoulder, elbow, hand and tip, and where it meets the cable. */
export type Arm = Record<'sx' | 'sy' | 'hx' | 'hy' | 'tx' | 'ty' | 'cx' | 'cy' | 'open', number>;

export const newLook = () => ({
  /** Mission time of the last frame; null before the first. */
  t: null as number | null,
  /** How far he leans out, and his cutter's distance from the cable and opening. */
  lean: 0.45,
  gap: 0,
  open: 0.5,
  /** Where he cuts: the cable's point, 0 to 16. */
  at: null as number | null,
  arm: null as Arm | null,
  /** The attached cable's sag in the last frame, and its halves after the cut. */
  sag: null as number | null,
  rope: null as Rope | null,
});

export type HarpoonLook = ReturnType<typeof newLook>;
