/** The fjord's pictures, and where they stand on the loop. */

// biome-ignore format: by kind
const KEYS = [
  'L1', 'L2', 'selaleW', 'ada0', 'ada1', 'tekne',
  'burunT', 'koyP', 'ormanP', 'selaleP', 'koyGeceP',
  'kiyi', 'burunK', 'ladin0', 'ladin1', 'ladin2', 'hus', 'kaya0', 'kaya1',
  'tgiris', 'tcikis', 'tici', 'ticiIsik', 'perdeG', 'perdeC',
];

/** Lamplight, and the wall that it falls on, look the same in every season. */
const SAME_IN_WINTER = ['koyGeceP', 'tici', 'ticiIsik'];

/** The bridges' pylon ("pilon") stands close by. */
export const FJ_PILON = 'pilon';

/** Every file, with its pixels to the design unit: each layer, and its winter picture (`W`). */
export const FJ3D_SRC: Readonly<Record<string, number>> = Object.fromEntries([
  ...KEYS.flatMap((key) => (SAME_IN_WINTER.includes(key) ? [key] : [key, `${key}W`])).map((file) => [file, 1]),
  [FJ_PILON, 2],
  [`${FJ_PILON}W`, 1],
]);

/** The large layers, which are held at half ("yarım") size on the low tier. */
export const FJ_YARIM = ['L1', 'L2', 'burunT', 'koyP', 'ormanP', 'selaleP', 'koyGeceP'].flatMap((key) => [key, `${key}W`]);

/** Parallax of the peaks, the fjord's walls, the islets, the balloons, the section pieces and the near layer. */
export const FJ3D_P = { L1: 0.04, L2: 0.1, ada: 0.14, balon: 0.18, L3: 0.3, L4: 0.55 };

export type Ridge = 'L1' | 'L2';
/** How far above the horizon each of the two far layers stands. */
export const RIDGE_LIFT = { L1: 20, L2: 0 };
/** The water ("su") of the walls' layer is this high. */
export const FJ_L2_SU = 26;

/** The loop metre of each single piece's left edge. */
export const FJ3D_SEG = { burunT: 442, koyP: 860, ormanP: 2292, selaleP: 3160, selaleW: 3500 };
/** The section pieces in their order of drawing: cape, village, forest, waterfall valley. */
export const FJ_L3 = ['burunT', 'koyP', 'ormanP', 'selaleP'] as const;

/** The islets ("adalar") and the boats ("tekne"), by the loop metre of their middle. */
// biome-ignore format: a table
export const FJ_ADALAR = [
  [120, 'ada0'], [330, 'ada1'], [2010, 'ada1'], [2190, 'ada0'], [4150, 'ada0'], [4330, 'ada1'], [4620, 'ada1'], [4760, 'ada0'],
] as const;
export const FJ_TEKNE = [230, 2080, 4250, 4680];

/** The coast ("kıyı") strip runs 80 m into each tunnel, and ends under the capes at the bridges. */
// biome-ignore format: a table
export const FJ_KIYI = [[0, 780], [920, 1790], [2310, 3080], [3220, 3990], [4510, 4800]] as const;
/** The width of such a cape, m. */
export const FJ_BK_W = 18;

/** What a slot of the near row may hold: spruces ("ladin"), a birch and rocks. */
export const FJ_SPR = ['ladin0', 'ladin1', 'ladin2', 'ladin0', 'hus', 'ladin1', 'kaya0', 'ladin2', 'kaya1'];
