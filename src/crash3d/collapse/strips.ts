/**
 * How the strips of `KU_YK_ATLAS` are laid out: frames in a row, pixels in a design unit, and the share of that in the
 * small copy, whose name ends in "_lo". The frames show the fall at the shares 0, 0.1, 0.2, 0.34, 0.46, 0.58, 0.7, 0.84
 * and 1; the seventh is the impact, and the last the wreck at rest.
 */
export const STRIP_LAYOUT = { columns: 3, scale: 2, reduced: 0.4 };
