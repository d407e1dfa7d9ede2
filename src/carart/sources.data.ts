/*
 * Holds the tables that say which areas of which pictures are cleaned before use. Kits are looked
 * up by car and then variant, liveries by picture name, and a missing entry means that the picture
 * is used as it is. Rectangles are x, y, width and height in pixels of the picture's copy, and in
 * a kit entry a letter for the treatment follows them, sometimes with further numbers. A picture
 * redrawn with another layout needs new rectangles.
 */
import type { FlattenEntry } from './pixels/cleanUp';
import type { Xywh } from './pixels/image';

/**
 * One entry that covers 1408 × 768 pixels. Many kits share this same array, and one spreads it
 * into a longer list, so it must not be changed in place: an edit for one car would reach all the
 * others.
 */
const NEUTRAL: FlattenEntry[] = [[0, 0, 1408, 768, 'n']];

/** Light greys all over, except on the glass. */
const lightBut = (...glass: Xywh[]): FlattenEntry[] => [[0, 0, 1408, 768, 'k'], ...glass.map((rect): FlattenEntry => [...rect, 'x'])];

/** The kits whose tones are flattened ("düz": flat), by car and variant. */
export const KIT_DUZ: Record<string, Record<number, FlattenEntry[] | undefined> | undefined> = {
  fordgt05: { 1: lightBut([555, 250, 235, 86], [790, 248, 50, 52], [840, 248, 95, 82]) },
  transam77: {
    1: lightBut([270, 228, 142, 62], [478, 205, 214, 28], [478, 222, 234, 96], [735, 212, 140, 90]),
    7: [...NEUTRAL, [465, 476, 450, 34, 'c']],
  },
  cuda70: { 1: NEUTRAL, 2: lightBut([772, 237, 130, 101], [560, 246, 291, 98], [478, 249, 96, 81]) },
  demon170: { 1: lightBut([795, 218, 188, 102], [589, 227, 293, 95], [478, 228, 123, 82], [301, 217, 121, 67]) },
  superbird70: {
    1: NEUTRAL,
    2: lightBut([801, 223, 114, 85], [616, 230, 174, 79], [479, 234, 146, 75], [779, 237, 79, 72]),
  },
  m765lt: { 1: lightBut([624, 260, 249, 81], [487, 268, 150, 53]) },
  enzo: { 17: lightBut([620, 245, 170, 90], [765, 240, 170, 95]) },
  gt500_20: { 1: lightBut([232, 215, 168, 73], [400, 236, 152, 70], [528, 224, 295, 89], [750, 213, 194, 103]) },
  mini65: { 1: NEUTRAL, 11: [[470, 561, 458, 21, 'n', 100, 1.25]] },
  camaro69: { 2: NEUTRAL, 6: NEUTRAL },
  challenger70: { 1: NEUTRAL, 2: NEUTRAL },
  charger69: { 6: NEUTRAL, 10: NEUTRAL },
  charger70: { 9: NEUTRAL, 10: NEUTRAL },
  chevelle70: { 1: NEUTRAL, 2: NEUTRAL },
  db5: { 1: NEUTRAL },
  etype61: { 1: NEUTRAL },
  gnx87: { 1: NEUTRAL },
  gt500_67: { 1: NEUTRAL, 2: NEUTRAL },
};

/** Where cyan lamp marks are looked for, by livery picture. */
// biome-ignore format: one livery a line
export const SKIN_ISARET: Record<string, Xywh[] | undefined> = {
  camaro69_skin_v5: [[1331, 387, 53, 121], [29, 369, 68, 141], [1318, 491, 40, 43]],
  camarozl1_skin_v5: [[87, 313, 80, 46], [1218, 364, 77, 44]],
  challenger70_skin_v5: [[70, 338, 52, 105]],
  charger69_skin_v5: [[90, 301, 170, 124], [1278, 343, 36, 62]],
  charger70_skin_v5b: [[75, 320, 35, 115], [1282, 399, 52, 54]],
  chevelle70_skin_v5: [[72, 418, 45, 74]],
  demon170_skin_v5: [[1291, 380, 12, 17]],
  fordgt05_skin_v5: [[81, 316, 50, 93]],
  gt500_67_skin_v3: [[101, 291, 31, 67]],
  viperacr_skin_v5: [[1142, 354, 152, 77], [130, 328, 86, 51]],
};
