// Where the pictures of structures are taken. Design units, as in the race.

export const STRUCTURES = ['Y1', 'Y1B', 'Y2'] as const;
export type StructureName = (typeof STRUCTURES)[number];

/** The drawing's size, and where the anchor's column and the horizon lie in it. */
export const STAGE = { w: 2000, h: 460, x: 1000, horizon: 300 };
/** The lanes on whose ground line structures and signs stand. */
export const STANDS = { structure: 4.5, sign: 4 };
