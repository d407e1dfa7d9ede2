// Written by `npm run art -- structures`. Change the model, not this file.

/** The strips in `assets/collapse`: frames, their size and anchor in design units, and the lane of its ground. */
// biome-ignore format: a table
export const KU_YK_ATLAS = {
  Y1: { n: 9, fw: 484, fh: 167, ax: 239, ay: 116, lm: 4.5 },
  Y1R: { n: 9, fw: 478, fh: 162, ax: 241, ay: 112, lm: 4.5 },
  Y1G: { n: 1, fw: 1683, fh: 31, ax: 842, ay: 31, lm: 4.5 },
  Y1T: { n: 2, fw: 46, fh: 70, ax: 23, ay: 69, lm: 4 },
  Y1B: { n: 9, fw: 457, fh: 149, ax: 224, ay: 111, lm: 4.5 },
  Y1BR: { n: 9, fw: 450, fh: 143, ax: 225, ay: 105, lm: 4.5 },
  Y1BG: { n: 1, fw: 1683, fh: 31, ax: 842, ay: 31, lm: 4.5 },
  Y1BT: { n: 2, fw: 46, fh: 70, ax: 23, ay: 69, lm: 4 },
  Y2: { n: 9, fw: 403, fh: 237, ax: 264, ay: 183, lm: 4.5 },
  Y2R: { n: 9, fw: 408, fh: 241, ax: 273, ay: 187, lm: 4.5 },
  Y2G: { n: 1, fw: 384, fh: 17, ax: 192, ay: 16, lm: 4.5 },
  Y2T: { n: 2, fw: 46, fh: 70, ax: 23, ay: 69, lm: 4 },
} as const;
