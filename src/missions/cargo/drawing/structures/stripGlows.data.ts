/** What shines at night on the structures' strips. */

export interface Glow {
  /** Design units from the strip's anchor. */
  area: readonly [x: number, y: number, w: number, h: number];
  /** How much of its day colours it keeps, 0..1, and the light that is laid over them. */
  day: number;
  colour?: string;
  /** It goes on shining while the structure falls, and after it. */
  lasts?: true;
}

/** Its lamps light up all that stands under the roof. */
const UNDER_ROOF = { day: 0.5, colour: 'rgba(255,226,170,0.07)' };
/** Where no column stands before them: from and to. */
// biome-ignore format: a table
const PANES = [[-97, -77.5], [-71.5, -61.5], [-46, -25.5], [-20, 20.5], [26.5, 46], [64.5, 73], [79, 97]];
const SHOP_WINDOWS = PANES.map(([from, to]): Glow => ({ area: [from, -61, to - from, 31], day: 0.3, colour: 'rgba(255,190,104,0.55)', lasts: true }));
const BOARD_LAMPS: readonly Glow[] = [{ area: [-23, -69, 46, 12], day: 1, lasts: true }];

// biome-ignore format: a table
export const STRIP_GLOWS: Readonly<Record<string, readonly Glow[] | undefined>> = {
  Y1: [{ area: [-192, -77, 383, 80], ...UNDER_ROOF }, ...SHOP_WINDOWS, { area: [-57.5, -115, 115, 26], day: 1 }],
  Y1B: [{ area: [-192, -73, 383, 76], ...UNDER_ROOF }, ...SHOP_WINDOWS, { area: [-57.5, -110, 115, 25.5], day: 1 }],
  Y1T: BOARD_LAMPS,
  Y1BT: BOARD_LAMPS,
  Y2T: BOARD_LAMPS,
};
