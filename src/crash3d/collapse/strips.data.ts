// Written by `npm run art -- structures`. Change the model, not this file.

/** Strips in `assets/collapse`: frames, size and anchor in design units, lane, and the motion to each next frame. */
// biome-ignore format: a table
export const KU_YK_ATLAS = {
  Y1: { n: 9, fw: 484, fh: 168, ax: 239, ay: 116, lm: 4.5 },
  Y1R: { n: 9, fw: 478, fh: 163, ax: 241, ay: 112, lm: 4.5 },
  Y1G: { n: 1, fw: 1632, fh: 33, ax: 816, ay: 31, lm: 4.5 },
  Y1T: { n: 2, fw: 46, fh: 70, ax: 23, ay: 69, lm: 4 },
  Y1B: { n: 9, fw: 457, fh: 150, ax: 224, ay: 111, lm: 4.5 },
  Y1BR: { n: 9, fw: 451, fh: 143, ax: 225, ay: 105, lm: 4.5 },
  Y1BG: { n: 1, fw: 1632, fh: 33, ax: 816, ay: 31, lm: 4.5 },
  Y1BT: { n: 2, fw: 46, fh: 70, ax: 23, ay: 69, lm: 4 },
  Y2: { n: 9, fw: 402, fh: 238, ax: 263, ay: 183, lm: 4.5, ara: [[-0.7, 0, -0.9], [-2, -0.1, -2.1], [-5.4, -0.2, -1.7], [-7.8, 1.1, 5.3], [-12.9, 5.6, 17.2], [-21.7, 11, 28.8]] },
  Y2R: { n: 9, fw: 406, fh: 242, ax: 271, ay: 187, lm: 4.5, ara: [[-0.7, 0, -0.9], [-2, -0.1, -2.1], [-5.4, -0.2, -1.7], [-7.8, 1.1, 5.3], [-12.9, 5.6, 17.2], [-21.7, 11, 28.8]] },
  Y2G: { n: 1, fw: 378, fh: 17, ax: 187, ay: 16, lm: 4.5 },
  Y2T: { n: 2, fw: 46, fh: 70, ax: 23, ay: 69, lm: 4 },
} as const;
