// Written by `npm run art -- structures`. Change the model, not this file.

/** Strips in `assets/collapse`: frames, size and anchor in design units, lane, and the motion to each next frame. */
// biome-ignore format: a table
export const KU_YK_ATLAS = {
  Y1: { n: 9, fw: 484, fh: 168, ax: 239, ay: 116, lm: 4.5 },
  Y1R: { n: 9, fw: 478, fh: 163, ax: 241, ay: 112, lm: 4.5, ara: [[0, 0, 7.3, 1.038], [0, 0, 11.1, 1.047], [0, 0, 20.6, 1.062], [0, 0, 21.7, 1.036], [0, 0, 26.3, 1.019], [0, 0, 32.4, 1.013]] },
  Y1G: { n: 1, fw: 1632, fh: 33, ax: 816, ay: 31, lm: 4.5 },
  Y1T: { n: 2, fw: 46, fh: 70, ax: 23, ay: 69, lm: 4 },
  Y1B: { n: 9, fw: 457, fh: 150, ax: 224, ay: 111, lm: 4.5 },
  Y1BR: { n: 9, fw: 451, fh: 143, ax: 225, ay: 105, lm: 4.5, ara: [[-2.8, 3.9, 8.3, 1.004], [-4.3, 6.2, 14.5, 1.012], [-3.2, 5.2, 20.3, 1.021], [2, -1.3, 12.4, 1.027], [3.4, -3.9, 15.6, 1.052], [4.9, -1.9, 24.5, 1.06]] },
  Y1BG: { n: 1, fw: 1632, fh: 33, ax: 816, ay: 31, lm: 4.5 },
  Y1BT: { n: 2, fw: 46, fh: 70, ax: 23, ay: 69, lm: 4 },
  Y2: { n: 9, fw: 402, fh: 238, ax: 263, ay: 183, lm: 4.5 },
  Y2R: { n: 9, fw: 406, fh: 242, ax: 271, ay: 187, lm: 4.5, ara: [[-0.7, 0, -0.5, 1.003], [-2, -0.1, -1.3, 1.006], [-5.4, -0.3, -1.9, 0.998], [-7.7, -0.3, 1.3, 0.967], [-12.3, -0.4, 8.9, 0.914], [-19.6, -0.5, 24.4, 0.885]] },
  Y2G: { n: 1, fw: 378, fh: 17, ax: 187, ay: 16, lm: 4.5 },
  Y2T: { n: 2, fw: 46, fh: 70, ax: 23, ay: 69, lm: 4 },
} as const;
